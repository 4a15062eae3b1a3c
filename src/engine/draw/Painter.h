// Collects the triangles of a frame in drawing order and hands them over in few batches.
#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/base/Geometry.h"

class Texture;

struct Vertex {
    Vector2 place;    // in the space of the matrix given
    Vector2 texture;  // in texture pixels
    Colour colour;
};

// What a graphic inherits from all above it.
struct PaintState {
    Matrix toScreen;           // layout units of the graphic to screen pixels
    float alpha = 1;
    bool grey = false;
    const Rect* clip = nullptr;  // screen pixels, y down; triangles are cut on the edge, no batch is broken
};

class Painter {
public:
    virtual ~Painter() = default;
    // A rectangle with a part of a texture on it (no texture: plain colour).
    virtual void Quad(const PaintState& state, const Rect& place, const std::shared_ptr<Texture>& texture,
                      const Rect& part, Colour colour) = 0;
    virtual void Triangles(const PaintState& state, const std::shared_ptr<Texture>& texture,
                           std::span<const Vertex> vertices, std::span<const int> indices) = 0;
};
