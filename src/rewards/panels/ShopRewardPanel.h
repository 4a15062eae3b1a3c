// What the player has bought: the title is typed out, and a button claims.
#pragma once

#include "rewards/RewardArea.h"
#include "rewards/RewardPanel.h"

class Text;

class ShopRewardPanel : public RewardPanel {
public:
    Ref<Text> titleTypeWriter;
    HAS_FIELDS

    void OnShow(RewardArea& rewardArea, Action<> onShowComplete) override;
    void OnHide(bool quickHide, Action<> onHideComplete, Action<> onBlackBgHideStart) override;
};

// For packs and passes.
class ShopRewardPanel_IAP : public ShopRewardPanel {
public:
    Ref<Particles> crackParticle;
    HAS_FIELDS
    void OnShow(RewardArea& rewardArea, Action<> onShowComplete) override;
};

// For diamonds: it stays dark while they fly.
class ShopRewardPanel_IAPDiamond : public ShopRewardPanel_IAP {
public:
    Ref<RewardArea_IAPDiamond> rewardArea_IAPDiamond;
    HAS_FIELDS
    RewardArea* CustomRewardArea() override { return rewardArea_IAPDiamond.Get(); }
    void OnHide(bool quickHide, Action<> onHideComplete, Action<> onBlackBgHideStart) override;
};
