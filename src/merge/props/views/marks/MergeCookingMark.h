// What a cooking instrument does: nothing, it holds materials, it cooks, its dish is ready.
#pragma once

#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class RectMaskSlider;
class SceneObject;
class Skeleton;

class MergeCookingMark : public Component {
public:
    Ref<SceneObject> topLeft_operatingMark;
    Ref<SceneObject> topLeft_finishedMark;
    Ref<SceneObject> topRight_occupiedMark;
    Ref<SceneObject> topRight_uselessOccupiedMark;
    Ref<Skeleton> finishEffectSkeleton;
    Ref<RectMaskSlider> progressSlider;
    HAS_FIELDS

    void SetToEmpty();
    // Useless: nothing can be cooked from what it holds.
    void SetToOccupied(bool useless);
    void UpdateUselessMark(bool useless);
    void SetToCooking(float progress);
    void SetToFinished();
    void HideEffects();  // the bar and the glow, where nobody keeps them up to date
    bool IsCooking() const { return recentState == State::Cooking; }
    bool IsCookingFinished() const { return recentState == State::Finished; }

private:
    enum class State { Empty = 0, Occupied = 1, Cooking = 2, Finished = 3 };
    void Enter(State to);
    void Beat(SceneObject& icon);

    State recentState = State::Empty;
    Tween animation;  // of the icon that asks for something
};
