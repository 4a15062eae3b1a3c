/*
 * Moves four groups of buttons between their home at the anchor's origin and places beyond the
 * screen's edges. Each public move first stops the tweens still running, so that an entry and an
 * exit cannot pull at the same group.
 */
#include "map/top/EdgeGroups.h"

#include "engine/motion/Sequence.h"
#include "engine/scene/Transform.h"

namespace {
constexpr Vector2 Home{0, 0};
constexpr Vector2 TopAway{0, 600}, LeftAway{-300, 0}, RightAway{300, 0}, BottomAway{0, -800};
constexpr float Swing = 60;

// Overshoots home by `beyond`, then settles. The bottom group rises from -800 to 60 in 0.2 seconds
// and drops to 0 in another 0.2.
Tween SwingHome(Transform& group, Vector2 beyond, float delay, float seconds) {
    return Sequence(group)
        .Wait(delay)
        .Append(Motion::MoveAnchored(group, beyond, seconds))
        .Append(Motion::MoveAnchored(group, Home, seconds));
}
}  // namespace

void EdgeGroups::Stop() const {
    for (Transform* group : {&top, &left, &right, &bottom}) Motion::Kill(*group);
}

void EdgeGroups::PutOutOfSight() const {
    Stop();
    top.SetAnchoredPosition(TopAway);
    left.SetAnchoredPosition(LeftAway);
    right.SetAnchoredPosition(RightAway);
    bottom.SetAnchoredPosition(BottomAway);
}

// The sides need 0.45 seconds with their delay, so they are still settling when the returned tween
// ends after 0.4.
Tween EdgeGroups::Enter() const {
    PutOutOfSight();
    for (Transform* side : {&left, &right})
        Motion::MoveAnchored(*side, Home, 0.3f).Delay(0.15f).Ease(Ease::OutBack);
    Motion::MoveAnchored(bottom, Home, 0.4f).Ease(Ease::OutBack);
    return Motion::MoveAnchored(top, Home, 0.4f).Ease(Ease::OutBack);
}

void EdgeGroups::MoveOut() const {
    Stop();
    Motion::MoveAnchored(top, TopAway, 0.1f);
    Motion::MoveAnchored(left, LeftAway, 0.2f);
    Motion::MoveAnchored(right, RightAway, 0.2f);
    Motion::MoveAnchored(bottom, BottomAway, 0.15f);
}

Tween EdgeGroups::MoveIn() const {
    Stop();
    SwingHome(top, {0, -Swing}, 0, 0.2f);
    SwingHome(left, {Swing, 0}, 0.15f, 0.15f);
    SwingHome(right, {-Swing, 0}, 0.15f, 0.15f);
    // Here too the sides finish 0.05 seconds after the returned tween.
    return SwingHome(bottom, {0, Swing}, 0, 0.2f);
}
