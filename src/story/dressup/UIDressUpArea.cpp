/*
 * Plays the change of outfit on a chapter's figure. DressUp() zooms in, plays the clip that leads
 * to the new pose, lights up the changed spots and zooms out, each stage started by the end of the
 * one before. Steps without a view of their own change without zoom and shine, and story steps
 * call back at once. The callbacks hang on this component or on the step's view, so both have to
 * live until done is called.
 */
#include "story/dressup/UIDressUpArea.h"

#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/sound/SoundExtension.h"
#include "map/area/DecorationArea.h"
#include "story/dressup/MurmelDressUpModel.h"

FIELDS_OF(UIDressUpStepRectInfo, point1GO, point2GO)
FIELDS_OF(UIDressUpParticle, circleShapeTrans, starParticleSystem)
FIELDS_OF(UIDressUpStepInfo, isStoryStep, scalePositionOffset, scaleFactor,
          extraParticle | MayBeMissing, rectInfos)
FIELDS_OF(UIDressUpArea, figure, steps, decorateHighlightEffects)

namespace {
// Values of activeAnimType: 1 plays the clip on track 1 while the pose goes on below, 2 plays it
// on track 0 instead of the pose.
constexpr int OverThePose = 1, InPlaceOfThePose = 2;
constexpr float BeforeShine = 0.5f, ShineSeconds = 1, BeforeZoomOut = 0.3f;
}  // namespace

// ---- The spots of a step

Vector2 UIDressUpStepRectInfo::GetCenterPosition() const {
    return (point1GO->GetPosition() + point2GO->GetPosition()) / 2;
}

Vector2 UIDressUpStepRectInfo::GetRectSize() const {
    // The two points may be any pair of opposite corners, hence the absolute values.
    const Vector2 diagonal = point1GO->GetLocalPosition() - point2GO->GetLocalPosition();
    return {std::abs(diagonal.x), std::abs(diagonal.y)};
}

void UIDressUpParticle::SetScale3D(float width, float height) {
    constexpr float FullSize = 1000, StarSize = 64;
    circleShapeTrans->SetScale({width / FullSize, height / FullSize});
    // At least 1, since two points on one line give a side of 0 and the divisions below need more.
    const float shorter = std::max(std::min(width, height), 1.0f);
    const float scale = shorter / FullSize;
    Particles& stars = *starParticleSystem;
    stars.GetTransform().SetScale(scale);
    stars.shape = {std::max(width / shorter, 1.0f), std::max(height / shorter, 1.0f)};
    // Undoes the scale of the transform. A spot of 250 by 125 gives scale 0.125, shape 2 by 1 and
    // start size 512, which shows as 64 again, with 10 stars.
    stars.startSize = StarSize / scale;
    stars.burst = scale < 0.1f ? 5 : scale < 0.2f ? 10 : 20;
}

void UIDressUpParticle::Play() {
    // Switched off first, so that an effect still active from an earlier step starts anew.
    GetObject().SetActive(false);
    GetObject().SetActive(true);
}

void UIDressUpStepInfo::PlayParticle(const std::vector<Ref<UIDressUpParticle>>& effects) const {
    // Stops at the shorter list: spots without an effect stay dark, spare effects stay untouched.
    for (std::size_t i = 0; i < std::min(rectInfos.size(), effects.size()); ++i) {
        const Vector2 size = rectInfos[i]->GetRectSize();
        effects[i]->GetTransform().SetPosition(rectInfos[i]->GetCenterPosition());
        effects[i]->SetScale3D(size.x, size.y);
        effects[i]->Play();
    }
    SoundExtension::PlayAudio("SFX_DressUpStepFinish");
}

// ---- The view

void UIDressUpArea::Pose(int animID) {
    figure->PlayClip("idle" + std::to_string(animID), true);
}

void UIDressUpArea::DressUp(const DressUpStepData& step, Action<> done) {
    // stepID counts from 1, the list from 0.
    if (step.stepID < 1 || step.stepID > std::ssize(steps))
        return SkeletonAnimToNewStep(step, done);
    UIDressUpStepInfo& view = *steps[step.stepID - 1];
    if (view.isStoryStep) return done();

    // Holds the step by reference until the zoom has ended, so the caller's row must last that
    // long.
    const Action<> change = On(this, [this, &view, &step, done] {
        if (view.extraParticle) view.extraParticle->SetActive(true);
        SkeletonAnimToNewStep(step, On(this, [this, &view, done] { ShineAndZoomOut(view, done); }));
    });
    DecorationArea::ZoomIn(*this, view.scalePositionOffset, view.scaleFactor, change);
}

void UIDressUpArea::SkeletonAnimToNewStep(const DressUpStepData& step, Action<> changed) {
    const int type = step.activeAnimType;
    const bool isKnown = type == OverThePose || type == InPlaceOfThePose;
    if (!isKnown) Log::Error("Unexpected activeAnimType = {0}", type);
    const Action<> settle = On(this, [this, pose = step.animID, changed] {
        // Read before Pose() replaces the clip. The new pose goes on from the same time, so the
        // figure does not jump: from 1.2 seconds into a pose of 2 seconds, but from the start if
        // it lasts only 1.
        const float time = figure->GetCurrent().GetTime();
        figure->ClearTrack(1);
        Pose(pose);
        if (time < figure->GetCurrent().GetDuration()) figure->GetCurrent().SetTime(time);
        changed();
    });
    // The clip is numbered by the pose it leaves: a step with animID 3 plays "active2" and settles
    // in "idle3".
    const std::string change = "active" + std::to_string(step.animID - 1);
    // Without a usable clip the figure takes the new pose directly and silently, and the caller
    // still gets its callback.
    if (!isKnown || !figure->HasClip(change)) return settle();
    figure->PlayClip(change, false, type == OverThePose ? 1 : 0).OnComplete(settle);
    if (!step.activeAnimSFX.empty()) SoundExtension::PlayAudio(step.activeAnimSFX);
}

void UIDressUpArea::ShineAndZoomOut(const UIDressUpStepInfo& view, Action<> done) {
    if (view.extraParticle) view.extraParticle->SetActive(false);
    // Asks the transform itself, taking scale 1 at the origin as the state at rest.
    const bool isZoomed =
        GetTransform().GetScale().x != 1 || GetTransform().GetLocalPosition() != Vector2();
    Sequence rest(*this);
    if (!view.rectInfos.empty())
        rest.Wait(BeforeShine)
            .Call(On(&view, [this, &view] { view.PlayParticle(decorateHighlightEffects); }))
            .Wait(ShineSeconds);
    // With spots to light up, the zoom out starts after 0.5 + 1 + 0.3 = 1.8 seconds.
    if (isZoomed) rest.Wait(BeforeZoomOut);
    rest.OnComplete(On(this, [=, this] {
        if (!isZoomed) return done();
        DecorationArea::ZoomOut(*this, done);
    }));
}
