// The tombola's table: its periods, the wheel of each level, and the tasks that earn tokens.
#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "events/wheel/LotteryWheelRewardPool.h"
#include "tables/reading/DayWindow.h"

struct LotteryWheelSchedule {
    int scheduleID = 0;
    std::string startDay, endDay;
    int configIndexInPlayerTier = 0, configIndexInPlayerTier_IAP = 0;
    std::string packStringV1, packStringV2;  // the pack's offer kind for each pack level
    FIELDS(LotteryWheelSchedule, scheduleID, startDay, endDay, configIndexInPlayerTier,
           configIndexInPlayerTier_IAP, packStringV1, packStringV2)

    std::int64_t StartMomentTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndMomentTimeStamp() const { return end.EndOf(endDay); }
    int ConfigIndexInPlayerTier() const;
    std::vector<int> Packs(bool firstGroup) const;

    DayMoment start{}, end{};
};

struct LotteryWheelConfig {
    int configID = 0;
    std::string rewardPoolsString;  // one pool for each level
    int taskPool1Id = 0, taskPool2Id = 0;
    FIELDS(LotteryWheelConfig, configID, rewardPoolsString, taskPool1Id, taskPool2Id)

    std::vector<int> RewardPools() const;
};

struct LotteryWheelTaskPool {
    static constexpr int EndMarker = std::numeric_limits<int>::max();

    int taskPoolId = 0;
    int taskPoolType = 0;  // a TaskPassTaskType
    std::string taskPoolTaskRequirementsString;
    FIELDS(LotteryWheelTaskPool, taskPoolId, taskPoolType, taskPoolTaskRequirementsString)

    int TaskCount() const { return static_cast<int>(Requirements().size()); }
    // What the task at `index` asks for; EndMarker outside the list.
    int Requirement(int index) const;

private:
    const std::vector<int>& Requirements() const;

    mutable std::vector<int> requirements;
};

// Lookups answer null when there is no such row.
struct DTLotteryWheel {
    std::vector<LotteryWheelSchedule> lotteryWheelSchedules;
    std::vector<LotteryWheelConfig> lotteryWheelConfigs;
    std::vector<LotteryWheelRewardPool> lotteryWheelRewardPools;
    std::vector<LotteryWheelTaskPool> lotteryWheelTaskPools;
    FIELDS(DTLotteryWheel, lotteryWheelSchedules, lotteryWheelConfigs, lotteryWheelRewardPools,
           lotteryWheelTaskPools)

    // The loaded table; an empty one until then.
    static const DTLotteryWheel& Get();

    const LotteryWheelSchedule* GetLotteryWheelSchedule(int id) const;
    const LotteryWheelConfig* GetLotteryWheelConfig(int id) const;
    const LotteryWheelRewardPool* GetLotteryWheelRewardPool(int id) const;
    const LotteryWheelTaskPool* GetLotteryWheelTaskPool(int id) const;
    const LotteryWheelSchedule* GetCurrentSchedule() const;
    // The config exists, and so do all its wheels and both its task pools.
    bool IsPlayable(int configID) const;
};
