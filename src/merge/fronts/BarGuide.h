// The buttons beside the board that the tutorial and its hints point at. Without them: none.
#pragma once

#include "framework/core/Front.h"
#include "player/MergeGuideType.h"

class DelayButton;

class BarGuide : public Front<BarGuide> {
public:
    // Begins a step at a button, if the player is ready for it.
    virtual void CheckAndShow(MergeGuideType /*step*/, DelayButton& /*at*/) {}
    virtual void ShowWeakHintForStartCooking(DelayButton& /*at*/, float /*delay*/) {}
    virtual void ShowWeakHintForAccelerateJuicer(DelayButton& /*at*/) {}
    virtual void FinishWeakHintForAccelerateJuicer() {}
};
