// The table of the wish event. The colossal and rebate events read its order overrides too.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "events/kit/run/BoardEventTable.h"
#include "events/kit/run/EventTables.h"

struct WishActivitySchedule : EventSchedule {
    int convertableSeriesID = 0;  // the statue wishes for its last prop
    FIELDS(WishActivitySchedule, scheduleID, previewStartDay, startDay, endDay,
           configIndexInPlayerTier, configIndexInPlayerTier_IAP, rewardInfoID, rewardInfoID_IAP,
           collectionID, collectionID_IAP, unlockInfoID, mainSeriesID, convertableSeriesID,
           levelOffset, defaultItems, suffix, attachmentAbovePropFlag, attachmentSetPropGrayFlag)
};

// An order that would give so many props of level 1 gives fewer of a higher level instead.
struct WishActivityItemOverride {
    int originalItemNum = 0;
    int newItemLevel = 0, newItemNum = 0;
    FIELDS(WishActivityItemOverride, originalItemNum, newItemLevel, newItemNum)
};

struct DTWishActivity : BoardEventTableOf<WishActivitySchedule> {
    std::vector<WishActivityItemOverride> wishActivityItemOverrides;
    FIELDS(DTWishActivity, schedules | Named("wishActivitySchedules"),
           configs | Named("wishActivityConfigs"),
           collections | Named("wishActivityPropCollections"),
           stages | Named("wishActivityStageRewardInfos"), wishActivityItemOverrides,
           unlockInfos | Named("wishActivityUnlockInfos"),
           layoutRows | Named("wishActivityLevelInitRows"),
           boostSchedules | Named("wishActivityBoostSchedules"),
           boostConfigs | Named("wishActivityBoostConfigs"))

    const WishActivityItemOverride* GetItemOverride(int originalItemNum) const {
        for (const WishActivityItemOverride& row : wishActivityItemOverrides)
            if (row.originalItemNum == originalItemNum) return &row;
        return nullptr;
    }
};
