// The climb with its bee, the two questions of the last chance, and the end.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Component.h"
#include "ui/popups/Popup.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class DelayButton;
class Image;
class ItemRow;
class SceneObject;
class ScrollView;
class Skeleton;
class Text;
class Transform;
class UIBreatheEffect;

class SpirePackStepView : public Component {
public:
    Ref<ItemRow> rewardList;
    Ref<DelayButton> unlockButton;
    Ref<Text> costText;
    Ref<SceneObject> pointIcon, claimedObject;
    Ref<Skeleton> lockObject;
    Ref<Image> blackMask;                // over a step that cannot be taken yet
    Ref<UIBreatheEffect> breatheEffect;  // the step that can
    HAS_FIELDS

    void Show(int index, bool skipAnim);

private:
    void ShowWhetherItCanBeTaken(bool canBeTaken, bool isDone, bool skipAnim);
};

class SpirePackTutorial : public ActivityTutorialBase {};

// What the popups of this pack share: blossoms that open behind their title.
class SpirePackPopup : public Popup {
public:
    Ref<Skeleton> topSpine;
    HAS_FIELDS

    void OnPopUpAnimCompleted() override;
    void OnRelease() override;
};

class SpirePackMainPanel : public SpirePackPopup {
public:
    Ref<Text> pointsText;
    Ref<ScrollView> scrollRect;
    std::vector<Ref<SpirePackStepView>> stepViews;  // from the bottom, within the scroll
    Ref<Skeleton> bee;
    Ref<Transform> beeRef;                 // its place before the first step
    Ref<ItemRow> finalRewardList;          // always in sight, above the scroll
    Ref<SceneObject> finalRewardArrowObj;  // the last step is further up
    HAS_FIELDS

    void OnRelease() override;

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnTimeOver() override {}

private:
    void Refresh(bool skipAnim);
    void Unlock(int index);
    void ShowStepRewards(bool wasOffer);
    Vector2 BeePlace() const;
    // The scroll position that holds a height of the climb in the middle of the window.
    float GetFocusPosition(float height) const;
    void FollowBee();
    void RefreshFinalRewardArrow();
    void FlyToCompletedStep();
    void AfterFlight();

    std::int64_t period = 0;
    bool isCompletingStep = false;
};

struct SpirePackLastChanceContext {
    std::int64_t period = 0;
    int step = 0;
    Action<> onPurchased, onExit;
};

class SpirePackClaimLastChancePanel : public SpirePackPopup {
public:
    Ref<DelayButton> exitButton;  // the close button returns to the climb
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
};

class SpirePackPurchaseLastChancePanel : public SpirePackPopup {
public:
    Ref<DelayButton> purchaseButton;
    Ref<Text> priceText;
    Ref<ItemRow> items;
    HAS_FIELDS

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;

private:
    void Take();

    SpirePackLastChanceContext context;
};

class SpirePackEndPanel : public SpirePackPopup {};
