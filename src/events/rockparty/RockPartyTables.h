// The barn dance's two tables: its periods, and its pools of prizes.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/reading/DayWindow.h"
#include "tables/reading/LazyIndex.h"

struct RockPartyScheduleData {
    int scheduleID = 0;
    std::string startDay, endDay;
    std::string suffix;  // of the skin
    FIELDS(RockPartyScheduleData, scheduleID, startDay, endDay, suffix)

    std::int64_t StartMomentTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndMomentTimeStamp() const { return end.EndOf(endDay); }

    DayMoment start{}, end{};
};

struct DTRockPartySchedule {
    std::vector<RockPartyScheduleData> rockPartyScheduleData;
    FIELDS(DTRockPartySchedule, rockPartyScheduleData)

    // Null when there is none.
    const RockPartyScheduleData* FindCurrentSchedule() const;
    const RockPartyScheduleData* GetScheduleData(int scheduleID) const;
};

// Row k is a prize, and also holds the settings of a period's k-th draw. Row 0 is the final chest.
struct RockPartyRewardPoolData {
    int poolID = 0;
    int rewardID = 0;
    int rewardGroupLevel = 0;  // the prize's group, and the one that is favoured at this draw
    int nextPoolID = 0;        // for the next period of a player who came this far
    int priceLevel = 0;        // of this draw; 0 is free
    std::string rewardString;
    int normalWeight = 0, raisedWeight = 0;  // below 0: the prize is certain
    FIELDS(RockPartyRewardPoolData, poolID, rewardID, rewardGroupLevel, nextPoolID, priceLevel,
           rewardString, normalWeight, raisedWeight)
};

struct DTRockPartyRewardPool {
    std::vector<RockPartyRewardPoolData> rockPartyRewardPoolData;
    FIELDS(DTRockPartyRewardPool, rockPartyRewardPoolData)

    // Null when there is none. Of two rows with the same ids the first counts.
    const RockPartyRewardPoolData* GetRow(int poolID, int rewardID) const;
    std::vector<int> GetRewardIDs(int poolID) const;

    mutable LazyIndex<std::pair<int, int>> index{"DTRockPartyRewardPool"};
};
