// The short scenes in which fire flies to the props that a fever works on. Only their announcement
// keeps touches from the board. They hide themselves, at once when the player leaves the board.
#pragma once

#include <vector>

#include "engine/motion/Sequence.h"
#include "ui/popups/Popup.h"

class GroupAlpha;
class PropLogic;
class Skeleton;

class FeverScene : public Popup {
public:
    Ref<Image> backBlackImg;    // takes touches while it is dark
    Ref<SceneObject> infoRoot;  // the announcement; the keep panel has none
    Ref<Skeleton> fireSpine;
    Ref<SceneObject> effectRoot;  // of all that flies; its hidden children are the samples
    Ref<SceneObject> fireballEffect, bombEffectTemplate;
    HAS_FIELDS

    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

protected:
    using Props = std::vector<Ref<PropLogic>>;

    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override {}
    // Plays the announcement's fire, then clears the view of the board.
    void Announce(const std::string& clip, float fadeSeconds, Action<> played);
    static Props FindTargets();
    static Vector2 PlaceOf(const PropLogic& prop);
    Transform& SpawnFireball(Vector2 worldPosition);
    void SpawnBombHitEffectAt(Vector2 worldPosition);
    void TellAfter(float seconds);
    void HideAfter(float seconds);
};

// Trails fly from the announcement to all targets at once.
class FeverModeStartPanel : public FeverScene {
public:
    void OnShowInit() override;

private:
    void SendTrails();
};

// A fireball jumps to the first order's card, and splits there into one for each target.
class FeverRelayScene : public FeverScene {
protected:
    void FindFirstCard();
    // Adds the split, or the fireball's end when there is no target. Returns how long that takes.
    float AppendSplit(Sequence& flight, Transform& fireball);
    virtual void OnSplit() {}
    void FinishAfter(float seconds);

    Ref<Transform> firstCard;

private:
    void FlyTo(const Ref<PropLogic>& target, Vector2 from);
};

class FeverRelayModeStartPanel : public FeverRelayScene {
public:
    void OnShowInit() override;

private:
    void StartRelay();
};

// The flames of the old targets gather above the orders first.
class FeverRelayModeKeepPanel : public FeverRelayScene {
public:
    Ref<Transform> fireballFocusTransRef;
    HAS_FIELDS

    void OnShowInit() override;

private:
    void PassOn(Vector2 from);
    void OnSplit() override;
};
