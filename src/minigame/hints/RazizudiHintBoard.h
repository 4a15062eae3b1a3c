// A board as the hint engine sees it. Rows, columns and regions are all "units", numbered in this
// order from 0 to 3N - 1. A unit is open while it has no cat; a candidate is an empty cell that no
// cat rules out.
#pragma once

#include <array>
#include <vector>

#include "minigame/rules/RazizudiPuzzleLevel.h"

class RazizudiHintBoard {
public:
    enum Kind { Row = 0, Col = 1, Region = 2 };

    RazizudiHintBoard(const RazizudiPuzzleLevel& level, const RazizudiCells& cells);

    int Size() const { return size; }
    int UnitCount() const { return 3 * size; }
    int Unit(Kind kind, int index) const { return kind * size + index; }
    Kind KindOf(int unit) const { return static_cast<Kind>(unit / size); }
    int IndexOf(int unit) const { return unit % size; }
    // The row, column and region of a cell, as units.
    const std::array<int, 3>& UnitsOf(int cell) const { return unitsOfCell[cell]; }

    // All lists of cells run row by row.
    const std::vector<int>& Cells(int unit) const { return cellsOfUnit[unit]; }
    const std::vector<int>& Candidates(int unit) const { return candidatesOfUnit[unit]; }
    std::vector<int> Neighbours(int cell) const;
    // The unit's empty cells, without those that lie in one of the units `spared`.
    std::vector<int> EmptyCells(int unit, const std::vector<int>& spared = {}) const;
    // The units of a kind that these cells lie in, in the order in which they are met.
    std::vector<int> Spread(const std::vector<int>& someCells, Kind kind) const;

    bool IsOpen(int unit) const { return !hasCat[unit]; }
    bool IsCandidate(int cell) const { return isCandidate[cell]; }

private:
    const RazizudiCells& cells;
    const int size;
    std::vector<std::array<int, 3>> unitsOfCell;
    std::vector<std::vector<int>> cellsOfUnit, candidatesOfUnit;
    std::vector<char> hasCat, isCandidate;
};
