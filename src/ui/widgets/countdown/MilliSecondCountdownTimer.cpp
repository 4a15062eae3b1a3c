/*
 * Works out the time left anew each frame from the target and the current clock, never below zero,
 * so no error adds up. Minutes are not wrapped: an hour reads "60:00.00".
 */
#include "ui/widgets/countdown/MilliSecondCountdownTimer.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "framework/core/TimeUtil.h"

FIELDS_OF(MilliSecondCountdownTimer, timeText)

void MilliSecondCountdownTimer::StartCountdown(std::int64_t timeStamp) {
    targetTimeStamp = timeStamp;
    isStart = true;
}

void MilliSecondCountdownTimer::EachFrame() {
    if (!isStart) return;
    const std::int64_t target = DateTime::FromUnixSeconds(targetTimeStamp).UnixSeconds() * 1000;
    const std::int64_t left =
        std::max<std::int64_t>(target - TimeUtil::GetRecentTimeStampInMilliSeconds(), 0);
    timeText->SetText(
        Format("{0:D2}:{1:D2}.{2:D2}", left / 60'000, left / 1000 % 60, left % 1000 / 10));
    if (left > 0) return;
    // Cleared before the listeners are told, so that a handler can start the next countdown from
    // inside the call.
    isStart = false;
    CountdownOver(*this);
}
