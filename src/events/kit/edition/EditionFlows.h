// The ways into an edition and out of it: the two steps of the map's queue, and the story that
// comes before the board.
#pragma once

#include "framework/steps/StepLease.h"

class EditionManager;

namespace EditionFlows {
// Each shows a menu and returns true, or lets the step end.
bool ShowOpenMenuIfDue(EditionManager& event, StepLease step);
bool ShowEndMenuIfDue(EditionManager& event, StepLease step);

// What a tap on the entrance does.
void ShowNoticeOrEnter(EditionManager& event);
// Neither opens the board once the edition is over.
void StartStoryOrEnterBoard(EditionManager& event);
void EnterBoard(EditionManager& event);
}  // namespace EditionFlows
