/*
 * Runs a looping sweep through a button, in which a text and a check mark take turns. PlayAnim
 * starts the first cycle, and each later one is started by the end of the check mark's sequence.
 */
#include "merge/orders/cards/parts/MergeTaskUnitConfirmButton.h"

#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"

namespace {
Tween SlideTo(Transform& node, float x, float seconds) {
    return Motion::MoveLocalX(node, x, seconds).Ease(Ease::InOutCubic);
}

void PutAt(Transform& node, float x) {
    Motion::Kill(node);
    node.SetLocalPosition({x, node.GetLocalPosition().y});
    node.SetScale(1);
}
}  // namespace

void MergeTaskUnitConfirmButton::PlayAnim() {
    if (!std::exchange(isPlaying, true)) PlayCycle();
}

void MergeTaskUnitConfirmButton::PlayCycle() {
    if (!isPlaying) return;
    PutAt(*checkMark, 150);
    PutAt(*textGO, 150);
    // The text is gone after about 1.57 s. The check mark sets out at 1.5 s and is gone after
    // about 3.17 s, so its sequence is the longer one and may start the next cycle.
    Sequence(*checkMark)
        .Wait(1.5f)
        .Append(SlideTo(*checkMark, 0, 0.4f))
        .Wait(23 / 30.0f)
        .Append(SlideTo(*checkMark, -150, 0.5f))
        .OnComplete(On(this, &MergeTaskUnitConfirmButton::PlayCycle));
    Sequence(*textGO)
        .Append(SlideTo(*textGO, -3, 8 / 30.0f))
        .Append(SlideTo(*textGO, 0, 5 / 30.0f))
        .Wait(19 / 30.0f)
        .Append(SlideTo(*textGO, -225, 0.5f));
    // Scales the text while the sequence above moves it: from 0.53 s, when it has come to rest, to
    // 0.97 s, before it leaves at 1.07 s.
    Sequence(*textGO)
        .Wait(16 / 30.0f)
        .Append(Motion::Scale(*textGO, 1.5f, 0.2f).Ease(Ease::InOutSine))
        .Append(Motion::Scale(*textGO, 1, 7 / 30.0f).Ease(Ease::InOutSine));
}

void MergeTaskUnitConfirmButton::Reset() {
    isPlaying = false;
    PutAt(*checkMark, 150);
    PutAt(*textGO, 0);
}
