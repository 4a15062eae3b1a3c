/*
 * Builds entrances, exits and curved flights out of tweens. The two Set functions wait through the
 * task component and then start a sequence of their own; the Init functions put their targets into
 * the starting state at once and return the sequence for the caller to nest. The arc functions
 * pick a bend and share MoveInArc, which takes its two extreme points from FromDiagonal. The
 * components at the end do similar work for layouts: one scales its object up when it is switched
 * on, the other sends copies along marked nodes.
 */
#include "ui/effects/UIEasyAnim.h"

#include "engine/base/Chance.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/frame/Screen.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "framework/steps/TaskComponent.h"
#include "framework/util/screen/ScreenPositionUtil.h"

namespace {
constexpr float TooLarge = 1.1f;

// `part` slides the bend from corner b at 0 to corner d at 1; 0.5 is the middle of the way, hence
// straight. From (0, 0) to (2, 0) the corners are (1, 1) and (1, -1), so 0.25 bends toward (1,
// 0.5).
Tween MoveInArc(Transform& target, Vector2 end, float duration, float part) {
    const auto [b, d] = UIEasyAnim::FromDiagonal(target.GetPosition(), end);
    const Vector2 bend = Between(b, d, std::clamp(part, 0.0f, 1.0f));
    // One piece of a path: its end, then the two points it is drawn toward, here the same one.
    const Vector2 way[] = {end, bend, bend};
    return Motion::Path(target, way, duration);
}

// True when the end does not lie left of the start, since b.y - d.y equals end.x - start.x.
bool BendsUpTowardB(const Transform& target, Vector2 end) {
    const auto [b, d] = UIEasyAnim::FromDiagonal(target.GetPosition(), end);
    return b.y >= d.y;
}
}  // namespace

void UIEasyAnim::SetAppearanceScaleInAnim(Transform& target, float delay, float startScale,
                                          float part1Time, float part2Time) {
    target.GetObject().SetActive(false);
    const auto appear = [=, &target] {
        // The scale is set while the object is still off, so it is not seen at its old size.
        target.SetScale(startScale);
        Sequence(target)
            .Append(Motion::Scale(target, TooLarge, part1Time))
            .Append(Motion::Scale(target, 1, part2Time));
        target.GetObject().SetActive(true);
    };
    GameManager::Task->AddDelayTriggerTask(delay, On(target, appear));
}

void UIEasyAnim::SetAppearanceScaleOutAnim(Transform& target, float delay, float endScale,
                                           float part1Time, float part2Time) {
    target.GetObject().SetActive(true);
    const auto leave = [=, &target] {
        target.SetScale(1);
        Sequence(target)
            .Append(Motion::Scale(target, TooLarge, part1Time))
            .Append(Motion::Scale(target, endScale, part2Time));
        target.GetObject().SetActive(false);
    };
    GameManager::Task->AddDelayTriggerTask(delay, On(target, leave));
}

Sequence UIEasyAnim::InitAppearanceSequence(Transform& target, float startScale, float part1Time,
                                            float part2Time) {
    // Hides the target while the sequence is being built, not when it plays; the first step of the
    // sequence shows it again.
    target.GetObject().SetActive(false);
    target.SetScale(startScale);
    return Sequence(target)
        .Call(On(target, [&target] { target.GetObject().SetActive(true); }))
        .Append(Motion::Scale(target, TooLarge, part1Time))
        .Append(Motion::Scale(target, 1, part2Time));
}

Sequence UIEasyAnim::InitEndlessEnergyStyleAppearanceSequence(Transform& target, GroupAlpha* group,
                                                              float yDelta1, float yDelta2,
                                                              float t1, float t2, float tAlpha) {
    // The place at the time of the call counts as the resting place. Building this again during a
    // drop would take a displaced position for it. With 200 and -60 the target starts 200 above,
    // falls to 60 below and rises to its place.
    const Vector2 place = target.GetAnchoredPosition();
    target.SetAnchoredPosition(place + Vector2(0, yDelta1));
    Sequence drop(target);
    drop.Append(Motion::MoveAnchored(target, place + Vector2(0, yDelta2), t1).Ease(Ease::OutSine))
        .Append(Motion::MoveAnchored(target, place, t2).Ease(Ease::InSine));
    if (group) {
        group->alpha = 0;
        // Inserted at 0, the fade runs beside the drop instead of after it.
        drop.Insert(0, Motion::Fade(*group, 1, tAlpha).Ease(Ease::InCirc));
    }
    return drop;
}

Sequence UIEasyAnim::InitEndlessEnergyStyleAppearanceSequence(Transform& target, GroupAlpha* group,
                                                              float yDelta1) {
    const Vector2 place = target.GetAnchoredPosition();
    target.SetAnchoredPosition(place + Vector2(0, yDelta1));
    Sequence drop(target);
    // OutBack overshoots by itself, which the longer form does with `yDelta2`.
    drop.Append(Motion::MoveAnchored(target, place, 0.25f).Ease(Ease::OutBack));
    if (group) {
        group->alpha = 0;
        drop.Insert(0, Motion::Fade(*group, 1, 0.15f).Ease(Ease::InQuad));
    }
    return drop;
}

Sequence UIEasyAnim::InitOffersAppearanceSequence(Transform& title, const Component* closeButton,
                                                  const std::vector<Transform*>& offers) {
    constexpr float Interval = 0.066f;
    Sequence entrance(title);
    entrance.Append(
        InitEndlessEnergyStyleAppearanceSequence(title, nullptr, 200, -60, 0.1f, 0.1f, 0));
    if (closeButton)
        entrance.Append(InitAppearanceSequence(closeButton->GetTransform(), 0.4f, 0.2f, 0.3f));
    // Insert counts from the start of the whole entrance, so the offers do not wait for the title
    // (0.2 s) or the button (0.5 s more). The first starts at 0.066 s, the second at 0.132 s, and
    // each takes 0.233 s.
    float start = Interval;
    for (Transform* offer : offers) {
        entrance.Insert(start, InitEndlessEnergyStyleAppearanceSequence(
                                   *offer, &offer->GetObject().FindOrAdd<GroupAlpha>(), 40, -10,
                                   0.133f, 0.1f, 0.166f));
        start += Interval;
    }
    return entrance;
}

Sequence UIEasyAnim::InitFadeInSequence(const std::vector<Transform*>& targets, float delay,
                                        float seconds) {
    constexpr float Interval = 0.1f, CanBeRead = 0.5f;
    // The sequence belongs to the first target, so `targets` must not be empty.
    Sequence entrance(*targets.front());
    for (Transform* target : targets) {
        GroupAlpha& group = target->GetObject().FindOrAdd<GroupAlpha>();
        group.alpha = 0;
        group.blocksTouches = false;
        // The |= keeps touches on once the alpha has reached 0.5.
        const auto faded = [&group] { group.blocksTouches |= group.alpha >= CanBeRead; };
        const auto ended = [&group] { group.blocksTouches = true; };  // cut short, too
        entrance.Insert(
            delay,
            Motion::Fade(group, 1, seconds).OnStep(On(group, faded)).OnKilled(On(group, ended)));
        delay += Interval;
    }
    return entrance;
}

// Adds and subtracts half the diagonal, turned by a quarter, at the middle. b lies to the left of
// the way from a to c, d to the right.
UIEasyAnim::Corners UIEasyAnim::FromDiagonal(Vector2 a, Vector2 c) {
    const Vector2 middle = (a + c) / 2, half = (c - a) / 2;
    const Vector2 turned{-half.y, half.x};
    return {middle + turned, middle - turned};
}

Tween UIEasyAnim::CreateArcMoveTween(Transform& target, Vector2 endPos, float duration, float rMin,
                                     float rMax) {
    const float bend = Chance::Range(rMin, rMax);
    // 1 - bend mirrors the arc to the other side: 0.3 and 0.7 are equally far from the straight
    // 0.5.
    return MoveInArc(target, endPos, duration, Chance::Range(0, 2) == 1 ? bend : 1 - bend);
}

Tween UIEasyAnim::CreateArcMoveTweenConvex(Transform& target, Vector2 endPos, float duration,
                                           float rMin, float rMax) {
    const float bend = Chance::Range(rMin, rMax);
    // Bends below 0.5 lean toward b, so they are mirrored when d is the upper corner. This holds
    // only while `rMin` and `rMax` stay at or below 0.5.
    return MoveInArc(target, endPos, duration, BendsUpTowardB(target, endPos) ? bend : 1 - bend);
}

Tween UIEasyAnim::CreateArcMoveTweenConcave(Transform& target, Vector2 endPos, float duration,
                                            float rMin, float rMax) {
    const float bend = Chance::Range(rMin, rMax);
    return MoveInArc(target, endPos, duration, BendsUpTowardB(target, endPos) ? 1 - bend : bend);
}

void UIAnimUtil::WhenEnabled() {
    GetTransform().SetScale(0);
    Motion::Scale(GetTransform(), TargetScale, AnimTime).Ease(Ease::OutBack);
}

void UIAnimUtil::WhenDisabled() {
    Motion::Kill(GetTransform());
    // Left at 0, so the object does not flash at full size when it is switched on again.
    GetTransform().SetScale(0);
}

void UIPathRoute::FlyEffectTo(const SceneObject& originItem, Vector2 targetPosition, float useTime,
                              Action<SceneObject&> onHit) {
    // Comes before the marks are read, because marks that hang on the panel can move with it. Only
    // the height of the target counts here; the path itself follows the marks.
    ScreenPositionUtil::RectTransfromResize(*ablePanel, Screen::FromWorld(targetPosition).y);
    std::vector<Vector2> route;
    for (SceneObject* mark : routeParent->GetObject().GetChildren())
        route.push_back(mark->GetTransform().GetPosition());
    if (route.empty()) throw std::logic_error("a route without a start");
    SceneObject& effect = originItem.Copy(ablePanel->GetObject().GetParent());
    effect.GetTransform().SetPosition(route.front());
    // The start is left out, as the copy already stands there.
    Motion::Path(effect.GetTransform(), std::span(route).subspan(1), useTime)
        .Ease(Ease::Linear)
        .OnComplete(On(effect, [=, &effect] { onHit(effect); }));
}
