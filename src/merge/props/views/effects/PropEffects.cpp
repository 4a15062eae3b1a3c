/*
 * Plays the clips and small motions of prop effects, and reports the end of a clip to callers that
 * wait for it.
 */
#include "merge/props/views/effects/PropEffects.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/frame/Clock.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"

FIELDS_OF(PropCanMergeIndicatingEffect, figure)
FIELDS_OF(MagicWandPropEffect, particles, addText)

void PropEffects::PlayClip(SceneObject& effect, const char* clip, bool loop, Action<> ended) {
    Skeleton* figure = effect.FindBeneath<Skeleton>(true);
    // Without a figure no clip can end, so the caller is answered at once and doesn't wait
    // forever.
    if (!figure) return ended();
    figure->PlayClip(clip, loop).OnComplete(std::move(ended));
    figure->UpdateNow();
}

void PropCanMergeIndicatingEffect::StartAnim() {
    inEndingAnim = false;
    figure->PlayClip("appear");
    figure->PlayClip("loop", true, 1);
}

void PropCanMergeIndicatingEffect::EndAnim(Action<> ended) {
    inEndingAnim = true;
    figure->PlayClip("disappear", false, 1);
    // Both calls play the same clip, but only this one reports the end, so `ended` runs once.
    figure->PlayClip("disappear").OnComplete(std::move(ended));
}

void MagicWandPropEffect::Play(int value) {
    particles->Play();
    Transform& words = addText->GetTransform();
    // Stops a run still under way, whose last step would hide the new text.
    Motion::Kill(addText->GetObject());
    addText->SetText(Format("+{0}", value));
    addText->GetObject().SetActive(true);
    words.SetScale(0.4f);
    // Grows from 0.4 to 1, rests and shrinks to 0: 0.5 + 0.16 + 0.2 = 0.86 seconds in all.
    Sequence(words)
        .Append(Motion::Scale(words, 1, 0.5f).Ease(Ease::OutBack))
        .Wait(0.16f)
        .Append(Motion::Scale(words, 0, 0.2f))
        .Call(On(addText.Get(), [this] { addText->GetObject().SetActive(false); }));
}

void DestroySelfAfterTime::EachFrame() {
    accumulatedTime += Clock::Delta();
    if (accumulatedTime >= destroySelfAfter) GetObject().Destroy();
}
