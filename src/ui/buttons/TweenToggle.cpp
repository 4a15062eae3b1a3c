/*
 * Answers a press by scaling or shifting the body over 0.1 s and undoes it on release, then hands
 * the event to Toggle whether or not the toggle is interactable. Each handler kills the running
 * tween first, as two would fight over the same scale or place.
 */
#include "ui/buttons/TweenToggle.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Toggle.h"

void TweenToggle::OnReset() {
    StopRoutines();
    Motion::Kill(GetBody());
    GetBody().SetScale(1);
    interactable = true;
}

void TweenToggle::PointerDown(PointerEvent& event) {
    if (IsInteractable()) {
        Motion::Kill(GetBody());
        if (btnAnimType == BtnAnimType::Big) {
            Motion::Scale(GetBody(), 1.24f, 0.1f).Ease(Ease::OutBack);
        } else if (btnAnimType == BtnAnimType::Small) {
            Motion::Scale(GetBody(), 0.8f, 0.1f);
        } else {
            Motion::MoveLocal(GetBody(), movementV3, 0.1f);
        }
    }
    Toggle::PointerDown(event);
}

void TweenToggle::PointerUp(PointerEvent& event) {
    if (IsInteractable()) {
        Motion::Kill(GetBody());
        if (btnAnimType == BtnAnimType::Big || btnAnimType == BtnAnimType::Small) {
            Motion::Scale(GetBody(), 1, 0.1f);
        } else {
            Motion::MoveLocal(GetBody(), {0, 0}, 0.1f);
        }
    }
    Toggle::PointerUp(event);
}

void TweenToggle::WhenDestroyed() {
    // Asks `body` itself, as GetBody would fall back to the toggle's own transform.
    if (body) Motion::Kill(*body, true);
    Toggle::WhenDestroyed();
}
