/*
 * Runs a CountdownTimer and turns a clock hand by a quarter at intervals of moveTime. The ways to
 * start all end in StartCountdown(DateTime), which brings back the time text and sets isStart. The
 * hand follows isStart and not the timer, so it goes on after the time is up until SetFinishState
 * or OnReset clears the flag.
 */
#include "ui/widgets/countdown/ClockBar.h"

#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"

FIELDS_OF(ClockBar, timer, body | MayBeMissing, pointer, finishText | MayBeMissing, moveTime)

namespace {
constexpr float QuarterTurn = -90;
}

void ClockBar::ShowTime(bool on) {
    if (timer->timeText) timer->timeText->GetObject().SetActive(on);
    if (finishText) finishText->SetActive(!on);
}

void ClockBar::StartCountdown(std::int64_t timeStamp) {
    StartCountdown(DateTime::FromUnixSeconds(timeStamp));
}

void ClockBar::StartCountdown(DateTime targetTime) {
    ShowTime(true);
    timer->StartCountdown(targetTime);
    isStart = true;
}

void ClockBar::StartCountdownTillDayEnd() {
    StartCountdown(TimeUtil::GetNextServerMidnight(TimeUtil::GetRecentTimeStampInSeconds()));
}

void ClockBar::StartCountdownTill_0_6_12_18() {
    StartCountdown(TimeUtil::GetNextServer_0_6_12_18(TimeUtil::GetRecentTimeStampInSeconds()));
}

void ClockBar::SetFinishState() {
    ShowTime(false);
    timer->OnReset();
    isStart = false;
}

void ClockBar::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    // Runs first: a listener that calls SetFinishState from here stops the hand in the same frame.
    timer->OnUpdate(elapseSeconds, realElapseSeconds);
    if (!isStart) return;
    if (currentTime >= moveTime) {
        currentTime = 0;
        // Each jump adds to the rotation reached, so four make a full round.
        Motion::Rotate(*pointer, QuarterTurn, 0.2f, Turn::Full).Relative().Additive();
    } else {
        currentTime += realElapseSeconds;
    }
}

void ClockBar::OnReset() {
    timer->OnReset();
    Motion::Kill(*pointer);
    pointer->SetRotation(QuarterTurn);
    isStart = false;
}
