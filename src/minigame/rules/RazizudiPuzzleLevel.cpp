/*
 * Answers questions about a level's regions, solution and colours from its stored lists, without
 * changing them.
 */
#include "minigame/rules/RazizudiPuzzleLevel.h"

#include <set>

#include "engine/base/Format.h"
#include "engine/base/Lists.h"

int RazizudiPuzzleLevel::CountCellsOfRegion(int regionId) const {
    int count = 0;
    for (int cell = 0; cell < CellCount(); ++cell) count += RegionOf(cell) == regionId;
    return count;
}

bool RazizudiPuzzleLevel::IsSolutionCell(int cell) const {
    return Contains(Solution, cell);
}

int RazizudiPuzzleLevel::ResolvePaletteIndex(int regionId) const {
    const bool isMapped = regionId >= 0 && regionId < std::ssize(ColorMap);
    // A mapped 14 becomes 2, and an unmapped region 13 becomes 1. A negative id keeps its sign
    // here; the palette's getters fold it.
    return (isMapped ? ColorMap[regionId] : regionId) % RazizudiRegionColorPalette::Count;
}

// Reports the first fault met. Solution cells must lie on the board, as RegionOf indexes the grid
// directly.
std::string RazizudiPuzzleLevel::FindSolutionFault() const {
    if (std::ssize(Solution) != Size()) return "solution count must equal grid size.";
    std::set<int> rows, cols;
    std::vector<int> catsByRegion(Size());
    for (const int cat : Solution) {
        if (!rows.insert(RowOf(cat)).second || !cols.insert(ColOf(cat)).second)
            return "duplicate row/col in solution.";
        const int region = RegionOf(cat);
        // Must precede the count below, which uses the region as an index.
        if (region < 0 || region >= Size()) return Format("invalid region id {0}.", region);
        ++catsByRegion[region];
    }
    for (int region = 0; region < Size(); ++region) {
        if (catsByRegion[region] != 1)
            return Format("region {0} must have exactly one cat.", region);
    }
    for (const int a : Solution) {
        for (const int b : Solution) {
            // With a < b a pair is tested once and no cat against itself. Shared lines are already
            // excluded, so only diagonal contact remains.
            if (a < b && std::abs(RowOf(a) - RowOf(b)) <= 1 && std::abs(ColOf(a) - ColOf(b)) <= 1)
                return "cats are adjacent.";
        }
    }
    return {};
}
