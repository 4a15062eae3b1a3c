/*
 * Decides when a run of double packs may begin and how long it lasts. TryStartActivity checks the
 * level, the daily flag, the cooldown and the schedule in turn, then writes the new run and saves
 * it. Afterwards ActivityActive compares the clock with the stored end alone, so the schedule
 * matters only at the start.
 */
#include "cards/doubling/DoubleCardPackActivityModel.h"

#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"

const DoubleCardPackActivitySchedule* DTDoubleCardPackActivity::GetCurrentSchedule() const {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    // Where rows overlap, the first in table order wins.
    for (const DoubleCardPackActivitySchedule& row : doubleCardPackActivitySchedules)
        if (row.StartTimestamp() <= now && now <= row.EndTimestamp()) return &row;
    return nullptr;
}

bool DoubleCardPackActivityModel::ActivityActive() const {
    return TimeUtil::GetRecentTimeStampInSeconds() < Data.currentActivityEndTimestamp;
}

bool DoubleCardPackActivityModel::TryStartActivity() {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    // A clock that was ahead must neither prolong a run nor keep the next one away.
    Change(Data.currentActivityEndTimestamp,
           std::min(Data.currentActivityEndTimestamp, now + DurationSeconds));
    // With now at 10000, the end is cut to at most 11800 and the next start to at most 15400;
    // earlier values stay.
    Change(Data.nextAvailableStartTimestamp,
           std::min(Data.nextAvailableStartTimestamp, now + DurationSeconds + CooldownSeconds));
    if (ActivityActive() || GameManager::PlayerData->GetAnimLevel() < UnlockLevel) return false;
    if (Data.hasStartedToday || now < Data.nextAvailableStartTimestamp) return false;
    const auto* table = TableOf<DTDoubleCardPackActivity>();
    const DoubleCardPackActivitySchedule* row = table ? table->GetCurrentSchedule() : nullptr;
    if (!row) return false;

    Data.currentScheduleID = row->scheduleID;
    Data.pendingStartPopup = Data.hasStartedToday = true;
    Data.currentActivityEndTimestamp = now + DurationSeconds;
    Data.nextAvailableStartTimestamp = now + DurationSeconds + CooldownSeconds;
    SaveToLocal();
    return true;
}
