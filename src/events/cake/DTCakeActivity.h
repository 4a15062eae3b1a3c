// The table of the cake event.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "events/kit/run/BoardEventTable.h"
#include "events/kit/run/EventTables.h"
#include "tables/fronts/TableChoices.h"
#include "tables/items/MergeItemData.h"

// Describes the rows of the cake event's table and the names under which they are stored. The
// general rows and lists come from the kit's BoardEventTableOf, while the schedule, the boost
// config and the dog's chest have types of their own here. The FIELDS lists tie members to stored
// columns, so a new member also has to be added there. RewardsInt turns a chest row's text into
// prop ids for the player's scheme.
struct CakeActivitySchedule : EventSchedule {
    int dogID = 0;  // the prop that is the dog's chest
    // A number used as a switch: 1 turns the boost on, and other values leave it off.
    int enableActivityBoost = 0;
    int dogInfoVersion = 0;
    // Inherited columns are listed here too, as FIELDS, unlike FIELDS_AFTER, names no base whose
    // list it continues.
    FIELDS(CakeActivitySchedule, scheduleID, previewStartDay, startDay, endDay,
           configIndexInPlayerTier, configIndexInPlayerTier_IAP, rewardInfoID, rewardInfoID_IAP,
           collectionID, collectionID_IAP, unlockInfoID, mainSeriesID, dogID, levelOffset,
           defaultItems, suffix, attachmentAbovePropFlag, attachmentSetPropGrayFlag,
           enableActivityBoost, itemOverrideID, dogInfoVersion)

    bool EnableActivityBoost() const { return enableActivityBoost == 1; }
};

// One stage of the dog's chest.
struct CakeActivityDogInfo {
    int dogPropID = 0;
    int stage = 0, nextStage = 0;
    int keyID = 0;  // the prop that opens it
    // Two texts for the same stage; RewardsInt picks between them by the player's scheme.
    std::string rewardString, rewardString_IAP;
    int dogInfoVersion = 0;
    FIELDS(CakeActivityDogInfo, dogPropID, stage, nextStage, keyID, rewardString, rewardString_IAP,
           dogInfoVersion)

    // One id for each entry, whatever its count.
    std::vector<int> RewardsInt() const {
        std::vector<int> ids;
        if (rewardString.empty()) return ids;
        // The parser appends its result to ids, which starts out empty.
        MergeItemData::ParseMergeItemDataListToIntList(
            TableChoices::Get().PlayerIsIAPScheme() ? rewardString_IAP : rewardString, ids);
        return ids;
    }
};

struct CakeActivityBoostConfig : EventBoostConfig {
    // The member itself is inherited; this adds its column after those of EventBoostConfig.
    FIELDS_AFTER(CakeActivityBoostConfig, EventBoostConfig, step10InfoString)
};

struct DTCakeActivity : BoardEventTableOf<CakeActivitySchedule, EventConfig, EventStageRewardInfo,
                                          EventLevelInitRow, CakeActivityBoostConfig> {
    // The one list that this struct declares itself, which is why it goes without Named below.
    std::vector<CakeActivityDogInfo> cakeActivityDogInfos;
    // Named gives an inherited list its stored name, so that the kit's schedules are found under
    // "cakeActivitySchedules". A changed name would no longer match the data.
    FIELDS(DTCakeActivity, schedules | Named("cakeActivitySchedules"),
           configs | Named("cakeActivityConfigs"),
           collections | Named("cakeActivityPropCollections"),
           stages | Named("cakeActivityStageRewardInfos"),
           itemOverrides | Named("cakeActivityItemOverrides"),
           unlockInfos | Named("cakeActivityUnlockInfos"),
           layoutRows | Named("cakeActivityLevelInitRows"), cakeActivityDogInfos,
           mainPropWeights | Named("cakeActivityMainPropWeights"),
           boostSchedules | Named("cakeActivityBoostSchedules"),
           boostConfigs | Named("cakeActivityBoostConfigs"))
};
