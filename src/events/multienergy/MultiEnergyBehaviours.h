// Where the multiplier meets the main board: its button, and the popup of the free period.
#pragma once

#include "plugins/popups/GeneralBoardPopupBehaviours.h"

class CustomContentBehaviourCollection;

class MultiEnergyStartMenuPopupBehaviour : public GeneralMainBoardPopupBehaviour {
public:
    MultiEnergyStartMenuPopupBehaviour();
};

namespace MultiEnergyBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}
