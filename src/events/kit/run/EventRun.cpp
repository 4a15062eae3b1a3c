/*
 * Answers questions about a run by setting its saved schedule id against the calendar and the
 * clock. A run that has not ended is either open or, once its end time is reached, waits for
 * settlement.
 */
#include "events/kit/run/EventRun.h"

#include "events/kit/run/EventTables.h"
#include "framework/core/TimeUtil.h"
#include "player/WrongClock.h"

bool EventRun::ActivityIsNowOpen() const {
    if (Ended()) return false;
    const EventSchedule* current = CurrentSchedule(false);
    return current && current->scheduleID == ScheduleID();
}

std::int64_t EventRun::EndTime() const {
    const EventSchedule* schedule = Schedule();
    return schedule ? schedule->EndDayTimeStamp() : 0;
}

bool EventRun::AwaitsSettlement() const {
    // A run whose row is gone has the end time 0, so it is due at once and cannot stay open
    // forever.
    return !Ended() && TimeUtil::GetRecentTimeStampInSeconds() >= EndTime();
}

bool EventRun::IsFromAWrongClock() const {
    const EventSchedule* schedule = ScheduleID() > 0 ? Schedule() : nullptr;
    return schedule && WrongClock::HasOpened(schedule->PreviewDayTimeStamp());
}

std::string EventRun::CurrentSuffix() const {
    const EventSchedule* schedule = Schedule();
    return schedule ? schedule->suffix : "";
}

std::string EventRun::PredictedSuffix() const {
    const EventSchedule* schedule = CurrentSchedule(true);
    return schedule ? schedule->suffix : "";
}

std::string EventRun::SkinnedTerm(const std::string& term) const {
    std::string skinned;
    // Suffixes are not searched again: with "_x", "A#B#" becomes "A_xB_x".
    for (const char letter : term)
        skinned += letter == '#' ? CurrentSuffix() : std::string(1, letter);
    return skinned;
}
