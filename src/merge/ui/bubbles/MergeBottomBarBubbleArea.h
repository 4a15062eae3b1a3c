// The bottom bar's buttons for a prop in a bubble: pop it, watch an ad for it, buy it.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "rewards/RewardedAdOffer.h"

class DelayButton;
class PropLogic;
class Text;

class MergeBottomBarBubbleArea : public Component {
public:
    Ref<DelayButton> breakBubbleButton, watchAdsButton, skipByDiaButton, discountSkipByDiaButton;
    Ref<Text> skipByDiaPriceText, discountSkipByDiaOriginalPriceText, discountSkipByDiaPriceText;
    Ref<SceneObject> freeDia;  // in the place of the price
    HAS_FIELDS

    void OnInit();
    void ApplyInfo(PropLogic& bubble);
    void Hide();

private:
    // The tutorial's bubble can only be taken.
    bool HasChoice() const;
    void OnWatchAdsButtonClicked();
    void OnSkipByDiaButtonClicked();

    Ref<PropLogic> propLogicCache;
    RewardedAdOffer ad;
};
