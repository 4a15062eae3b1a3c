/*
 * Turns a level and its cell states into lookup tables for the hint strategies. The constructor
 * fills them in three passes: units and empty cells first, then what the cats rule out, then the
 * candidates by unit. These tables are a snapshot, but EmptyCells reads the caller's cells through
 * a reference, so those cells must outlive the board and should not change while it is in use.
 */
#include "minigame/hints/RazizudiHintBoard.h"

#include <algorithm>

#include "engine/base/Lists.h"

RazizudiHintBoard::RazizudiHintBoard(const RazizudiPuzzleLevel& level, const RazizudiCells& cells)
    : cells(cells),
      size(level.Size()),
      unitsOfCell(cells.size()),
      cellsOfUnit(UnitCount()),
      candidatesOfUnit(UnitCount()),
      hasCat(UnitCount()),
      isCandidate(cells.size()) {
    const int cellCount = size * size;
    for (int cell = 0; cell < cellCount; ++cell) {
        const int row = cell / size, col = cell % size;
        // The order must match Kind, which serves as index into this array. With size 8, cell 19
        // is row 2, column 3, so it gets units 2 and 11, and 16 plus its region.
        unitsOfCell[cell] = {Unit(Row, row), Unit(Col, col), Unit(Region, level.Regions[row][col])};
        for (const int unit : unitsOfCell[cell]) cellsOfUnit[unit].push_back(cell);
        isCandidate[cell] = cells[cell] == RazizudiCellState::Empty;
    }
    // Needs the finished first pass: a cat also rules out cells with higher numbers, and
    // cellsOfUnit must be complete.
    for (int cat = 0; cat < cellCount; ++cat) {
        if (cells[cat] != RazizudiCellState::Cat) continue;
        for (const int cell : Neighbours(cat)) isCandidate[cell] = false;
        for (const int unit : UnitsOf(cat)) {
            hasCat[unit] = true;
            for (const int cell : Cells(unit)) isCandidate[cell] = false;
        }
    }
    for (int cell = 0; cell < cellCount; ++cell) {
        if (!isCandidate[cell]) continue;
        for (const int unit : UnitsOf(cell)) candidatesOfUnit[unit].push_back(cell);
    }
}

// Walks the 3 by 3 block around the cell and drops what lies outside, so a corner has three
// neighbours.
std::vector<int> RazizudiHintBoard::Neighbours(int cell) const {
    std::vector<int> neighbours;
    neighbours.reserve(8);
    for (int row = cell / size - 1; row <= cell / size + 1; ++row) {
        for (int col = cell % size - 1; col <= cell % size + 1; ++col) {
            const bool isInside = row >= 0 && row < size && col >= 0 && col < size;
            if (isInside && row * size + col != cell) neighbours.push_back(row * size + col);
        }
    }
    return neighbours;
}

std::vector<int> RazizudiHintBoard::EmptyCells(int unit, const std::vector<int>& spared) const {
    std::vector<int> found;
    for (const int cell : Cells(unit)) {
        if (cells[cell] != RazizudiCellState::Empty) continue;
        const auto& own = UnitsOf(cell);
        // True when the cell shares no unit with `spared`; an empty list spares nothing.
        if (std::find_first_of(own.begin(), own.end(), spared.begin(), spared.end()) == own.end())
            found.push_back(cell);
    }
    return found;
}

std::vector<int> RazizudiHintBoard::Spread(const std::vector<int>& someCells, Kind kind) const {
    std::vector<int> units;
    for (const int cell : someCells) AddOnce(units, UnitsOf(cell)[kind]);
    return units;
}
