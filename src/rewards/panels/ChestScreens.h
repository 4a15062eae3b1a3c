// Panels in which the rewards come out of a chest. They differ in how the chest enters and in what
// pops up when: ChestScreens.cpp has a row for each.
#pragma once

#include "rewards/RewardArea.h"
#include "rewards/RewardPanel.h"

class DelayButton;
class SceneObject;
class Skeleton;
struct RewardAdEarnedRewardEventArgs;

enum class ChestTitle { None, BeforeRewards, AfterRewards };

// Clips of the chest, and seconds from the moment in which it opens.
struct ChestScene {
    const char* open;
    const char* rest;  // again and again afterwards; none: it stays open
    float rewards;
    float effect;  // none below 0; a chest that jumps in shines with its rewards
    ChestTitle title;
    // When it jumps in:
    const char* arrival = nullptr;  // again and again on its way
    float startScale = 0.5f;
    float jump = 0.8f, grow = 1;  // seconds; it opens once it has grown
    const char* shut = nullptr;   // once before it opens
    bool vanishes = false;        // once it has opened; the rewards stand alone
};

class ChestPanel : public RewardPanel {
public:
    Ref<Skeleton> chest;
    Ref<RewardArea> chestRewardArea;
    Ref<SceneObject> chestOpenEffect, chestOpenEffect2;
    HAS_FIELDS

    RewardArea* CustomRewardArea() override { return chestRewardArea.Get(); }
    void OnShow(RewardArea& rewardArea, Action<> onShowComplete) override;
    void OnHide(bool quickHide, Action<> onHideComplete, Action<> onBlackBgHideStart) override;

protected:
    explicit ChestPanel(const ChestScene& scene) : scene(scene) {}
    virtual void Enter() { Open(); }
    void Open();
    // How the player claims.
    virtual void OfferClaim();

    const ChestScene& scene;

private:
    void ShowEffect(bool isShown) const;
    void ShowRewards();
    void OnRewardsShown();

    Ref<RewardArea> area;
    Action<> showComplete;
};

// The chest jumps in before it opens.
class JumpingChestPanel : public ChestPanel {
public:
    Ref<Transform> chestRoot;  // carries it from the start to the end
    Ref<Transform> chestStartTransRef, chestEndTransRef;
    HAS_FIELDS

    void OnHide(bool quickHide, Action<> onHideComplete, Action<> onBlackBgHideStart) override;

protected:
    using ChestPanel::ChestPanel;
    void Enter() override;
    // To call before Enter: the chest leaves its place in an open screen, which stays empty until
    // that screen shows it again.
    void JumpOutOf(SceneObject& place);
};

// The chest of an event: it jumps in, opens, and a button claims. Its layout takes the style
// "claim-chest" and adds the node "chestRoot" with the figure "chest".
class ClaimChestPanel : public JumpingChestPanel {
public:
    void OnInit(bool autoGetReward) override;
    void SetOnClickEvent(Action<> onClick) override;

protected:
    using JumpingChestPanel::JumpingChestPanel;
    void OfferClaim() override;
};

class ChestRewardPanel : public ChestPanel {
public:
    ChestRewardPanel();
};
class RoyalChestRewardPanel : public ChestPanel {
public:
    RoyalChestRewardPanel();
};
class NewPlayerPackageRewardPanel : public ChestPanel {
public:
    NewPlayerPackageRewardPanel();
};
class MergeAreaChestRewardPanel : public JumpingChestPanel {
public:
    MergeAreaChestRewardPanel();
};

// An ad doubles what is in it; without one on offer it claims by itself.
class AdDoubledChestPanel : public JumpingChestPanel {
public:
    Ref<DelayButton> watchAdsButton;
    Ref<Skeleton> skeletonOnWatchAds;
    Ref<Transform> watchAdsFinalPosRef;
    HAS_FIELDS

    void OnInit(bool autoGetReward) override;
    void OnShow(RewardArea& rewardArea, Action<> onShowComplete) override;
    void OnHide(bool quickHide, Action<> onHideComplete, Action<> onBlackBgHideStart) override;
    void SetOnClickEvent(Action<> onClick) override;
    void ClearOnClickEvent() override;

protected:
    // `adKey` names the ad's request, `adEvent` the analytics event of its outcome.
    AdDoubledChestPanel(const ChestScene& scene, const char* adKey, const char* adEvent)
        : JumpingChestPanel(scene), adKey(adKey), adEvent(adEvent) {}
    virtual bool AllowsAd() const = 0;
    void OfferClaim() override;

private:
    void WatchAd();
    void HideButtons();
    void OnRewardAdEarned(const RewardAdEarnedRewardEventArgs& args);
    const char* const adKey;
    const char* const adEvent;
    Action<> onClickAction;
};

// The box that stars fill.
class MergeDecorationChestRewardPanel : public AdDoubledChestPanel {
public:
    MergeDecorationChestRewardPanel();

protected:
    bool AllowsAd() const override;
};
