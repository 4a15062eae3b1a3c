// From the player's "yes" to a step until the map's buttons are back:
//
//   story before -> payment -> the object changes -> story after -> rewards -> star box
//                                                                -> level-up -> end of the area
//
// The payment records and credits everything at once; all that follows only shows it.
#pragma once

#include "engine/base/Action.h"

struct DecorateItem;

namespace Decorating {
void Begin(const DecorateItem& step);
// The player has decided against it: the buttons come back.
void GiveUp();
// The buttons come back and the rewards that wait are shown; `openStarBoxes` runs behind them.
void ShowRewards(Action<> openStarBoxes);
}  // namespace Decorating
