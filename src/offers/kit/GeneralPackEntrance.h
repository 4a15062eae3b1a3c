// A pack's button that its owner places and starts itself, outside the map's plug-ins.
#pragma once

#include <cstdint>
#include <string>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "framework/steps/ProcessType.h"

class CountdownTimer;
class DelayButton;

class GeneralPackEntrance : public Component {
public:
    Ref<DelayButton> button;
    Ref<CountdownTimer> countDownTimer;
    std::string popUpPanelName;
    HAS_FIELDS

    // At `endTime` it hides itself, and `finished` runs, once.
    void OnInit(std::int64_t endTime, Action<> finished);
    void OnUpdate(float elapseSeconds, float realElapseSeconds);
    // Shows the popup for the running step of that kind.
    void OnProcessTrigger(ProcessType type);
    virtual std::string PopupPanelName() const { return popUpPanelName; }
    virtual void UpdateRedPoint() {}

private:
    void OnCountdownOver();

    Action<> OnCountDownFinishedCache;
};
