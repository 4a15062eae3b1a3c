/*
 * Answers which schedule applies by passing the table's own rows to its ScheduleIndex, and which
 * ladder applies by looking the group up in the list that belongs to the player's tier.
 */
#include "events/jungle/DTJungleActivity.h"

#include "events/kit/ladder/MapEventRules.h"
#include "tables/tiers/DTPlayerActivityTier.h"

const JungleActivitySchedule* DTJungleActivity::GetJungleActivitySchedule(
    int id, std::int64_t personalStart) const {
    return schedules.Find(jungleActivitySchedules, id, personalStart);
}

const JungleActivitySchedule* DTJungleActivity::GetCurrentActivitySchedule(
    std::int64_t personalStart) const {
    return schedules.Current(jungleActivitySchedules, personalStart);
}

int DTJungleActivity::GetInfoID(int group) const {
    return MapEventRules::FromTier(&PlayerActivityTier::JungleActivityInfoDictionary, group);
}
