// Which props the current orders can use, directly or as an ingredient. Without the analysis: it is
// not known of any.
#pragma once

#include "engine/base/SlotMap.h"
#include "framework/core/Front.h"

class Ingredients : public Front<Ingredients> {
public:
    virtual SlotSet<int> GetUsableProps(const SlotSet<int>& /*propIds*/) const { return {}; }
    // The player has what the tutorial of the restoration potion would ask for.
    virtual bool CheckSpecialType3PropTriggerRestorationPotionGuide(int /*propId*/) const {
        return false;
    }
};
