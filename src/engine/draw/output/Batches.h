// The painter of the renderer: sorts a frame's triangles into batches, one for each texture where
// possible. A triangle may join an earlier batch when nothing drawn since then lies under it.
#pragma once

#include <cstdint>

#include "engine/draw/Painter.h"

// Laid out as the graphics library takes it: screen pixels, colour, place in the texture from 0
// to 1.
struct BatchVertex {
    float x, y;
    std::uint8_t r, g, b, a;
    float u, v;
    bool operator==(const BatchVertex&) const = default;
};

struct Batch {
    std::shared_ptr<Texture> texture;
    std::vector<BatchVertex> vertices;
    std::vector<int> indices;
    Vector2 least, most;  // the box around all of them
    bool operator==(const Batch&) const = default;
};

class Batches : public Painter {
public:
    Batches();
    // Begins a frame on a screen of that size.
    void Clear(Vector2Int screen);
    std::span<const Batch> All() const { return {batches.data(), count}; }

    void Quad(const PaintState& state, const Rect& place, const std::shared_ptr<Texture>& texture,
              const Rect& part, Colour colour) override;
    void Triangles(const PaintState& state, const std::shared_ptr<Texture>& texture,
                   std::span<const Vertex> vertices, std::span<const int> indices,
                   float shrinking) override;

private:
    Batch& BatchFor(const std::shared_ptr<Texture>& texture, Vector2 least, Vector2 most);
    // Draws a convex outline, cut by the clip when it reaches over its edge.
    void Convex(const Clip* clip, const std::shared_ptr<Texture>& texture,
                std::span<const BatchVertex> outline);

    Vector2 screen;
    std::vector<Batch> batches;  // more than `count` are kept for their memory
    std::size_t count = 0;
    std::shared_ptr<Texture> white;
    std::vector<BatchVertex> cut, rest;
};
