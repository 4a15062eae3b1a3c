/*
 * Runs one countdown through two phases without storing which one is on. HasStarted() compares the
 * clock with CurrentDays() at each call, and both EndTime() and the badge follow from its answer.
 */
#include "events/kit/board/EventMapEntrance.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "events/boardpass/EndlessTreasureBesideBoards.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "plugins/popups/PopupStep.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(EventMapEntrance, GeneralMapTopEntrance, redPointObj, redPointNumText)

void EventMapEntrance::OnInit() {
    listenCommonEvent = true;
    eventTypeToListen = CountEvent();
    GeneralMapTopEntrance::OnInit();
    // The board shows that offer's entrance only once it is downloaded.
    EndlessTreasureBesideBoards& treasure = EndlessTreasureBesideBoards::Get();
    if (treasure.AvailableInActivityBoard()) IsReadyOrOnItsWay(treasure.EntranceName(), true);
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

// When the first countdown runs out, HasStarted() has turned true and EndTime() already names the
// end of the run, which lies ahead, so the timer starts again. Without a run EndTime() is 0, which
// counts as past and goes to the base class.
void EventMapEntrance::OnCountdownOver() {
    if (EndTime() <= TimeUtil::GetRecentTimeStampInSeconds())
        return GeneralMapTopEntrance::OnCountdownOver();
    Log::Write(GameFrameworkLogLevel::Info, "{0} : Change To Activity Ready Mode", GetName());
    countDownTimer->StartCountdown(EndTime());
    UpdateObj();
}

void EventMapEntrance::UpdateObj() {
    const int count = WaitingCount();
    redPointObj->SetActive(count > 0 && HasStarted());
    redPointNumText->SetText(std::to_string(count));
}
