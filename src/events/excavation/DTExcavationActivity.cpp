#include "events/excavation/DTExcavationActivity.h"

#include <algorithm>
#include <array>

#include "framework/core/TimeUtil.h"
#include "tables/fronts/TableChoices.h"
#include "tables/reading/Cells.h"

FIELDS_OF(ExcavationActivitySchedule, scheduleID, previewStartDay, startDay, endDay,
          infoIndexInPlayerTier, infoIndexInPlayerTier_IAP, rewardInfoID, rewardInfoID_IAP,
          pickaxeItemID, levelOffset, suffix)
FIELDS_OF(ExcavationActivityInfo, infoID, taskItemRatio, energyCostPerItem)
FIELDS_OF(ExcavationRewardInfo, rewardInfoID, stageOrSeries, rewardString, seriesContent, locale)
FIELDS_OF(ExcavationActivityLevelInitRow, row, column1, column2, column3, column4, column5, column6,
          depth, targetRow)
FIELDS_OF(DTExcavationActivity, excavationActivitySchedules, excavationActivityInfos,
          excavationRewardInfos, excavationActivityLevelInitData)

namespace {
using Table = DTExcavationActivity;

template <class Row, class Fits>
const Row* First(const std::vector<Row>& rows, Fits fits) {
    const auto found = std::ranges::find_if(rows, fits);
    return found == rows.end() ? nullptr : &*found;
}
}  // namespace

int ExcavationActivitySchedule::InfoIndexInPlayerTier() const {
    return TableChoices::Get().PlayerIsIAPScheme() ? infoIndexInPlayerTier_IAP
                                                   : infoIndexInPlayerTier;
}

int ExcavationActivitySchedule::RewardInfoID() const {
    return TableChoices::Get().PlayerIsIAPScheme() ? rewardInfoID_IAP : rewardInfoID;
}

std::vector<int> ExcavationRewardInfo::SeriesContentIDList() const {
    return Cells::Ints(seriesContent, {"ExcavationRewardInfo", stageOrSeries, "seriesContent"});
}

int ExcavationRewardInfo::Target() const {
    const std::vector<int> content = SeriesContentIDList();
    return content.empty() ? 1 : std::max(content.front(), 1);
}

ExcavationActivityLevelInitRow::Cell ExcavationActivityLevelInitRow::GetCell(int column) const {
    const std::array columns{&column1, &column2, &column3, &column4, &column5, &column6};
    auto ids =
        Cells::Ints(*columns.at(column), {"ExcavationActivityLevelInitRow", row, "column"}, '/');
    ids.resize(2);
    return {ids[0], ids[1]};
}

const ExcavationActivitySchedule* Table::GetExcavationActivitySchedule(int scheduleID) const {
    return First(excavationActivitySchedules,
                 [=](auto& each) { return each.scheduleID == scheduleID; });
}

const ExcavationActivitySchedule* Table::GetCurrentActivitySchedule(bool previewIncluded) const {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    return First(excavationActivitySchedules, [=](auto& each) {
        const auto begin = previewIncluded ? each.PreviewDayTimeStamp() : each.StartDayTimeStamp();
        return DayWindow::Holds(begin, each.EndDayTimeStamp(), now, Edges::None);
    });
}

const ExcavationActivityInfo* Table::GetExcavationActivityInfo(int infoID) const {
    return First(excavationActivityInfos, [=](auto& each) { return each.infoID == infoID; });
}

const ExcavationRewardInfo* Table::GetExcavationRewardInfo(int infoID, int stageOrSeries) const {
    return First(excavationRewardInfos, [=](auto& each) {
        return each.rewardInfoID == infoID && each.stageOrSeries == stageOrSeries;
    });
}

const ExcavationActivityLevelInitRow* Table::GetExcavationActivityLevelInitRow(int row) const {
    return First(excavationActivityLevelInitData, [=](auto& each) { return each.row == row; });
}
