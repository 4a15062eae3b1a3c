// What a graphic hands to the painter.
#pragma once

#include <vector>

#include "engine/base/Geometry.h"

struct Vertex {
    Vector2 place;    // in the space of the matrix given
    Vector2 texture;  // in texture pixels
    Colour colour;
};

// A convex part of the screen, in pixels, y down. Triangles are cut on its edges, so that a mask
// breaks no batch; masks within masks are already cut with each other.
struct Clip {
    std::vector<Vector2> corners;
    Vector2 least, most;  // the box around them
    bool isBox = false;   // nothing but that box
    bool IsEmpty() const { return corners.size() < 3; }
    // The part of `outer` (none: no limit) that lies within these four corners.
    static Clip Within(const Clip* outer, const Vector2 (&quad)[4]);
};

// What a graphic inherits from all above it.
struct PaintState {
    Matrix toScreen;  // layout units of the graphic to screen pixels, y down
    float alpha = 1;
    bool grey = false;
    Colour tint{1, 1, 1, 1};
    const Clip* clip = nullptr;
    // How many pixels one unit of the graphic covers.
    float PixelsPerUnit() const { return std::sqrt(std::abs(toScreen.Determinant())); }
};
