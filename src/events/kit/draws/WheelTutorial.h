// The rules of a prize wheel, with a button that opens its list of chances.
#pragma once

#include <string>

#include "ui/tutorials/ActivityTutorialBase.h"

class DelayButton;

class WheelTutorial : public ActivityTutorialBase {
public:
    Ref<DelayButton> probabilityButton;
    HAS_FIELDS

protected:
    virtual std::string ProbabilityPanelName() const = 0;
    void OnShow() override;
};
