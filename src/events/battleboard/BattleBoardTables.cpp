#include "events/battleboard/BattleBoardTables.h"

#include <algorithm>
#include <array>

#include "framework/util/Split.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropMergeData.h"
#include "tables/reading/Cells.h"

FIELDS_OF(BattleBoardScheduleInfo, activityID, previewStartDay, startDay, endDay, packStartDay,
          mainPropSeriesID, rewardPropGroupASeriesID, rewardPropGroupBSeriesID,
          rewardPropGroupCSeriesID, rewardPropGroupDSeriesID, rewardPropGroupESeriesID,
          energyCostString, basePropID, perfabSuffix, onePlusOneSalePackID,
          onePlusOneNormalPackID_High, onePlusOneNormalPackID_Low, infoID)
FIELDS_OF(DTBattleBoardActivitySchedule, scheduleData)
FIELDS_OF(BattleBoardActivityInfo, scheduleID, phaseID, totalHP, finalRewardString,
          phaseRewardString)
FIELDS_OF(DTBattleBoardActivityInfo, battleBoardInfoData)
FIELDS_OF(DTBattleBoardActivityLevelInit, activityLevelInitData1)

int BattleBoardScheduleInfo::GetFirstPropIDFromSeriesID(int seriesID) {
    const PropMergeData* series = TableOf<DTMergePropMergeData>()->GetDataRow(seriesID);
    return series && !series->MergeRoute().empty() ? series->MergeRoute().front() : 0;
}

int BattleBoardScheduleInfo::TranslatePlaceHolderIDToRealMergePropDataID(int placeholder) const {
    if (placeholder <= 10) return MainPropFirstID();
    const std::array groups{rewardPropGroupASeriesID, rewardPropGroupBSeriesID,
                            rewardPropGroupCSeriesID, rewardPropGroupDSeriesID,
                            rewardPropGroupESeriesID};
    const int group = std::min((placeholder - 11) / 10, 4);
    return GetFirstPropIDFromSeriesID(groups[group]) + placeholder - 11 - 10 * group;
}

int BattleBoardScheduleInfo::PackOf(int code) const {
    if (code == 3) return onePlusOneNormalPackID_Low;
    return code == 2 ? onePlusOneNormalPackID_High : onePlusOneSalePackID;
}

std::vector<int> BattleBoardActivityInfo::PlaceholdersOfHit(int hit) const {
    std::string_view list;
    for (const std::string_view each : Split(phaseRewardString, '_')) {
        list = each;
        if (hit-- <= 0) break;
    }
    return Cells::Ints(list, {"BattleBoardActivityInfo", phaseID, "phaseRewardString"});
}

const BattleBoardActivityInfo* DTBattleBoardActivityInfo::GetActivityInfo(int scheduleID,
                                                                          int phaseID) const {
    for (const auto& row : battleBoardInfoData)
        if (row.scheduleID == scheduleID && row.phaseID == phaseID) return &row;
    return nullptr;
}
