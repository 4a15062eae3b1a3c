// The days on which the jumble sale may begin, and its rounds.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/Fields.h"

struct RecycleTaskV2Schedule {
    int scheduleID = 0;
    int configIndexInPlayerTier = 0;  // from 1
    std::string startDay, endDay;
    FIELDS(RecycleTaskV2Schedule, scheduleID, configIndexInPlayerTier, startDay, endDay)
};

struct RecycleTaskV2Config {
    int configID = 0;
    int round = 0;                   // from 1
    int require = 0;                 // tags that complete it
    int rewardTaskTime = 0;          // seconds for which it opens the stall
    int valueMin = 0, valueMax = 0;  // of what the stall then asks for
    FIELDS(RecycleTaskV2Config, configID, round, require, rewardTaskTime, valueMin, valueMax)
};

struct DTRecycleTaskV2 {
    std::vector<RecycleTaskV2Schedule> recycleTaskV2Schedules;
    std::vector<RecycleTaskV2Config> recycleTaskV2Configs;
    FIELDS(DTRecycleTaskV2, recycleTaskV2Schedules, recycleTaskV2Configs)

    const RecycleTaskV2Config* GetConfig(int configID, int round) const;
    const RecycleTaskV2Schedule* GetStartSchedule(std::int64_t now) const;
};
