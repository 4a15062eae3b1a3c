#pragma once

#include <string>

#include "engine/base/Value.h"
#include "ui/popups/PopupMenuForm.h"

// Closes `popup` and then shows the form `next`, which takes over all that waited for the popup to
// hide: a queue step ends with the last form of the chain, or at once when one fails to show.
void ReplacePopup(PopupMenuForm& popup, const std::string& next, ShowAction shown = {},
                  const Value& userData = {});
