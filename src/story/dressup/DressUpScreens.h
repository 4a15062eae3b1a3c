// The ways into the dress-up and out of it, each behind a curtain.
#pragma once

#include "startup/loading/MergeLoadingPanel.h"

class MergeLoadingPanel_Murmel : public MergeLoadingPanel {};

namespace DressUpScreens {
// From the map or the main board. The next step is offered at once.
void Enter();
void LeaveToMap();
void LeaveToBoard();
// The main panel's buttons make room for a step, and come back.
void ShowButtons(bool toShow);
}  // namespace DressUpScreens
