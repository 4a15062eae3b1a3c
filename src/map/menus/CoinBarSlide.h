// The counter of coins beside a question about a price: it comes in from the right with the
// question, and leaves with it.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Transform.h"

namespace CoinBarSlide {
inline constexpr float HiddenX = 200, ShownX = -234;

inline Tween In(Transform& bar) {
    Motion::Kill(bar);
    bar.SetLocalPosition({HiddenX, 0});
    return Motion::MoveLocalX(bar, ShownX, 0.5f).Ease(Ease::OutBack);
}

inline Tween Out(Transform& bar) {
    Motion::Kill(bar);
    return Motion::MoveLocalX(bar, HiddenX, 4 / 15.0f).Ease(Ease::OutQuad);
}
}  // namespace CoinBarSlide
