// What other features want to hear of the boards. src/game/BoardHooks.cpp fills the lists in their
// fixed order.
#pragma once

#include "framework/core/Hooks.h"

const Hooks<int>& MainBoardMergeHandlers();  // two props of the main board became this one
