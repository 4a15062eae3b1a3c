// The table of the farm event.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "events/kit/run/BoardEventTable.h"
#include "events/kit/run/EventTables.h"

// Adds no fields of its own. It only lists those of the base that the farm's table fills.
struct FarmActivitySchedule : EventSchedule {
    FIELDS(FarmActivitySchedule, scheduleID, previewStartDay, startDay, endDay,
           configIndexInPlayerTier, configIndexInPlayerTier_IAP, rewardInfoID, rewardInfoID_IAP,
           collectionID, collectionID_IAP, unlockInfoID, mainSeriesID, levelOffset, defaultItems,
           suffix, attachmentAbovePropFlag, attachmentSetPropGrayFlag, itemOverrideID)
};

// The two extra fields concern the circles, the repeated passes through the stages.
struct FarmActivityStageRewardInfo : EventStageRewardInfo {
    FIELDS_AFTER(FarmActivityStageRewardInfo, EventStageRewardInfo, circleRewardString,
                 circleNextStageScoreTarget)
};

// What a merge that makes this prop scores.
struct FarmActivityItemScoreConfig {
    int propID = 0, score = 0;
    FIELDS(FarmActivityItemScoreConfig, propID, score)
};

// The base keeps its lists under general names, so each is paired here with its name in the farm's
// table. The score list is the farm's own and needs no second name.
struct DTFarmActivity
    : BoardEventTableOf<FarmActivitySchedule, EventConfig, FarmActivityStageRewardInfo> {
    std::vector<FarmActivityItemScoreConfig> farmActivityItemScoreConfigs;
    FIELDS(DTFarmActivity, schedules | Named("farmActivitySchedules"),
           configs | Named("farmActivityConfigs"),
           collections | Named("farmActivityPropCollections"),
           stages | Named("farmActivityStageRewardInfos"),
           unlockInfos | Named("farmActivityUnlockInfos"),
           layoutRows | Named("farmActivityLevelInitRows"),
           mainPropWeights | Named("farmActivityMainPropWeights"),
           boostSchedules | Named("farmActivityBoostSchedules"),
           boostConfigs | Named("farmActivityBoostConfigs"), farmActivityItemScoreConfigs,
           itemOverrides | Named("farmActivityItemOverrides"))

    const FarmActivityItemScoreConfig* GetItemScoreConfig(int propID) const {
        // Searches from the front, so the first of two rows for the same prop wins. The pointer
        // leads into the vector and holds only while the vector is unchanged.
        for (const FarmActivityItemScoreConfig& row : farmActivityItemScoreConfigs)
            if (row.propID == propID) return &row;
        // Null means that the prop scores nothing, which FarmActivityModel::ScoreOf turns into 0.
        return nullptr;
    }
};
