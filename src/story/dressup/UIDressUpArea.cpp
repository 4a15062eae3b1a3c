#include "story/dressup/UIDressUpArea.h"

#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/sound/SoundExtension.h"
#include "map/area/DecorationArea.h"
#include "story/dressup/MurmelDressUpModel.h"

FIELDS_OF(UIDressUpStepInfo, isStoryStep, scalePositionOffset, scaleFactor,
          extraParticle | MayBeMissing, highlights)
FIELDS_OF(UIDressUpArea, figure, steps)

namespace {
constexpr int OverThePose = 1, InPlaceOfThePose = 2;
constexpr float ZoomInSeconds = 0.5f, ZoomOutSeconds = 0.3f;
constexpr float BeforeShine = 0.5f, ShineSeconds = 1;

void AppendZoom(Sequence& sequence, const Component& area, Vector2 place, float factor,
                float seconds) {
    sequence.Append(Motion::MoveLocal(area, place, seconds).Ease(Ease::OutCubic))
        .Join(Motion::Scale(area, factor, seconds).Ease(Ease::OutCubic));
}
}  // namespace

void UIDressUpArea::Pose(int animID) {
    figure->PlayClip("idle" + std::to_string(animID), true);
}

void UIDressUpArea::DressUp(const DressUpStepData& step, Action<> done) {
    if (step.stepID < 1 || step.stepID > std::ssize(steps))
        return SkeletonAnimToNewStep(step, done);
    UIDressUpStepInfo& view = *steps[step.stepID - 1];
    if (view.isStoryStep) return done();

    const Vector2 place =
        DecorationArea::ClampZoom(view.scalePositionOffset, view.scaleFactor,
                                  GetTransform().GetSize(), Scene::Root().GetTransform().GetSize());
    Sequence zoom(*this);
    AppendZoom(zoom, *this, place, view.scaleFactor, ZoomInSeconds);
    zoom.OnComplete(On(this, [this, &view, &step, done] {
        if (view.extraParticle) view.extraParticle->SetActive(true);
        SkeletonAnimToNewStep(step, On(this, [this, &view, done] { ShineAndZoomOut(view, done); }));
    }));
}

void UIDressUpArea::SkeletonAnimToNewStep(const DressUpStepData& step, Action<> changed) {
    const int type = step.activeAnimType;
    const bool isKnown = type == OverThePose || type == InPlaceOfThePose;
    if (!isKnown) Log::Error("Unexpected activeAnimType = {0}", type);
    const Action<> settle = On(this, [this, pose = step.animID, changed] {
        const float time = figure->GetCurrent().GetTime();
        figure->ClearTrack(1);
        Pose(pose);
        if (time < figure->GetCurrent().GetDuration()) figure->GetCurrent().SetTime(time);
        changed();
    });
    const std::string change = "active" + std::to_string(step.animID - 1);
    if (!isKnown || !figure->HasClip(change)) return settle();
    figure->PlayClip(change, false, type == OverThePose ? 1 : 0).OnComplete(settle);
    if (!step.activeAnimSFX.empty()) SoundExtension::PlayAudio(step.activeAnimSFX);
}

void UIDressUpArea::ShineAndZoomOut(UIDressUpStepInfo& view, Action<> done) {
    if (view.extraParticle) view.extraParticle->SetActive(false);
    Sequence rest(*this);
    if (!view.highlights.empty())
        rest.Wait(BeforeShine)
            .Call(On(&view,
                     [&view] {
                         for (auto& highlight : view.highlights) highlight->SetActive(true);
                         SoundExtension::PlayAudio("SFX_DressUpStepFinish");
                     }))
            .Wait(ShineSeconds);
    rest.Wait(ZoomOutSeconds);
    AppendZoom(rest, *this, {}, 1, ZoomOutSeconds);
    rest.OnComplete(std::move(done));
}
