// Who taps quickly goes on for a moment. What comes up under the finger meanwhile must not take that
// for a purchase:
//
//   GuardFromFurtherTaps(gachaButton->GetTransform().GetPosition());
//   GameManager::UI->ShowUIFormWithGlobalMask<LotteryWheelPackPanel>();
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"

// Runs `then` once this place in the world has not been tapped for a while, which begins now. Taps
// elsewhere do not prolong it.
void AfterFurtherTaps(Vector2 place, Action<> then);
// Blocks all touches until then.
void GuardFromFurtherTaps(Vector2 place);
