// What tools and their confirmation screens tell each other. ScissorsConfirmMenu gets the target, a
// Ref<PropLogic>, as its user data; the others get a record.
#pragma once

#include "engine/base/Ref.h"

class PropLogic;

// ScissorsConfirmMenu.
class IScissorsForm {
public:
    virtual ~IScissorsForm() = default;
    virtual void SetScissorPropLogic(PropLogic& scissors, int newPropId) = 0;
};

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
