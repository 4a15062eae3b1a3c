/*
 * Builds the outline, triangles and outward directions of a jigsaw piece. Of looks up the four
 * sides and calls Cut only for a combination it has not met. Cut strings the sides together,
 * splits the closed outline into triangles and then finds the direction at each point.
 */
#include "engine/draw/shapes/JigsawShape.h"

namespace {
// Twice the signed area of the triangle, above zero when it turns counter-clockwise: (0, 0), (1,
// 0), (0, 1) gives 1.
float Turn(Vector2 a, Vector2 b, Vector2 c) {
    return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}

// One side on the way from `from` to `to`, without its last point; `out` points away from the
// piece.
void AddSide(std::vector<Vector2>& outline, Vector2 from, Vector2 to, Vector2 out, int kind) {
    outline.push_back(from);
    if (kind == 0) return;
    // A hole is the knob with its heights turned negative. Both are the same on either side of the
    // middle, so they fit although the neighbour walks the shared side the other way.
    const auto at = [&](float along, float height) {
        return Between(from, to, along) + out * (height * static_cast<float>(kind));
    };
    // A round head on a narrow neck that runs softly into the side.
    constexpr float head = 0.105f, middle = 0.135f, neck = 0.068f;
    constexpr int steps = 16;
    // The angle at which the head is just as wide as the neck, so the arc begins and ends at 0.5 -
    // 0.068 and 0.5 + 0.068. The neck must stay narrower than the head. The arc's top reaches
    // 0.135 + 0.105 = 0.24 beyond the cell.
    const float open = std::asin(neck / head);
    outline.push_back(at(0.5f - neck - 0.05f, 0));
    outline.push_back(at(0.5f - neck - 0.015f, 0.012f));
    for (int i = 0; i <= steps; ++i) {
        const float angle = open + (6.2831853f - 2 * open) * static_cast<float>(i) / steps;
        outline.push_back(at(0.5f - head * std::sin(angle), middle - head * std::cos(angle)));
    }
    outline.push_back(at(0.5f + neck + 0.015f, 0.012f));
    outline.push_back(at(0.5f + neck + 0.05f, 0));
}

// Cuts off one corner after the other that holds no other point.
std::vector<int> Triangulate(const std::vector<Vector2>& outline) {
    std::vector<int> left(outline.size()), triangles;
    for (std::size_t i = 0; i < left.size(); ++i) left[i] = static_cast<int>(i);
    // `tried` counts corners refused in a row. Once all that are left were refused the loop ends,
    // with the triangles found so far, instead of running forever.
    std::size_t at = 0, tried = 0;
    while (left.size() > 2 && tried < left.size()) {
        const std::size_t count = left.size();
        const int a = left[(at + count - 1) % count], b = left[at % count],
                  c = left[(at + 1) % count];
        const bool ear = Turn(outline[a], outline[b], outline[c]) >= 0 &&
                         std::none_of(left.begin(), left.end(), [&](int other) {
                             const Vector2 p = outline[other];
                             return other != a && other != b && other != c &&
                                    Turn(outline[a], outline[b], p) >= 0 &&
                                    Turn(outline[b], outline[c], p) >= 0 &&
                                    Turn(outline[c], outline[a], p) >= 0;
                         });
        if (ear) {
            triangles.insert(triangles.end(), {a, b, c});
            left.erase(left.begin() + static_cast<std::ptrdiff_t>(at % count));
            tried = 0;
        } else {
            ++tried;
        }
        // After a cut the next corner has moved into this place, so the position stays. A plain
        // square gives 3, 0, 1 and then 3, 1, 2.
        at = (at + (ear ? 0 : 1)) % std::max<std::size_t>(left.size(), 1);
    }
    return triangles;
}

JigsawShape Cut(const std::array<int, 4>& sides) {
    JigsawShape shape;
    const auto [left, top, right, bottom] = sides;
    AddSide(shape.outline, {0, 0}, {1, 0}, {0, -1}, bottom);
    AddSide(shape.outline, {1, 0}, {1, 1}, {1, 0}, right);
    AddSide(shape.outline, {1, 1}, {0, 1}, {0, 1}, top);
    AddSide(shape.outline, {0, 1}, {0, 0}, {-1, 0}, left);
    shape.triangles = Triangulate(shape.outline);
    const std::size_t count = shape.outline.size();
    for (std::size_t i = 0; i < count; ++i) {
        // The way from the point before to the point after, turned a quarter to the right. Along
        // the bottom (1, 0) becomes (0, -1); at a square's lower left corner the result points
        // diagonally out.
        const Vector2 way =
            (shape.outline[(i + 1) % count] - shape.outline[(i + count - 1) % count]).Normalized();
        shape.outward.push_back({way.y, -way.x});
    }
    return shape;
}
}  // namespace

const JigsawShape& JigsawShape::Of(const std::array<int, 4>& sides) {
    static std::map<std::array<int, 4>, JigsawShape> shapes;
    std::array<int, 4> kind;
    // Larger numbers count as 1 or -1, which limits the map to 81 shapes. Its entries never move,
    // so the returned references stay good.
    for (int i = 0; i < 4; ++i) kind[i] = std::clamp(sides[i], -1, 1);
    const auto found = shapes.find(kind);
    return found != shapes.end() ? found->second : shapes.emplace(kind, Cut(kind)).first->second;
}
