// What other features want to hear of the boards. They fill the lists through
// plugins/Feature.h.
#pragma once

#include "engine/base/Geometry.h"
#include "framework/core/Hooks.h"

const Hooks<int>& MainBoardMergeHandlers();  // two props of the main board became this one
const Hooks<int>& PropMadeHandlers();        // this prop came of something else, not of a merge
const Hooks<Vector2, int>& BoardEnergyHandlers();  // so much energy was spent at this world point
// The main board is uncovered: events queue the steps of their own that come with its popups.
const Hooks<>& MainBoardEventSteps();
