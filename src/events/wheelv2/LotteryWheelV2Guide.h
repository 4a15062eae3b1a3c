// The carousel's tutorial: spin, look into the paid pool, visit the shop.
#pragma once

#include "player/MergeGuideType.h"

namespace LotteryWheelV2Guide {

void AddSteps();
bool IsFinished(MergeGuideType step);
// The steps after the first spin belong to that visit: a later one stores them all.
void SkipLeftoverSteps();

}  // namespace LotteryWheelV2Guide
