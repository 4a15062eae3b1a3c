// The seasons of the card album: when each runs, what its album is, and what a full album gives.
#pragma once

#include "engine/data/Fields.h"
#include "tables/items/LazyItems.h"
#include "tables/reading/DayWindow.h"

struct CardCollectionScheduleData {
    int scheduleID = 0;
    std::string previewStartDay, startDay, endDay;
    int infoID = 0;  // the album
    // For a full album, by its level; and for raising it to the first and the second level.
    std::string rewardString, rewardStringUpgraded, rewardStringUpgraded2;
    std::string rewardStringWhenUpgrading, rewardStringWhenSecondUpgrading;
    std::string prefabSuffix;  // of the season's own screens and pictures
    std::string webPage;       // the odds; empty for none
    int outOfBuild = 0;        // 1: ends without a reminder and a last popup
    FIELDS(CardCollectionScheduleData, scheduleID, previewStartDay, startDay, endDay, infoID,
           rewardString, rewardStringUpgraded, rewardStringUpgraded2, rewardStringWhenUpgrading,
           rewardStringWhenSecondUpgrading, prefabSuffix, webPage, outOfBuild)

    std::int64_t PreviewStartMomentTimeStamp() const { return preview.BeginOf(previewStartDay); }
    std::int64_t StartMomentTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndMomentTimeStamp() const { return end.EndOf(endDay); }

    const std::vector<MergeItemData>& GetFinalReward(int albumLevel) const;
    const std::vector<MergeItemData>& GetUpgradeReward(int albumLevelAfterUpgrade) const;

private:
    DayMoment preview, start, end;
    LazyItems rewards, rewardsUpgraded, rewardsUpgraded2, whenUpgrading, whenSecondUpgrading;
};

struct DTCardCollectionSchedule {
    std::vector<CardCollectionScheduleData> cardCollectionScheduleData;
    FIELDS(DTCardCollectionSchedule, cardCollectionScheduleData)

    const CardCollectionScheduleData* GetScheduleData(int scheduleID) const;
    // The season that runs or is announced.
    const CardCollectionScheduleData* GetNowSchedule() const;
};
