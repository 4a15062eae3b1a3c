/*
 * Works out where a page corner may go and where the sheet then folds. The corner that Constrain
 * returns is the one FindFold expects, together with the place where it rests.
 */
#include "ui/effects/book/PageCurl.h"

#include <numbers>

namespace {
constexpr float Degree = std::numbers::pi_v<float> / 180;

Vector2 WithinReach(Vector2 point, Vector2 centre, float reach) {
    const Vector2 way = point - centre;
    return way.Length() > reach ? centre + way.Normalized() * reach : point;
}
}  // namespace

PageCurl::PageCurl(Vector2 bookSize)
    : bottomRight(bookSize.x / 2, -bookSize.y / 2),
      bindingBottom(0, -bookSize.y / 2),
      bindingTop(0, bookSize.y / 2),
      width(bookSize.x / 2),
      diagonal(std::hypot(width, bookSize.y)) {}

Vector2 PageCurl::Constrain(Vector2 wanted) const {
    return WithinReach(WithinReach(wanted, bindingBottom, width), bindingTop, diagonal);
}

// The fold is the perpendicular bisector between corner and rest, cut with the lower edge, so
// `rest` must lie on that edge. In a 900 by 640 book with rest (450, -320) and corner (250, -220),
// the middle is (350, -270) and x = 350 - 50 * 50 / 100 = 325.
PageCurl::Fold PageCurl::FindFold(Vector2 corner, Vector2 rest) const {
    const Vector2 middle = (corner + rest) / 2, toRest = rest - middle;
    // The fold stands upright on the way of the corner. While the corner rests, so does the page.
    float x = toRest.x == 0 ? middle.x : middle.x - toRest.y * toRest.y / toRest.x;
    const bool isBeyondBinding = rest.x > 0 ? x < bindingBottom.x : x > bindingBottom.x;
    if (isBeyondBinding) x = bindingBottom.x;
    const Vector2 foot{x, bindingBottom.y}, fold = foot - middle;
    return {foot, std::atan2(fold.y, fold.x) / Degree};
}
