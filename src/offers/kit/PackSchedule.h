// Schedules of packs that run from the first second of one game day until the day after another begins.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/data/Fields.h"
#include "framework/steps/ProcessType.h"
#include "tables/schedules/ActivityScheduleData.h"

struct PackScheduleData : ActivityScheduleData {
    FIELDS_AFTER(PackScheduleData, ActivityScheduleData)

    std::int64_t StartTimestamp() const { return StartMomentTimeStamp(); }
    std::int64_t EndTimestamp() const { return EndMomentTimeStamp() + 1; }  // no longer part of it
};

namespace PackSchedule {
// The first row that holds the moment; null when none does.
const PackScheduleData* GetSchedule(const std::vector<PackScheduleData>& rows, std::int64_t now);
// The next start or end after the moment; DayWindow::Never when none comes.
std::int64_t GetNextBoundary(const std::vector<PackScheduleData>& rows, std::int64_t now);
// A run has begun while the map is shown: its popup is queued there, unless it is already.
void QueueOnOpenMap(ProcessType popup);
}  // namespace PackSchedule
