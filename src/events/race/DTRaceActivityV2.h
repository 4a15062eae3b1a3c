// The race's table: when it runs, what each round asks and pays, who the rivals are, and the chests
// after the 4th, 8th and 12th round. Chests and rounds come in two reward configurations.
#pragma once

#include "events/kit/contest/ContestTables.h"

struct RaceActivityV2OverallData {
    int ID = 0;
    int startTaskID = 0, endTaskID = 0;  // the orders of the players whom it serves
    std::string rewards_4th, rewards_8th, rewards_12th;
    FIELDS(RaceActivityV2OverallData, ID, startTaskID, endTaskID, rewards_4th, rewards_8th,
           rewards_12th)

    // The chest after so many won rounds; empty where there is none.
    std::vector<MergeItemData> RewardListAfter(int wonRounds) const;
};

struct RaceActivityV2SingleRoundData {
    int ID = 0;
    int startTaskID = 0, endTaskID = 0;
    int round = 0;
    int totalScore = 0, totalScore_IAP = 0;
    // A round that is lost with fewer points is not announced; negative: each one is.
    int lowScoreThreshold = 0, lowScoreThreshold_IAP = 0;
    std::string assignAIStrength;  // "[7,8]": rivals that always run
    std::string randomAIStrength;  // "[1,3]": the range from which the others are drawn
    std::string rewards, rewards_IAP;
    FIELDS(RaceActivityV2SingleRoundData, ID, startTaskID, endTaskID, round, totalScore,
           totalScore_IAP, lowScoreThreshold, lowScoreThreshold_IAP, assignAIStrength,
           randomAIStrength, rewards, rewards_IAP)

    int TotalScore() const;
    int LowScoreThreshold() const;
    // By rank. The player's scheme at the first call decides for the rest of the run.
    const std::vector<std::vector<MergeItemData>>& RewardListList() const;
    int RewardedRanks() const { return static_cast<int>(RewardListList().size()); }

private:
    mutable std::vector<std::vector<MergeItemData>> rewardListList;
};

struct DTRaceActivityV2 {
    std::vector<ContestScheduleData> raceActivityV2ScheduleData;
    std::vector<RaceActivityV2OverallData> raceActivityV2OverallData, raceActivityV2OverallData_2;
    std::vector<RaceActivityV2SingleRoundData> raceActivityV2SingleRoundData,
        raceActivityV2SingleRoundData_2;
    std::vector<RivalKindData> raceActivityV2AIData;
    std::vector<RivalCurveData> raceActivityV2CurveData;
    FIELDS(DTRaceActivityV2, raceActivityV2ScheduleData, raceActivityV2OverallData,
           raceActivityV2OverallData_2, raceActivityV2SingleRoundData,
           raceActivityV2SingleRoundData_2, raceActivityV2AIData, raceActivityV2CurveData)

    const ContestScheduleData* GetScheduleData(int scheduleID) const;
    const RaceActivityV2OverallData* GetOverallData(int id, int configIndex) const;
    const RaceActivityV2SingleRoundData* GetSingleRoundFromID(int id, int configIndex) const;
    // By the order that the player works on. Where no row serves it, an error is logged; the chests
    // then are those of the last row, and the round is null.
    const RaceActivityV2OverallData* GetOverallDataAccordingToPlayerData(int configIndex) const;
    const RaceActivityV2SingleRoundData* GetSingleRoundAccordingToPlayerData(int round,
                                                                             int configIndex) const;

    const RivalKindData* GetAIData(int id) const;
    const RivalKindData* GetRandomAI(const std::vector<int>& ids) const;  // by weight
    // The round's fixed rivals, topped up to four from its range.
    std::vector<int> GetAIIDList(const RaceActivityV2SingleRoundData& round) const;

private:
    const std::vector<RaceActivityV2OverallData>& GetActiveOverallDataList(int configIndex) const;
    const std::vector<RaceActivityV2SingleRoundData>& GetActiveSingleRoundDataList(
        int configIndex) const;
};
