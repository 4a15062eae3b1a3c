// The rows that the tables of the small, the gate and the battle board share. These events run in
// editions: each has its days, its chain of props and its skin.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "merge/board/ActivityBoards.h"
#include "tables/reading/DayWindow.h"

// Has the members of all three events; an event's own row lists those that its sheet has.
struct EditionRow {
    int activityID = 0;
    std::string previewStartDay, startDay, endDay, packStartDay;
    int mainPropSeriesID = 0;
    std::string energyCostString;
    int basePropID = 0;  // level 1 of the chain, whose ids follow each other
    int storyID = 0;     // below 1: none
    std::string perfabSuffix;
    int skip = 0;  // 1 or more withdraws the edition

    std::int64_t PreviewStartMomentTimeStamp() const { return preview.BeginOf(previewStartDay); }
    std::int64_t StartMomentTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndMomentTimeStamp() const { return end.EndOf(endDay); }
    std::int64_t PackStartMomentTimeStamp() const { return pack.BeginOf(packStartDay); }
    // Announced or open, up to but not with its last second.
    bool IsCurrent() const;

private:
    DayMoment preview, start, end, pack;
};

// Null when no row fits.
template <class Row>
const Row* FindEdition(const std::vector<Row>& rows, int activityID) {
    for (const Row& row : rows)
        if (row.activityID == activityID) return &row;
    return nullptr;
}
template <class Row>
const Row* FindCurrentEdition(const std::vector<Row>& rows) {
    for (const Row& row : rows)
        if (row.IsCurrent()) return &row;
    return nullptr;
}

// One row of a new board. A cell is "prop" or "prop/attachment"; 0 leaves the square empty.
struct ActivityLevelInitData {
    int Row = 0;  // for the reader: rows count by their place in the list
    std::string Column1, Column2, Column3, Column4, Column5, Column6, Column7;
    FIELDS(ActivityLevelInitData, Row, Column1, Column2, Column3, Column4, Column5, Column6)

    void AppendCells(int row, std::vector<ActivityBoardKind::Cell>& cells) const;
};

// The filled cells of a layout, top row first.
template <class Row>
std::vector<ActivityBoardKind::Cell> CellsOf(const std::vector<Row>& layout) {
    std::vector<ActivityBoardKind::Cell> cells;
    for (int row = 0; const Row& each : layout) each.AppendCells(row++, cells);
    return cells;
}

// What the next prop costs in energy, drawn by weight from entries "energy|weight" or
// "energy|level|weight".
struct EnergyCost {
    int energy = 10;
    int level = 1;

    // A text without entries is logged and gives the numbers above.
    static EnergyCost Draw(const std::string& table);
};
