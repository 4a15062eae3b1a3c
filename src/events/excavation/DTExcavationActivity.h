// The table of the excavation, whose board sinks down a shaft.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "events/kit/run/BoardEventTable.h"
#include "events/kit/run/EventTables.h"
#include "tables/items/LazyItems.h"

struct ExcavationActivitySchedule : EventSchedule {
    FIELDS(ExcavationActivitySchedule, scheduleID, previewStartDay, startDay, endDay,
           configIndexInPlayerTier | Named("infoIndexInPlayerTier"),
           configIndexInPlayerTier_IAP | Named("infoIndexInPlayerTier_IAP"), rewardInfoID,
           rewardInfoID_IAP, pickaxeItemID, levelOffset, suffix)
};

struct ExcavationActivityInfo : EventConfig {
    FIELDS(ExcavationActivityInfo, configID | Named("infoID"), taskItemRatio, energyCostPerItem)
};

struct ExcavationRewardInfo {
    static constexpr int WholeCollection = -1, FirstSeries = 1000;

    int rewardInfoID = 0;
    int stageOrSeries = 0;  // a stage from 0 on, a series of finds, or the whole collection
    std::string rewardString;
    std::string seriesContent;  // a stage's score, or the finds of a series
    std::string locale;         // the name of a series; a "#" stands for the skin's suffix
    FIELDS(ExcavationRewardInfo, rewardInfoID, stageOrSeries, rewardString, seriesContent, locale)

    const std::vector<MergeItemData>& Rewards() const { return rewards.Of(rewardString); }
    std::vector<int> SeriesContentIDList() const;
    int Target() const;  // of a stage; at least 1

private:
    LazyItems rewards;
};

struct ExcavationActivityLevelInitRow : EventLevelInitRow {
    FIELDS(ExcavationActivityLevelInitRow, row, column1, column2, column3, column4, column5,
           column6, depth, targetRow)
};

struct DTExcavationActivity
    : BoardEventTableOf<ExcavationActivitySchedule, ExcavationActivityInfo, EventStageRewardInfo,
                        ExcavationActivityLevelInitRow> {
    std::vector<ExcavationRewardInfo> excavationRewardInfos;
    FIELDS(DTExcavationActivity, schedules | Named("excavationActivitySchedules"),
           configs | Named("excavationActivityInfos"), excavationRewardInfos,
           layoutRows | Named("excavationActivityLevelInitData"))

    const ExcavationRewardInfo* GetExcavationRewardInfo(int infoID, int stageOrSeries) const;
};
