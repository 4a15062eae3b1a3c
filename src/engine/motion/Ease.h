// How a motion spreads over its time.
#pragma once

#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Names.h"

// Curves that gather speed (In), lose it (Out) or both; files name them too.
// clang-format off
#define EASES(X)                                                   \
    X(Linear, 0)                                                   \
    X(InSine, 1) X(OutSine, 2) X(InOutSine, 3)                     \
    X(InQuad, 4) X(OutQuad, 5) X(InOutQuad, 6)                     \
    X(InCubic, 7) X(OutCubic, 8) X(InOutCubic, 9)                  \
    X(InQuart, 10) X(OutQuart, 11) X(InOutQuart, 12)               \
    X(InQuint, 13) X(OutQuint, 14) X(InOutQuint, 15)               \
    X(InExpo, 16) X(OutExpo, 17) X(InOutExpo, 18)                  \
    X(InCirc, 19) X(OutCirc, 20) X(InOutCirc, 21)                  \
    X(InBack, 22) X(OutBack, 23) X(InOutBack, 24)                  \
    X(InElastic, 25) X(OutElastic, 26) X(InOutElastic, 27)         \
    X(InBounce, 28) X(OutBounce, 29) X(InOutBounce, 30)
// clang-format on
NAMED_ENUM(Ease, EASES)

class EaseCurve {
public:
    static constexpr float DefaultOvershoot = 1.70158f;
    EaseCurve(Ease ease = Ease::OutQuad, float overshoot = DefaultOvershoot)
        : ease(ease), overshoot(overshoot) {}
    // A smooth curve through points of time and value, from (0, 0) to (1, 1) as a rule.
    explicit EaseCurve(std::vector<Vector2> keys) : keys(std::move(keys)), shape(Shape::Keys) {}
    // The timing curve of style sheets: from (0, 0) to (1, 1), drawn toward two control points.
    static EaseCurve Bezier(Vector2 first, Vector2 second);

    // Time from 0 to 1; the value may leave that range.
    float At(float time) const;

private:
    enum class Shape : char { Named, Keys, Bezier };
    float AlongKeys(float time) const;
    float AlongBezier(float time) const;

    Ease ease = Ease::Linear;
    float overshoot = DefaultOvershoot;
    std::vector<Vector2> keys;  // Bezier: its two control points
    Shape shape = Shape::Named;
};
