// Whoever asked for an asset threw an error when it came. It is logged, and told here.
#pragma once

#include <string>

#include "engine/base/Listeners.h"

inline Listeners<const std::string&> assetReceiverFailed;  // the asset's address
