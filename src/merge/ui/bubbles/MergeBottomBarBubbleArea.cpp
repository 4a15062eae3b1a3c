/*
 * Sets up the bottom bar's buttons for a bubble and acts on the player's choice. ApplyInfo stores
 * the bubble and decides what shows; Hide lets go of it. The click handlers look at the stored
 * bubble again, since it may have burst or been freed in the meantime. Popping and paying go on to
 * BubbleInfoMenu, while an ad, a free bubble and the tutorial's bubble are dealt with from here.
 */
#include "merge/ui/bubbles/MergeBottomBarBubbleArea.h"

#include "ads/limits/AdsStateManager.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/bubbles/BubbleInfoMenu.h"
#include "merge/ui/bubbles/BubblePurchase.h"
#include "player/fronts/TutorialFront.h"
#include "tables/props/DTMergePropData.h"
#include "ui/DiamondPurchase.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(MergeBottomBarBubbleArea, breakBubbleButton, watchAdsButton, skipByDiaButton,
          discountSkipByDiaButton, skipByDiaPriceText, discountSkipByDiaOriginalPriceText,
          discountSkipByDiaPriceText, freeDia)

void MergeBottomBarBubbleArea::OnInit() {
    breakBubbleButton->OnInit(On(this, [this] {
        if (HasChoice()) BubbleInfoMenu::Open(*propLogicCache, true);
    }));
    watchAdsButton->OnInit(On(this, &MergeBottomBarBubbleArea::OnWatchAdsButtonClicked));
    // Both buttons do the same; whether the lower price applies is worked out from the bubble, not
    // from the button.
    for (auto& button : {skipByDiaButton, discountSkipByDiaButton})
        button->OnInit(On(this, &MergeBottomBarBubbleArea::OnSkipByDiaButtonClicked));
}

void MergeBottomBarBubbleArea::ApplyInfo(PropLogic& bubble) {
    GetObject().SetActive(true);
    propLogicCache = &bubble;
    watchAdsButton->GetObject().SetActive(BubblePurchase::CanBeHadForAd(bubble));

    // The tutorial's bubble is free whatever AdsStateManager says. Being free also beats a
    // discount, so a free bubble at a reduced price shows the plain button with freeDia on it.
    const bool isFree = bubble.isGuideBubble || AdsStateManager::CanGetFreeBubble();
    const bool showsDiscount = !isFree && BubblePurchase::IsDiscounted(bubble);
    skipByDiaButton->GetObject().SetActive(!showsDiscount);
    discountSkipByDiaButton->GetObject().SetActive(showsDiscount);
    freeDia->SetActive(isFree);
    skipByDiaPriceText->GetObject().SetActive(!isFree);
    // The full price goes into both texts: with a price of 20 and a discount price of 12, the
    // discount button's texts read 20 and 12.
    for (auto& text : {skipByDiaPriceText, discountSkipByDiaOriginalPriceText})
        text->SetText(std::to_string(bubble.propData->DiaBuyPropBuy()));
    discountSkipByDiaPriceText->SetText(std::to_string(bubble.isCheaperBubble));

    // Only the tutorial's bubble goes on from here: one step ends and the next points at
    // skipByDiaButton. That button is active by now, because this bubble is free and so never
    // shows the discount.
    if (!bubble.isGuideBubble) return;
    bubble.OnSelected();
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_36_1);
    TutorialFront::Get().CheckAndShow(MergeGuideType::MergeGuide_36_2,
                                      {.at = &skipByDiaButton->GetTransform()});
}

void MergeBottomBarBubbleArea::Hide() {
    GetObject().SetActive(false);
    propLogicCache = nullptr;
}

bool MergeBottomBarBubbleArea::HasChoice() const {
    // IsOpen has to come first: it rejects null, and only then may the bubble be dereferenced.
    return BubblePurchase::IsOpen(propLogicCache.Get()) && !propLogicCache->isGuideBubble;
}

// What Show returns becomes the hold on the bubble, so a false leaves it free to burst.
void MergeBottomBarBubbleArea::OnWatchAdsButtonClicked() {
    if (!HasChoice()) return;
    PropLogic& bubble = *propLogicCache;
    const auto [key, type] = BubblePurchase::AdOf(bubble);
    // It must not burst while the player watches for it.
    bubble.tempCannotBreak = ad.Show(key, type, *watchAdsButton,
                                     On(bubble, [&bubble] { BubblePurchase::TakeForAd(bubble); }));
}

void MergeBottomBarBubbleArea::OnSkipByDiaButtonClicked() {
    if (!BubblePurchase::IsOpen(propLogicCache.Get())) return;
    PropLogic& bubble = *propLogicCache;
    // Tested before the free bubbles, so that the tutorial's bubble is not counted by TakeForFree.
    if (bubble.isGuideBubble) {
        bubble.BuyTheBubble();
        TutorialFront::Get().Finish(MergeGuideType::MergeGuide_36_2);
    } else if (AdsStateManager::CanGetFreeBubble()) {
        BubblePurchase::TakeForFree(bubble);
    } else if (DiamondPurchase::Afford(BubblePurchase::PriceOf(bubble))) {
        // No diamonds are spent yet; the popup asks first, and its buy button pays.
        BubbleInfoMenu::Open(bubble, false);
    }
}
