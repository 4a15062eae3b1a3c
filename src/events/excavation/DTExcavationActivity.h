// When the excavation runs, how fast pickaxes come, what it pays, and the rows of its shaft. An id
// without a row gives null; of two rows with one id the first counts.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "player/items/LazyItems.h"
#include "tables/reading/DayWindow.h"

struct ExcavationActivitySchedule {
    int scheduleID = 0;
    std::string previewStartDay, startDay, endDay;
    int infoIndexInPlayerTier = 0, infoIndexInPlayerTier_IAP = 0;  // from 1 on
    int rewardInfoID = 0, rewardInfoID_IAP = 0;
    int pickaxeItemID = 0;
    int levelOffset = 0;  // the top row of a new board
    std::string suffix;   // of the run's skin
    HAS_FIELDS

    std::int64_t PreviewDayTimeStamp() const { return preview.BeginOf(previewStartDay); }
    std::int64_t StartDayTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndDayTimeStamp() const { return end.EndOf(endDay); }
    // By the player's scheme, at each call.
    int InfoIndexInPlayerTier() const;
    int RewardInfoID() const;

private:
    DayMoment preview, start, end;
};

struct ExcavationActivityInfo {
    int infoID = 0;
    float taskItemRatio = 0;  // pickaxes for each point of an order's score
    int energyCostPerItem = 0;
    HAS_FIELDS
};

struct ExcavationRewardInfo {
    static constexpr int WholeCollection = -1, FirstSeries = 1000;

    int rewardInfoID = 0;
    int stageOrSeries = 0;  // a stage from 0 on, a series of finds, or the whole collection
    std::string rewardString;
    std::string seriesContent;  // a stage's score, or the finds of a series
    std::string locale;         // the name of a series; a "#" stands for the skin's suffix
    HAS_FIELDS

    const std::vector<MergeItemData>& Rewards() const { return rewards.Of(rewardString); }
    std::vector<int> SeriesContentIDList() const;
    int Target() const;  // of a stage; at least 1

private:
    LazyItems rewards;
};

struct ExcavationActivityLevelInitRow {
    int row = 0;
    std::string column1, column2, column3, column4, column5, column6;  // "prop/attachment"
    int depth = 0;      // shown while this is the bottom row
    int targetRow = 0;  // the next bottom row, once this row and all above it are clear
    HAS_FIELDS

    struct Cell {
        int propID = 0;  // below 1 the square stays empty
        int attachmentID = 0;
    };
    Cell GetCell(int column) const;
};

struct DTExcavationActivity {
    std::vector<ExcavationActivitySchedule> excavationActivitySchedules;
    std::vector<ExcavationActivityInfo> excavationActivityInfos;
    std::vector<ExcavationRewardInfo> excavationRewardInfos;
    std::vector<ExcavationActivityLevelInitRow> excavationActivityLevelInitData;
    HAS_FIELDS

    const ExcavationActivitySchedule* GetExcavationActivitySchedule(int scheduleID) const;
    // The first one that runs now, without its first and its last second.
    const ExcavationActivitySchedule* GetCurrentActivitySchedule(bool previewIncluded) const;
    const ExcavationActivityInfo* GetExcavationActivityInfo(int infoID) const;
    const ExcavationRewardInfo* GetExcavationRewardInfo(int infoID, int stageOrSeries) const;
    const ExcavationActivityLevelInitRow* GetExcavationActivityLevelInitRow(int row) const;
};
