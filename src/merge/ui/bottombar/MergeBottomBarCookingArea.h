// The bottom bar of an instrument that holds materials. Ready: what is in it, and the button that
// starts it or a dish that would be worth making. Cooking: the time, and ways to shorten it.
// Finished: the dish.
#pragma once

#include <vector>

#include "merge/ui/bottombar/MergeBottomBarMaterialProp.h"
#include "rewards/RewardedAdOffer.h"

class PropLogic;
class RectMaskSlider;
class LocalizedText;
class Text;
struct DTMergeLevelGoodsCookingData;

class MergeBottomBarCookingArea : public Component {
public:
    Ref<SceneObject> readyToCookArea, cookingArea, finishedArea;
    std::vector<Ref<DelayButton>> threeInfoButtons;

    Ref<Transform> propsDragContentRectTrans;
    std::vector<Ref<MergeBottomBarMaterialProp>> props;
    // One of these three stands beside the materials.
    Ref<SceneObject> startCooking_and_StartBubble_Parent, cannotCookParent, hintCookParent;
    Ref<PropIcon> productImageInReadyToCookArea, productImageInHintCook;
    Ref<DelayButton> startCookButton;
    Ref<SceneObject> startCookButtonBackGreen, startCookButtonBackBrown;
    Ref<Transform> startBubbleTrans;

    Ref<PropIcon> productImageInCookingArea;
    Ref<RectMaskSlider> cookingTimeSlider;
    Ref<Text> cookingTimeText, skipByItemPriceText, skipByDiaPriceText;
    Ref<DelayButton> revokeButton, skipByAdsButton, skipByItemButton, skipByDiaButton,
        skipByItemFreeButton;
    Ref<Transform> cookingProgressRoot;  // takes what the buttons leave

    Ref<LocalizedText> propNameText;
    Ref<PropIcon> productImageInFinishedArea;
    HAS_FIELDS

    void OnInit();
    void ApplyInfo(PropLogic& instrument);
    void Hide();
    void OnUpdate();

private:
    using Kind = MergeBottomBarMaterialProp::Kind;
    using Recipe = DTMergeLevelGoodsCookingData;
    struct Slot {
        int propId;
        Kind kind;
    };

    void ShowReady();
    void ShowStart(const Recipe& recipe);
    void ShowSlots(const std::vector<Slot>& slots);
    void ShowProgress();
    void ShowSkips();
    // The recipe on the fire; none before the start and when the dish is ready.
    const Recipe* GetRunningRecipe() const;
    int GetRestSeconds() const;
    int GetSkipPrice(const Recipe& recipe) const;

    void OnSlotClicked(int propId, Kind kind);
    void OnStartCookingButtonClicked();
    void OnRevokeButtonClicked();
    void OnSkipByAdsButton();
    void OnSkipByItemButton();
    void OnSkipByDiaButton();
    void OnSkipByItemFreeButtonClicked();

    Ref<PropLogic> propCache;  // the instrument
    RewardedAdOffer skipAd;
};
