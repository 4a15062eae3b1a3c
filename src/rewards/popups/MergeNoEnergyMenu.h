// What helps a player without energy: some for diamonds, at a price that rises with each purchase
// of the day, some for an ad, and a pass that gives more. Its user data says whether the player
// asked for it by a tap on the energy bar; then nothing else is offered when it closes.
#pragma once

#include "rewards/RewardedAdOffer.h"
#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class LocalizedText;
class Text;

class MergeNoEnergyMenu : public PopupMenuForm, public ICustomOnEscapeBtnClicked {
public:
    static constexpr int LEFT_ENERGY_NUM = 100;  // for diamonds, and for nothing in the tutorial
    static constexpr int RIGHT_ENERGY_NUM = 25;  // for an ad

    Ref<DelayButton> closeButton;
    // Two layouts: an ad above and diamonds below, or diamonds alone. Buttons exist once in each.
    Ref<SceneObject> upperWatchAdsForEnergyPart, lowerBuyEnergyPart, wholeEnergyPart;
    Ref<DelayButton> lowerBuyWithDiaButton, another_LowerBuyWithDiaButton;
    Ref<Text> buyWithDiaPriceText, another_BuyWithDiaPriceText;
    Ref<DelayButton> upperWatchAdsButton;
    Ref<DelayButton> lowerBuyFreeInGuideButton, another_BuyFreeInGuideButton;
    Ref<Transform> diaBuyStaminaBgRectTrans, another_diaBuyStaminaBgRectTrans;
    // The task pass.
    Ref<SceneObject> jumpToTaskPassRoot;
    Ref<DelayButton> jumpToTaskPassButton, jumpToTaskPassButton_upgrade;
    Ref<Transform> bgTrans, bgTrans_JumpToTaskRootExist, bgTrans_JumpToTaskRootNotExist;
    Ref<Text> energyNumText;
    Ref<LocalizedText> taskPassWindowTitleLocalize;
    HAS_FIELDS

    // In diamonds, after so many purchases today.
    static int GetDiaPrice(int purchasesToday);
    // For who leaves without energy: the energy pack, or, shortly after that, the next other offer.
    static void OfferEnergyPack();

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;
    void OnClose() override;
    void OnEscapeBtnClicked() override { OnClose(); }

private:
    void ShowBuyButtons();
    void ShowOffersOfToday();
    void RefreshTaskPass();
    void OnBuyWithDiaButtonClicked();
    void OnBuyFreeInGuideButtonClicked();
    void OnWatchAdsButtonClicked();
    void OnRewardAdEarned();
    void OnJumpToTaskPassButtonClicked();

    DateTime endOfShownDay;
    int diamondCostCache = 0;
    bool fromEnergyBarClickCache = false;
    RewardedAdOffer ad;
    MaskToken guideMask;  // until the tutorial's step begins
};
