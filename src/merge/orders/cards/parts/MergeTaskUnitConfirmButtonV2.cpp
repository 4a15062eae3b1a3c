/*
 * Makes a button breathe with endless loops of scale and tint, and pops it up beforehand when it
 * appears. ShowButton clears whatever was running, and the end of the pop starts PlayAnim. Reset
 * has to clear isPlaying, or the next PlayAnim would do nothing.
 */
#include "merge/orders/cards/parts/MergeTaskUnitConfirmButtonV2.h"

#include "engine/draw/Graphic.h"
#include "engine/frame/Clock.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"

FIELDS_OF(MergeTaskUnitConfirmButtonV2, scaleTrans, graphic, textGraphic)

void MergeTaskUnitConfirmButtonV2::PlayAnim() {
    if (std::exchange(isPlaying, true)) return;
    const double now = Clock::RealTime();
    const auto breathe = [&](Tween tween) {
        // At a clock time of 12.3 s the delay is 0.7 s, so the loop begins at 13. Out and back
        // take 0.5 s each, which keeps every breath on whole seconds.
        tween.Delay(static_cast<float>(std::ceil(now) - now))
            .Ease(Ease::InOutQuad)
            .Loops(-1, Loop::Yoyo)
            .Bind(*this);
    };
    breathe(Motion::Scale(*scaleTrans, 1.1f, 0.5f));
    for (const Ref<Graphic>& each : {graphic, textGraphic})
        breathe(Motion::Tint(*each, {0.9f, 0.9f, 0.9f, 1}, 0.5f));
}

void MergeTaskUnitConfirmButtonV2::Reset() {
    isPlaying = false;
    // The loops move other objects but are bound to this component, so this one call ends all
    // three.
    Motion::Kill(*this);
    scaleTrans->SetScale(1);
    for (const Ref<Graphic>& each : {graphic, textGraphic}) each->SetColour({1, 1, 1, 1});
}

void MergeTaskUnitConfirmButtonV2::ShowButton(Component& button, bool isShown, Action<> risen) {
    Motion::Kill(button);
    Reset();
    button.GetObject().SetActive(isShown);
    if (!isShown) return;
    SoundExtension::PlayAudio("merge_taskcomplete");
    button.GetTransform().SetScale(0.54f);
    // `risen` runs after 0.3 s of the 0.45 s that the pop takes.
    Sequence(button)
        .Append(Motion::Scale(button, 1.1f, 0.15f))
        .Append(Motion::Scale(button, 0.95f, 0.15f))
        .Call(std::move(risen))
        .Append(Motion::Scale(button, 1, 0.15f))
        .OnComplete(On(this, &MergeTaskUnitConfirmButtonV2::PlayAnim));
}
