/*
 * Works out the area that masks leave visible, as a convex outline. Within starts from the four
 * corners, cuts them along each edge of the outer clip, drops edges that are too short, and then
 * notes the bounding box and whether the outline fills it.
 */
#include "engine/draw/Painter.h"
#include "engine/draw/shapes/Outline.h"

namespace {
// Where an edge is shorter than this, rounding alone decides its direction, and whoever cuts along it
// may lose everything.
constexpr float ShortestEdge = 0.5f;  // pixels

void DropShortEdges(std::vector<Vector2>& corners) {
    const auto meet = [](Vector2 a, Vector2 b) { return (a - b).Length() < ShortestEdge; };
    std::vector<Vector2> apart;
    // Compares with the last corner kept, not the last one seen: of 0, 0.3 and 0.6 the last stays,
    // so many tiny steps do not vanish together.
    for (const Vector2 corner : corners)
        if (apart.empty() || !meet(corner, apart.back())) apart.push_back(corner);
    while (apart.size() > 1 && meet(apart.front(), apart.back())) apart.pop_back();
    corners.swap(apart);
}
}  // namespace

Clip Clip::Within(const Clip* outer, const Vector2 (&quad)[4]) {
    Clip clip;
    const Vector2 across = quad[2] - quad[0], other = quad[3] - quad[1];
    // The cross product of the diagonals is twice the area, and its sign tells the way round: 2
    // for a unit square running counter-clockwise with y up.
    const float area = across.x * other.y - across.y * other.x;
    if (area == 0 || (outer && outer->IsEmpty())) return clip;
    clip.corners.assign(std::begin(quad), std::end(quad));
    // Always the same way round, also under a mirrored parent.
    if (area < 0) std::reverse(clip.corners.begin(), clip.corners.end());
    if (outer) {
        std::vector<Vector2> kept;
        for (std::size_t i = 0; i < outer->corners.size(); ++i) {
            CutAlong(outer->corners[i], outer->corners[(i + 1) % outer->corners.size()],
                     clip.corners, kept);
            clip.corners.swap(kept);
        }
    }
    DropShortEdges(clip.corners);
    if (clip.IsEmpty()) return clip;
    clip.least = clip.most = clip.corners[0];
    for (const Vector2 corner : clip.corners) {
        clip.least = {std::min(clip.least.x, corner.x), std::min(clip.least.y, corner.y)};
        clip.most = {std::max(clip.most.x, corner.x), std::max(clip.most.y, corner.y)};
    }
    const auto isAtCornerOfBox = [&](Vector2 corner) {
        const auto near = [](float a, float b) { return std::abs(a - b) < 0.01f; };
        return (near(corner.x, clip.least.x) || near(corner.x, clip.most.x)) &&
               (near(corner.y, clip.least.y) || near(corner.y, clip.most.y));
    };
    // A turned square fails here, since its corners lie midway along the sides of its box.
    clip.isBox = clip.corners.size() == 4 && std::ranges::all_of(clip.corners, isAtCornerOfBox);
    return clip;
}
