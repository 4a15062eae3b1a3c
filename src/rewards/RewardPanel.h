// The frame around a reward area: a dark background, a title, and a hint how to claim. Derived
// panels open with a chest, a dish or a sparkle. A panel lives for one showing:
//
//   OnHide at once, OnInit, OnShow until its completion runs, SetOnClickEvent, and after the claim
//   OnHide; its completion lets the icons fly.
#pragma once

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

class BlackBgManager;
class DelayButton;
class Particles;
class RewardArea;

class RewardPanel : public Component {
public:
    Ref<SceneObject> ClearBg;     // swallows touches while the panel is in use, 8 s at most
    Ref<Transform> titleText;     // the title, with all that pops in together with it
    Ref<Transform> tipText;       // how to claim
    Ref<BlackBgManager> blackBg;  // a tap on it claims, where there is no button for it
    Ref<DelayButton> claimButton;
    Ref<Transform> tipBg;  // what pops in in place of the hint alone
    Ref<Transform> card;   // what the icons lie on: as large as their rows need
    HAS_FIELDS

    // The panel's own area; none: the usual one.
    virtual RewardArea* CustomRewardArea() { return nullptr; }
    virtual void OnInit(bool autoGetReward) { this->autoGetReward = autoGetReward; }
    virtual void OnRelease() {}
    // `onShowComplete` runs once the rewards can be claimed.
    virtual void OnShow(RewardArea& rewardArea, Action<> onShowComplete);
    virtual void OnHide(bool quickHide, Action<> onHideComplete, Action<> onBlackBgHideStart);
    virtual void SetOnClickEvent(Action<> onClick);
    virtual void ClearOnClickEvent();
    // While it is shown the board takes no touches.
    virtual bool BlockBoardInteraction() const { return false; }

    void SetClearBgActive(bool isActive);

protected:
    // Behind the icons, on a dark background.
    void ShowBackground(float fadeTime);
    // The icons pop in, and then the hint how to claim. `claimable` runs last.
    void RevealRewards(RewardArea& rewardArea, Action<> claimable);
    // What shows the player how to claim.
    Transform& Tip() const { return tipBg ? *tipBg : *tipText; }
    void FitCard(const RewardArea& rewardArea);
    void HideTitleAndTip();
    // The way out of panels whose texts shrink away before the icons fly.
    void ShrinkAway(bool quickHide, Action<> onHideComplete, const Action<>& onBlackBgHideStart);
    void ShrinkTexts(Action<> gone);

    bool autoGetReward = false;

private:
    void ShowTip();

    int taskId = 0;  // lets touches through again
};

// With a burst of sparks behind the title.
class RewardPanelWithEffect : public RewardPanel {
public:
    Ref<Particles> crackParticle;
    HAS_FIELDS
    void OnShow(RewardArea& rewardArea, Action<> onShowComplete) override;
};

// Most claims; collection books, with a button; prize wheels and the like, with sparks.
class DefaultRewardPanel : public RewardPanel {};
class DefaultRewardPanelWithBtn : public RewardPanel {};
class DefaultRewardPanelWithEffect : public RewardPanelWithEffect {};
