// The look-ups over the schedule rows of one table. `personalStart` is the begin of the player's
// personal window, which the event's model keeps; 0 when there never was one.
#pragma once

#include <vector>

#include "events/kit/ladder/MapEventSchedule.h"
#include "tables/GameConfig.h"
#include "tables/reading/LazyIndex.h"

template <class Row>
class ScheduleIndex {
public:
    // `activity` is None for an event outside the schedule experiment. With a `rowName`, rows that
    // share an id are logged.
    explicit ScheduleIndex(ScheduleTestActivity activity, std::string_view rowName = {})
        : activity(activity), byID(rowName) {}

    // Null for an unknown id; the personal id always resolves.
    const Row* Find(const std::vector<Row>& rows, int id, std::int64_t personalStart) {
        if (id == GameConfig::DynamicActivityScheduleID) return &Personal(personalStart);
        return byID.Find(rows, id, [](const Row& row) { return row.scheduleID; });
    }

    // The personal window while it is open, else the first running row; null when none runs.
    const Row* Current(const std::vector<Row>& rows, std::int64_t personalStart) {
        if (Personal(personalStart).RunsNow()) return &personal;
        for (const Row& row : rows)
            if (row.RunsNow() && row.IsOffered(activity)) return &row;
        return nullptr;
    }

private:
    const Row& Personal(std::int64_t start) {
        personal.MakePersonal(start);
        return personal;
    }

    ScheduleTestActivity activity;
    LazyIndex<int> byID;
    Row personal;
};
