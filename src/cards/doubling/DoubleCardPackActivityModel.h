// Double card packs: on the days of its schedule, the first visit to the main board starts half an
// hour in which every order pays its card pack twice.
#pragma once

#include "player/saves/BaseModel.h"
#include "tables/reading/DayWindow.h"

struct DoubleCardPackActivitySchedule {
    int scheduleID = 0;
    std::string startDay, endDay;
    FIELDS(DoubleCardPackActivitySchedule, scheduleID, startDay, endDay)

    std::int64_t StartTimestamp() const { return start.BeginOf(startDay); }
    std::int64_t EndTimestamp() const { return end.EndOf(endDay); }

private:
    DayMoment start, end;
};

struct DTDoubleCardPackActivity {
    std::vector<DoubleCardPackActivitySchedule> doubleCardPackActivitySchedules;
    FIELDS(DTDoubleCardPackActivity, doubleCardPackActivitySchedules)

    const DoubleCardPackActivitySchedule* GetCurrentSchedule() const;  // both ends included
};

struct DoubleCardPackActivityModelData : BaseModelData {
    int currentScheduleID = 0;
    std::int64_t currentActivityEndTimestamp = 0, nextAvailableStartTimestamp = 0;  // Unix seconds
    bool pendingStartPopup = false;
    bool hasStartedToday = false;
    FIELDS(DoubleCardPackActivityModelData, currentScheduleID, currentActivityEndTimestamp,
           nextAvailableStartTimestamp, pendingStartPopup, hasStartedToday)
};

class DoubleCardPackActivityModel
    : public BaseModel<DoubleCardPackActivityModel, DoubleCardPackActivityModelData> {
public:
    static constexpr int UnlockLevel = 7;
    static constexpr std::int64_t DurationSeconds = 1800, CooldownSeconds = 3600;

    // A run lasts its whole time, also when its row ends meanwhile.
    bool ActivityActive() const;
    bool PendingStartPopup() const { return Data.pendingStartPopup; }
    std::int64_t CurrentActivityEndTimestamp() const { return Data.currentActivityEndTimestamp; }

    bool TryStartActivity();
    void RecordStartPopup() { Change(Data.pendingStartPopup, false); }
    void OnNewDay() { Change(Data.hasStartedToday, false); }
};
