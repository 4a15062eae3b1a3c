/*
 * Turns quads and triangle lists into screen-space vertices and sorts them into batches. Quad and
 * Triangles tint the corners, choose a copy of the texture to suit its size on the screen and hand
 * each outline to Convex. Convex drops or cuts what lies outside, asks BatchFor for a batch and
 * appends the outline to it. Clear comes first in a frame, as it sets the screen size that Convex
 * tests against.
 */
#include "engine/draw/output/Batches.h"

#include "engine/base/Lists.h"
#include "engine/draw/output/Texture.h"
#include "engine/draw/shapes/Outline.h"

namespace {
std::uint8_t Byte(float part) {
    return static_cast<std::uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f);
}

// The alpha is worked out before the body multiplies `colour` by the tint, so the tint's alpha
// counts once. Grey comes after the tint: pure green under a white tint gives 0.59, stored as 150.
struct Tint {
    std::uint8_t r, g, b, a;
    Tint(Colour colour, const PaintState& state) : a(Byte(colour.a * state.tint.a * state.alpha)) {
        colour = colour * state.tint;
        if (state.grey)
            colour.r = colour.g = colour.b = 0.3f * colour.r + 0.59f * colour.g + 0.11f * colour.b;
        r = Byte(colour.r), g = Byte(colour.g), b = Byte(colour.b);
    }
};

Texture::Copy CopyOf(const PaintState& state, const std::shared_ptr<Texture>& texture,
                     float pixelsPerPixel) {
    return Texture::CopyFor(state.grey ? Texture::GreyTwin(texture) : texture, pixelsPerPixel);
}

template <class Vertices>
void Box(const Vertices& vertices, Vector2& least, Vector2& most) {
    least = most = {vertices[0].x, vertices[0].y};
    for (auto& each : vertices) {
        least = {std::min(least.x, each.x), std::min(least.y, each.y)};
        most = {std::max(most.x, each.x), std::max(most.y, each.y)};
    }
}
}  // namespace

// Outside the nameless namespace, where CutAlong can find them.
static Vector2 PlaceOf(const BatchVertex& vertex) {
    return {vertex.x, vertex.y};
}

static BatchVertex Mix(const BatchVertex& from, const BatchVertex& to, float part) {
    // `b - a` is an int and may be negative: from 200 to 100 at 0.25 gives 175.5, stored as 175.
    const auto byte = [part](std::uint8_t a, std::uint8_t b) {
        return static_cast<std::uint8_t>(static_cast<float>(a) + static_cast<float>(b - a) * part +
                                         0.5f);
    };
    return {from.x + (to.x - from.x) * part,
            from.y + (to.y - from.y) * part,
            byte(from.r, to.r),
            byte(from.g, to.g),
            byte(from.b, to.b),
            byte(from.a, to.a),
            from.u + (to.u - from.u) * part,
            from.v + (to.v - from.v) * part};
}

Batches::Batches() : white(std::make_shared<Texture>(Vector2Int{8, 8})) {}

void Batches::Clear(Vector2Int pixels) {
    screen = {static_cast<float>(pixels.x), static_cast<float>(pixels.y)};
    // Cleared lists keep their memory for the next frame, while the textures are let go.
    for (std::size_t i = 0; i < count; ++i) {
        batches[i].texture = nullptr;
        batches[i].vertices.clear();
        batches[i].indices.clear();
    }
    count = 0;
}

// Looks at the last six batches at most, newest first: with ten in use, numbers 9 down to 4. A
// shape without a texture fits any batch, as Convex points it at a white spot there. The reference
// holds until the next call, which may grow the list.
Batch& Batches::BatchFor(const std::shared_ptr<Texture>& texture, Vector2 least, Vector2 most) {
    constexpr std::size_t lookBack = 6;
    for (std::size_t i = count; i-- > 0 && i + lookBack >= count;) {
        Batch& each = batches[i];
        if (!texture || each.texture == texture) {
            each.least = {std::min(each.least.x, least.x), std::min(each.least.y, least.y)};
            each.most = {std::max(each.most.x, most.x), std::max(each.most.y, most.y)};
            return each;
        }
        // Joining an older batch draws the shape beneath this one, which is only right when their
        // boxes do not overlap. Boxes that just touch are apart.
        const bool apart = least.x >= each.most.x || most.x <= each.least.x ||
                           least.y >= each.most.y || most.y <= each.least.y;
        if (!apart) break;
    }
    if (count == batches.size()) batches.emplace_back();
    Batch& fresh = batches[count++];
    fresh.texture = texture ? texture : white;
    fresh.least = least;
    fresh.most = most;
    return fresh;
}

void Batches::Convex(const Clip* clip, const std::shared_ptr<Texture>& texture,
                     std::span<const BatchVertex> outline) {
    Vector2 least, most;
    Box(outline, least, most);
    if (most.x <= 0 || most.y <= 0 || least.x >= screen.x || least.y >= screen.y) return;
    if (clip) {
        if (clip->IsEmpty() || most.x <= clip->least.x || most.y <= clip->least.y ||
            least.x >= clip->most.x || least.y >= clip->most.y) {
            return;
        }
        const bool within = clip->isBox && least.x >= clip->least.x && least.y >= clip->least.y &&
                            most.x <= clip->most.x && most.y <= clip->most.y;
        if (!within) {
            cut.assign(outline.begin(), outline.end());
            const auto& edge = clip->corners;
            // Each side cuts what the sides before it left; the last one runs back to corner 0.
            for (std::size_t i = 0; i < edge.size(); ++i) {
                CutAlong(edge[i], edge[i + 1 < edge.size() ? i + 1 : 0], cut, rest);
                cut.swap(rest);
            }
            if (cut.size() < 3) return;
            outline = cut;
            Box(outline, least, most);
        }
    }
    Batch& batch = BatchFor(texture, least, most);
    const int first = static_cast<int>(batch.vertices.size());
    AddAll(batch.vertices, outline);
    if (!texture) {
        // Taken from the batch, not from `white`, since the shape may have joined a batch of
        // another texture.
        const Vector2 spot = batch.texture->WhiteSpot();
        for (std::size_t i = first; i < batch.vertices.size(); ++i) {
            batch.vertices[i].u = spot.x, batch.vertices[i].v = spot.y;
        }
    }
    // Fans out from the first corner: four corners stored from 8 on give 8, 9, 10 and 8, 10, 11.
    for (int i = 2; i < static_cast<int>(outline.size()); ++i) {
        batch.indices.insert(batch.indices.end(), {first, first + i - 1, first + i});
    }
}

void Batches::Quad(const PaintState& state, const Rect& place,
                   const std::shared_ptr<Texture>& texture, const Rect& part, Colour colour) {
    const Tint tint(colour, state);
    if (tint.a == 0) return;
    const Matrix& m = state.toScreen;
    const Vector2 corner = m * Vector2(place.x, place.Top());
    const Vector2 right{m.a * place.width, m.b * place.width};
    const Vector2 down{-m.c * place.height, -m.d * place.height};
    Texture::Copy page;
    Vector2 from, to;
    if (texture) {
        // The cross product is the area on the screen, also when turned or skewed. A part of 100
        // by 100 shown on 50 by 50 gives the root of 4, so 2; a flat quad takes 1 instead of
        // dividing by zero.
        const float covered = std::abs(right.x * down.y - right.y * down.x);
        page = CopyOf(state, texture,
                      covered > 0 ? std::sqrt(std::abs(part.width * part.height) / covered) : 1);
        from = page({part.x, part.y});
        to = page({part.Right(), part.Top()});
    }
    const BatchVertex outline[4] = {
        {corner.x, corner.y, tint.r, tint.g, tint.b, tint.a, from.x, from.y},
        {corner.x + right.x, corner.y + right.y, tint.r, tint.g, tint.b, tint.a, to.x, from.y},
        {corner.x + right.x + down.x, corner.y + right.y + down.y, tint.r, tint.g, tint.b, tint.a,
         to.x, to.y},
        {corner.x + down.x, corner.y + down.y, tint.r, tint.g, tint.b, tint.a, from.x, to.y}};
    Convex(state.clip, page.texture, outline);
}

void Batches::Triangles(const PaintState& state, const std::shared_ptr<Texture>& texture,
                        std::span<const Vertex> vertices, std::span<const int> indices,
                        float shrinking) {
    // One copy of the page for the whole shape.
    Texture::Copy page;
    if (texture && shrinking > 0) {
        page = CopyOf(state, texture, shrinking);
    } else if (texture) {
        // Without a given shrinking, the triangle that squeezes its texture most decides. Both
        // areas are twice the true ones, which cancels out, and the root turns a ratio of areas
        // into one of lengths.
        float most = 0;
        const float pixels = std::abs(state.toScreen.Determinant());
        for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
            const Vertex &a = vertices[indices[i]], &b = vertices[indices[i + 1]],
                         &c = vertices[indices[i + 2]];
            const auto area = [](Vector2 p, Vector2 q) { return std::abs(p.x * q.y - p.y * q.x); };
            const float shown = area(b.place - a.place, c.place - a.place) * pixels;
            const float taken = area(b.texture - a.texture, c.texture - a.texture);
            // Leaves out triangles of half a screen pixel or less, whose ratio could grow without
            // limit.
            if (shown > 1) most = std::max(most, taken / shown);
        }
        page = CopyOf(state, texture, std::sqrt(most));
    }
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        BatchVertex outline[3];
        for (int c = 0; c < 3; ++c) {
            const Vertex& corner = vertices[indices[i + c]];
            const Vector2 place = state.toScreen * corner.place, spot = page(corner.texture);
            const Tint tint(corner.colour, state);
            outline[c] = {place.x, place.y, tint.r, tint.g, tint.b, tint.a, spot.x, spot.y};
        }
        // One corner with some alpha is enough, since the colour fades across the triangle.
        if (outline[0].a || outline[1].a || outline[2].a) Convex(state.clip, page.texture, outline);
    }
}
