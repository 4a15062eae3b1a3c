/*
 * Finds the sale row that is valid now for this player. A row must contain the present time and
 * pass SkipSchedule, which compares it with the id kept in MergeModel and with the experiment
 * group.
 */
#include "gifts/bubblesale/DTBubbleSale.h"

#include "engine/base/Lists.h"
#include "framework/core/TimeUtil.h"
#include "merge/board/model/MergeModel.h"
#include "services/experiments/ABTestManager.h"

namespace {
constexpr std::array BASEGROUP{8, 10, 12, 14, 16, 18, 20, 22};
constexpr std::array ALTERGROUP{7, 9, 11, 13, 15, 17, 19, 21};
// Differs from 0, which is stored when the id has been settled without a sale.
constexpr int NotFixedYet = -1;
}  // namespace

std::int64_t BubbleSaleSchedule::StartDayTimeStamp() const {
    return TimeUtil::ParseConfigTimeStringOfYMD(startDay);
}

std::int64_t BubbleSaleSchedule::EndDayTimeStamp() const {
    return TimeUtil::ParseConfigTimeStringOfYMDAsEndDay(endDay);
}

// True means that the row is hidden. Groups 0 and 1 hide the odd list, group 2 hides the even one,
// and any other group hides everything. With 9 as the kept id, group 2 sees row 9 and group 1 does
// not.
bool DTBubbleSale::SkipSchedule(int scheduleID) {
    if (scheduleID != MergeModel::Instance().GetSpecialPreservedBubbleSaleScheduleID()) return true;
    const int group = ABTestManager::RemoteConfig_BubbleSaleSchedule_20260121();
    if (group == 0 || group == 1) return Contains(ALTERGROUP, scheduleID);
    return group != 2 || Contains(BASEGROUP, scheduleID);
}

const BubbleSaleSchedule* DTBubbleSale::GetCurrentSchedule() const {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    for (const BubbleSaleSchedule& row : bubbleSaleSchedules) {
        // Both ends are exclusive. The first row that fits wins, so the order in the table decides
        // between overlapping rows.
        if (row.StartDayTimeStamp() < now && now < row.EndDayTimeStamp() &&
            !SkipSchedule(row.scheduleID))
            return &row;
    }
    return nullptr;
}

// Writes at most once: any stored value other than -1 is left alone.
void DTBubbleSale::InitSpecialPreservedBubbleSaleScheduleID() const {
    MergeModel& board = MergeModel::Instance();
    if (board.GetSpecialPreservedBubbleSaleScheduleID() != NotFixedYet) return;
    const BubbleSaleSchedule* current = GetCurrentSchedule();
    board.SetSpecialPreservedBubbleSaleScheduleID(current ? current->scheduleID : 0);
}
