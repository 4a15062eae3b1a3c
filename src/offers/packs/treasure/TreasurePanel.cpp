/*
 * Shows the next steps of a chain and lets the player claim the first. A click leads through
 * OnSlotClicked, by way of a purchase if the step needs a key that is not held, to TakeReward,
 * which credits at once. ShowClaim and MoveForward then only play out what has already happened:
 * the front slot shrinks, goes to the back of the row and is filled again. The order of `slots`
 * changes with each such move while `places` stays fixed, and a mask covers the time between claim
 * and last movement.
 */
#include "offers/packs/treasure/TreasurePanel.h"

#include "engine/draw/Image.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/ItemRow.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferFlow.h"
#include "offers/packs/treasure/EndlessTreasureModels.h"
#include "offers/packs/treasure/EndlessTreasureTables.h"
#include "offers/passes/columns/PassLevelColumn.h"
#include "player/PlayerDataComponent.h"
#include "player/RewardPanelType.h"
#include "player/items/GameExtension.h"
#include "rewards/RewardManager.h"
#include "services/account/PlayerLoginModel.h"
#include "services/language/LocalizedText.h"
#include "tables/items/MergeItemData.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/PopIn.h"

FIELDS_OF(TreasureSlot, items, purchaseBtn, label, lockIcon, productBackground, background_free2,
          purchasedMarkTrans | MayBeMissing, arrow | MayBeMissing, claimEffect)
FIELDS_OF_AFTER(TreasurePanel, Popup, slots)

namespace {
constexpr auto ClaimMask = GlobalMaskReason::ClaimEndlessEnergyPropReward;
}

// A slot is used again for later steps, so this also undoes what a claim left behind: hidden
// items, a hidden button and a visible mark. The label is set to the free text first and gets a
// price only if the step is not paid.
void TreasureSlot::Show(const EndlessTreasureStep& step, bool isPaid) {
    SetShown(items, true);
    items->Show(step.Rewards());
    SetShown(productBackground, step.IsProduct());
    SetShown(purchaseBtn, true);
    SetShown(purchasedMarkTrans, false);
    label->SetTerm("Offer.Free");
    if (!isPaid) GameExtension::SetPriceFromProduct(label->Target(), step.productNameType);
}

void TreasureSlot::ShowClaimed() {
    claimEffect->Play();
    // A slot without the mark keeps its button visible.
    if (!purchasedMarkTrans) return;
    SetShown(purchaseBtn, false);
    SetShown(purchasedMarkTrans, true);
    PopIn(*purchasedMarkTrans);
}

bool TreasurePanel::CanOpen() {
    return Chain().CurrentStep() && !Chain().IsExhausted();
}

void TreasurePanel::OnOpen(const Value&) {
    // Read only at the first opening, while the slots still stand as the layout has them. Later
    // the row may be rotated, and reading again would mix up the places.
    if (places.empty())
        for (auto& slot : slots) places.push_back(slot->GetTransform().GetLocalPosition());
    for (std::size_t i = 0; i < slots.size(); ++i) {
        // An earlier showing may have ended in the middle of a move, with a slot shifted or shrunk
        // to nothing.
        slots[i]->GetTransform().SetLocalPosition(places[i]);
        slots[i]->GetTransform().SetScale(1);
        // The handler holds the slot itself, not its index, since the index changes when the row
        // rotates.
        Bind(slots[i]->purchaseBtn, On(this, [this, slot = slots[i]] { OnSlotClicked(*slot); }));
    }
    CountDownTo(Chain().EndTime());
    Fill(true);
}

void TreasurePanel::Fill(bool skipAnim) {
    const std::vector<const EndlessTreasureStep*> steps =
        Chain().NextSteps(static_cast<int>(slots.size()));
    for (std::size_t i = 0; i < slots.size(); ++i) {
        SetShown(slots[i], i < steps.size());
        if (i >= steps.size()) continue;
        const EndlessTreasureStep& step = *steps[i];
        const bool isPaid = !step.IsProduct() || Chain().KeyExisted(step.productNameType);
        slots[i]->Show(step, isPaid);
        SetShown(slots[i]->arrow, i > 0);
        SetShown(slots[i]->background_free2, !step.IsProduct() && HasSecondBackground(step.level));
        slots[i]->purchaseBtn->GetObject().Find<Image>()->grey = i > 0;
        // The lock is open only in front, and there for a paid step or where offers are not
        // locked. With LocksOffers, an unpaid offer in front stays locked until TakeReward opens
        // it.
        ShowPassLock(*slots[i]->lockIcon, i == 0 && (isPaid || !LocksOffers()), skipAnim);
    }
}

void TreasurePanel::OnSlotClicked(TreasureSlot& slot) {
    const EndlessTreasureStep* step = Chain().CurrentStep();
    if (!step) return HideThisForm();
    if (&slot != slots.front().Get()) {
        Motion::PunchRotation(slot.lockIcon->GetTransform(), 20, 0.4f);
        return OfferFlow::HintAt(*slot.purchaseBtn, LockedHint());
    }
    // A key can be held from a purchase whose step was not claimed; the player then claims without
    // paying again.
    if (!step->IsProduct() || Chain().KeyExisted(step->productNameType)) return TakeReward(false);
    TakeOffer(step->productNameType, On(this, [this] {
                  OfferFlow::Present({}, RewardPanelType::None,
                                     true);  // whatever the package holds beside its key
                  TakeReward(LocksOffers());
              }));
}

void TreasurePanel::TakeReward(bool isLocked) {
    constexpr float UntilTheLockIsOff = 1;
    // Fetched before RecordTakeReward, after which CurrentStep is already the following one.
    const std::vector<MergeItemData>& rewards = Chain().CurrentStep()->Rewards();
    // Nothing is credited unless the chain has moved, so a step whose key is missing gives no
    // rewards.
    if (!Chain().RecordTakeReward())
        return Offers::Report("Endless_Treasure_Fail_To_Claim",
                              {{"GUID", PlayerLoginModel::Instance().GetGUIDShort()}});
    RewardManager::Instance().AddRewardsWithoutAnim(rewards, Source());
    GameManager::PlayerData->SyncAllItemData();
    Chain().NotifyStatusChanged();

    // Stays on until MoveForward lifts it on either of its two ways out. Without it a second click
    // could claim the next step while this one is still being shown.
    Showing().Mask(ClaimMask);
    if (!isLocked) return ShowClaim(rewards);
    ShowPassLock(*slots.front()->lockIcon, true, false);
    // The capture by value copies the whole vector, although `rewards` is a reference here.
    Showing().Own(
        Sequence(*this).Wait(UntilTheLockIsOff).Call(On(this, [=, this] { ShowClaim(rewards); })));
}

void TreasurePanel::ShowClaim(const std::vector<MergeItemData>& rewards) {
    TreasureSlot& slot = *slots.front();
    SoundExtension::PlayAudio("SFX_itemget");
    slot.ShowClaimed();
    FlyRewards(rewards, slot.items->GetPositions());
    // Shrinking starts after 0.3 seconds and takes 0.25, so MoveForward comes about 0.55 seconds
    // after the claim is shown.
    Showing().Own(Motion::Scale(slot, 0, 0.25f)
                      .Delay(0.3f)
                      .Ease(Ease::InBack)
                      .OnComplete(On(this, &TreasurePanel::MoveForward)));
}

void TreasurePanel::FlyRewards(const std::vector<MergeItemData>& rewards,
                               const std::vector<Vector2>& from) {
    // The flying rewards take the place of the row; Show makes it visible again for the next step.
    SetShown(slots.front()->items, false);
    RewardManager::Instance().SimpleFlyDefaultReward_UpAndFadeOut(rewards, from, "");
}

void TreasurePanel::MoveForward() {
    if (Chain().IsExhausted()) {
        Showing().Unmask(ClaimMask);
        return HideThisForm();
    }
    // With three slots A, B, C the order becomes B, C, A. A jumps to the last place unseen, as its
    // scale is 0. B then slides from the second place to the first, and C follows 0.05 seconds
    // later to the second. At the end A grows back with its new step.
    std::rotate(slots.begin(), slots.begin() + 1, slots.end());
    slots.back()->GetTransform().SetLocalPosition(places.back());
    // Must follow the rotation, because contents go by position in `slots`. With false the lock of
    // the new front slot may play its opening.
    Fill(false);
    Sequence slide(*this);
    for (std::size_t i = 0; i + 1 < slots.size(); ++i)
        slide.Insert(0.05f * static_cast<float>(i), Motion::MoveLocal(*slots[i], places[i], 0.16f));
    slide.Append(Motion::Scale(*slots.back(), 1, 0.2f)).Call(On(this, [this] {
        Showing().Unmask(ClaimMask);
    }));
    Showing().Own(slide);
}
