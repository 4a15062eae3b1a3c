/*
 * Finds the season of the card album by number or by the current time, and picks its rewards by
 * album level. The reward texts are read through lazy holders in the row, so the returned lists
 * belong to that row.
 */
#include "cards/tables/DTCardCollectionSchedule.h"

#include "framework/core/TimeUtil.h"

const std::vector<MergeItemData>& CardCollectionScheduleData::GetFinalReward(int albumLevel) const {
    if (albumLevel > 1) return rewardsUpgraded2.Of(rewardStringUpgraded2);
    return albumLevel == 1 ? rewardsUpgraded.Of(rewardStringUpgraded) : rewards.Of(rewardString);
}

const std::vector<MergeItemData>& CardCollectionScheduleData::GetUpgradeReward(
    int albumLevelAfterUpgrade) const {
    // Takes the level reached, not the one left: going from 0 to 1 gives the first reward, from 1
    // to 2 the second.
    return albumLevelAfterUpgrade < 2 ? whenUpgrading.Of(rewardStringWhenUpgrading)
                                      : whenSecondUpgrading.Of(rewardStringWhenSecondUpgrading);
}

const CardCollectionScheduleData* DTCardCollectionSchedule::GetScheduleData(int scheduleID) const {
    for (auto& season : cardCollectionScheduleData)
        if (season.scheduleID == scheduleID) return &season;
    return nullptr;
}

const CardCollectionScheduleData* DTCardCollectionSchedule::GetNowSchedule() const {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    // The window opens with the preview, so a season found here may not have started. If windows
    // overlap, the earlier row wins.
    for (auto& season : cardCollectionScheduleData)
        if (DayWindow::Holds(season.PreviewStartMomentTimeStamp(), season.EndMomentTimeStamp(),
                             now))
            return &season;
    return nullptr;
}
