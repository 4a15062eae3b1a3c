// Bends a straight segment onto an arc of a circle: the segment is moved onto the arc's chord, and
// the chord is mirrored in a second circle that turns it into the arc. Texts on a curve use it.
#pragma once

#include <complex>

#include "engine/base/Geometry.h"

class Line2CirArcTransformator {
public:
    // The arc around `centre` is as long as the segment; its middle is `arcMiddle`.
    Line2CirArcTransformator(Vector2 from, Vector2 to, Vector2 centre, Vector2 arcMiddle);
    // The arc's ends are given: `to` comes to lie on `start`, `from` on `end`. The circle's centre
    // is on the right of the way from `start` to `end`; a major arc is the long way around it.
    Line2CirArcTransformator(Vector2 from, Vector2 to, Vector2 start, Vector2 end, float radius,
                             bool isMajorArc);
    // Where a point of the segment's line lies on the circle.
    Vector2 MapLinePoint(Vector2 point) const;

private:
    using Complex = std::complex<double>;
    void Initialize(Complex from, Complex to, Complex start, Complex end, Complex opposite);

    Complex lineMiddle;
    Complex chordMiddle;
    Complex lineToChord;   // turns and scales the segment
    Complex inversion;     // centre of the mirroring circle, opposite to the arc's middle
    double squaredRadius;  // of the mirroring circle
};
