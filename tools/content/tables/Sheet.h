// A sheet of a table: comma-separated cells under a header that names the members of a row. Lines
// above the header may say more about it:
//
//   #repeat 4 weeks           all rows again and again, their dates moved along, for years ahead
//   #repeat 20 times          for rows without a date
//   #count hostSchedule       further columns that go up by one with each repetition
//   #key activityID, level    the columns that tell rows apart (usually the first column alone)
//   #also listV2, listV3      the rows go into these lists of the table too
//   # anything else is a remark
//   scheduleID,startDay,endDay
//   1,2026/1/5,2026/1/11
//
// Cells may name levels of chains in place of props: see OrderedChains.h.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "../Report.h"

namespace content {

// Dates move by days, or keep their day of the year.
struct Repeat {
    int days = 0, years = 0;
    int times = 0;  // in all, for rows without dates
    bool Set() const { return days > 0 || years > 0 || times > 0; }
};

struct SheetRow {
    int line = 0;
    std::vector<std::string> cells;  // as many as there are columns
};

struct Sheet {
    std::string file;
    int headerLine = 0;
    std::vector<std::string> columns;
    std::vector<SheetRow> rows;
    std::vector<std::size_t> key;  // columns; none when rows need not differ
    Repeat repeat;
    std::vector<std::size_t> counting;  // columns
    std::vector<std::string> alsoLists;

    Place At(const SheetRow& row, std::size_t column) const {
        return {file, row.line, columns[column]};
    }
};

// Damage is reported with its line; what is sound is read.
Sheet ReadSheet(const std::string& file, std::string_view text, Report& report);

// Writes repeated rows out to the end of `lastYear`. The numbers of the first key column go on
// counting, so that each run of an event has its own.
void WriteOutRepeats(Sheet& sheet, int lastYear, Report& report);

// Where each key of a list was first seen.
using KeyPlaces = std::map<std::string, Place>;
// Reports rows whose key is in `seen` already, and adds the others.
void CheckKeys(const Sheet& sheet, KeyPlaces& seen, Report& report);

}  // namespace content
