/*
 * Answers lookups in the jigsaw's tables: by key through indexes kept beside the rows, and by the
 * present time for the schedule that is running. The schedule also picks its place in the tier's
 * list by the player's scheme.
 */
#include "events/jigsaw/DTJigsawActivity.h"

#include "framework/core/TimeUtil.h"
#include "services/experiments/ABTestManager.h"
#include "tables/items/LazyItems.h"

int JigsawActivitySchedule::ConfigIndexInPlayerTier() const {
    return ABTestManager::PlayerIsIAPScheme() ? configIndexInPlayerTier_IAP
                                              : configIndexInPlayerTier;
}

std::vector<MergeItemData> JigsawActivityStageInfo::Rewards() const {
    return ItemsOf(rewardString);
}

const JigsawActivitySchedule* DTJigsawActivity::GetSchedule(int scheduleID) const {
    return scheduleDic.Find(jigsawActivitySchedules, scheduleID,
                            [](const auto& row) { return row.scheduleID; });
}

const JigsawActivitySchedule* DTJigsawActivity::GetCurrentSchedule() const {
    return DayWindow::First(jigsawActivitySchedules, TimeUtil::GetRecentTimeStampInSeconds(),
                            Edges::None);
}

const JigsawActivityConfig* DTJigsawActivity::GetConfig(int configID) const {
    return configDic.Find(jigsawActivityConfigs, configID,
                          [](const auto& row) { return row.configID; });
}

const JigsawActivityStageInfo* DTJigsawActivity::GetStageInfo(int groupID, int stage) const {
    // The key is the pair, because stage numbers repeat from group to group: stage 1 of group 2
    // and stage 1 of group 3 are different rows.
    return stageInfoDic.Find(jigsawActivityStageInfos, {groupID, stage}, [](const auto& row) {
        return std::pair(row.stageInfoGroupID, row.stage);
    });
}
