/*
 * Finds reward rows by their info id and their stage or series, and reads the numbers in their
 * content cell.
 */
#include "events/excavation/DTExcavationActivity.h"

#include <algorithm>

#include "tables/reading/Cells.h"

std::vector<int> ExcavationRewardInfo::SeriesContentIDList() const {
    return Cells::Ints(seriesContent, {"ExcavationRewardInfo", stageOrSeries, "seriesContent"});
}

// Only the first number of the cell counts. An empty cell, a zero or a negative number gives 1.
int ExcavationRewardInfo::Target() const {
    const std::vector<int> content = SeriesContentIDList();
    return content.empty() ? 1 : std::max(content.front(), 1);
}

const ExcavationRewardInfo* DTExcavationActivity::GetExcavationRewardInfo(int infoID,
                                                                          int stageOrSeries) const {
    for (const ExcavationRewardInfo& row : excavationRewardInfos)
        if (row.rewardInfoID == infoID && row.stageOrSeries == stageOrSeries) return &row;
    return nullptr;
}
