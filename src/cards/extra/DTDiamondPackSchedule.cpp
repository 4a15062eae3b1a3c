/*
 * Both look-ups scan in table order and return the first match; the running row's groupID is the
 * key to its packages.
 */
#include "cards/extra/DTDiamondPackSchedule.h"

#include "framework/core/TimeUtil.h"

const DiamondPackScheduleData* DTDiamondPackSchedule::FindCurrentSchedule() const {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    for (const DiamondPackScheduleData& row : diamondPackScheduleData)
        if (row.GetStartTimeStamp() < now && now < row.GetEndDateStamp()) return &row;
    return nullptr;
}

const DiamondPackPackageGroupData* DTDiamondPackSchedule::GetDiamondPackPackageGroupData(
    int groupID) const {
    for (const DiamondPackPackageGroupData& group : diamondPackPackageGroupData)
        if (group.groupID == groupID) return &group;
    // Null here makes FindRun report no run, even with a current row.
    return nullptr;
}
