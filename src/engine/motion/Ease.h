// How a motion spreads over its time.
#pragma once

#include <vector>

#include "engine/base/Geometry.h"

enum class Ease {
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    InBounce, OutBounce, InOutBounce
};

class EaseCurve {
public:
    static constexpr float DefaultOvershoot = 1.70158f;
    EaseCurve(Ease ease = Ease::OutQuad, float overshoot = DefaultOvershoot)
        : ease(ease), overshoot(overshoot) {}
    // A smooth curve through points of time and value, from (0, 0) to (1, 1) as a rule; the times rise.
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
