// One level of the cat puzzle ("Razizudi"): N x N cells in N coloured regions. Every row, column
// and region takes exactly one cat, and no two cats touch. A cell's index is row * N + column.
#pragma once

#include <string>
#include <vector>

#include "minigame/rules/RazizudiRegionColors.h"

enum class RazizudiCellState { Empty = 0, Marked = 1, Cat = 2, WrongMarked = 3 };
using RazizudiCells = std::vector<RazizudiCellState>;

struct RazizudiPuzzleLevel {
    std::string Title{};
    int Tier = 0, Seed = 0, Steps = 0;  // as its maker noted them
    RazizudiRegionGrid Regions{};
    std::vector<int> Solution{};  // the cell of each row's cat
    std::vector<int> ColorMap{};  // palette indices by region; empty: the region's own id

    int Size() const { return static_cast<int>(Regions.size()); }
    int CellCount() const { return Size() * Size(); }
    int EncodeIndex(int row, int col) const { return row * Size() + col; }
    int RowOf(int cell) const { return cell / Size(); }
    int ColOf(int cell) const { return cell % Size(); }
    int GetRegionId(int row, int col) const { return Regions[row][col]; }
    int RegionOf(int cell) const { return GetRegionId(RowOf(cell), ColOf(cell)); }
    int CountCellsOfRegion(int regionId) const;
    bool IsSolutionCell(int cell) const;
    int ResolvePaletteIndex(int regionId) const;

    // How the stored solution breaks the rules, in words; empty when it keeps them.
    std::string FindSolutionFault() const;
};
