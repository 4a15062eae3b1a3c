/*
 * Maps points of a straight line onto a circle by inversion. Both constructors work out the ends
 * of the arc and the point of the circle opposite its middle, and Initialize turns these into the
 * few values that MapLinePoint needs. Since the mirroring circle is centred on the circle itself,
 * the chord's line comes out as that circle.
 */
#include "framework/util/screen/Line2CirArcTransformator.h"

namespace {
std::complex<double> AsComplex(Vector2 point) {
    return {point.x, point.y};
}
}  // namespace

Line2CirArcTransformator::Line2CirArcTransformator(Vector2 from, Vector2 to, Vector2 centre,
                                                   Vector2 arcMiddle) {
    const Complex line = AsComplex(from) - AsComplex(to);
    const Complex outward = AsComplex(arcMiddle) - AsComplex(centre);
    const double radius = std::abs(outward);
    const double middleAngle = std::arg(outward);
    // An arc's length is its angle times the radius: a segment of 200 at radius 100 gives 1 radian
    // on each side of the middle. `arcMiddle` must differ from `centre`, as the radius divides
    // here.
    const double halfAngle = std::abs(line) / 2 / radius;
    const Complex start = AsComplex(centre) + std::polar(radius, middleAngle - halfAngle);
    const Complex end = AsComplex(centre) + std::polar(radius, middleAngle + halfAngle);
    Initialize(AsComplex(from), AsComplex(to), start, end, AsComplex(centre) - outward);
}

Line2CirArcTransformator::Line2CirArcTransformator(Vector2 from, Vector2 to, Vector2 start,
                                                   Vector2 end, float radius, bool isMajorArc) {
    const Complex half = (AsComplex(end) - AsComplex(start)) / 2.0;
    const Complex right = std::polar(1.0, std::arg(half)) * Complex(0, -1);
    const double r = std::max<double>(radius, std::abs(half));  // a smaller circle cannot reach
    // From (0, 0) to (6, 0) with radius 5, half the chord is 3, the depth 4 and the centre (3,
    // -4). The inner max keeps rounding from handing sqrt a negative number.
    const double depth = std::sqrt(std::max(r * r - std::norm(half), 0.0));
    const Complex centre = AsComplex(start) + half + right * depth;
    Initialize(AsComplex(from), AsComplex(to), AsComplex(start), AsComplex(end),
               centre + right * (isMajorArc ? -r : r));
}

void Line2CirArcTransformator::Initialize(Complex from, Complex to, Complex start, Complex end,
                                          Complex opposite) {
    const Complex line = from - to;
    lineMiddle = (from + to) / 2.0;
    chordMiddle = (start + end) / 2.0;
    // The segment runs from `to` to `from`, so `from` lands on `end`. One without length would
    // divide by zero; with 0 its points all land on the arc's middle.
    lineToChord = line == 0.0 ? 0.0 : (end - start) / line;
    inversion = opposite;
    // Both ends are equally far from the opposite point, so the inversion leaves them where they
    // are.
    squaredRadius = std::norm(start - inversion);
}

Vector2 Line2CirArcTransformator::MapLinePoint(Vector2 point) const {
    const Complex onChord = chordMiddle + lineToChord * (AsComplex(point) - lineMiddle);
    const Complex onArc = inversion + squaredRadius / std::conj(onChord - inversion);
    return {static_cast<float>(onArc.real()), static_cast<float>(onArc.imag())};
}
