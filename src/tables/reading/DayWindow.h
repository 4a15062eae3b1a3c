// Rows that hold from one day to another. A day text, "2025/5/6", is a moment of the game's
// calendar, whose days begin at 16:00 UTC:
//
//   struct ActivityScheduleData {
//       std::string startDay, endDay;
//       std::int64_t StartMomentTimeStamp() const { return start.BeginOf(startDay); }
//       std::int64_t EndMomentTimeStamp() const { return end.EndOf(endDay); }
//   private:
//       DayMoment start, end;
//   };
//   const ActivityScheduleData* now = DayWindow::First(schedules, time, Edges::Both);
#pragma once

#include <cstdint>
#include <vector>

#include "tables/reading/DayMoment.h"

// Which of its two edge moments belong to a window. Features differ on purpose.
enum class Edges { Begin, End, Both, None };

namespace DayWindow {
inline constexpr std::int64_t Never = INT64_MAX;

bool Holds(std::int64_t begin, std::int64_t end, std::int64_t now, Edges edges = Edges::Begin);

template <class Row>
bool Runs(const Row& row, std::int64_t now, Edges edges = Edges::Begin) {
    return Holds(row.StartMomentTimeStamp(), row.EndMomentTimeStamp(), now, edges);
}

// The first or the last row that runs now; none when none does.
template <class Row>
const Row* First(const std::vector<Row>& rows, std::int64_t now, Edges edges = Edges::Begin) {
    for (auto& row : rows)
        if (Runs(row, now, edges)) return &row;
    return nullptr;
}
template <class Row>
const Row* Last(const std::vector<Row>& rows, std::int64_t now, Edges edges = Edges::Begin) {
    for (auto row = rows.rbegin(); row != rows.rend(); ++row)
        if (Runs(*row, now, edges)) return &*row;
    return nullptr;
}
}  // namespace DayWindow
