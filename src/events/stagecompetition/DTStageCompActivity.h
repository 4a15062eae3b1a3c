// The stage competition's table: a round for each stretch of order waves, and the curves that say
// when a rival finishes each of its waves.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/items/MergeItemData.h"

struct StageCompSingleRoundData {
    static constexpr int TimeOutRank = 6;

    int ID = 0;
    int startSingleWaveID = 0, endSingleWaveID = 0;
    int triggerActivityThresholdInSeconds = 0;  // since the player's last wave
    int waveNum = 0;
    int activityDurationInHrs = 0;
    int standardCompleteTimeInSeconds = 0;
    std::string timeModifier;  // "0.8|1.2": a factor on that time for each rival
    std::string rewards;       // for ranks 1 to 5 and for a round out of time, joined by "_"
    FIELDS(StageCompSingleRoundData, ID, startSingleWaveID, endSingleWaveID,
           triggerActivityThresholdInSeconds, waveNum, activityDurationInHrs,
           standardCompleteTimeInSeconds, timeModifier, rewards)

    // In the order of the factors; rivals without one take the standard time.
    std::vector<int> RivalFinishTimes(int rivalCount) const;
    std::vector<MergeItemData> RewardsOf(int rank) const;  // empty without such a list
};

struct StageCompCurveData {
    int curveID = 0;
    int waveNum = 0;
    std::string curveTimeIntervalString;  // a weight for each wave: "1|1|2"
    FIELDS(StageCompCurveData, curveID, waveNum, curveTimeIntervalString)

    std::vector<float> TimeRatioList() const;
};

struct DTStageCompActivity {
    std::vector<StageCompSingleRoundData> stageCompSingleRoundData;
    std::vector<StageCompCurveData> stageCompCurveData;
    FIELDS(DTStageCompActivity, stageCompSingleRoundData, stageCompCurveData)

    const StageCompSingleRoundData* GetSingleRoundFromID(int id) const;
    // For the player's wave, or else the last row; null without rows.
    const StageCompSingleRoundData* GetPlayerRecentSingleRoundData() const;
    std::vector<const StageCompCurveData*> GetAllAvailableCurveDataList(int waveNum) const;
};
