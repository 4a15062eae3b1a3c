/*
 * Shows the dance and leads the player through its draws. A press of the main button either buys
 * the next draw or uses the one that is held. RockPartyModel picks, saves and queues the prize
 * before the animation starts, so what follows only presents a settled result: roulette, reward
 * panel, an optional joker panel, then AfterPrize. TryEnd claims the final chest when no prizes
 * are left, or closes a last chance. While this runs, the gray button marks the screen as occupied
 * and makes further presses do nothing.
 */
#include "events/rockparty/RockPartyMainMenu.h"

#include <algorithm>
#include <array>
#include <string>

#include "cards/jokers/JokerMenuV2.h"
#include "engine/base/Format.h"
#include "engine/data/Json.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/draws/PrizeOdds.h"
#include "events/rockparty/RockPartyBehaviour.h"
#include "events/rockparty/RockPartyRewardPoolSlot.h"
#include "events/rockparty/RockPartyRoulette.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "offers/catalogue/TakeOffer.h"
#include "player/PlayerDataComponent.h"
#include "player/RewardPanelType.h"
#include "player/items/GameExtension.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "services/remote/AppsFlyerComponent.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/ProductNameType.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/loops/LoopingEffects.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/flights/receivers/PunchGate.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/countdown/TimeUp.h"
#include "ui/widgets/items/RewardPreviewer.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(RockPartyMainMenu, Popup, topSkeleton, characterSkeleton, noteTransform,
                discountParent, buyButton, endButton, grayButton, buyText, gachaText, firstTimeHint,
                infoRoot, priceText, descText, progressSliderText, progressSlider, progressGroup,
                chestPreviewer, rockPartyRewardPoolSlots, selectedBorder, clickEffect,
                playButtonBreatheEffect)

namespace {
using enum ProductNameType;

constexpr int PrizeCount = RockPartyModel::PrizeCount;
// Position in the array is the slot on screen, the value is the reward ID: slot 0 shows prize 7,
// slot 1 prize 1. Each ID from 1 to 12 must appear exactly once, because SlotOf searches this
// array for the way back.
constexpr std::array<int, PrizeCount> SlotIndexToRewardID{7, 1, 6, 8, 4, 11, 9, 10, 12, 2, 5, 3};
// By price level, from 1.
constexpr std::array Products{RockNight_099, RockNight_199, RockNight_299, RockNight_499,
                              RockNight_699, RockNight_899, RockNight_1299};
constexpr GlobalMaskReason Busy = GlobalMaskReason::RockPartyGachaAnim;
constexpr ChestScene FinalChest{"open", "idle2", 0.65f, -1, ChestTitle::AfterRewards};

RockPartyModel& Model() {
    return RockPartyModel::Instance();
}

// The reverse of SlotIndexToRewardID: prize 6 gives slot 2. An ID that is not in the array gives
// PrizeCount, which is not a valid slot.
int SlotOf(int rewardID) {
    return static_cast<int>(std::ranges::find(SlotIndexToRewardID, rewardID) -
                            SlotIndexToRewardID.begin());
}

ProductNameType CurrentProduct() {
    // Level 3 gives the third product, RockNight_299. Levels below 1, such as 0 for a free draw or
    // -1 for a missing row, fall back to the first product, and levels beyond the list to the
    // last.
    return Products[std::clamp<int>(Model().GetCurrentPriceLevel(), 1, Products.size()) - 1];
}

Json::Object LevelAndPool() {
    return {{"LevelNum", GameManager::PlayerData->GetAnimLevel()},
            {"PoolID", Model().CurrentPoolID()}};
}

void ReportPurchase() {
    const int index = Model().CurrentDrawIndex();
    // The index is the number of the draw just bought, and purchases are counted from draw 2: draw
    // 2 is reported as purchase 1, draw 12 as purchase 11. An index outside that range is reported
    // as 1.
    const int bought = index >= 2 && index <= PrizeCount ? index - 1 : 1;
    const std::string event = Format("RockNight_Purchase_{0}", bought);
    GameManager::Firebase->RecordMessageByEvent(event, LevelAndPool());
    // Only purchase 1 goes to AppsFlyer as well.
    if (bought != 1) return;
    GameManager::AppsFlyer->SendEvent(
        event, {{"LevelNum", std::to_string(GameManager::PlayerData->GetAnimLevel())},
                {"PoolID", std::to_string(Model().CurrentPoolID())}});
}
}  // namespace

RockPartyFinalChestRewardPanel::RockPartyFinalChestRewardPanel() : ClaimChestPanel(FinalChest) {}

void RockPartyFinalChestRewardPanel::Enter() {
    // The chest jumps out of its preview in the menu; if the menu is not open, the panel enters
    // without that.
    if (const auto* menu = GameManager::UI->GetUIForm<RockPartyMainMenu>())
        JumpOutOf(menu->chestPreviewer->GetObject());
    ClaimChestPanel::Enter();
}

void RockPartyProbabilityPanel::OnOpen(const Value&) {
    std::vector<PrizeOdds> odds;
    // Filled in ID order without gaps, so that prize ID n sits at index n - 1, which the loop
    // below relies on.
    for (int id = 1; id <= PrizeCount; ++id) odds.push_back({Model().RewardsOf(id)});
    const RockPartyModel::Probabilities left = Model().GetProbabilities();
    // Only prizes that are still in the pool get a chance; drawn ones stay in the list with their
    // default.
    for (std::size_t i = 0; i < left.rewardIDs.size(); ++i)
        odds.at(left.rewardIDs[i] - 1).chance = left.chances[i];
    ShowOdds(PrizeOdds::InShownOrder(odds, false));
}

// ---- Opening

void RockPartyMainMenu::OnOpen(const Value&) {
    Bind(buyButton, &RockPartyMainMenu::OnBuyButtonClick);
    Bind(endButton, &RockPartyMainMenu::OnCloseClicked);
    Bind(infoButton, [] {
        GameManager::UI->ShowUIFormWithGlobalMask(
            RockPartyBehaviour::GetSkinAssetName("RockPartyProbabilityPanel"));
    });
    // Fixed for this opening. A period that runs out while the menu is open is handled by
    // OnTimeOver and does not turn this on.
    lastChance = !Model().IsRecentScheduleCurrent();
    // In a last chance there is no close button, and the way out is the end button, which appears
    // once the dance is settled.
    closeButton->GetObject().SetActive(!lastChance);
    buyButton->GetObject().SetActive(true);
    chestPreviewer->GetObject().SetActive(true);
    endButton->GetObject().SetActive(false);
    grayButton->SetActive(false);
    selectedBorder->GetObject().SetActive(false);
    HideEffect(clickEffect.Get());

    for (int slot = 0; slot < PrizeCount; ++slot) {
        rockPartyRewardPoolSlots.at(slot)->OnInit(Model().RewardsOf(SlotIndexToRewardID[slot]));
        rockPartyRewardPoolSlots[slot]->SetCollected(Model().IsDrawn(SlotIndexToRewardID[slot]));
    }
    chestPreviewer->OnInit();
    chestPreviewer->SetRewards(Model().RewardsOf(RockPartyModel::ChestID));
    UpdateReadyState();
    UpdateProgress(false);
    if (lastChance)
        ShowTimeIsUp(*countdownTimer);
    else
        CountDownTo(Model().GetCurrentEndTime());
    // Claims a chest that is still due, or ends a last chance with nothing to draw. A held draw
    // with prizes left skips this, because TryEnd would end a last chance before the draw is used.
    // During the period, with prizes left, the call changes nothing.
    if (!Model().HasPrizesLeft() || !Model().Data.readyToDraw) TryEnd();
    PlayEnterAnim();
}

void RockPartyMainMenu::OnTimeOver() {
    if (!grayButton->IsActiveSelf()) UpdateReadyState();  // a running draw does so when it ends
}

void RockPartyMainMenu::UpdateReadyState() {
    const bool isReady = Model().Data.readyToDraw;
    // A dance that was paid for is still danced, also when the price was paid over the end.
    const bool isOver = !isReady && !Model().IsRecentScheduleCurrent();
    buyButton->GetObject().SetActive(!isOver);
    endButton->GetObject().SetActive(isOver);
    if (isOver) return;
    gachaText->SetActive(isReady);
    buyText->SetActive(!isReady);
    priceText->GetObject().SetActive(!isReady);
    GameExtension::SetPriceFromProduct(*priceText, CurrentProduct());
    // Stopped in either case, as this method runs again after each purchase and prize; only a held
    // draw starts it anew.
    playButtonBreatheEffect->EndBreatheImmediate();
    if (isReady) playButtonBreatheEffect->StartBreathe();

    const bool isFree = Model().GetCurrentPriceLevel() == 0;
    // Once the dance has ended, the info part stays as it was.
    if (Model().IsRunning()) infoRoot->SetActive(!isFree);
    firstTimeHint->SetActive(isFree);
    // Tested before the next line switches it on, so the discount pops up only when it goes from
    // hidden to shown and not on every refresh.
    if (!isFree && !discountParent->GetObject().IsActiveSelf()) Appear(*discountParent, 0.4f);
    discountParent->GetObject().SetActive(!isFree);
}

void RockPartyMainMenu::UpdateProgress(bool animated) {
    const int drawn = std::clamp(Model().CurrentDrawIndex() - 1, 0, PrizeCount);
    const float part = static_cast<float>(drawn) / PrizeCount;
    // The ends stay exact, while the steps between are squeezed into the middle of the bar, so
    // that the first is clearly visible and the last but one clearly not full. 3 of 12 gives 0.25
    // * 0.8 + 0.1 = 0.3, 1 of 12 about 0.17 and 11 of 12 about 0.83.
    const float value = drawn == 0 || drawn == PrizeCount ? part : part * 0.8f + 0.1f;
    progressSliderText->SetText(Format("{0} / {1}", drawn, PrizeCount));
    descText->GetObject().FindOrAdd<LocalizedText>().SetTerm(
        drawn < PrizeCount ? "UI.RockParty.About" : "UI.RockParty.AllDrawn");
    if (animated)
        progressSlider->DOValue(value, 0.5f);
    else
        progressSlider->SetValue(value);
}

void RockPartyMainMenu::PlayEnterAnim() {
    PlayThenLoop(*topSkeleton, "active", "idle");
    characterSkeleton->PlayClip("idle", true);
    Appear(characterSkeleton->GetTransform(), 0.3f, 0.75f, 0.1f, 0.1f);
    Appear(*noteTransform, 0.6f);
    Appear(chestPreviewer->GetTransform(), 0.7f);
    Appear(infoButton->GetTransform(), 0.3f);
    Appear(closeButton->GetTransform(), 0.3f);
    Appear(buyButton->GetTransform(), 0.45f);
    // Both are made invisible at once, as their fades start only later in the sequence.
    progressGroup->alpha = 0;
    descText->SetAlpha(0);
    Showing().Own(Sequence(*this)
                      .Insert(0.35f, Motion::Fade(*progressGroup, 1, 0.3f))
                      .Insert(0.5f, Motion::Fade(*descText, 1, 0.45f))
                      .InsertCall(0.8f, On(this, [this] { chestPreviewer->ShowFor(2); })));
}

void RockPartyMainMenu::Appear(Transform& target, float delay, float startScale, float growSeconds,
                               float settleSeconds) {
    // Hidden during the delay; then it jumps to the start scale, grows past its size to 1.1 and
    // settles at 1. With the defaults, a delay of 0.45 ends the whole motion after 0.95 seconds.
    target.SetScale(0);
    Showing().Own(Sequence(*this)
                      .Wait(delay)
                      .Call(On(target, [&target, startScale] { target.SetScale(startScale); }))
                      .Append(Motion::Scale(target, 1.1f, growSeconds))
                      .Append(Motion::Scale(target, 1, settleSeconds)));
    // If the showing ends in mid-motion, the target still gets its full size and is not left
    // hidden or too small.
    Showing().AtEnd(On(target, [&target] { target.SetScale(1); }));
}

void RockPartyMainMenu::OnRelease() {
    playButtonBreatheEffect->EndBreatheImmediate();
    chestPreviewer->OnRelease();
    for (auto& slot : rockPartyRewardPoolSlots) slot->OnRelease();
    SoundExtension::PlayAreaMusic();
    // The base comes last, after the menu has released its own parts.
    LingeringPopup::OnRelease();
}

// ---- Drawing

void RockPartyMainMenu::OnBuyButtonClick() {
    // The gray button is active from the start of a draw until AfterPrize, and again before the
    // chest, so a second press can't start another draw.
    if (grayButton->IsActiveSelf()) return;
    if (Model().Data.readyToDraw) return Gacha();
    // Paying does not draw: it only leads to OnDrawBought, and the player presses again to use the
    // draw.
    TakeOffer(CurrentProduct(), On(Showing(), [this] { OnDrawBought(); }));
}

void RockPartyMainMenu::OnDrawBought() {
    // The draw index moves only when a prize is drawn, so at this point it still names the draw
    // that was bought.
    ReportPurchase();
    UpdateReadyState();
    UIExtension::ShowWeakHint("UI.RockParty.Final");
}

void RockPartyMainMenu::Gacha() {
    // Read before Draw, which moves the index on and with it the price level.
    const bool isFree = Model().GetCurrentPriceLevel() == 0;
    if (Model().CurrentDrawIndex() == 1)
        GameManager::Firebase->RecordMessageByEvent("RockNight_Free", LevelAndPool());
    const auto prize = Model().Draw();
    // Nothing could be picked, so no state was changed and there is nothing to animate.
    if (!prize) return;
    // Draw has already moved the index on, hence minus 2: after the first draw the index is 2 and
    // PurchaseNum 0, after the second it is 1.
    GameManager::Firebase->RecordMessageByEvent("RockNight_Rewerd_Get",
                                                {{"PurchaseNum", Model().CurrentDrawIndex() - 2},
                                                 {"PoolID", Model().CurrentPoolID()},
                                                 {"rewardID", prize->rewardID}});
    PlayGaChaAnim(*prize, isFree);
}

void RockPartyMainMenu::PlayGaChaAnim(const RockPartyModel::Prize& prize, bool isFast) {
    Showing().Mask(Busy);
    grayButton->SetActive(true);
    playButtonBreatheEffect->EndBreatheImmediate();
    PlayThenLoop(*characterSkeleton, "active", "idle");

    const int drawnSlot = SlotOf(prize.rewardID);
    // The drawn prize has already left the pool, so its slot is added by hand; the loop adds those
    // that are still undrawn. For the last prize the list holds this slot alone.
    std::vector<int> slots{drawnSlot};
    for (int id : Model().GetProbabilities().rewardIDs) slots.push_back(SlotOf(id));
    const RockPartyRoulette roulette = RockPartyRoulette::Plan(slots, drawnSlot, isFast);
    Sequence show(*this);
    for (const RockPartyRoulette::Step& step : roulette.steps) {
        // The slot is copied, because the step belongs to a local plan that is gone when the
        // sequence runs.
        show.Wait(step.wait).Call(On(this, [this, slot = step.slot] {
            MoveFrameTo(slot);
            rockPartyRewardPoolSlots[slot]->PlayPassAnim(1.5f);
        }));
    }
    // Captures by copy, the prize included: the reference points to a local of Gacha, which has
    // returned long before the roulette lands.
    const auto land = [=, this] {
        MoveFrameTo(drawnSlot);
        rockPartyRewardPoolSlots[drawnSlot]->PlayCollectedAnim(
            *clickEffect, On(Showing(), [=, this] { ShowPrize(prize.jokerCardStar); }));
    };
    // The frame grows and shrinks back once: two yoyo loops of 0.12 seconds each.
    Showing().Own(show.Wait(roulette.closingWait)
                      .Call(On(this, land))
                      .Append(Motion::Scale(*selectedBorder, 1.2f, 0.12f).Loops(2, Loop::Yoyo)));
}

void RockPartyMainMenu::MoveFrameTo(int slot) {
    selectedBorder->GetObject().SetActive(true);
    selectedBorder->SetPosition(rockPartyRewardPoolSlots.at(slot)->GetTransform().GetPosition());
}

void RockPartyMainMenu::ShowPrize(int jokerCardStar) {
    // The mask must go before the reward panel opens, or the player could not use it. The gray
    // button stays active and keeps blocking draws until AfterPrize.
    Showing().Unmask(Busy);
    const Action<> goOn = On(Showing(), [this] { AfterPrize(); });
    const auto showJoker = [=] {
        // A prize without a joker card goes straight on; otherwise the joker panel comes between,
        // and AfterPrize follows it.
        if (jokerCardStar < 1) return goOn();
        GameManager::UI->ShowUIFormWithGlobalMask<JokerCardAcquiredPanelV2>(
            Always([goOn](JokerCardAcquiredPanelV2& panel) { panel.callback = goOn; }), goOn);
    };
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, true,
                                                 Always(showJoker), {}, {}, /*mute=*/true);
}

void RockPartyMainMenu::AfterPrize() {
    selectedBorder->GetObject().SetActive(false);
    // Cleared before TryEnd, which switches it on again when the final chest follows.
    grayButton->SetActive(false);
    UpdateProgress(true);
    TryEnd();
    if (Model().IsRunning()) UpdateReadyState();  // otherwise there is no next dance to offer
}

void RockPartyMainMenu::TryEnd() {
    // The model has ended the dance and queued the chest's rewards when this returns true; the
    // rest here only shows them.
    if (!Model().TryClaimFinalChest()) {
        // A last chance serves one draw: after it the dance ends, even with prizes left.
        if (lastChance) Model().EndActivity();
        if (!Model().IsRunning()) ShowEndButton();
        return;
    }
    // Blocks presses during the half second before the chest panel opens.
    grayButton->SetActive(true);
    Showing().Mask(Busy);
    GameManager::Task->AddDelayTriggerTask(0.5f, On(Showing(), [this] {
                                               Showing().Unmask(Busy);
                                               RewardManager::Instance().ShowNeedGetRewards(
                                                   RewardPanelType::RockPartyFinalChestRewardPanel,
                                                   false,
                                                   On(Showing(), [this] { ShowEndButton(); }));
                                           }));
}

void RockPartyMainMenu::ShowEndButton() {
    grayButton->SetActive(false);
    // The end button takes the place of the buy button and closes the menu.
    buyButton->GetObject().SetActive(false);
    endButton->GetObject().SetActive(true);
}
