/*
 * Shows one chosen day at a time and plays each claim through to the final prize. ShowContents is
 * the centre: tabs, opening, claims and the end of a countdown all go through it, and it sets
 * currentDayID, which buying and claiming then use. A claim spends a key, queues the rewards,
 * presents them, and continues in AfterClaim with the pipe, the lift and the marks. When the fifth
 * day is taken, PlayEndSequence opens the clamps and ShowFinalPrize pays and closes the menu. The
 * save remembers which unlocks and marks were shown, so that only new ones are animated.
 */
#include "offers/packs/combo/ComboPackMainMenu.h"

#include <algorithm>

#include "cards/CardCollectionManager.h"
#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/ItemRow.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferFlow.h"
#include "offers/packs/combo/ComboFivePackModel.h"
#include "offers/passes/columns/PassLevelColumn.h"
#include "player/RewardPanelType.h"
#include "player/items/GameExtension.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/items/ItemSlot.h"
#include "ui/widgets/sliders/SimpleSlider.h"

FIELDS_OF(ComboDayToggle, button, selectedBack, takenMark, lockSpine, dayText)
FIELDS_OF_AFTER(ComboPackMainMenu, Popup, dayToggles, items, prizeItems, buyButton, priceText,
                boughtObj, lockedObj, unlockTimer, lift, progressYes, tagSpine, pipeLinesSpine,
                prizeRoot, fixedLeft, fixedRight, prizeInfoButton, Effect_duang, Effect_uping,
                Effect_Firewaorks)

namespace {
constexpr auto MaxDay = static_cast<float>(DTComboFivePack::MaxDay);

ComboFivePackModel& Model() {
    return ComboFivePackModel::Instance();
}

std::string PipelineOf(int day) {
    return Format("pipeline_active_day{0}", day);
}
}  // namespace

bool ComboPackMainMenu::CanOpen() {
    return Model().IsRunning();
}

void ComboPackMainMenu::OnOpen(const Value&) {
    CountDownTo(Model().EndTime());
    Bind(buyButton, &ComboPackMainMenu::OnBuyClicked);
    int day = 0;
    for (auto& tab : dayToggles) {
        tab->dayText->SetParameterValue("0", std::to_string(++day));
        // Locks start as the player last saw them; ShowContents further down plays the newer ones.
        // With day 2 seen last and day 4 today, tabs 1 and 2 begin open and 3 and 4 unlock before
        // the player's eyes. This must run before ShowContents, which overwrites lastSeeDayIndex.
        ShowPassLock(*tab->lockSpine, day <= Model().Data.lastSeeDayIndex, true);
        // `day` is captured by value, so each tab keeps its own number while the loop counts on.
        Bind(tab->button, On(this, [=, this] { ShowContents(day); }));
    }
    prizeItems->Show(Model().GetDayRewards(DTComboFivePack::FinalPrizeDay));
    Bind(prizeInfoButton, On(this, [this] {
             if (!prizeItems->GetItems().empty()) ExplainItem(prizeItems->GetItems().front());
         }));
    // The endless pulse may have been cut off at any size, so the scale is set back before it
    // starts again.
    prizeRoot->SetScale(1);
    Showing().Own(
        Motion::Scale(*prizeRoot, 1.04f, 1.2f).Ease(Ease::InOutSine).Loops(-1, Loop::Yoyo));
    PlayThenLoop(*tagSpine, "active", "idle");
    // The end sequence leaves the clamps turned aside; a new opening begins with them shut.
    for (auto& clamp : {fixedLeft, fixedRight}) clamp->SetAngles({});
    SetShown(Effect_uping, true);
    ShowTakenDays();
    ShowContents(Model().DefaultDayID());
    // All five days can be taken without the prize having been given, for example if the menu
    // closed during the sequence. It then plays on the next opening.
    if (Model().CanReceiveFinalPrize()) PlayEndSequence();
}

// Sets the lift and pipes to the saved state without motion. The day's number is also its track,
// so the clips of several days stay visible together over the idle one.
void ComboPackMainMenu::ShowTakenDays() {
    pipeLinesSpine->ClearTracks();
    pipeLinesSpine->PlayClip("pipeline_idle", true);
    for (int day = 1; day <= DTComboFivePack::MaxDay; ++day) {
        if (!Model().IsBought(day)) continue;
        pipeLinesSpine->PlayClip(PipelineOf(day), false, day);
        // Skips to the finished pose; only a day claimed just now plays its clip through, in
        // AfterClaim.
        pipeLinesSpine->GoToLastFrame(day);
    }
    lift->TotalNum = MaxDay;
    lift->SetCurrentNum(static_cast<float>(Model().BoughtCount()));
    RefreshMarks(false);
}

// Marks from observedBoughtCount on are the new ones. With 2 observed and 3 taken, the first two
// stay solid, the third fades in, and the others are hidden. The observed count is stored last,
// since the loop compares against the old one.
void ComboPackMainMenu::RefreshMarks(bool animate) {
    int day = 0;
    for (auto& mark : progressYes) {
        const bool isNew = animate && day >= Model().Data.observedBoughtCount;
        // The increment sits here because the line above still needs this mark's own index,
        // counted from 0.
        SetShown(mark, day++ < Model().BoughtCount());
        mark->SetAlpha(isNew ? 0 : 1);
        if (isNew) Showing().Own(Motion::Fade(*mark, 1, 0.3f));
    }
    Model().SetObservedBoughtCount(Model().BoughtCount());
}

void ComboPackMainMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    // Only a locked day needs the clock. Once its time comes, ShowContents hides lockedObj, so the
    // switch to the buy button happens once.
    if (!lockedObj->IsActiveSelf()) return;
    unlockTimer->OnUpdate(elapseSeconds, realElapseSeconds);
    if (currentDayID <= Model().CurrentDayID()) ShowContents(currentDayID);
}

void ComboPackMainMenu::PlayDayUnlocks() {
    const int today = Model().CurrentDayID();
    int day = 0;
    for (auto& tab : dayToggles) ShowPassLock(*tab->lockSpine, ++day <= today, false);
    Model().SetLastSeeDayIndex(today);
}

void ComboPackMainMenu::ShowContents(int dayID) {
    currentDayID = dayID;
    // These two flags pick the state: taken shows boughtObj, open and not taken shows the buy
    // button, and not open shows the lock with its countdown.
    const bool isOpen = dayID <= Model().CurrentDayID(), isTaken = Model().IsBought(dayID);
    items->Show(Model().GetDayRewards(dayID));
    items->GetObject().FindOrAdd<GroupAlpha>().alpha = isOpen && !isTaken ? 1 : 0.6f;
    SetShown(buyButton, isOpen && !isTaken);
    SetShown(boughtObj, isTaken);
    SetShown(lockedObj, !isOpen);
    GameExtension::SetPriceFromProduct(*priceText, Model().GetProduct(dayID));
    if (!isOpen) unlockTimer->StartCountdown(Model().GetDayUnlockTimestamp(dayID));
    int day = 0;
    for (auto& tab : dayToggles) {
        SetShown(tab->selectedBack, ++day == dayID);
        SetShown(tab->takenMark, Model().IsBought(day));
    }
    PlayDayUnlocks();
}

void ComboPackMainMenu::OnBuyClicked() {
    const ProductNameType product = Model().GetProduct(currentDayID);
    // A key already in the save is spent before any purchase is started, so a basket that was paid
    // for earlier is not charged again.
    if (product == ProductNameType::None || Model().IsBought(currentDayID) || ClaimDayWithKey())
        return;
    // The purchase itself adds the key through the pack's credit rule; this callback only spends
    // it, and does nothing if no key is there.
    TakeOffer(product, On(this, [this] { ClaimDayWithKey(); }));
}

bool ComboPackMainMenu::ClaimDayWithKey() {
    if (!Model().TryClaimDayWithKey(currentDayID)) return false;
    // The day is already marked as taken, so its rewards must be queued in the same call, before
    // anything that could end the menu.
    RewardManager::Instance().AddNeedGetReward(Model().GetDayRewards(currentDayID),
                                               "Combo Five Pack");
    Offers::ReportProgress(
        Format("FiveCombo_Purchase_Tier{0}_D{1}", Model().TierID(), currentDayID));
    ShowContents(currentDayID);
    OfferFlow::Present(On(Showing(), [this] { AfterClaim(); }), RewardPanelType::DefaultRewardPanel,
                       true);
    return true;
}

void ComboPackMainMenu::AfterClaim() {
    // currentDayID is still the claimed day here. The move to the next day comes last, as
    // ShowContents would change which pipe is played.
    pipeLinesSpine->PlayClip(PipelineOf(currentDayID), false, currentDayID)
        .OnComplete(On(Showing(), [this] {
            if (Model().CanReceiveFinalPrize()) Effect_duang->Play();
        }));
    lift->DOValue(static_cast<float>(Model().BoughtCount()), MaxDay, 0.4f);
    RefreshMarks(true);
    GameManager::Event->Fire(CommonEventType::ComboFivePackStatusChange);
    // With the prize due there is no next day to show, and the sequence takes over.
    if (Model().CanReceiveFinalPrize()) return PlayEndSequence();
    ShowContents(Model().DefaultDayID());
}

void ComboPackMainMenu::PlayEndSequence() {
    // Holds off touches for the whole sequence, about 1.3 seconds: 0.4 waiting, 0.3 for both
    // clamps together, 0.2 for the punch and 0.4 waiting. ShowFinalPrize lifts the mask.
    Showing().Mask(GlobalMaskReason::PackAnim);
    SetShown(Effect_uping, false);
    Showing().Own(Sequence(*this)
                      .Wait(0.4f)
                      .Append(Motion::Rotate(*fixedLeft, 90, 0.3f))
                      .Join(Motion::Rotate(*fixedRight, -90, 0.3f))
                      .Call(On(this, [this] { Effect_Firewaorks->Play(); }))
                      .Append(Motion::PunchRotation(*prizeRoot, 8, 0.2f))
                      .Wait(0.4f)
                      .Call(On(this, &ComboPackMainMenu::ShowFinalPrize)));
}

void ComboPackMainMenu::ShowFinalPrize() {
    // Comes before the early return, or the mask would stay when there is nothing to pay.
    Showing().Unmask(GlobalMaskReason::PackAnim);
    if (!Model().CanReceiveFinalPrize()) return;
    // Marked before the prize is queued, so a second call stops at the check above.
    Model().MarkFinalPrizeReceived();
    const std::vector<MergeItemData> prize = Model().GetFinalPrize();
    const auto joker = std::ranges::find_if(prize, &MergeItemData::IsJokerCard);
    // -1 means that the prize holds no joker card, and no extra panel follows.
    const int star =
        joker == prize.end() ? -1 : CardCollectionManager::ResolveJokerCardStar(joker->itemID);
    RewardManager::Instance().AddNeedGetReward(prize, "Combo Five Pack Final Prize");
    // The menu is closing by then, so the callback captures only the star and nothing of the menu.
    OfferFlow::CloseAndPresent(*this, RewardPanelType::DefaultRewardPanel, true, Always([star] {
        GameManager::Event->Fire(CommonEventType::ComboFivePackStatusChange);
        if (star > 0)
            GameManager::UI->ShowUIFormWithGlobalMask(
                CardCollectionManager::ResolveStarShopAssetName("JokerCardAcquiredPanel"), {}, {},
                star);
    }));
}
