// Where the slots of props stand, in lines of four, and how much room they take.
#pragma once

#include "engine/base/Geometry.h"

namespace RouteGrid {
constexpr int Columns = 4;
constexpr int Lines(int slots) {
    return (slots + Columns - 1) / Columns;
}

// ---- A chain. One that does not fill a line stands in its middle.

Vector2 PlaceOf(int index, int count);  // from the upper left corner
bool HasArrow(int index, int count);    // to its right neighbour
float ChainHeight(int count);

// ---- A shelf under a heading

constexpr int MaxVisibleLines = 4;
struct ShelfSize {
    float whole = 0;   // with the heading
    float window = 0;  // through which the slots are seen
    float slots = 0;
    bool scrolls = false;
    bool operator==(const ShelfSize&) const = default;
};
ShelfSize ShelfFor(int count);
}  // namespace RouteGrid
