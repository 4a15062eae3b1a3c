// How elements appear, leave and move along a curve. Times are seconds.
//
//   UIEasyAnim::SetAppearanceScaleInAnim(*title, 0.25f, 0.4f, 0.2f, 0.3f);
//   sequence.Append(UIEasyAnim::InitAppearanceSequence(*slot, 0.4f, 0.2f, 0.1f));
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace UIEasyAnim {
// Out of sight until the delay is over; then it grows a little too large and settles.
void SetAppearanceScaleInAnim(Transform& target, float delay, float startScale, float part1Time,
                              float part2Time);
// Gone once the delay is over. It keeps `endScale`.
void SetAppearanceScaleOutAnim(Transform& target, float delay, float endScale, float part1Time,
                               float part2Time);
// The first of them as a part of a longer motion.
Sequence InitAppearanceSequence(Transform& target, float startScale, float part1Time,
                                float part2Time);

// Drops in from `yDelta1` above its place past `yDelta2`, and fades in when a group is given.
Sequence InitEndlessEnergyStyleAppearanceSequence(Transform& target, GroupAlpha* group,
                                                  float yDelta1, float yDelta2, float t1, float t2,
                                                  float tAlpha);
Sequence InitEndlessEnergyStyleAppearanceSequence(Transform& target, GroupAlpha* group,
                                                  float yDelta1);
// The entrance of a row of offers: the title drops in, then the close button, if there is one, pops up,
// and meanwhile the offers drop in one after another. A screen that goes earlier has to complete it.
Sequence InitOffersAppearanceSequence(Transform& title, const Component* closeButton,
                                      const std::vector<Transform*>& offers);

// Elements that fade in, each 0.1 s after the one before. None takes touches before it can be read.
Sequence InitFadeInSequence(const std::vector<Transform*>& targets, float delay, float seconds);

// Moves along an arc to a point of the world. How far it bends lies between `rMin` and `rMax`: 0.5
// is straight, 0 the most. Convex arcs bulge upward, concave ones sag, the others do either.
Tween CreateArcMoveTween(Transform& target, Vector2 endPos, float duration, float rMin, float rMax);
Tween CreateArcMoveTweenConvex(Transform& target, Vector2 endPos, float duration, float rMin,
                               float rMax);
Tween CreateArcMoveTweenConcave(Transform& target, Vector2 endPos, float duration, float rMin,
                                float rMax);
// The other two corners of the square with that diagonal.
struct Corners {
    Vector2 b, d;
};
Corners FromDiagonal(Vector2 a, Vector2 c);
}  // namespace UIEasyAnim

// Grows to its size whenever it is switched on.
class UIAnimUtil : public Component {
public:
    Vector2 TargetScale{1, 1};
    float AnimTime = 0.4f;
    FIELDS(UIAnimUtil, TargetScale, AnimTime)
    void WhenEnabled() override;
    void WhenDisabled() override;
};

// Sends copies of an effect along a route that a layout marks with nodes.
class UIPathRoute : public Component {
public:
    Ref<Transform> routeParent;  // its first child is the start, three further ones make a piece:
                                 // its end and two points that it is drawn toward
    Ref<Transform> ablePanel;    // reaches down to the target; the copy flies beside it
    FIELDS(UIPathRoute, routeParent, ablePanel)
    // `onHit` gets the copy and has to destroy it.
    void FlyEffectTo(const SceneObject& originItem, Vector2 targetPosition, float useTime,
                     Action<SceneObject&> onHit);
};
