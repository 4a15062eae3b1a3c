// What the confirmation screens of tools are opened with. ScissorsConfirmMenu gets the target alone, a
// Ref<PropLogic>.
#pragma once

#include "engine/base/Ref.h"

class PropLogic;

// WildCardConfirmMenu.
struct WildCardConfirmMenuParam {
    Ref<PropLogic> targetPropLogicCache;
    Ref<PropLogic> wildCardPropLogicCache;
    int newPropIDCache = 0;
};

// RestorationPotionConfirmMenu.
struct RestorationPotionConfirmMenuParam {
    Ref<PropLogic> targetPropLogicCache;
    Ref<PropLogic> restorationPotionPropLogicCache;
};

// What a tap on a battery gives, and BatteryActivatePanel shows.
inline constexpr int EnergyOfABattery = 50;
