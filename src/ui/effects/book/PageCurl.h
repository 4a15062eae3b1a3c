// The geometry of a page that is turned by its lower corner, seen from the middle of the book:
// where the corner can go, and where the sheet folds.
#pragma once

#include "engine/base/Geometry.h"

class PageCurl {
public:
    PageCurl() = default;
    explicit PageCurl(Vector2 bookSize);

    Vector2 EndBottomLeft() const { return {-bottomRight.x, bottomRight.y}; }
    Vector2 EndBottomRight() const { return bottomRight; }

    // The nearest place to `wanted` that paper allows: no further from the binding's ends than the
    // resting corner is.
    Vector2 Constrain(Vector2 wanted) const;

    struct Fold {
        Vector2 foot;  // where it meets the lower edge; never beyond the binding
        float angle;   // of its direction, in degrees
    };
    // The fold between the corner and the place where it rests.
    Fold FindFold(Vector2 corner, Vector2 rest) const;

private:
    Vector2 bottomRight;
    Vector2 bindingBottom, bindingTop;
    float width = 0, diagonal = 0;  // of one page
};
