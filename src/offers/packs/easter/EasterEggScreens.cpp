/*
 * Runs the egg menu and the panel in which a tapped egg is cracked. The records hold each egg's
 * state and reward, and both screens read from there. A tap on a closed egg goes through
 * EasterEggs::Open, which records it and queues its reward; the menu then shows the reward panel
 * and hands it the egg through GiftFly. The panel reveals the rewards at the fourth tap, and the
 * menu redraws itself afterwards. Locked eggs need the purchase in Take first.
 */
#include "offers/packs/easter/EasterEggScreens.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/ItemRow.h"
#include "offers/kit/OfferFlow.h"
#include "player/RewardPanelType.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/items/GameExtension.h"
#include "rewards/RewardArea.h"
#include "rewards/RewardManager.h"
#include "rewards/panels/PanelMotion.h"
#include "services/language/NumberText.h"
#include "tables/ProductNameType.h"
#include "tables/items/LazyItems.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"

FIELDS_OF(EasterEggPackOptionalGift, button, egg, rewardBubble, bubbleItems, finishMark, lockMark)
FIELDS_OF_AFTER(EasterEggPackPopupMenu, Popup, giftObects, purchaseButton, priceText, discountText,
                tapToClaimTextObj, rabbit, petalEffect)
FIELDS_OF_AFTER(EasterEggPackRewardPanel, RewardPanel, continousClickChecker, mGiftBox, endPos,
                particleClick, particleBoom, crackHint)

namespace {
// The values are those stored in the pool, so they must not be renumbered; the map's popup also
// compares with the plain 0.
enum EggState { Closed = 0, Opened = 1, Locked = 2 };

PlayerBehaviorModel& Records() {
    return PlayerBehaviorModel::Instance();
}

bool IsHigherLevel() {
    return Records().GetEasterEggOptionalGiftLevel() >= 1;
}

// An egg beyond the end of the pool counts as opened, so a menu with more eggs than the pool
// offers nothing for the extra ones.
int StateOf(int index) {
    const std::vector<int>& eggs = Records().GetEasterEggOptionalGiftPool();
    return index < std::ssize(eggs) ? eggs[static_cast<std::size_t>(index)] : Opened;
}

bool IsAnyLocked() {
    return Contains(Records().GetEasterEggOptionalGiftPool(), int{Locked});
}

// The record picks the row and the level the column. Row 2 at the higher level gives
// "1|1003|500;1|1004|250". Numbers outside 0 to 2 are clamped, so 5 reads as 2 and -1 as 0.
std::vector<MergeItemData> RewardsOf(int index) {
    constexpr const char* Sets[][2] = {{"1|1004|20", "1|1004|20"},
                                       {"100766|1", "100766|2"},
                                       {"1|1003|200;1|1004|150", "1|1003|500;1|1004|250"}};
    const int set = std::clamp(Records().GetEasterEggOptionalGiftReward(index), 0, 2);
    return ItemsOf(Sets[set][IsHigherLevel()]);
}

ProductNameType EggPackage() {
    return IsHigherLevel() ? ProductNameType::EasterOptionalEggs1
                           : ProductNameType::EasterOptionalEggs0;
}
}  // namespace

// Records the egg before its reward is queued, and shows nothing: the caller presents the queue,
// which lets the map's step open several eggs for one panel.
void EasterEggs::Open(int index) {
    Records().RecordEasterEggOptionalGiftOpened(index);
    RewardManager::Instance().AddNeedGetReward(RewardsOf(index), Source);
}

void EasterEggPackPopupMenu::OnOpen(const Value&) {
    int index = 0;
    for (auto& gift : giftObects)
        Bind(gift->button, On(this, [this, egg = index++] { OnEggClicked(egg); }));
    Bind(purchaseButton, &EasterEggPackPopupMenu::Take);
    GameExtension::SetPriceFromProduct(*priceText, EggPackage());
    discountText->SetText(PercentText(IsHigherLevel() ? 1.3 : 2.72));
    CountDownTo(Records().GetEasterEggEndTimeStamp());
    // Clears petals of an earlier opening; new ones start only at the rabbit's "effect" event.
    petals.Stop();
    rabbit->PlayClip("active").OnEvent("effect",
                                       On(Showing(), [this] { petals.Play(*petalEffect, 2); }));
    rabbit->Queue("idle");
    Refresh();
}

void EasterEggPackPopupMenu::OnRelease() {
    // The entrance listens to this event, so its count catches up with the eggs opened here once
    // the menu goes.
    GameManager::Event->Fire(CommonEventType::EasterEggOptionalGiftStatusChange);
    Popup::OnRelease();
}

void EasterEggPackPopupMenu::Refresh() {
    // The bubbles stay hidden until a first egg has been opened; after that the remaining eggs
    // show what they hold.
    const bool isAnyTouched = Contains(Records().GetEasterEggOptionalGiftPool(), int{Opened});
    int index = 0;
    float delay = 0.25f;
    for (auto& gift : giftObects) {
        const int state = StateOf(index);
        const float shade = state == Opened ? 0.5f : 1;
        gift->egg->SetColour({shade, shade, shade, 1});
        SetShown(gift->egg, true);  // a tapped one has flown off
        SetShown(gift->finishMark, state == Opened);
        SetShown(gift->lockMark, state == Locked);
        SetShown(gift->rewardBubble, isAnyTouched && state != Opened);
        gift->bubbleItems->Show(RewardsOf(index++));
        gift->rewardBubble->SetScale(0);
        // The delay grows before it is used: 0.5 seconds for the first egg, 0.75 for the second, 1
        // for the third. Opened eggs take their turn too, though their bubble is hidden.
        Showing().Own(Motion::Scale(*gift->rewardBubble, 1, 0.25f).Delay(delay += 0.25f));
    }
    // The buy button and the tap hint exclude each other: as long as one egg is locked, the button
    // is shown.
    SetShown(purchaseButton, IsAnyLocked());
    SetShown(tapToClaimTextObj, !IsAnyLocked());
}

void EasterEggPackPopupMenu::OnEggClicked(int index) {
    const Ref<EasterEggPackOptionalGift> gift = giftObects[static_cast<std::size_t>(index)];
    RewardManager& rewards = RewardManager::Instance();
    // While rewards are still being handled a tap is dropped, so two quick taps can't open two
    // eggs into one panel.
    if (StateOf(index) == Opened || rewards.IsBusy()) return;
    if (StateOf(index) == Locked)
        return OfferFlow::HintAt(*gift->button, "UI.Pack.BlackFridayPack.WeakHint");
    // The egg is recorded as opened before the panel appears, so leaving during the cracking
    // doesn't close it again. The menu's look changes only in the later Refresh.
    EasterEggs::Open(index);
    // Looks the panel up when it runs, since there is none yet while this is built. If another
    // kind of panel is current the cast gives null and the flight is left out.
    const auto flyIn = [gift] {
        if (auto* panel = dynamic_cast<EasterEggPackRewardPanel*>(
                RewardManager::Instance().CurrentRewardPanel()))
            panel->GiftFly(*gift);
    };
    rewards.ShowNeedGetRewards(RewardPanelType::EasterEggPackRewardPanel, false,
                               On(Showing(), [this] { Refresh(); }), {}, On(Showing(), flyIn));
}

void EasterEggPackPopupMenu::Take() {
    if (!IsAnyLocked()) return;
    TakeOffer(EggPackage(), On(this, [this] {
                  // The purchase is recorded before Refresh, which reads the states again to
                  // redraw locks and buttons.
                  Records().RecordEasterEggOptionalGiftBought();
                  OfferFlow::Present();
                  Refresh();
              }));
}

// ---- The reward panel

void EasterEggPackRewardPanel::OnShow(RewardArea& rewardArea, Action<> onShowComplete) {
    // Nothing is revealed yet. The area and the callback are kept for the last tap, so the area
    // must live at least until then.
    area = &rewardArea;
    showComplete = std::move(onShowComplete);
    ShowBackground(0.5f);
    SetClearBgActive(false);
    continousClickChecker->OnInit(On(this, &EasterEggPackRewardPanel::OnTap));
}

// Makes the menu's egg seem to fly over: the panel's own box takes its skin and place, and the
// original is hidden in the same moment. Growth and jump both last half a second, and Refresh
// brings the menu's egg back later.
void EasterEggPackRewardPanel::GiftFly(const EasterEggPackOptionalGift& gift) {
    mGiftBox->SetSkin(gift.egg->GetSkin());
    mGiftBox->GetTransform().SetPosition(gift.egg->GetTransform().GetPosition());
    mGiftBox->GetTransform().SetScale(0.5f);
    SetShown(gift.egg, false);
    Motion::Scale(*mGiftBox, 1, 0.5f);
    Motion::Jump(*mGiftBox, endPos->GetPosition(), 0.25f, 1, 0.5f);
}

void EasterEggPackRewardPanel::OnTap() {
    constexpr int TapsToCrack = 4;
    // The order matters: while the box is still flying the count isn't raised, so early taps are
    // not lost from the four. Taps after the fourth do nothing.
    if (Motion::IsTweening(*mGiftBox) || ++clickTime > TapsToCrack) return;
    // Taps 1 to 3 only shake the egg; the fourth falls through to the crack.
    if (clickTime < TapsToCrack) {
        particleClick->Play();
        PlayThenLoop(*mGiftBox, "click", "idle");
        SoundExtension::PlayAudio("SFX_ClickEasterEgg");
        return;
    }
    particleBoom->Play();
    mGiftBox->PlayClip("boom").OnComplete(On(this, [this] { SetShown(mGiftBox, false); }));
    SetShown(crackHint, false);
    // Taps are no longer needed, so the checker makes way for the revealed rewards.
    SetShown(continousClickChecker, false);
    SoundExtension::PlayAudio("SFX_shopBuySuccess");
    PanelMotion::PopIn(*titleText);
    // Passes on the callback kept since OnShow, so the showing counts as complete only after the
    // egg is cracked.
    RevealRewards(*area, showComplete);
}
