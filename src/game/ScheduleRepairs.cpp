// Events that end a run whose schedule is no longer in their table. Their order: race, amusement
// park, pack challenge, cat rescue, merge masters, both endless treasures (the second kind first),
// rock party, jungle, crayon, prize wheel, jigsaw, seven-day challenge.
#include "tables/schedules/ActivityScheduleUnifiedTableFix.h"

const Hooks<>& ScheduleRepairs() {
    static const Hooks<> repairs;
    return repairs;
}
