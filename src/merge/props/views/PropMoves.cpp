/*
 * Computes the steps and tweens that move a prop's picture, without knowing its logic or state.
 * FollowFinger and GlideTo move it by one step per call, while JumpTo and Rebound return tweens on
 * which the caller hangs what comes next.
 */
#include "merge/props/views/PropMoves.h"

#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/Transform.h"

void PropMoves::FollowFinger(Transform& view) {
    const Vector2 here = view.GetPosition();
    // Each call closes 60% of the gap: with the pointer at 10, a view at 0 goes to 6, then 8.4.
    view.SetPosition(here + (Screen::ToWorld(Input::PointerPosition()) - here) * 0.6f);
}

bool PropMoves::GlideTo(Transform& view, Vector2 goal) {
    const Vector2 here = view.GetPosition();
    const Vector2 next = here + (goal - here) * 0.2f;
    // A step covers a fifth of the gap and alone would never arrive, so the last 0.01 is skipped.
    // From 1 unit away that takes 21 calls.
    const bool isThere = (goal - next).Length() < 0.01f;
    view.SetPosition(isThere ? goal : next);
    return isThere;
}

Tween PropMoves::JumpTo(Component& view, Vector2 goal, bool grows) {
    const Vector2 start = view.GetTransform().GetPosition();
    // A distance of 0.2 gives a height of 0.06; from 0.5 on it stays at 0.15.
    const float height = std::min(2 * (goal - start).Length(), 1.0f) * 0.15f;
    view.GetTransform().SetScale(grows ? 0 : 1);
    if (grows) {
        Sequence(view)
            .Append(Motion::Scale(view, 1.3f, 0.2333f))
            .Append(Motion::Scale(view, 1, 0.3333f).Ease(Ease::InOutQuad))
            .Append(Motion::Scale(view, {0.993f, 1.03f}, 0.1667f))
            .Append(Motion::Scale(view, 1, 0.2f).Ease(Ease::InOutQuad));
    }
    // Thrown, not floating: it comes down as fast as it went up.
    return Motion::Jump(view, goal, goal.y < start.y ? 2 * height : height, 1, 0.5667f)
        .Ease(Ease::Linear);
}

Tween PropMoves::Rebound(Component& view, Vector2 goal) {
    return Sequence(view)
        .Append(Motion::Move(view, goal + Vector2(0, 0.006f), 0.1667f))
        .Append(Motion::Move(view, goal, 0.2f));
}
