// The penguin contest's table: its schedules, the rounds by band of order waves and streak layer,
// the pools of opponents, and the stages of the reward track.
#pragma once

#include "events/kit/contest/ContestTables.h"
#include "tables/items/LazyItems.h"

struct PenguinContestRoundConfigData {
    int ConfigID = 0;                  // 0: the first round of a layer in a contest
    int SingleWaveID = 0;              // names the band
    std::string SinglewaveStartIndex;  // of "12|30" the first number counts
    int SinglewaveEndIndex = 0;
    float ExtraPoint = 0;  // contest score for each point of an order; 0: two
    int StreakLayer = 0;
    int Multiplier = 0;
    int RewardScore = 0;
    int RoundHP = 0;
    std::string RobotPoolID;  // "1|2": one of them is drawn
    FIELDS(PenguinContestRoundConfigData, ConfigID, SingleWaveID, SinglewaveStartIndex,
           SinglewaveEndIndex, ExtraPoint, StreakLayer, Multiplier, RewardScore, RoundHP,
           RobotPoolID)

    bool ContainsLockedSinglewave(int wave) const;
    std::vector<int> RobotPoolIDList() const;
};

struct PenguinContestRewardConfigData {
    int Singlewave = 0;  // the band
    int Stage = 0;
    int NeedScore = 0;  // the total that reaches this stage
    std::string Rewards;
    FIELDS(PenguinContestRewardConfigData, Singlewave, Stage, NeedScore, Rewards)

    const std::vector<MergeItemData>& RewardList() const { return rewardList.Of(Rewards); }

private:
    LazyItems rewardList;
};

using PenguinStages = std::vector<const PenguinContestRewardConfigData*>;

struct DTPenguinContest {
    std::vector<ContestScheduleData> PenguinContestSchedule;
    std::vector<PenguinContestRoundConfigData> PenguinContestRoundConfig;
    std::vector<RivalKindData> PenguinContestAIPoolConfig;
    std::vector<RivalCurveData> PenguinContestAICurveConfig;  // only their times count
    std::vector<PenguinContestRewardConfigData> PenguinContestRewardConfig;
    FIELDS(DTPenguinContest, PenguinContestSchedule, PenguinContestRoundConfig,
           PenguinContestAIPoolConfig, PenguinContestAICurveConfig, PenguinContestRewardConfig)

    const ContestScheduleData* GetSchedule(int scheduleID) const;
    // The band that holds the wave; 0 when none does.
    int ResolveSingleWaveID(int configID, int wave) const;
    // By layer.
    std::vector<const PenguinContestRoundConfigData*> GetRoundConfigs(int configID, int wave) const;
    const PenguinContestRoundConfigData* GetRoundConfig(int configID, int wave, int layer) const;
    // Between 1 and the highest layer that has a row.
    int ClampStreakLayer(int configID, int wave, int layer) const;
    // One opponent for each pool, by weight. A pool without rows gives none.
    std::vector<const RivalKindData*> PickRandomAIsFromPools(const std::vector<int>& poolIDs) const;
    // By stage.
    PenguinStages GetRewardConfigs(int singleWaveID) const;
    // How many stages that score reaches; one counts only when all before it do.
    static int CountReached(const PenguinStages& stages, int totalRewardScore);
};
