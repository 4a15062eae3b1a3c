// One form leads to the next, while somebody waits for the last of them: mostly the queue step that
// opened the first. ReplacePopup does the whole change for a popup.
#pragma once

#include <string>

#include "engine/base/Value.h"
#include "framework/steps/HandOver.h"

class Component;
class UIForm;

namespace FormChain {

// Shows a form and runs `then` once it has hidden, or at once when it cannot be shown.
void ShowThen(const std::string& formName, Action<> then, const Value& userData = {});
// Shows a form that takes over what waits in `rest`. When it cannot be shown, that runs at once.
void ShowNext(const HandOver& rest, const std::string& formName, const Value& userData = {});
// Shows a form once `first` has closed, however that comes about, and lets it take over what waits.
void ShowAfter(UIForm& first, const std::string& formName);
// Closes `form` together with the screen that `part` belongs to, without which it means nothing.
void CloseWithScreenOf(const Component& part, UIForm& form);
// Takes what waits for the end of `form`, as one action.
Action<> TakeWaiting(UIForm& form);

}  // namespace FormChain
