// The cake, the bow that flies from it to an order, that order's marker, and the end.
#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "ui/popups/Popup.h"

class CountdownTimer;
class DelayButton;
class ItemRow;
class LocalizedText;
class MergeTaskUnit;
class Particles;
class SceneObject;
class Skeleton;
class TaskFocusOperation;
class Transform;

class StackedLayer : public Component {
public:
    Ref<ItemRow> reward;
    Ref<SceneObject> finish, bubble;  // the icing; the pointer at the present layer
    Ref<Skeleton> lock;
    HAS_FIELDS

    void Show(int layer, int finishedLayers, int openLayers);
};

class StackedPackMainMenu : public Popup {
public:
    Ref<Transform> body;                    // the cake, seen closer until the game is begun
    Ref<SceneObject> startRoot;             // stands in the place of its layers until then
    std::vector<Ref<StackedLayer>> layers;  // from the bottom
    Ref<Particles> unlockEffect;            // above them all, at the place of one
    Ref<Skeleton> bow;                      // drops onto a finished layer
    Ref<DelayButton> startButton;
    Ref<LocalizedText> infoText;
    Ref<SceneObject> grandPrizeTag;
    Ref<ItemRow> grandPrize;
    HAS_FIELDS

    void HideThisForm(const Action<>& closed = {}) override;

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnTimeOver() override;

private:
    void ShowGrandPrize();
    void Refresh();
    void ShowIntroduction(bool isFirstOpen);
    void PlayIntroduction();
    void PlayNext();
    void PlayMoment(float seconds, void (StackedPackMainMenu::*then)());
    void IceLayer();
    void PayLayer();
    void OpenLock();
    void RevealLayer();
    void GoOnOrLeave();

    bool isPlaying = false;
};

class StackedPackUnit : public Component, public IOrderCardPart {
public:
    Ref<SceneObject> visualRoot, bowTarget;
    Ref<DelayButton> delayButton;
    Ref<CountdownTimer> countdownTimer;
    Ref<Particles> landEffect;
    HAS_FIELDS

    void OnCardSpawn(MergeTaskUnit& spawned) override;
    void OnCardUnspawn() override;
    void PlayLandEffect();

private:
    void Refresh();
    void Tick();
    void StopPunch();

    Ref<MergeTaskUnit> card;
    bool isListening = false, isTicking = false;
};

class StackedPackSelectedMenu : public Popup {
public:
    Ref<SceneObject> blackBg;
    Ref<Transform> flyRoot;  // the bow
    Ref<Transform> effect;   // its glow
    HAS_FIELDS

    void OnRelease() override;

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override {}

private:
    void TryFly();
    void Finish();

    Ref<TaskFocusOperation> focusOperation;
    Ref<StackedPackUnit> targetUnit;
    bool hasScrolled = false, hasGlowed = false;
};

class StackedPackEndMenu : public Popup {
public:
    std::vector<Ref<StackedLayer>> layers;
    Ref<LocalizedText> infoText;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
};
