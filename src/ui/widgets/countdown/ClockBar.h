// A countdown beside a small clock whose hand jumps on every second. When it is switched off it
// shows something else in place of the time.
//
//   clockBar->timer->CountdownOver.Add(On(this, &ShopUnit::Refill));
//   clockBar->StartCountdownTill_0_6_12_18();
#pragma once

#include "ui/widgets/countdown/CountdownTimer.h"

class Transform;

class ClockBar : public Component {
public:
    Ref<CountdownTimer> timer;
    Ref<SceneObject> body;        // the clock
    Ref<Transform> pointer;       // its hand
    Ref<SceneObject> finishText;  // shown once it is switched off
    float moveTime = 1;           // between two jumps of the hand
    HAS_FIELDS

    void StartCountdown(std::int64_t timeStamp);
    void StartCountdown(DateTime targetTime);
    void StartCountdownTillDayEnd();
    void StartCountdownTill_0_6_12_18();  // the next of the four refreshes of a day
    // Shows what stands for "finished"; the timer forgets who listens.
    void SetFinishState();
    void OnUpdate(float elapseSeconds, float realElapseSeconds);
    void OnReset();

private:
    void ShowTime(bool on);
    float currentTime = 0;  // since the last jump
    bool isStart = false;
};
