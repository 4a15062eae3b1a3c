/*
 * Answers when a schedule starts, ends and runs, and to whom it is offered. Once MakePersonal has
 * set a start, both ends of the window derive from it and the day texts are ignored.
 */
#include "events/kit/ladder/MapEventSchedule.h"

#include "events/kit/ladder/MapEventRules.h"
#include "framework/core/TimeUtil.h"
#include "player/saves/RepairBounds.h"
#include "services/experiments/ABTestManager.h"
#include "tables/DataTableComponent.h"

namespace {
constexpr std::int64_t PersonalWindowSeconds = 24 * 3600;
}

std::int64_t MapEventSchedule::StartDayTimeStamp() const {
    return personalStart ? *personalStart : start.BeginOf(startDay);
}

std::int64_t MapEventSchedule::EndDayTimeStamp() const {
    return personalStart ? *personalStart + PersonalWindowSeconds : end.EndOf(endDay);
}

bool MapEventSchedule::RunsNow() const {
    return DayWindow::Holds(StartDayTimeStamp(), EndDayTimeStamp(),
                            TimeUtil::GetRecentTimeStampInSeconds(), Edges::None);
}

bool MapEventSchedule::IsOffered(ScheduleTestActivity activity) const {
    // The experiment's table is consulted only for an activity that takes part and a player
    // outside the purchase scheme.
    return activity == ScheduleTestActivity::None || ABTestManager::PlayerIsIAPScheme() ||
           TableOf<DTActivityScheduleABTest0506>()->IsVaild(activity, scheduleID);
}

void MapEventSchedule::MakePersonal(std::int64_t windowStart) {
    // All personal windows share this one id, by which IsNextRunDue tells them from dated
    // schedules.
    scheduleID = GameConfig::DynamicActivityScheduleID;
    personalStart = BoundedMoment(windowStart);
}
