// The editions of the battle board, the phases of its enemy, and its first board. The game loads none
// of the three; see BattleBoardRehearsal.
#pragma once

#include "events/kit/edition/EditionTables.h"
#include "tables/items/LazyItems.h"

struct BattleBoardScheduleInfo : EditionRow {
    int rewardPropGroupASeriesID = 0, rewardPropGroupBSeriesID = 0, rewardPropGroupCSeriesID = 0,
        rewardPropGroupDSeriesID = 0, rewardPropGroupESeriesID = 0;
    // Offers; -1 for none.
    int onePlusOneSalePackID = -1, onePlusOneNormalPackID_High = -1,
        onePlusOneNormalPackID_Low = -1;
    int infoID = 0;  // of its phases
    HAS_FIELDS

    static int GetFirstPropIDFromSeriesID(int seriesID);  // 0 without such a series
    int MainPropFirstID() const { return GetFirstPropIDFromSeriesID(mainPropSeriesID); }
    // Up to 10 it is the first prop of the main series; 11 to 20 are the levels of group A, 21 to 30
    // those of B, and so on.
    int TranslatePlaceHolderIDToRealMergePropDataID(int placeholder) const;
    // 1 is the sale offer, 2 the high and 3 the low normal one.
    int PackOf(int code) const;
};

struct DTBattleBoardActivitySchedule {
    std::vector<BattleBoardScheduleInfo> scheduleData;
    HAS_FIELDS
};

struct BattleBoardActivityInfo {
    int scheduleID = 0;  // the edition's infoID
    int phaseID = 0;
    int totalHP = 0;
    std::string finalRewardString;
    std::string phaseRewardString;  // placeholders joined by ";" for each hit, the hits by "_"
    HAS_FIELDS

    const std::vector<MergeItemData>& FinalRewardItemDataList() const {
        return finalRewards.Of(finalRewardString);
    }
    // `hit` counts from 0; hits beyond the last list repeat that.
    std::vector<int> PlaceholdersOfHit(int hit) const;

private:
    LazyItems finalRewards;
};

struct DTBattleBoardActivityInfo {
    std::vector<BattleBoardActivityInfo> battleBoardInfoData;
    HAS_FIELDS

    const BattleBoardActivityInfo* GetActivityInfo(int scheduleID, int phaseID) const;
};

struct BattleActivityLevelInitData : ActivityLevelInitData {
    FIELDS(BattleActivityLevelInitData, Row, Column1, Column2, Column3, Column4, Column5, Column6,
           Column7)
};

struct DTBattleBoardActivityLevelInit {
    std::vector<BattleActivityLevelInitData> activityLevelInitData1;
    HAS_FIELDS
};
