/*
 * Picks the schedule row that is running or in preview now, out of the table that fits the
 * player's scheme. The lookups all go through Rows, so they agree on that table.
 */
#include "events/parrot/DTParrotActivitySchedule.h"

#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "services/experiments/ABTestManager.h"

std::int64_t ParrotActivityScheduleData::PreviewTimeStamp() const {
    // The date is parsed on first use and kept. A failure is kept too, so a bad date is logged
    // once for a row and not on every call.
    if (preview) return *preview;
    try {
        preview = TimeUtil::ParseConfigTimeStringOfYMDHMS(previewStartDay);
    } catch (const std::exception& error) {
        Log::Error("ParrotActivityScheduleData {0}: previewStartDay: {1}", scheduleID,
                   error.what());
        preview = DayWindow::Never;
    }
    return *preview;
}

const std::vector<ParrotActivityScheduleData>& DTParrotActivitySchedule::Rows() const {
    return ABTestManager::PlayerIsIAPScheme() ? parrotActivityScheduleData_IAP
                                              : parrotActivityScheduleData;
}

const ParrotActivityScheduleData* DTParrotActivitySchedule::GetScheduleData(int scheduleID) const {
    const auto found =
        std::ranges::find(Rows(), scheduleID, &ParrotActivityScheduleData::scheduleID);
    // Rows is asked twice and must give the same table both times, as iterators of different
    // vectors cannot be compared.
    return found == Rows().end() ? nullptr : &*found;
}

const ParrotActivityScheduleData* DTParrotActivitySchedule::GetCurrSchedule() const {
    return DayWindow::First(Rows(), TimeUtil::GetRecentTimeStampInSeconds(), Edges::None);
}

const ParrotActivityScheduleData* DTParrotActivitySchedule::GetCurrPreviewSchedule() const {
    // The time is read once, so that all rows are judged by the same second.
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    // Up to the first second of the run, or its entrance would go in between.
    for (const ParrotActivityScheduleData& row : Rows())
        if (DayWindow::Holds(row.PreviewTimeStamp(), row.StartMomentTimeStamp(), now, Edges::End))
            return &row;
    return nullptr;
}
