// Collects the triangles of a frame in drawing order and hands them over in few batches.
#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/draw/PaintState.h"

class Texture;

class Painter {
public:
    virtual ~Painter() = default;
    // A rectangle with a part of a texture on it (no texture: plain colour).
    virtual void Quad(const PaintState& state, const Rect& place,
                      const std::shared_ptr<Texture>& texture, const Rect& part, Colour colour) = 0;
    // `shrinking`: how many pixels of the texture's page one screen pixel shows, which chooses the
    // copy that is drawn from. 0: as many as in the most shrunken triangle.
    virtual void Triangles(const PaintState& state, const std::shared_ptr<Texture>& texture,
                           std::span<const Vertex> vertices, std::span<const int> indices,
                           float shrinking = 0) = 0;
};
