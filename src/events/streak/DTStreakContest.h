// The streak contest's table: its schedules, the rounds by player tier and streak layer, the pools
// of rivals, and the stages of the reward track.
#pragma once

#include "events/kit/contest/ContestTables.h"
#include "tables/items/LazyItems.h"

struct StreakContestRoundConfigData {
    int ConfigID = 0;    // 0: the first round of a layer in a contest
    int Singlewave = 0;  // the player's tier
    int StreakLayer = 0;
    int Multiplier = 0;
    std::string RewardScore;  // by rank: "100|60|30"
    int TargetScore = 0;
    int RobotNum = 0;
    std::string RobotPoolID;  // a pool for each rival; the last one serves the rest
    FIELDS(StreakContestRoundConfigData, ConfigID, Singlewave, StreakLayer, Multiplier, RewardScore,
           TargetScore, RobotNum, RobotPoolID)

    std::vector<int> RewardScoreList() const;
    std::vector<int> RobotPoolIDList() const;
};

struct StreakContestRewardConfigData {
    int Singlewave = 0;
    int Stage = 0;
    int NeedScore = 0;  // what this stage alone costs
    std::string Rewards;
    FIELDS(StreakContestRewardConfigData, Singlewave, Stage, NeedScore, Rewards)

    const std::vector<MergeItemData>& RewardList() const { return rewardList.Of(Rewards); }

private:
    LazyItems rewardList;
};

struct DTStreakContest {
    std::vector<ContestScheduleData> StreakContestSchedule;
    std::vector<StreakContestRoundConfigData> StreakContestRoundConfig;
    std::vector<RivalKindData> StreakContestAIPoolConfig;
    std::vector<RivalCurveData> StreakContestAICurveConfig;
    std::vector<StreakContestRewardConfigData> StreakContestRewardConfig;
    FIELDS(DTStreakContest, StreakContestSchedule, StreakContestRoundConfig,
           StreakContestAIPoolConfig, StreakContestAICurveConfig, StreakContestRewardConfig)

    const ContestScheduleData* GetSchedule(int scheduleID) const;
    const StreakContestRoundConfigData* GetRoundConfig(int configID, int tier, int layer) const;
    // By layer.
    std::vector<const StreakContestRoundConfigData*> GetRoundConfigs(int configID, int tier) const;
    // At most the highest layer that has a row.
    int ClampStreakLayer(int configID, int tier, int layer) const;
    // By stage.
    std::vector<const StreakContestRewardConfigData*> GetRewardConfigs(int tier) const;
};
