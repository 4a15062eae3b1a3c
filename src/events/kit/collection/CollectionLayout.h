// Where the parts of a collection book stand.
#pragma once

#include <span>

namespace CollectionLayout {
inline constexpr float AreaWidth = 810;
inline constexpr float AreaSpacing = 40;

// Four slots a row, below the title and the rewards.
float AreaHeight(int propCount);
// Whether an arrow leads from a slot to the next one, in a series: not from the end of a row.
bool HasArrow(int index, int propCount);

struct Area {
    float height = 0;
    bool hasUnclaimed = false;  // a gift waits in it
};
float ColumnHeight(std::span<const Area> areas);
// How far the column moves up to bring the first area with a gift to the top, without leaving a gap
// below; 0 when no gift waits.
float ScrollTarget(std::span<const Area> areas, float viewHeight);
}  // namespace CollectionLayout
