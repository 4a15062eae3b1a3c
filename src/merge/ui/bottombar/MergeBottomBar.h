// The strip under the main board: it tells what the selected prop is, and offers what can be done
// with it. BarRules says what that is; instruments and bubbles have areas of their own.
//
// A sale can be undone until something else is selected or the player leaves the board.
//
// Sources: MergeBottomBar.cpp (what it shows), MergeBottomBarActions.cpp (what its buttons do).
#pragma once

#include "merge/ui/bottombar/BarRules.h"
#include "rewards/RewardedAdOffer.h"
#include "ui/forms/UIForm.h"

class DelayButton;
class LocalizedText;
class MergeBottomBarBubbleArea;
class MergeBottomBarCookingArea;
class PropIcon;
class Skeleton;
class Square;
class Text;

class MergeBottomBar : public UIForm {
public:
    Ref<SceneObject> clickTipText;  // while nothing is selected

    Ref<SceneObject> propDescribeArea, otherPropUnlockText;
    Ref<PropIcon> propImage;
    Ref<LocalizedText> propNameText, propDescribeText;
    Ref<DelayButton> infoButton, sellButton, deleteButton, unlockButton,
        putBackToAdditionalAreaButton;
    Ref<Text> salePriceText, unlockButtonTimeText;
    Ref<Transform> oneButtonTransRef;  // where the rightmost button stands

    Ref<SceneObject> skipButtonRoot;
    Ref<DelayButton> skipByAdsButton, skipByDiamondButton, skipByDiamondFreeButton;
    Ref<Text> skipByDiamondPriceText, skipButtonTimeText;
    Ref<Transform> skipButtonGO;
    Ref<Skeleton> skipButtonShineSpine;

    Ref<SceneObject> leftTimesAreaRoot, frozenPropAreaRoot;  // of scissors; of a prop in ice
    Ref<Text> leftTimesText, frozenPropTimeText;
    Ref<DelayButton> skipFrozenPropButton;

    Ref<SceneObject> cancelSaleArea, soldRootInCancel, deleteRootInCancel;
    Ref<PropIcon> propImageInCancelSaleArea;
    Ref<LocalizedText> propNameInCancelAreaText;
    Ref<Text> soldPriceText;
    Ref<DelayButton> infoButtonInCancelArea, cancelSoldButton, cancelDeleteButton;

    Ref<MergeBottomBarBubbleArea> bubbleArea;
    Ref<MergeBottomBarCookingArea> cookingArea;
    Ref<Transform> infoButtonGuideTargetRef, bgTransRef;  // for the tutorial
    HAS_FIELDS

    BarMode GetMode() const { return mode; }
    // Shows the selection as it is now.
    void RefreshDescribeArea();
    // In the tutorial a wait is skipped for nothing.
    void EnterGuideSkipFreeMode() { SetSkipIsFree(true); }
    void ExitGuideSkipFreeMode() { SetSkipIsFree(false); }
    // The player leaves the board.
    void OnQuitButtonClick() { MakeSaleFinal(); }

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

private:
    void Listen();
    void ShowNameAndDescription(const PropLogic& prop);
    void ShowOffers(PropLogic& prop);
    void ShowTimes(const PropLogic& prop);
    void RefreshPropDescribeAndNameAreaLayout();
    void ApplyCancelSaleAreaInfo(int soldPrice);
    void PlayShinyEffectOnDiaSkipBtn();
    void SetSkipIsFree(bool on);
    // The prop that is shown, while it waits for its lock or its refill.
    PropLogic* GetWaitingProp() const;

    void BindButtons();
    void OnInfoButtonClick();
    void OnSellButtonClick();
    void SellPropImpl();
    void OnCancelButtonClick();
    void MakeSaleFinal();
    void OnUnlockButtonClick();
    void OnSkipByDiamondButtonClicked();
    void OnSkipByDiamondFreeButtonClicked();
    void OnSkipByAdsButtonClicked();
    void OnPutBackToRewardAreaBtnClicked();
    void OnBreakFrozenPropButtonClicked();

    BarMode mode = BarMode::Nothing;
    Ref<PropLogic> selectedProp;
    Ref<PropLogic> soldProp;  // while its sale can be undone
    Ref<Square> soldPropLastSquare;
    BarRules::TimeUnits timeUnits;
    RewardedAdOffer skipAd;
};
