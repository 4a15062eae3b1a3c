// The ladders of the hungry chicks: ten stages for each activity id, and the prop that stands for
// its token.
#pragma once

#include <string>
#include <vector>

#include "events/kit/ladder/StageLadder.h"

struct ParrotActivityData {
    int activityID = 0;
    int stage = 0;       // 1, 2, 3 ...
    int mainPropID = 0;  // its row in DTMergeLevelGoodsCollect names the token
    std::string rewardList;
    int stageTarget = 0;  // counted from the start of the stage
    FIELDS(ParrotActivityData, activityID, stage, mainPropID, rewardList, stageTarget)
};

struct DTParrotActivityInfo {
    static constexpr int DefaultMainPropID = 401001;

    std::vector<ParrotActivityData> parrotActivityData;
    FIELDS(DTParrotActivityInfo, parrotActivityData)

    const ParrotActivityData* GetParrotActivityData(int activityID, int stage) const;  // or null
    int GetMainPropID(int activityID) const;  // of its first row
    // From stage 1 up to the first stage that is missing.
    StageLadder GetLadder(int activityID) const;
    // For each of these stages, the score that clears it and all before it.
    std::vector<int> GetStageTotalScores(int activityID) const;
};
