/*
 * Builds a looping wobble from key tables, and ties scale, colour or playback of elements to a
 * skeleton figure. The followers read the figure's part late in every frame and leave their
 * element as it is when there is no such part.
 */
#include "ui/effects/skeletons/SkeletonEffects.h"

#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/util/screen/AnimationExtension.h"
#include "services/device/SystemInfoManager.h"

FIELDS_OF(FreezeSkeletonOnLowPerformance, target)
FIELDS_OF(BoneWorldScaleFollower, skeletonGraphic, boneName)
FIELDS_OF(SlotColorFollower, skeletonGraphic, boneName, text, addOriginalColor)

namespace {
// One piece of the wobble: when it begins, how long it lasts, what it leads to and how.
struct Key {
    float at, seconds;
    Vector2 from, to;
    Vector2 easeOut, easeIn;
};
// In each table a key begins where the one before ends, in time and in value, and the last leads
// back to the first value. All three tables end at about 0.3333 seconds, so the loop closes
// without a jump and the parts stay in step.
constexpr Key Offsets[] = {
    {0, 0.0667f, {0.13f, 1.44f}, {0, 0}, {0.381f, 0.55f}, {0.742f, 1}},
    {0.0667f, 0.1666f, {0, 0}, {0.35f, 3.92f}, {0.25f, 0}, {0.75f, 1}},
    {0.2333f, 0.1f, {0.35f, 3.92f}, {0.13f, 1.44f}, {0.245f, 0}, {0.637f, 0.56f}},
};
constexpr Key Sizes[] = {
    {0, 0.1333f, {1.069f, 1.069f}, {1, 1}, {0.32f, 0.29f}, {0.757f, 1}},
    {0.1333f, 0.1667f, {1, 1}, {1.08f, 1.08f}, {0.25f, 0}, {0.75f, 1}},
    {0.3f, 0.0333f, {1.08f, 1.08f}, {1.069f, 1.069f}, {0.284f, 0}, {0.625f, 0.38f}},
};
constexpr Key Angles[] = {
    // in x
    {0, 0.1667f, {-4, 0}, {7.5f, 0}, {0.25f, 0}, {0.75f, 1}},
    {0.1667f, 0.1666f, {7.5f, 0}, {-4, 0}, {0.25f, 0}, {0.75f, 1}},
};

// Takes the first pose at once, then inserts one tween per key that runs from 0 to 1 and blends
// the key's two values. The steps keep copies of key and pose, as they outlive this call.
template <class Pose>
void Play(Sequence& wobble, std::span<const Key> keys, Transform& target, Pose pose) {
    pose(keys.front().from);
    for (const Key& key : keys) {
        const auto step = [=](float part) { pose(Between(key.from, key.to, part)); };
        wobble.Insert(key.at, Motion::Number(target, 0, 1, key.seconds, On(target, step))
                                  .Ease(EaseCurve::Bezier(key.easeOut, key.easeIn)));
    }
}
}  // namespace

// Place, scale and angles are read once, before the first pose is set, and every step works from
// them, so nothing adds up over the loops. A wobble created while another is running would take
// the displaced pose as its base.
Sequence SkeletonDragTween::Create(Transform& moveTarget, Transform& scaleTarget,
                                   Transform& rotationTarget, bool ignoreTimeScale) {
    Sequence wobble(moveTarget);
    Play(wobble, Offsets, moveTarget,
         [&moveTarget, place = moveTarget.GetAnchoredPosition()](Vector2 offset) {
             moveTarget.SetAnchoredPosition(place + offset);
         });
    Play(wobble, Sizes, scaleTarget, [&scaleTarget, size = scaleTarget.GetScale()](Vector2 factor) {
        scaleTarget.SetScale(size * factor);
    });
    Play(wobble, Angles, rotationTarget,
         [&rotationTarget, angles = rotationTarget.GetAngles()](Vector2 turn) {
             rotationTarget.SetAngles(angles + Vector3{0, 0, turn.x});
         });
    wobble.Loops(-1);
    if (ignoreTimeScale) wobble.Unscaled();
    return wobble;
}

void FreezeSkeletonOnLowPerformance::WhenStarted() {
    if (!target || !SystemInfoManager::IsLowPerformanceMachine()) return;
    AnimationExtension::SetToStartOfStartingAnimation(*target);
    // The first pose is worked out before the freeze, which then holds it.
    target->UpdateNow();
    target->Freeze(true);
}

void SkeletonGraphicControl::WhenCreated() {
    Skeleton* figure = GetObject().Find<Skeleton>();
    if (!figure) return;
    figure->startingLoop = false;
    // A figure that was created first has begun its loop.
    if (figure->GetCurrent().IsCurrent()) figure->PlayClip(figure->startingClip);
}

void BoneWorldScaleFollower::LateInFrame() {
    const Skeleton::Part* bone = skeletonGraphic->FindPart(boneName);
    if (!bone) return;
    const Matrix& place = bone->place;
    // The lengths of the matrix's two axes, which a rotation doesn't change: a part doubled and
    // turned by 90 degrees has a = 0 and b = 2, which still gives 2. Mirroring is lost, since a
    // length has no sign.
    GetTransform().SetScale({std::hypot(place.a, place.b), std::hypot(place.c, place.d)});
}

void SlotColorFollower::WhenStarted() {
    // Kept from the start, because LateInFrame overwrites the text's colour. Tinting the current
    // colour instead would multiply the tint again each frame.
    if (addOriginalColor) additiveColor = text->GetColour();
}

void SlotColorFollower::LateInFrame() {
    if (const Skeleton::Part* slot = skeletonGraphic->FindPart(boneName))
        text->SetColour(additiveColor * slot->colour);
}
