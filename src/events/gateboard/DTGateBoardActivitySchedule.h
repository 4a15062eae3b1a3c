// The editions of the gate board, the groups of their collection, and the board of each stage.
#pragma once

#include "events/kit/edition/EditionTables.h"
#include "tables/items/LazyItems.h"

struct GateboardActivityInfo : EditionRow {
    int baseAttachmentIDOffset = 0;  // added to the attachments of the layouts
    int propCollectionID = 0;
    int useBoardVersion = 0;  // 1 or 2
    int onePlusOneSalePackID = 0, onePlusOneNormalPackID = 0;
    HAS_FIELDS
};

// A group of the collection; the row without props holds the reward for all of it.
struct GateBoardPropCollection {
    int propCollectionID = 0;
    std::string rewardString;
    std::string seriesContent;  // prop ids joined by ";"
    std::string seriesLocale;
    HAS_FIELDS

    const std::vector<MergeItemData>& Rewards() const { return rewards.Of(rewardString); }
    std::vector<int> PropsToCollect() const;

private:
    LazyItems rewards;
};

struct DTGateBoardActivitySchedule {
    using Layout = std::vector<ActivityLevelInitData>;

    std::vector<GateboardActivityInfo> scheduleData;
    std::vector<GateBoardPropCollection> gateBoardPropCollectionDatas;
    Layout gateBoardData1, gateBoardData2, gateBoardData3, gateBoardData4;
    Layout gateBoardData1_2, gateBoardData2_2, gateBoardData3_2, gateBoardData4_2;
    HAS_FIELDS

    const GateboardActivityInfo* GetActivityInfo(int activityID) const {
        return FindEdition(scheduleData, activityID);
    }
    const GateboardActivityInfo* GetNowGateboardActivityInfo() const {
        return FindCurrentEdition(scheduleData);
    }
    // In table order.
    std::vector<const GateBoardPropCollection*> GetGateBoardPropCollections(int collectionID) const;
    // An unknown stage gets the first layout; an unknown version is logged and counts as 1.
    const Layout& GetLevelInitData(int boardVersion, int stageID) const;
    // That layout with the edition's own props and attachments.
    std::vector<ActivityBoardKind::Cell> FirstCells(const GateboardActivityInfo& edition,
                                                    int stageID) const;
};
