// The triangles of a picture: stretched, sliced or tiled over a rectangle, then cut and faded.
#pragma once

#include <functional>
#include <vector>

#include "engine/draw/Image.h"
#include "engine/draw/Painter.h"

class PictureMesh {
public:
    // Lays the picture over `place`; without one, a plain rectangle.
    PictureMesh(const Picture* picture, const Rect& place, ImageMode mode);

    // Lets the picture fade out over that many units around its place.
    void SoftenEdges(float width);
    // Keeps what lies in the filled part of `whole`.
    void Fill(float part, FillWay way, FillFrom from, const Rect& whole);
    // Cuts everything into small cells, whose corners are as opaque as `alpha` says (points from 0
    // to 1 across the place).
    void Fade(const std::function<float(Vector2)>& alpha);

    void Draw(Painter& painter, const PaintState& state, const std::shared_ptr<Texture>& texture,
              Colour colour) const;

private:
    struct Corner {
        Vector2 place, texture;
        float alpha = 1;
        friend Vector2 PlaceOf(const Corner& corner) { return corner.place; }
        friend Corner Mix(const Corner& from, const Corner& to, float part) {
            return {Between(from.place, to.place, part), Between(from.texture, to.texture, part),
                    from.alpha + (to.alpha - from.alpha) * part};
        }
    };
    using Piece = std::vector<Corner>;  // convex
    void Add(const Rect& place, const Rect& part);
    void Slice(const Picture& picture);
    void Tile(const Picture& picture);
    // Cuts all pieces along a line; what lies to the left of it stays here, the rest is returned.
    std::vector<Piece> Cut(Vector2 a, Vector2 b);

    Rect place;
    std::vector<Piece> pieces;
};
