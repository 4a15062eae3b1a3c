// The rewards of order waves come under a covered dish: a first tap opens it, a second one claims.
#pragma once

#include "rewards/RewardArea.h"
#include "rewards/RewardPanel.h"

class DelayButton;
class Skeleton;
struct DishScene;

class DishPanel : public RewardPanel {
public:
    Ref<Transform> titleText_Reward, tipsText_TapToOpen;  // above and below the covered dish
    Ref<Transform> dishRoot;
    Ref<Skeleton> dishSkeleton;
    Ref<Particles> dishIdleParticle, dishOpenParticle;
    Ref<RewardArea> chestRewardArea;
    Ref<DelayButton> fullScreenButton;
    HAS_FIELDS

    RewardArea* CustomRewardArea() override { return chestRewardArea.Get(); }
    bool BlockBoardInteraction() const override { return true; }
    void OnShow(RewardArea& rewardArea, Action<> onShowComplete) override;
    void OnHide(bool quickHide, Action<> onHideComplete, Action<> onBlackBgHideStart) override;

protected:
    explicit DishPanel(const DishScene& scene) : scene(scene) {}
    // The dish comes into view; it ends with Appear.
    virtual void Enter() = 0;
    void Appear();
    virtual void OnOpened() {}  // with the burst
    virtual void OnFullScreenButtonClicked();

private:
    void InviteToOpen();
    void Burst();
    void ShowRewards();

    const DishScene& scene;
    Ref<RewardArea> area;
    Action<> showComplete;
};

// A whole round of waves: it appears in place, with fireworks.
class GoldDishRewardPanel : public DishPanel {
public:
    Ref<Particles> crackParticle, firecrackParticle;
    HAS_FIELDS

    GoldDishRewardPanel();
    void OnHide(bool quickHide, Action<> onHideComplete, Action<> onBlackBgHideStart) override;

protected:
    void Enter() override;
    void OnOpened() override;
    void OnFullScreenButtonClicked() override;
};

// A single wave: it flies in from the order bar.
class SilverDishRewardPanel : public DishPanel {
public:
    Ref<Transform> chestEndTransRef;  // where it lands
    HAS_FIELDS

    SilverDishRewardPanel();

protected:
    void Enter() override;

private:
    void PlaceOnOrderBar();
};
