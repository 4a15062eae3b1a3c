// Shows the multiplier and steps it on a tap. During a temporary period it counts down, and ends
// the period. It is invisible while there is nothing to choose.
#pragma once

#include <cstdint>
#include <vector>

#include "plugins/entrances/GeneralBehaviourControl.h"

class CountdownTimer;
class DelayButton;

class MultiEnergyButton : public GeneralBehaviourControl {
public:
    std::vector<Ref<SceneObject>> marks;  // for 1, 2, 4 and 8
    Ref<DelayButton> button;
    Ref<CountdownTimer> countdownTimer;
    HAS_FIELDS

    void OnInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

private:
    void Refresh();
    void RefreshCountdown();
    void OnButtonClicked();

    Living shown;
    std::int64_t tmpMultiEnergyEndTimeCache = 0;  // what the countdown runs to; 0: it stands
};
