/*
 * Fades a cover in and out around a slide and hands control back through two stored actions.
 * PlayOnThis first settles the actions of an earlier play, then stores its own; missing parts make
 * it run both at once.
 */
#include "events/penguin/screens/PenguinContestTransition.h"

#include <utility>

#include "engine/draw/Image.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

FIELDS_OF(PenguinContestTransition, bg, moveRoot, startRef, endRef)

void PenguinContestTransition::WhenCreated() {
    if (moveRoot) moveOrigin = moveRoot->GetAnchoredPosition();
    GetObject().SetActive(false);
}

void PenguinContestTransition::PlayOnThis(Action<> onCovered, Action<> onFinished) {
    Motion::Kill(*this);
    RunPending();
    pendingCover = std::move(onCovered);
    pendingFinished = std::move(onFinished);
    if (!bg || !moveRoot || !startRef || !endRef) return RunPending();

    GetObject().SetActive(true);
    bg->SetAlpha(0);
    // The target is worked out from the current position, so an earlier slide has to be undone
    // first.
    moveRoot->SetAnchoredPosition(moveOrigin);
    const Vector2 target =
        moveRoot->GetPosition() + endRef->GetPosition() - startRef->GetPosition();
    const auto finish = [this] {
        // Hidden before the actions run, so that one of them can start a new play and stay
        // visible.
        GetObject().SetActive(false);
        RunPending();
    };
    Sequence(*this)
        .Append(Motion::Fade(*bg, 1, FadeDuration))
        .Call(On(this, [this] { std::exchange(pendingCover, nullptr)(); }))
        .Append(Motion::Fade(*bg, 0, FadeDuration))
        .Insert(0, Motion::Move(*moveRoot, target, MoveDuration).Ease(Ease::Linear))
        .Unscaled()
        .OnComplete(On(this, finish));
}

// Both members are emptied before their actions run, so an action that starts another play neither
// repeats the old ones nor loses the new.
void PenguinContestTransition::RunPending() {
    const Action<> finished = std::exchange(pendingFinished, nullptr);
    std::exchange(pendingCover, nullptr)();
    finished();
}
