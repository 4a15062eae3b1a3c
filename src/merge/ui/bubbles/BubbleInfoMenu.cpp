/*
 * Runs the popup in which a bubble is bought or popped. Open holds the bubble through its
 * tempCannotBreak and hands it to the form; SetTargetPropLogic then fills in the controls, and
 * OnUpdate keeps the countdown going. The button deals go through CloseAnd, which hides the form
 * first and looks at the bubble once more before it acts. OnRelease drops the hold.
 */
#include "merge/ui/bubbles/BubbleInfoMenu.h"

#include "ads/limits/AdsStateManager.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/PropIcon.h"
#include "merge/ui/bubbles/BubblePurchase.h"
#include "tables/props/DTMergePropData.h"
#include "ui/DiamondPurchase.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(BubbleInfoMenu, PopupMenuForm, closeButton, propImage, bubbleSpine, countDownText,
                breakTheBubbleRoot, breakTheBubbleButton, cancelButton, buyTheBubbleRoot,
                buyTheBubbleButton, buyTheBubbleButton_Discount, buyTheBubbleButton_Free, priceText,
                discountOriginalPriceText, discountPriceText)

void BubbleInfoMenu::Open(PropLogic& bubble, bool inBreakMode) {
    // Set before the form is asked for, so the bubble is already held while the form opens.
    bubble.tempCannotBreak = true;
    GameManager::UI->ShowUIFormWithGlobalMask<BubbleInfoMenu>(
        Always([held = Ref<PropLogic>(&bubble), inBreakMode](BubbleInfoMenu& menu) {
            // If the reference is empty by now, Get gives null and SetTargetPropLogic closes the
            // form again.
            menu.SetTargetPropLogic(held.Get(), inBreakMode);
        }),
        On(bubble, [&bubble] { bubble.tempCannotBreak = false; }));
}

void BubbleInfoMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    for (auto& button : {closeButton, cancelButton})
        button->OnInit(On(this, &BubbleInfoMenu::OnClose));
    for (auto& button : {buyTheBubbleButton, buyTheBubbleButton_Discount})
        button->OnInit(On(this, &BubbleInfoMenu::OnBuyTheBubbleButtonClicked));
    buyTheBubbleButton_Free->OnInit(On(this, [this] { CloseAnd(BubblePurchase::TakeForFree); }));
    breakTheBubbleButton->OnInit(
        On(this, [this] { CloseAnd([](PropLogic& bubble) { bubble.BreakTheBubble(); }); }));
    PopupMenuForm::OnInit(group, ready, userData);
}

void BubbleInfoMenu::SetTargetPropLogic(PropLogic* bubble, bool inBreakMode) {
    propLogicCache = bubble;
    // The cache is null as well in this case, so OnUpdate and OnRelease leave the bubble alone.
    if (!bubble) return OnClose();
    breakTheBubbleRoot->SetActive(inBreakMode);
    buyTheBubbleRoot->SetActive(!inBreakMode);
    propImage->Show(bubble->propId);
    ShowCountDown();

    // Just one of the three buy buttons shows. Free goes before discounted, and discounted before
    // the full price: a bubble that is both free and discounted shows only the free button.
    const bool isFree = AdsStateManager::CanGetFreeBubble();
    const bool isDiscounted = BubblePurchase::IsDiscounted(*bubble);
    buyTheBubbleButton_Free->GetObject().SetActive(isFree);
    buyTheBubbleButton_Discount->GetObject().SetActive(!isFree && isDiscounted);
    buyTheBubbleButton->GetObject().SetActive(!isFree && !isDiscounted);
    // The full price goes into both texts, because the discount is shown against it. With a
    // DiaBuyPropBuy of 20 and an isCheaperBubble of 12 the three texts read 20, 20 and 12.
    for (auto& text : {priceText, discountOriginalPriceText})
        text->SetText(std::to_string(bubble->propData->DiaBuyPropBuy()));
    discountPriceText->SetText(std::to_string(bubble->isCheaperBubble));
    bubbleSpine->SetSkin(isDiscounted ? "discount" : "normal");
}

void BubbleInfoMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    PopupMenuForm::OnUpdate(elapseSeconds, realElapseSeconds);
    if (propLogicCache) ShowCountDown();
}

// Needs a target; both callers check for one first. A held bubble can outlive its time stamp, so
// the rest is cut off at zero: a break time of 1000 seen at 1005 gives -5 and is shown as 0.
void BubbleInfoMenu::ShowCountDown() {
    const std::int64_t rest =
        propLogicCache->bubbleBreakTimeStampInSeconds - TimeUtil::GetRecentTimeStampInSeconds();
    countDownText->SetText(TimeUtil::TranslateDeltaTimeToString(std::max<std::int64_t>(0, rest)));
}

// Whoever closes it, the bubble's time counts again.
void BubbleInfoMenu::OnRelease() {
    if (propLogicCache) propLogicCache->tempCannotBreak = false;
    propLogicCache = nullptr;
    PopupMenuForm::OnRelease();
}

void BubbleInfoMenu::OnBuyTheBubbleButtonClicked() {
    if (Pointer::IsTappingOn()) return;
    // Nothing is paid here. This only turns away a player who is short; the diamonds are taken in
    // BuyWithDiamonds after the form has closed.
    if (!propLogicCache || !DiamondPurchase::Afford(BubblePurchase::PriceOf(*propLogicCache)))
        return OnClose();
    CloseAnd(BubblePurchase::BuyWithDiamonds);
}

// The lambda keeps its own reference, since OnRelease empties the member. The bubble may have
// changed by the time it runs, so IsOpen is asked then; it also rejects null, which makes the
// dereference valid.
void BubbleInfoMenu::CloseAnd(void (*deal)(PropLogic&)) {
    HideThisForm(Always([deal, bubble = propLogicCache] {
        if (BubblePurchase::IsOpen(bubble.Get())) deal(*bubble);
    }));
}
