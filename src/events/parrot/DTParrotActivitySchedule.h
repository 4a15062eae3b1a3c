// When the hungry chicks are announced and when they are fed. Players of the purchase scheme have a
// calendar of their own.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/reading/DayWindow.h"

struct ParrotActivityScheduleData {
    int scheduleID = 0;           // later schedules have larger ids
    int activityID = 0;           // the ladder; below 1 the player's tier gives it
    std::string previewStartDay;  // "2026/2/15 0:00:00"
    std::string startDay, endDay;
    std::string suffix;             // of asset names
    int infoIndexInPlayerTier = 0;  // a place in the tier's list of ladders, counted from 1
    FIELDS(ParrotActivityScheduleData, scheduleID, activityID, previewStartDay, startDay, endDay,
           suffix, infoIndexInPlayerTier)

    std::int64_t StartMomentTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndMomentTimeStamp() const { return end.EndOf(endDay); }
    // A text that is no moment is logged, and gives no preview.
    std::int64_t PreviewTimeStamp() const;

private:
    DayMoment start, end;
    mutable std::optional<std::int64_t> preview;
};

struct DTParrotActivitySchedule {
    std::vector<ParrotActivityScheduleData> parrotActivityScheduleData,
        parrotActivityScheduleData_IAP;
    FIELDS(DTParrotActivitySchedule, parrotActivityScheduleData, parrotActivityScheduleData_IAP)

    // All look in the player's list, and answer null when there is none. Windows do not hold their
    // first and last second.
    const ParrotActivityScheduleData* GetScheduleData(int scheduleID) const;
    const ParrotActivityScheduleData* GetCurrSchedule() const;
    const ParrotActivityScheduleData* GetCurrPreviewSchedule() const;

private:
    const std::vector<ParrotActivityScheduleData>& Rows() const;
};
