#include "events/jungle/DTJungleActivity.h"

#include "tables/DataTableComponent.h"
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
    const PlayerActivityTier* tier = TableOf<DTPlayerActivityTier>()->GetTier();
    const std::vector<int> ladders =
        tier ? tier->JungleActivityInfoDictionary() : std::vector<int>();
    return 1 <= group && group <= std::ssize(ladders) ? ladders[group - 1] : -1;
}
