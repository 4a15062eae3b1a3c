// Events keep the id of the schedule that they run on. When an update or an imported save leaves an
// event with an id that its table does not know, the run could never end: each event checks its own
// and ends such a run, so that the next one can start.
#pragma once

#include "framework/core/Hooks.h"

// Each event's check, in its fixed order: Feature::OnScheduleRepair.
const Hooks<>& ScheduleRepairs();

namespace ActivityScheduleUnifiedTableFix {
// On the way to the map, also after a save was imported.
inline void TryFixBatch1AfterUnifiedScheduleTable() {
    RunHooks(ScheduleRepairs());
}
}  // namespace ActivityScheduleUnifiedTableFix
