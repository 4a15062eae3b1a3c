/*
 * Turns a share of time into a share of progress. EaseCurve::At picks the way by shape: along
 * keys, along a Bezier curve, or by a named ease. Named eases other than Linear and OutQuad are
 * traced back to the "in" form of their family and mirrored from there.
 */
#include "engine/motion/Ease.h"

#include <numbers>

namespace {
constexpr float Pi = std::numbers::pi_v<float>;

float OutBounce(float t) {
    // Four parabolas of equal steepness, each shifted to its own low point. The first reaches 1 at
    // t = 1 / 2.75; the second dips to 0.75 at 1.5 / 2.75 and is back at 1 at 2 / 2.75.
    constexpr float Steep = 7.5625f, Width = 2.75f;
    if (t < 1 / Width) return Steep * t * t;
    if (t < 2 / Width) return t -= 1.5f / Width, Steep * t * t + 0.75f;
    if (t < 2.5f / Width) return t -= 2.25f / Width, Steep * t * t + 0.9375f;
    return t -= 2.625f / Width, Steep * t * t + 0.984375f;
}

// Each family is written as its "in" form; "out" is that form turned round, "in and out" both
// halves.
float In(Ease family, float t, float overshoot) {
    switch (family) {
        case Ease::InSine:
            return 1 - std::cos(t * Pi / 2);
        case Ease::InQuad:
            return t * t;
        case Ease::InCubic:
            return t * t * t;
        case Ease::InQuart:
            return t * t * t * t;
        case Ease::InQuint:
            return t * t * t * t * t;
        case Ease::InExpo:
            // The power alone would start at 2^-10, about 0.001, instead of 0.
            return t <= 0 ? 0 : std::pow(2.0f, 10 * (t - 1));
        case Ease::InCirc:
            // Beyond t = 1 the root would be of a negative number and give NaN.
            return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
        case Ease::InBack:
            return t * t * ((overshoot + 1) * t - overshoot);
        case Ease::InElastic:
            if (t <= 0 || t >= 1) return t;
            return -std::pow(2.0f, 10 * (t - 1)) * std::sin((t - 1.075f) * 2 * Pi / 0.3f);
        case Ease::InBounce:
            return 1 - OutBounce(1 - t);
        default:
            return t;
    }
}
}  // namespace

EaseCurve EaseCurve::Bezier(Vector2 first, Vector2 second) {
    // The two control points are kept in `keys`, where AlongBezier reads them as keys[0] and
    // keys[1].
    EaseCurve curve({first, second});
    curve.shape = Shape::Bezier;
    return curve;
}

float EaseCurve::At(float t) const {
    if (shape == Shape::Keys) return AlongKeys(t);
    if (shape == Shape::Bezier) return AlongBezier(t);
    if (ease == Ease::Linear) return t;
    if (ease == Ease::OutQuad) return t * (2 - t);

    constexpr int FormsInFamily = 3;
    // Relies on the order of the enumerators: from InSine on, each family must be in, out,
    // in-and-out. Place 7 leaves remainder 1, so it is the "out" form of the family at place 6.
    const int place = static_cast<int>(ease) - static_cast<int>(Ease::InSine);
    const Ease family = static_cast<Ease>(static_cast<int>(ease) - place % FormsInFamily);
    switch (place % FormsInFamily) {
        case 0:
            return In(family, t, overshoot);
        case 1:
            return 1 - In(family, 1 - t, overshoot);
    }
    // Half as long, a swing over the end needs more pull to be seen.
    const float pull = overshoot * 1.525f;
    // For the quadratic family t = 0.75 gives 1 - In(0.5) / 2 = 1 - 0.125 = 0.875.
    return t < 0.5f ? In(family, 2 * t, pull) / 2 : 1 - In(family, 2 - 2 * t, pull) / 2;
}

// Flat at each key: between two of them the value stays between theirs.
float EaseCurve::AlongKeys(float t) const {
    if (keys.empty()) return t;
    // The keys must be sorted by x. Times outside them get the nearest end value, and this also
    // guarantees that the search below stops.
    if (t <= keys.front().x) return keys.front().y;
    if (t >= keys.back().x) return keys.back().y;
    std::size_t next = 1;
    while (keys[next].x < t) ++next;
    const Vector2 from = keys[next - 1], to = keys[next];
    // The search leaves from.x < t <= to.x, so two keys at the same x cannot cause a division by
    // zero.
    const float part = (t - from.x) / (to.x - from.x);
    return from.y + (to.y - from.y) * part * part * (3 - 2 * part);
}

float EaseCurve::AlongBezier(float t) const {
    const auto along = [](float s, float first, float second) {
        return 3 * (1 - s) * (1 - s) * s * first + 3 * (1 - s) * s * s * second + s * s * s;
    };
    if (t <= 0 || t >= 1) return t <= 0 ? 0.0f : 1.0f;
    float low = 0, high = 1;
    // Searches for the curve parameter whose x is t, then returns its y. That needs x to rise
    // along the curve, as it does with both control x between 0 and 1. After 16 halvings the range
    // is 1/65536 wide.
    for (int halving = 0; halving < 16; ++halving) {
        const float middle = (low + high) / 2;
        (along(middle, keys[0].x, keys[1].x) < t ? low : high) = middle;
    }
    return along((low + high) / 2, keys[0].y, keys[1].y);
}
