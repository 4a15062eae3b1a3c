#include "events/kit/board/EventMapEntrance.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(EventMapEntrance, GeneralMapTopEntrance, redPointObj, redPointNumText)

void EventMapEntrance::OnInit() {
    listenCommonEvent = true;
    eventTypeToListen = CountEvent();
    GeneralMapTopEntrance::OnInit();
}

bool EventMapEntrance::HasStarted() const {
    const auto days = CurrentDays();
    return days && TimeUtil::GetRecentTimeStampInSeconds() >= days->start;
}

std::int64_t EventMapEntrance::EndTime() const {
    const auto days = CurrentDays();
    if (!days) return 0;
    return HasStarted() ? days->end : days->start;
}

void EventMapEntrance::OnCountdownOver() {
    if (EndTime() <= TimeUtil::GetRecentTimeStampInSeconds())
        return GeneralMapTopEntrance::OnCountdownOver();
    countDownTimer->StartCountdown(EndTime());
    UpdateObj();
}

void EventMapEntrance::UpdateObj() {
    const int count = WaitingCount();
    redPointObj->SetActive(count > 0 && HasStarted());
    redPointNumText->SetText(std::to_string(count));
}
