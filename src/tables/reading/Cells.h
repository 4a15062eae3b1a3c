// Cells that hold several numbers: "100360;100361", or rows of them: "1|100360|5;2|100361|10". A
// piece that cannot be read is logged with its place and left out; the others count.
//
//   Cells::Ints(groupA, {"ActivityScheduleABTest0506Data", name, "groupA"})
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "tables/reading/WeightedIds.h"

// Where a cell stands, for the log: its row's class, what tells the row apart, and the column.
struct CellPlace {
    std::string_view table;
    std::string row;
    std::string_view column;

    CellPlace(std::string_view table, std::string row, std::string_view column)
        : table(table), row(std::move(row)), column(column) {}
    CellPlace(std::string_view table, int row, std::string_view column)
        : CellPlace(table, std::to_string(row), column) {}
    void Report(std::string_view piece, std::string_view reason) const;
};

namespace Cells {
std::vector<int> Ints(std::string_view text, const CellPlace& place, char separator = ';');
// Pieces with fewer numbers than `columns` are left out; further ones are ignored.
std::vector<std::vector<int>> Rows(std::string_view text, std::size_t columns,
                                   const CellPlace& place);
// "3|1;4|10": id and weight.
WeightedIds Weighted(std::string_view text, const CellPlace& place);
}  // namespace Cells
