// The rows that the tables of events with a board share. A row has the members of all events; an
// event whose sheet has other columns derives a row that lists its own.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "tables/items/LazyItems.h"
#include "tables/items/MergeItemData.h"
#include "tables/reading/DayWindow.h"

struct EventSchedule {
    int scheduleID = 0;
    std::string previewStartDay, startDay, endDay;
    int configIndexInPlayerTier = 0, configIndexInPlayerTier_IAP = 0;  // from 1 on
    int rewardInfoID = 0, rewardInfoID_IAP = 0;
    int collectionID = 0, collectionID_IAP = 0;
    int unlockInfoID = 0;
    int mainSeriesID = 0;
    int pickaxeItemID = 0;
    int levelOffset = 0;  // the layout row of a new board's row 0
    std::string defaultItems;
    std::string suffix;  // of the run's skin
    int attachmentAbovePropFlag = 0;
    int attachmentSetPropGrayFlag = 0;
    int itemOverrideID = 0;

    std::int64_t PreviewDayTimeStamp() const;
    std::int64_t StartDayTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndDayTimeStamp() const { return end.EndOf(endDay); }
    // By the player's scheme, at each call.
    int ConfigIndexInPlayerTier() const;
    int RewardInfoID() const;
    int CollectionID() const;
    // The prop ids of the main series, level 1 first; empty when there is no such series.
    const std::vector<int>& MainSeries() const;

private:
    DayMoment preview, start, end;
};

struct EventConfig {
    int configID = 0;
    float taskItemRatio = 0;  // items for each point of an order's Score2
    int energyCostPerItem = 0;
    int randomRange = 0;
    FIELDS(EventConfig, configID, taskItemRatio, energyCostPerItem, randomRange)
};

// A group of the collection; the row without props holds the reward for the whole book.
struct EventPropCollection {
    int propCollectionID = 0;
    std::string rewardString;
    std::string seriesContent;
    std::string seriesLocale;  // a "#" stands for the skin's suffix
    FIELDS(EventPropCollection, propCollectionID, rewardString, seriesContent, seriesLocale)

    const std::vector<MergeItemData>& Rewards() const { return rewards.Of(rewardString); }
    std::vector<int> PropsToCollect() const;

private:
    LazyItems rewards;
};

struct EventStageRewardInfo {
    int rewardInfoID = 0;
    int stage = 0;  // from 0 on
    std::string rewardString;
    int nextStageScoreTarget = 0;
    // Where the stages repeat: what counts from the second pass on.
    std::string circleRewardString;
    int circleNextStageScoreTarget = 0;
    FIELDS(EventStageRewardInfo, rewardInfoID, stage, rewardString, nextStageScoreTarget)

    const std::vector<MergeItemData>& Rewards() const { return rewards.Of(rewardString); }
    const std::vector<MergeItemData>& CircleRewards() const {
        return circleRewards.Of(circleRewardString);
    }

private:
    LazyItems rewards, circleRewards;
};

struct EventUnlockInfo {
    int infoID = 0;
    int step = 0;  // from 1 on
    int unlockByProp = 0;
    int topRowAfterUnlock = 0;
    std::string unlockAreaSimple;  // two corners: "0,4;6,5"
    std::string unlockAreaDetail;  // single squares: "0,3;6,3"
    std::string unlockIconPos;     // in squares from the lower left corner: "3.5,5"
    FIELDS(EventUnlockInfo, infoID, step, unlockByProp, topRowAfterUnlock, unlockAreaSimple,
           unlockAreaDetail, unlockIconPos)

    // The squares of its area, x the column, moved up by `rowOffset`, as far as they lie on a board
    // of that size. A square may come twice.
    std::vector<Vector2Int> Area(int rowOffset, int rows, int columns) const;
    Vector2 UnlockIconPos() const;
};

struct EventLevelInitRow {
    int row = 0;
    std::string column1, column2, column3, column4, column5, column6, column7;  // "prop/attachment"
    // Of a shaft: how deep it is while this is the board's lowest row, and the row that is the
    // lowest once this one and all above it are clear.
    int depth = 0, targetRow = 0;
    FIELDS(EventLevelInitRow, row, column1, column2, column3, column4, column5, column6, column7)

    struct Cell {
        int propID = 0;  // below 1 the square stays empty
        int attachmentID = 0;
    };
    Cell GetCell(int column) const;
};

struct EventMainPropWeight {
    int level = 0, weight = 0;
    FIELDS(EventMainPropWeight, level, weight)
};

// What merging a prop brings in one run, in place of what its row says.
struct EventItemOverride {
    int id = 0, propID = 0;
    std::string customString;
    FIELDS(EventItemOverride, id, propID, customString)
};

// Days on which a timed boost starts whatever the player's progress.
struct EventBoostSchedule {
    int scheduleID = 0;
    std::string startDay, endDay;
    FIELDS(EventBoostSchedule, scheduleID, startDay, endDay)

    bool Holds(std::int64_t now) const;

private:
    DayMoment start, end;
};

struct EventBoostConfig {
    static constexpr int LastStep = 10;

    int configID = 0;
    std::string dailyTargetString;  // "0|2;1|3": the step that is expected on each day of the run
    // For each unlock step: rewards, hours without an unlock, minutes; joined by "#".
    std::string step1InfoString, step2InfoString, step3InfoString, step4InfoString, step5InfoString,
        step6InfoString, step7InfoString, step8InfoString, step9InfoString, step10InfoString;
    FIELDS(EventBoostConfig, configID, dailyTargetString, step1InfoString, step2InfoString,
           step3InfoString, step4InfoString, step5InfoString, step6InfoString, step7InfoString,
           step8InfoString, step9InfoString)

    struct Step {
        std::vector<MergeItemData> rewards;
        int inactiveHours = 3;
        int lastMinutes = 30;
        bool isValid = false;  // it has rewards, and both numbers make sense
    };
    // A step without a text has the numbers above; a number that cannot be read is 0.
    Step GetStep(int step) const;
    int DailyTarget(int day) const;  // 0 for a day without one, or with a step that no board has
};
