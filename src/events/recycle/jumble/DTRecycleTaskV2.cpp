/*
 * Finds rows by a plain search in table order, so the first match wins, and null means none.
 */
#include "events/recycle/jumble/DTRecycleTaskV2.h"

#include "framework/core/TimeUtil.h"

const RecycleTaskV2Config* DTRecycleTaskV2::GetConfig(int configID, int round) const {
    for (const auto& row : recycleTaskV2Configs)
        if (row.configID == configID && row.round == round) return &row;
    return nullptr;
}

const RecycleTaskV2Schedule* DTRecycleTaskV2::GetStartSchedule(std::int64_t now) const {
    for (const auto& row : recycleTaskV2Schedules) {
        // The start is inclusive and the end exclusive: a moment equal to the parsed end no longer
        // matches.
        if (now < TimeUtil::ParseConfigTimeStringOfYMDAsEndDay(row.endDay) &&
            TimeUtil::ParseConfigTimeStringOfYMD(row.startDay) <= now)
            return &row;
    }
    return nullptr;
}
