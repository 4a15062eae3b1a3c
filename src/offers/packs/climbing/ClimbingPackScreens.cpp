/*
 * Shows the ladder and its odds, and plays out each draw. A tap on the main menu's button closes
 * an expired climb, starts a draw, or sells one that a further tap then uses. StartDraw settles
 * the prize in the model first; the marquee and the reward panel merely show that result.
 * AfterDraw then redraws the layers from the model and goes on to the chest, to the next draw, or
 * to the end of a last chance. Progress lives in ClimbingPackModel, so a reopened menu picks up
 * where the climb stands.
 */
#include "offers/packs/climbing/ClimbingPackScreens.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "framework/util/Children.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/ItemRow.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferFlow.h"
#include "offers/packs/climbing/ClimbingPackModel.h"
#include "offers/passes/columns/PassLevelColumn.h"
#include "player/RewardPanelType.h"
#include "player/items/GameExtension.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "services/language/NumberText.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/ShineEffect.h"
#include "ui/effects/loops/LoopingEffects.h"
#include "ui/widgets/PopIn.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF(ClimbingPackRewardItemSlot, item, light, upMark, collectedMark, darkRow, highlightRow,
          riseCorrectEffect)
FIELDS_OF(ClimbingPackLayer, slotRow, currentLook, arrivalEffect)
FIELDS_OF_AFTER(ClimbingPackMainMenu, Popup, layers, BuyAndStartButton, GrayButton, oddsButton,
                buyShine, buyButtonBreatheEffect, PriceText, lockSkeleton, lockedClaimButton)
FIELDS_OF(ClimbingPackProbabilityRow, items, probabilityText, alreadyGotMark)
FIELDS_OF_AFTER(ClimbingPackProbabilityPanel, Popup, contentRoot)

namespace {
constexpr auto DrawMask = GlobalMaskReason::Common;
constexpr auto PrizePanel = RewardPanelType::DefaultRewardPanelWithEffect;

ClimbingPackModel& Model() {
    return ClimbingPackModel::Instance();
}

void ReportPurchase(ProductNameType product) {
    // In the order of the product enum, counted from ClimbingPack_99: the product two places after
    // it is reported as "399". Products outside these places are not reported here.
    constexpr const char* Prices[] = {"099", "299", "399", "599"};
    const int place =
        static_cast<int>(product) - static_cast<int>(ProductNameType::ClimbingPack_99);
    if (place >= 0 && place < std::ssize(Prices))
        Offers::ReportProgress(Format("ClimbingPackPurchase_{0}", Prices[place]));
}

// Must run after the prize is booked, so that the list of claimed IDs includes it. `product` has
// to be the one from before the draw, because a rise changes the current layer and with it the
// product.
void ReportDraw(const ClimbingPrize& prize, ProductNameType product) {
    if (product == ProductNameType::None) Offers::ReportProgress("ClimbingPack_Free");
    const Json::Object draw{{"PackageID", EnumName(product)},
                            {"rewardID", prize.rewardID},
                            {"rewardID_Total", Model().GetAllClaimedRewardID()},
                            {"rewardStage", prize.rewardStage},
                            {"poolID", prize.poolID}};
    Offers::ReportProgress("ClimbingPack_Draw", draw);
    if (product != ProductNameType::None) Offers::ReportProgress("ClimbingPack_PurchaseDraw", draw);
}
}  // namespace

void ClimbingPackRewardItemSlot::ShowRow(bool dark, bool bright) {
    SetShown(darkRow, dark);
    SetShown(highlightRow, bright);
    // RiseAndFade leaves the row 30 higher and invisible, so a slot that is shown again needs both
    // put back.
    highlightRow->GetTransform().SetLocalPosition({});
    highlightRow->SetAlpha(1);
}

Tween ClimbingPackRewardItemSlot::RiseAndFade() {
    constexpr float Height = 30, Seconds = 0.05f;
    // Join runs the fade alongside the move, so the whole motion takes 0.05 seconds.
    return Sequence(*this)
        .Append(Motion::MoveLocalY(*highlightRow, Height, Seconds))
        .Join(Motion::Fade(*highlightRow, 0, Seconds));
}

// With the player on layer 2, the "up" prize has a dark row on layer 3 and a bright one on layer
// 2. Layer 1 shows neither, loses its "up" mark and is drawn at half opacity.
void ClimbingPackLayer::Show(int layer) {
    const int present = Model().Data.layerIndex;
    const ClimbingPackModel::Prizes prizes = Model().GetPrizes(layer);
    if (prizes.empty()) Log::Error("Layer {0} (stage {1}) has no rewards", layer, layer + 1);
    auto prize = prizes.begin();
    for (auto* slot : GameUtility::FillWithFirstChild<ClimbingPackRewardItemSlot>(
             *slotRow, static_cast<int>(prizes.size()))) {
        // One slot is requested per prize, so the iterator moves in step with the slots and stays
        // within the list.
        const ClimbingPrize& shown = **prize++;
        // A slot has room for one item: the first of the prize's rewards, or a blank one if there
        // are none.
        slot->item->OnInit(shown.Rewards().empty() ? MergeItemData() : shown.Rewards()[0]);
        SetShown(slot->item->itemNumText, slot->item->GetItem().itemNum > 1);
        SetShown(slot->light, false);
        SetShown(slot->collectedMark, Model().IsRewardCollected(layer, shown.rewardID));
        SetShown(slot->upMark, shown.IsUp == 1 && layer >= present);
        slot->ShowRow(shown.IsUp == 1 && layer > present, shown.IsUp == 1 && layer == present);
    }
    SetShown(currentLook, layer == present);
    slotRow->FindOrAdd<GroupAlpha>().alpha = layer < present ? 0.5f : 1;
}

// Call it before the prize is booked, or the prize's own slot is missing from the result. `place`
// becomes the prize's index among the undrawn slots, not among all of them: with prizes 1 to 4, 2
// drawn already and 4 chosen, the slots are those of 1, 3 and 4, and `place` is 2.
std::vector<Ref<ClimbingPackRewardItemSlot>> ClimbingPackLayer::UndrawnSlots(int layer,
                                                                             int rewardID,
                                                                             int& place) const {
    std::vector<Ref<ClimbingPackRewardItemSlot>> slots;
    int child = 0;
    for (const ClimbingPrize* prize : Model().GetPrizes(layer)) {
        // The child index advances for drawn prizes too, because Show filled the row with all of
        // the layer's prizes in this same order.
        auto* slot = slotRow->GetChild(child++).Find<ClimbingPackRewardItemSlot>();
        if (prize->rewardID == rewardID) place = static_cast<int>(slots.size());
        if (!Model().IsRewardCollected(layer, prize->rewardID)) slots.emplace_back(slot);
    }
    return slots;
}

// ---- The ladder

bool ClimbingPackMainMenu::CanOpen() {
    return Model().IsStarted();
}

void ClimbingPackMainMenu::OnOpen(const Value&) {
    // Comes before Refresh, which chooses the button's text by whether a draw is ready.
    Model().EnsureFreeLayerKey();
    // Fixed for as long as the menu is open: if time runs out later, AfterDraw does not treat that
    // as a last chance.
    lastChance = !Model().IsInItsTime();
    // In a last chance there is no close button; the menu closes after the draw or the chest.
    SetShown(closeButton, !lastChance);
    CountDownTo(lastChance ? 0 : Model().GetCurrentEndTime());
    Bind(BuyAndStartButton, &ClimbingPackMainMenu::OnTakeClicked);
    Bind(oddsButton,
         [] { GameManager::UI->ShowUIFormWithGlobalMask<ClimbingPackProbabilityPanel>(); });
    ShowPassLock(*lockSkeleton, false, true);
    lockedClaimButton->alpha = 1;
    Refresh();
    // The chest can still be waiting from an earlier visit, when its layer was reached but not
    // claimed.
    if (Model().HasUnclaimedFinalReward()) return OpenChest();
    // Once the popup stands.
    Showing().Own(Sequence(*this).Wait(0.4f).Call(On(this, &ClimbingPackMainMenu::PlayArrival)));
}

// What was paid for or is free can still be drawn; nothing more is sold.
bool ClimbingPackMainMenu::IsOver() const {
    return !Model().IsInItsTime() && !Model().Data.readyToDraw &&
           Model().GetCurrentProduct() != ProductNameType::None;
}

void ClimbingPackMainMenu::OnTimeOver() {
    if (BuyAndStartButton->IsActive()) Refresh();  // a running draw does so when it ends
}

// Free draws change what waits for the player, but not whether a draw is paid for.
void ClimbingPackMainMenu::OnRelease() {
    GameManager::Event->Fire(CommonEventType::ClimbingPackReadyToDrawStateChange);
    buyButtonBreatheEffect->EndBreatheImmediate();
    Popup::OnRelease();
}

void ClimbingPackMainMenu::Refresh() {
    int index = 0;
    // The position in `layers` is the layer number, so the list must run from the bottom up.
    for (auto& layer : layers) layer->Show(index++);
    SetShown(BuyAndStartButton, Model().Data.layerIndex < ClimbingPackModel::ChestLayer);
    SetShown(GrayButton, false);
    ShowButtonEffects();
    if (IsOver()) return PriceText->SetTerm("Event.SeeYouThen");
    PriceText->SetTerm(Model().Data.readyToDraw ? "ClimbingPack.Start" : "Offer.Free");
    if (!Model().Data.readyToDraw)
        GameExtension::SetPriceFromProduct(PriceText->Target(), Model().GetCurrentProduct());
}

// The shine ends whenever the button is out of sight, also beneath another popup.
void ClimbingPackMainMenu::OnPopUpAnimCompleted() {
    ShowButtonEffects();
}

void ClimbingPackMainMenu::ShowButtonEffects() {
    if (IsOver())
        buyShine->Stop();
    else
        buyShine->PlayOn();
    if (!Model().Data.readyToDraw)
        buyButtonBreatheEffect->EndBreatheImmediate();
    else if (!buyButtonBreatheEffect->AnimActive())
        buyButtonBreatheEffect->StartBreathe();
}

void ClimbingPackMainMenu::OnTakeClicked() {
    if (IsOver()) return HideThisForm();
    const ProductNameType product = Model().GetCurrentProduct();
    if (Model().Data.readyToDraw || product == ProductNameType::None) return StartDraw();
    TakeOffer(product, On(this, [=, this] {
                  ReportPurchase(product);
                  // The purchase makes the draw ready but does not perform it. The flag is saved,
                  // so a paid draw is still there if the player leaves before tapping again.
                  Model().SetReadyToDraw(true);
                  OfferFlow::Present({}, RewardPanelType::None, true);
                  Refresh();
                  PopIn(BuyAndStartButton->GetTransform());
              }));
}

void ClimbingPackMainMenu::StartDraw() {
    const int layer = Model().Data.layerIndex;
    // The chest layer is claimed rather than drawn, so it yields no prize here, and neither does a
    // layer that is used up.
    const ClimbingPrize* prize = layer < ClimbingPackModel::ChestLayer ? Model().Draw() : nullptr;
    if (!prize) return;
    int target = 0;
    // The slots and the product are read before the booking below, which marks the prize as
    // collected and may move the player to another layer.
    const auto slots =
        layers.at(static_cast<std::size_t>(layer))->UndrawnSlots(layer, prize->rewardID, target);
    const ProductNameType product = Model().GetCurrentProduct();
    // From here on the result stands, whatever happens to the animation.
    const bool hasRisen = Model().GetRewardAndSaveAndRise(*prize);
    ReportDraw(*prize, product);
    SetShown(BuyAndStartButton, false);
    SetShown(GrayButton, true);
    // Runs once the rewards have been shown. After a rise, the drawn slot's bright row first lifts
    // off, and only then does AfterDraw redraw the ladder.
    const auto goOn = [=, this, drawn = slots[static_cast<std::size_t>(target)]] {
        if (!hasRisen) return AfterDraw(false);
        Showing().Own(drawn->RiseAndFade().OnComplete(On(this, [this] { AfterDraw(true); })));
    };
    PlayMarquee(slots, target, On(this, [=, this] {
                    // The prize has sounded already.
                    RewardManager::Instance().ShowNeedGetRewards(
                        PrizePanel, true, On(Showing(), goOn), {}, {}, /*mute=*/true);
                }));
}

// Runs up, down and up again, then back to the target. For 4 slots and target 2 the path is 0 1 2
// 3 2 1 0 1 2 3 2. The target must lie below `count`, and a single slot needs no run at all.
std::vector<int> ClimbingPackMainMenu::MarqueePath(int count, int target) {
    if (count < 2) return {};
    std::vector<int> path{0};
    for (const int turn : {count - 1, 0, count - 1, target})
        while (path.back() != turn) path.push_back(path.back() + (turn > path.back() ? 1 : -1));
    return path;
}

void ClimbingPackMainMenu::PlayMarquee(const std::vector<Ref<ClimbingPackRewardItemSlot>>& slots,
                                       int target, Action<> stopped) {
    // Holds its own copy of the slots, since the steps run after this method has returned.
    const auto lightUp = [slots](int place) {
        int index = 0;
        for (auto& slot : slots) SetShown(slot->light, index++ == place);
        SoundExtension::PlayAudio("SFX_RockParty_Spin");
    };
    Sequence marquee(*this);
    const std::vector<int> path = MarqueePath(static_cast<int>(slots.size()), target);
    for (std::size_t step = 0; step < path.size(); ++step) {
        // Slow at both ends, fast in the middle.
        const float pace = std::sin(std::numbers::pi_v<float> * static_cast<float>(step) /
                                    static_cast<float>(path.size() - 1));
        // The waits go from 0.4 seconds down to 0.05 and back. On a path of 11 steps the sixth is
        // the fastest. A path that is not empty has at least 4 steps, so the division above is
        // never by zero.
        marquee.Wait(0.4f - 0.35f * pace).Call(On(this, [=, place = path[step]] {
            lightUp(place);
        }));
    }
    const auto stop = [slot = slots[static_cast<std::size_t>(target)]] {
        slot->riseCorrectEffect->Play();
        // Set by hand, because the layer is not redrawn until the rewards have been shown.
        SetShown(slot->collectedMark, true);
        SoundExtension::PlayAudio("SFX_shopBuySuccess");
    };
    // Stays on for the whole marquee and comes off right before `stopped` opens the rewards. Both
    // calls must name the same reason.
    Showing().Mask(DrawMask);
    // With one slot left there is no run to let fade out, so the prize is marked without the 0.55
    // seconds of waiting.
    marquee.Wait(path.empty() ? 0 : 0.55f).Call(On(this, stop)).Wait(0.4f).Call(On(this, [=, this] {
        Showing().Unmask(DrawMask);
        stopped();
    }));
    Showing().Own(marquee);
}

void ClimbingPackMainMenu::PlayArrival() {
    // After the last rise the index is 5, so `layers` needs a sixth entry for the chest, or at()
    // throws.
    layers.at(static_cast<std::size_t>(Model().Data.layerIndex))->arrivalEffect->Play();
}

void ClimbingPackMainMenu::AfterDraw(bool hasRisen) {
    Refresh();
    if (hasRisen) PlayArrival();
    // The chest goes before the end of a last chance: EndActivity stops the climb, and the chest
    // could not be claimed after it.
    if (Model().HasUnclaimedFinalReward()) return OpenChest();
    if (!lastChance) return;
    // A last chance that does not reach the chest is over after this one draw, even if its prize
    // lifted the player.
    Model().EndActivity();
    HideThisForm();
}

void ClimbingPackMainMenu::OpenChest() {
    constexpr float Seconds = 1, FadeSeconds = 0.45f;
    Showing().Mask(DrawMask);
    ShowPassLock(*lockSkeleton, true, false);
    // The fade starts after 0.55 seconds and takes 0.45, so it finishes as the chest is claimed.
    Showing().Own(Motion::Fade(*lockedClaimButton, 0, FadeSeconds).Delay(Seconds - FadeSeconds));
    GameManager::Task->AddDelayTriggerTask(Seconds, On(Showing(), [this] {
                                               Showing().Unmask(DrawMask);
                                               if (Model().ClaimFinalReward())
                                                   OfferFlow::CloseAndPresent(
                                                       *this, PrizePanel, true,
                                                       [] { OfferFlow::RefreshMapButtons(); });
                                           }));
}

// ---- The odds

void ClimbingPackProbabilityPanel::OnOpen(const Value&) {
    // Lower than any real chance, so the descending sort puts these rows last, and the sign alone
    // tells them apart below.
    constexpr float Gone = -1;
    std::vector<ClimbingPackModel::Odds> odds = Model().RecalculateProbability();
    // The odds leave out collected prizes; they are added back so that the panel lists the whole
    // layer.
    for (const ClimbingPrize* prize : Model().GetPrizes(Model().Data.layerIndex))
        if (std::ranges::count(odds, prize, &ClimbingPackModel::Odds::prize) == 0)
            odds.push_back({prize, 0, Gone});
    // Being stable, the sort leaves prizes of equal chance in the order of their IDs.
    std::ranges::stable_sort(odds, std::greater(), &ClimbingPackModel::Odds::chance);
    auto each = odds.begin();
    for (auto* row : GameUtility::FillWithFirstChild<ClimbingPackProbabilityRow>(
             *contentRoot, static_cast<int>(odds.size()))) {
        row->items->Show(each->prize->Rewards());
        row->probabilityText->SetText(PercentText(each->chance, 2));
        // A prize with the chance 0 still shows its number; the mark is for negative values.
        SetShown(row->probabilityText, each->chance >= 0);
        SetShown(row->alreadyGotMark, each->chance < 0);
        ++each;
    }
}
