/*
 * Works out heights and the scroll position from plain numbers, without touching the scene.
 */
#include "events/kit/collection/CollectionLayout.h"

namespace {
constexpr int SlotsInRow = 4;
constexpr float RowHeight = 192, TitleHeight = 80, RewardHeight = 53;
}  // namespace

float CollectionLayout::AreaHeight(int propCount) {
    // Rounds up: 5 props give (5 + 3) / 4 = 2 rows, so the height is 2 * 192 + 80 + 53 = 517.
    const int rows = (propCount + SlotsInRow - 1) / SlotsInRow;
    return static_cast<float>(rows) * RowHeight + TitleHeight + RewardHeight;
}

bool CollectionLayout::HasArrow(int index, int propCount) {
    return index % SlotsInRow != SlotsInRow - 1 && index != propCount - 1;
}

float CollectionLayout::ColumnHeight(std::span<const Area> areas) {
    float height = 0;
    for (auto& area : areas) height += area.height + AreaSpacing;
    return height;
}

float CollectionLayout::ScrollTarget(std::span<const Area> areas, float viewHeight) {
    float above = 0;
    for (auto& area : areas) {
        // The min stops at the column's end; the max gives 0 when the column is shorter than the
        // view.
        if (area.hasUnclaimed)
            return std::max(0.0f, std::min(above, ColumnHeight(areas) - viewHeight));
        above += area.height + AreaSpacing;
    }
    return 0;
}
