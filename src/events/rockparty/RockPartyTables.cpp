/*
 * Looks up rows of the two tables: a period by the current time or by its id, and a prize by its
 * pool and reward id, through an index.
 */
#include "events/rockparty/RockPartyTables.h"

#include "engine/base/Lists.h"
#include "events/kit/draws/TableRows.h"
#include "framework/core/TimeUtil.h"

const RockPartyScheduleData* DTRockPartySchedule::FindCurrentSchedule() const {
    return DayWindow::First(rockPartyScheduleData, TimeUtil::GetRecentTimeStampInSeconds(),
                            Edges::None);
}

const RockPartyScheduleData* DTRockPartySchedule::GetScheduleData(int scheduleID) const {
    return RowWithId(rockPartyScheduleData, &RockPartyScheduleData::scheduleID, scheduleID);
}

const RockPartyRewardPoolData* DTRockPartyRewardPool::GetRow(int poolID, int rewardID) const {
    // The key is the pair, since the same rewardID, such as 0 for the chest, can occur in several
    // pools.
    return index.Find(
        rockPartyRewardPoolData, {poolID, rewardID},
        [](const RockPartyRewardPoolData& row) { return std::pair(row.poolID, row.rewardID); });
}

// A pool without rows gives an empty list; the chest's id is included.
std::vector<int> DTRockPartyRewardPool::GetRewardIDs(int poolID) const {
    std::vector<int> ids;
    for (const RockPartyRewardPoolData& row : rockPartyRewardPoolData)
        if (row.poolID == poolID) AddOnce(ids, row.rewardID);
    return ids;
}
