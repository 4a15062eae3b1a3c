/*
 * Computes places and heights for lines of four slots, from the index and the count alone.
 */
#include "merge/ui/routes/RouteGrid.h"

#include <algorithm>

namespace {
constexpr float ColumnStep = 216, ChainLineStep = 191, ShelfLineStep = 190;
}

Vector2 RouteGrid::PlaceOf(int index, int count) {
    // Two slots are indented by one column and stand at x 325 and 541, around the middle of the
    // full line's 109 to 757.
    const float indent = std::max(0, Columns - count) / 2.0f;
    const int line = index / Columns;
    return {109 + (indent + index % Columns) * ColumnStep, -89 - line * ChainLineStep};
}

bool RouteGrid::HasArrow(int index, int count) {
    return index % Columns != Columns - 1 && index != count - 1;
}

float RouteGrid::ChainHeight(int count) {
    return Lines(count) * ChainLineStep + 11;
}

RouteGrid::ShelfSize RouteGrid::ShelfFor(int count) {
    const int lines = Lines(count);
    const float visible = std::min(lines, MaxVisibleLines) * ShelfLineStep;
    // Five props take two lines: 480 whole, a window of 416, slots of 400. Seventeen take five
    // lines, so the window stays at 796 and scrolls over 970.
    return {visible + 100, visible + 36, lines * ShelfLineStep + 20, lines > MaxVisibleLines};
}
