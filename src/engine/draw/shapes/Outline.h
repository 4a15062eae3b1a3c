// Cutting convex outlines along straight lines: masks, filled pictures.
#pragma once

#include <vector>

#include "engine/base/Geometry.h"

inline Vector2 PlaceOf(Vector2 point) {
    return point;
}
inline Vector2 Mix(Vector2 from, Vector2 to, float part) {
    return Between(from, to, part);
}

// Leaves in `kept` what lies to the left of the way from `a` to `b` (y up; to the right when y is
// down). Points of any kind that has PlaceOf and Mix.
template <class Point>
void CutAlong(Vector2 a, Vector2 b, const std::vector<Point>& outline, std::vector<Point>& kept) {
    kept.clear();
    const Vector2 line = b - a;
    const auto side = [&](const Point& point) {
        const Vector2 way = PlaceOf(point) - a;
        return line.x * way.y - line.y * way.x;
    };
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const Point &here = outline[i], &next = outline[i + 1 < outline.size() ? i + 1 : 0];
        const float from = side(here), to = side(next);
        if (from >= 0) kept.push_back(here);
        if ((from < 0) != (to < 0)) kept.push_back(Mix(here, next, from / (from - to)));
    }
}
