/*
 * Turns a picture into convex pieces whose corners carry a place, a texture point and an opacity.
 * The constructor lays the pieces out; SoftenEdges, Fill and Fade then change the list in place,
 * and Draw sends it to the painter without changing it. Fill and Fade both rest on Cut, which
 * splits all pieces along a line. SoftenEdges looks for edges lying exactly on the border of the
 * place, so it belongs before the cuts.
 */
#include "engine/draw/shapes/PictureMesh.h"

#include "engine/base/Lists.h"
#include "engine/draw/shapes/Outline.h"

PictureMesh::PictureMesh(const Picture* picture, const Rect& place, ImageMode mode) : place(place) {
    if (!picture) {
        Add(place, {});
    } else if (picture->HasBorder()) {
        // Asked before the mode, so a picture with a border is sliced even when it should be
        // tiled.
        Slice(*picture);
    } else if (mode == ImageMode::Tiled) {
        Tile(*picture);
    } else {
        Add(place, picture->part);
    }
}

void PictureMesh::Add(const Rect& on, const Rect& part) {
    // Slice counts on this: a missing border gives cells without width or height, which vanish
    // here.
    if (on.width <= 0 || on.height <= 0) return;
    // Places count upwards but picture rows downwards, so the lower corners take the part's
    // greater y.
    pieces.push_back({{{on.x, on.y}, {part.x, part.Top()}},
                      {{on.Right(), on.y}, {part.Right(), part.Top()}},
                      {{on.Right(), on.Top()}, {part.Right(), part.y}},
                      {{on.x, on.Top()}, {part.x, part.y}}});
}

void PictureMesh::Slice(const Picture& picture) {
    // Where the borders do not fit they shrink alike, so that round corners stay round.
    const float across = (picture.borderLeft + picture.borderRight) / picture.pixelsPerUnit;
    const float along = (picture.borderTop + picture.borderBottom) / picture.pixelsPerUnit;
    // With borders of 30 and 30 units on a place 40 wide, shrink is 2/3: each border gets 20 and
    // the middle nothing. Directions without borders count as 1, which avoids dividing by zero.
    const float shrink = std::min(
        {1.0f, across > 0 ? place.width / across : 1, along > 0 ? place.height / along : 1});
    const float units = shrink / picture.pixelsPerUnit;
    const Rect& part = picture.part;
    const float x[4] = {place.x, place.x + picture.borderLeft * units,
                        place.Right() - picture.borderRight * units, place.Right()};
    const float y[4] = {place.y, place.y + picture.borderBottom * units,
                        place.Top() - picture.borderTop * units, place.Top()};
    // The cuts in the picture do not shrink: a narrower border still shows all of its pixels.
    const float u[4] = {part.x, part.x + picture.borderLeft, part.Right() - picture.borderRight,
                        part.Right()};
    // Runs from the greatest y to the least, to match the rows of the place from the bottom up;
    // the start of each cell's part is therefore v[row + 1].
    const float v[4] = {part.Top(), part.Top() - picture.borderBottom, part.y + picture.borderTop,
                        part.y};
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            Add({x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]},
                {u[column], v[row + 1], u[column + 1] - u[column], v[row] - v[row + 1]});
        }
    }
}

void PictureMesh::Tile(const Picture& picture) {
    constexpr float mostTiles = 4000;
    const Vector2 tile = picture.size;
    // A tile without size would never get the loops to their end. Too many tiles are replaced by
    // one stretched picture: 10 x 10 over 1000 x 1000 would need 10000.
    if (tile.x <= 0 || tile.y <= 0 || place.width / tile.x * place.height / tile.y > mostTiles) {
        return Add(place, picture.part);
    }
    const Rect& part = picture.part;
    for (float y = 0; y < place.height; y += tile.y) {
        for (float x = 0; x < place.width; x += tile.x) {
            // The last tile in each direction is cut, not squeezed: tiles of 40 over 100 give 40,
            // 40 and 20, the last with half the picture's width.
            const float width = std::min(tile.x, place.width - x),
                        height = std::min(tile.y, place.height - y);
            const float partHigh = part.height * height / tile.y;
            Add({place.x + x, place.y + y, width, height},
                {part.x, part.Top() - partHigh, part.width * width / tile.x, partHigh});
        }
    }
}

void PictureMesh::SoftenEdges(float width) {
    // Counted beforehand, so that the strips added below do not get strips themselves.
    const std::size_t count = pieces.size();
    for (std::size_t i = 0; i < count; ++i) {
        for (std::size_t corner = 0; corner < pieces[i].size(); ++corner) {
            // Copies, not references, because adding a strip may move the whole list.
            const Corner from = pieces[i][corner], to = pieces[i][(corner + 1) % pieces[i].size()];
            Vector2 out;
            if (from.place.x == to.place.x) {
                out.x = from.place.x == place.x         ? -width
                        : from.place.x == place.Right() ? width
                                                        : 0;
            } else if (from.place.y == to.place.y) {
                out.y = from.place.y == place.y ? -width : from.place.y == place.Top() ? width : 0;
            }
            if (out == Vector2()) continue;
            // The strip goes from the edge's own opacity to 0 and repeats its texture points,
            // which draws the border's colours outwards. Edges inside the place have no `out` and
            // were passed over.
            pieces.push_back(
                {to, from, {from.place + out, from.texture, 0}, {to.place + out, to.texture, 0}});
        }
    }
}

std::vector<PictureMesh::Piece> PictureMesh::Cut(Vector2 a, Vector2 b) {
    std::vector<Piece> rest;
    Piece kept, other;
    std::vector<Piece> left;
    for (auto& piece : pieces) {
        CutAlong(a, b, piece, kept);
        CutAlong(b, a, piece, other);
        // Fewer than three corners cover no area, so such remains are dropped from either side.
        if (kept.size() >= 3) left.push_back(kept);
        if (other.size() >= 3) rest.push_back(other);
    }
    pieces = std::move(left);
    return rest;
}

void PictureMesh::Fill(float part, FillWay way, FillFrom from, const Rect& whole) {
    if (part >= 1) return;
    if (part <= 0) return pieces.clear();
    const bool start = from == FillFrom::Start;
    if (way == FillWay::Horizontal) {
        // The direction of the line picks the side that stays. With a quarter of 0 to 100, Start
        // keeps what is left of 25 by going up, and the other end keeps what is right of 75 by
        // going down.
        const float x = whole.x + whole.width * (start ? part : 1 - part);
        if (start) {
            Cut({x, 0}, {x, 1});
        } else {
            Cut({x, 1}, {x, 0});
        }
    } else if (way == FillWay::Vertical) {
        const float y = whole.y + whole.height * (start ? part : 1 - part);
        if (start) {
            Cut({1, y}, {0, y});
        } else {
            Cut({0, y}, {1, y});
        }
    } else {
        // A quarter turn at a time: each is a corner between two lines from the middle.
        const Vector2 middle = whole.Center();
        const float round = 6.2831853f * part, turn = start ? 1.0f : -1.0f;
        const auto ray = [&](float angle) {
            // Angle 0 points straight up; it grows to the right from Start and to the left
            // otherwise.
            return middle + Vector2(std::sin(angle) * turn, std::cos(angle));
        };
        const auto all = pieces;
        std::vector<Piece> shown;
        // Two cuts can only leave a wedge of less than half a turn, so larger parts are put
        // together: 0.375 gives a wedge from 0 to 90 degrees and one from 90 to 135.
        for (float angle = 0; angle < round; angle += 1.5707963f) {
            const Vector2 first = ray(angle), last = ray(std::min(angle + 1.5707963f, round));
            // Each wedge is cut from the full set, as the one before has removed everything else.
            pieces = all;
            // Under the mirrored turn both lines must run the other way, or the cuts would keep
            // the outside of the wedge.
            if (start) {
                Cut(first, middle);
            } else {
                Cut(middle, first);
            }
            if (start) {
                Cut(middle, last);
            } else {
                Cut(last, middle);
            }
            AddAll(shown, pieces);
        }
        pieces = std::move(shown);
    }
}

void PictureMesh::Fade(const std::function<float(Vector2)>& alpha) {
    constexpr int cells = 36;
    std::vector<Piece> faded;
    for (int column = 1; column <= cells; ++column) {
        const float x = place.x + place.width * static_cast<float>(column) / cells;
        // `pieces` now holds one column and `right` all that follows; the rows below split that
        // column in the same way, from the bottom up. The last column and row take whatever
        // remains.
        auto right = column < cells ? Cut({x, 0}, {x, 1}) : std::vector<Piece>();
        for (int row = 1; row <= cells; ++row) {
            const float y = place.y + place.height * static_cast<float>(row) / cells;
            auto above = row < cells ? Cut({1, y}, {0, y}) : std::vector<Piece>();
            for (auto& piece : pieces) {
                float most = 0;
                for (auto& corner : piece) {
                    const Vector2 at = corner.place - Vector2(place.x, place.y);
                    // Multiplied, so softened edges stay soft. Their strips lie outside the place,
                    // so `alpha` is also asked for points a little below 0 or above 1.
                    corner.alpha *= alpha({at.x / place.width, at.y / place.height});
                    most = std::max(most, corner.alpha);
                }
                // Cells that are clear at all corners would show nothing and are left out.
                if (most > 0) faded.push_back(std::move(piece));
            }
            pieces = std::move(above);
        }
        pieces = std::move(right);
    }
    pieces = std::move(faded);
}

void PictureMesh::Draw(Painter& painter, const PaintState& state,
                       const std::shared_ptr<Texture>& texture, Colour colour) const {
    std::vector<Vertex> vertices;
    std::vector<int> indices;
    for (auto& piece : pieces) {
        const int first = static_cast<int>(vertices.size());
        for (auto& corner : piece) {
            vertices.push_back(
                {corner.place, corner.texture, colour.WithAlpha(colour.a * corner.alpha)});
        }
        // A fan from the first corner, which works because pieces are convex: five corners give 0
        // 1 2, 0 2 3 and 0 3 4, counted from `first`, as all pieces share one list.
        for (int i = 2; i < static_cast<int>(piece.size()); ++i) {
            indices.insert(indices.end(), {first, first + i - 1, first + i});
        }
    }
    painter.Triangles(state, texture, vertices, indices);
}
