/*
 * Lists the rewards gathered in the paid pool and sells the key that pays them out. A purchase
 * runs through the store offer, whose key makes the model pay the pool and set the purchased flag;
 * OnGranted then shrinks the panel, shows the rewards, closes it and starts the key animation on
 * the wheel. Until the purchase the panel follows every change of the model, and from then on it
 * keeps its last picture.
 */
#include "events/wheelv2/screens/LotteryWheelV2PaidPoolPanel.h"

#include <vector>

#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/ScrollView.h"
#include "events/kit/draws/RockPartyItemSlot.h"
#include "events/wheelv2/LotteryWheelV2Integration.h"
#include "events/wheelv2/LotteryWheelV2Model.h"
#include "events/wheelv2/screens/LotteryWheelV2Panel.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/util/Children.h"
#include "offers/catalogue/TakeOffer.h"
#include "player/RewardPanelType.h"
#include "player/fronts/TutorialFront.h"
#include "player/items/GameExtension.h"
#include "rewards/RewardManager.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(LotteryWheelV2PaidPoolPanel, Popup, purchaseButton, priceText, contentRoot,
                scrollView, emptyMark, normalRoot, lastChanceRoot, guide3RewardsRef,
                guide3PurchaseRef)

namespace {
// Asked anew at each use, since the product belongs to the schedule on record and may be missing.
std::optional<ProductNameType> Offer() {
    return LotteryWheelV2Integration::ProductProvider->TryGetProduct(
        LotteryWheelV2Model::Instance().Data.scheduleID);
}
}  // namespace

void LotteryWheelV2PaidPoolPanel::OnOpen(const Value& userData) {
    const auto& model = LotteryWheelV2Model::Instance();
    // The wheel's panel is optional: opened without one, this panel works the same but plays no
    // key animation.
    mainPanel = userData.Or(Ref<LotteryWheelV2Panel>());
    // Once the period has ended, the panel can be open only for the last chance, so the two
    // layouts swap on that flag.
    normalRoot->SetActive(!model.Data.ended);
    lastChanceRoot->SetActive(model.Data.ended);
    priceText->SetText("");
    if (Offer()) GameExtension::SetPriceFromProduct(*priceText, *Offer());
    // The offer is looked up again on the click, so a product that has gone since opening starts
    // no purchase.
    Bind(purchaseButton, On(this, [this] {
             if (Offer()) TakeOffer(*Offer(), On(Showing(), [this] { OnGranted(); }));
         }));
    // After the purchase the pool has been paid out, and a refresh would empty the list while the
    // panel is still closing. The subscription lasts as long as this showing.
    GameManager::Event->Subscribe<LotteryWheelV2ChangedEventArgs>(On(Showing(), [this] {
        if (!LotteryWheelV2Model::Instance().Data.purchased) Refresh();
    }));
    Refresh();
    scrollView->StopMovement();
    scrollView->SetNormalized({0, 1});
}

// The lesson waits until the opening animation is over, so that its highlights point at places
// which no longer move. The last chance has no lesson.
void LotteryWheelV2PaidPoolPanel::OnPopUpAnimCompleted() {
    if (LotteryWheelV2Model::Instance().Data.ended) return;
    TutorialFront::Get().CheckAndShow(
        MergeGuideType::LotteryWheelV2_S3,
        {.area = guide3RewardsRef, .other = guide3PurchaseRef, .owner = &Showing()});
}

void LotteryWheelV2PaidPoolPanel::Refresh() {
    const auto& model = LotteryWheelV2Model::Instance();
    const std::vector<MergeItemData>& rewards = model.Data.paidPool;
    // Slots are filled by index, so the list must first be brought to exactly as many as there are
    // rewards.
    const auto items =
        GameUtility::FillWithFirstChild<RockPartyItemSlot>(*contentRoot, std::ssize(rewards));
    for (std::size_t i = 0; i < rewards.size(); ++i) items[i]->OnInit(rewards[i]);
    emptyMark->SetActive(rewards.empty());
    purchaseButton->interactable = model.HasCurrent() && !model.Data.purchased && Offer();
}

// Relies on the purchased flag and not on the store's callback alone: without the flag the pool
// was not paid and there is nothing to celebrate.
void LotteryWheelV2PaidPoolPanel::OnGranted() {
    if (!LotteryWheelV2Model::Instance().Data.purchased) return;
    purchaseButton->interactable = false;
    if (mainPanel) mainPanel->ShowKeys();
    // Shrinks to a fifth of its size and then to 0, so the panel is out of sight but still open
    // while the rewards are shown.
    Showing().Own(
        Motion::Scale(*cachedTransform, 0.2f, 0.2f).Ease(Ease::InBack).OnComplete(On(this, [this] {
            cachedTransform->SetScale(0);
        })));
    // Both panels may be gone by the time the rewards have been seen, so the step holds references
    // and tests each one before use.
    const auto shown = [self = Ref<LotteryWheelV2PaidPoolPanel>(this), wheel = mainPanel] {
        // The shop's lesson, if it is still due, darkens the wheel in the next frame.
        const bool isTaught = TutorialFront::Get().IsFinished(MergeGuideType::LotteryWheelV2_S4);
        if (self) isTaught ? self->HideThisForm() : GameManager::UI->HideUIForm(self.Get());
        if (wheel) wheel->PlayKeyAnim();
    };
    // The pool's rewards are already queued by the model, so this only shows them. The step that
    // follows is bound to run even if this panel has closed, since the wheel still needs its key
    // animation.
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::ShopRewardPanel_IAP, false,
                                                 Always(shown));
}

// Slots that are switched off are released too, as a shorter list may have left some behind.
void LotteryWheelV2PaidPoolPanel::OnRelease() {
    for (auto* item : contentRoot->FindAllBeneath<RockPartyItemSlot>(true)) item->OnRelease();
    Popup::OnRelease();
}
