// The outline of a jigsaw piece, seen from its cell: (0, 0) is the cell's lower left corner, (1, 1)
// its upper right one; knobs reach beyond. A knob fits its neighbour's hole.
#pragma once

#include <array>
#include <vector>

#include "engine/base/Geometry.h"

struct JigsawShape {
    std::vector<Vector2> outline;  // counter-clockwise
    std::vector<Vector2> outward;  // at each of its points, 1 long
    std::vector<int> triangles;

    // Left, top, right and bottom: a knob (1), a hole (-1) or a straight edge (0).
    static const JigsawShape& Of(const std::array<int, 4>& sides);
};
