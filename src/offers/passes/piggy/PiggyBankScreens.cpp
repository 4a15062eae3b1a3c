/*
 * Shows the bank on its map entrance, its popup, the two last chance menus and a small badge on
 * the board. The screens hold no amounts of their own: they read the manager when they open or
 * when it fires a change event, and send taking or giving up back to it. Both menus that sell the
 * bank go through TakeBank, which leads on to the reward panel. The popups read the row of the
 * bank without a null check and rely on their CanOpen for that.
 */
#include "offers/passes/piggy/PiggyBankScreens.h"

#include <utility>

#include "engine/draw/Text.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "map/MapTopPanelManager.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferFlow.h"
#include "offers/passes/piggy/PiggyBankManager.h"
#include "player/RewardPanelType.h"
#include "player/items/GameExtension.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"
#include "ui/popups/PopupMenuForm.h"
#include "ui/popups/ReplacePopup.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(PiggyBankEntrance, OfferEntrance, piggySkeleton, diamondFullGO, diamondAmountText)
FIELDS_OF_AFTER(PiggyBankPopUp, Popup, buyButton, goButton, piggySkeleton,
                backLightParticle_OnlyForIdle2, bubbleRoot, bubbleRootPositionRef_Idle1,
                bubbleRootPositionRef_Idle2, diamondNumRoot_OnBubble, fullRoot_OnBubble,
                info_NotEnough, info_Threshold1, info_Threshold2, diamondNumText, moreText,
                thresholdText1, thresholdText2, priceText, progressRectSlider)
FIELDS_OF_AFTER(PiggyBankEndPopup, Popup, moreRoot, moreValueText, diamondStorageText,
                piggySkeleton)
FIELDS_OF_AFTER(PiggyBankLastChanceMenu, PiggyBankEndPopup, buyButton, priceText)
FIELDS_OF_AFTER(PiggyBankLastChanceConfirmMenu, PiggyBankEndPopup, giveUpButton, thinkTwiceButton)
FIELDS_OF(PiggyBankProgressManager, prop, startTransRef, endTransRef, progressValueText)

namespace {
constexpr ChestScene Burst{"buy", nullptr, 1.2f, 0.6f, ChestTitle::AfterRewards, "idle2"};

PiggyBankManager& Bank() {
    return PiggyBankManager::Instance();
}

// BuyPiggy answers false when the bank can no longer be taken, for instance because it ended while
// the popup was open; the popup then just closes. The reward panel is presented only after
// success.
void TakeBank(PopupMenuForm& popup) {
    if (Pointer::IsTappingOn()) return;
    if (Bank().BuyPiggy())
        return OfferFlow::CloseAndPresent(popup, RewardPanelType::PiggyBankRewardPanel);
    popup.HideThisForm();
}
}  // namespace

void PiggyBankEntrance::OnInit() {
    OfferEntrance::OnInit();
    GameManager::Event->Subscribe<PiggyBankInfoChangeEventArgs>(
        On(this, [this](const PiggyBankInfoChangeEventArgs& event) {
            // By now the manager has dropped the bank, so the entrance takes the same way out as
            // when its countdown runs out.
            if (event.Type == PiggyBankInfoEventType::ActivityEnd) {
                OnCountdownOver();
            } else {
                UpdateObj();
            }
        }));
}

// Without a bank the saved end is 0, so the next server midnight stands in for it.
std::int64_t PiggyBankEntrance::EndTime() const {
    return Bank().GetPiggyBankInfo() ? Bank().ActivityEndTimeStamp()
                                     : TimeUtil::GetNextServerMidnight(Offers::Now());
}

void PiggyBankEntrance::OnButtonClicked() {
    // The true reaches the popup as its user data and tells it that the player opened it by hand,
    // which decides what its go button does.
    GameManager::UI->ShowUIFormWithGlobalMask<PiggyBankPopUp>({}, {}, true);
}

void PiggyBankEntrance::UpdateObj() {
    const int state = Bank().IsFullState();
    // No bank and too few diamonds look alike, as both states lie below CanBeTaken.
    piggySkeleton->PlayClip(state < PiggyBankManager::CanBeTaken ? "idle1" : "idle2", true);
    SetShown(diamondFullGO, state == PiggyBankManager::Full);
    SetShown(diamondAmountText, state != PiggyBankManager::Full);
    diamondAmountText->SetText(std::to_string(Bank().AccumulatedDiamondStorage()));
}

// ---- The bank's popup

float PiggyBankPopUp::RemapSliderValue(int stored, int threshold1, int threshold2) {
    // The answer is a share of this length, from 0 to 1. The two stretches between the thresholds
    // are scaled apart and leave gaps around the first one. With thresholds of 100 and 200, 50
    // gives 174 / 730, 100 gives 363 / 730, 150 gives 519.5 / 730, and 200 gives 1.
    constexpr float Length = 730;
    // The casts keep the fraction that whole numbers would cut to 0. The divisor cannot be 0: each
    // call is reached only when the stored amount lies strictly between the ends of its stretch.
    const auto part = [](int of, int whole) {
        return static_cast<float>(of) / static_cast<float>(whole);
    };
    if (stored < 1) return 0;
    if (stored < threshold1) return (51 + 246 * part(stored, threshold1)) / Length;
    if (stored == threshold1) return 363 / Length;
    if (stored < threshold2)
        return (394 + 251 * part(stored - threshold1, threshold2 - threshold1)) / Length;
    return 1;
}

// OnOpen dereferences the row at once, so the popup must not open without a bank.
bool PiggyBankPopUp::CanOpen() {
    return Bank().GetPiggyBankInfo() != nullptr;
}

void PiggyBankPopUp::OnOpen(const Value& userData) {
    const PiggyBankInfo& row = *Bank().GetPiggyBankInfo();
    const int state = Bank().IsFullState(), stored = Bank().AccumulatedDiamondStorage();
    const bool canTake = state >= PiggyBankManager::CanBeTaken,
               isFull = state == PiggyBankManager::Full;
    fromManualClickCache = userData.Or(false);
    // Cleared at each opening, so SetFromDiaNotEnough works only if it is called after the popup
    // has opened.
    fromDiaNotEnough = false;

    piggySkeleton->PlayClip(canTake ? "full_idle2" : "full_idle1", true);
    piggySkeleton->PlayClip("deng_light", true, 1);
    SetShown(backLightParticle_OnlyForIdle2, canTake);
    const Transform& mouth = *(canTake ? bubbleRootPositionRef_Idle2 : bubbleRootPositionRef_Idle1);
    bubbleRoot->SetLocalPosition(mouth.GetLocalPosition());
    bubbleRoot->SetScale(0);
    Showing().Own(Motion::Scale(*bubbleRoot, 1, 0.5f).Ease(Ease::OutBack));
    SetShown(diamondNumRoot_OnBubble, !isFull);
    SetShown(fullRoot_OnBubble, isFull);
    // Exactly one of the three texts shows: too few diamonds, first threshold passed, or full.
    SetShown(info_NotEnough, !canTake);
    SetShown(info_Threshold1, canTake && !isFull);
    SetShown(info_Threshold2, isFull);
    info_Threshold1->SetParameterValue("{0}", std::to_string(row.diamondNumThreshold1));
    info_Threshold1->SetParameterValue("{1}", std::to_string(row.diamondNumThreshold2));
    diamondNumText->SetText(std::to_string(stored));
    moreText->SetText(row.moreValueString);
    thresholdText1->SetText(std::to_string(row.diamondNumThreshold1));
    thresholdText2->SetText(std::to_string(row.diamondNumThreshold2));
    progressRectSlider->SetValue(
        RemapSliderValue(stored, row.diamondNumThreshold1, row.diamondNumThreshold2));
    CountDownTo(Bank().ActivityEndTimeStamp());

    SetShown(buyButton, canTake);
    SetShown(goButton, !canTake);
    GameExtension::SetPriceFromProduct(*priceText, row.shopPackageID);
    Bind(goButton, &PiggyBankPopUp::Go);
    Bind(buyButton, On(this, [this] {
             // Reported before the bank is taken: afterwards there is no row, and the package
             // would go out as 0. It counts the tap, whether or not the offer is then taken.
             Bank().Report("PiggyBank_purchase");
             TakeBank(*this);
         }));
}

void PiggyBankPopUp::SetFromDiaNotEnough(ShowAction shopShown) {
    fromDiaNotEnough = true;
    actionCache = std::move(shopShown);
}

void PiggyBankPopUp::OnCloseClicked() {
    // The flag is reset as it is read, so a second close is a plain one. If it was set, the shop
    // opens once this popup has gone, and the stored action is moved out and handed to it.
    if (!std::exchange(fromDiaNotEnough, false)) return HideThisForm();
    Dusk::AwaitAfter(*this);
    HideThisForm(Always([shown = std::exchange(actionCache, {})] {
        GameManager::UI->JumpToShopIAPTab(shown, true);
    }));
}

// A popup that came by itself or for want of diamonds just closes, in the second case on to the
// shop. One opened by hand leads from the map to the merge board, if the map's panel is there.
void PiggyBankPopUp::Go() {
    if (!fromManualClickCache) return OnCloseClicked();
    HideThisForm([] {
        if (auto* map = GameManager::UI->GetUIForm<MapTopPanelManager>())
            map->OnMergeBtnClicked(true);
    });
}

// ---- The last chance

bool PiggyBankEndPopup::CanOpen() {
    // This also rules out a missing bank, since NoBank lies below CanBeTaken, so ShowBank and the
    // price can read the row.
    return Bank().IsFullState() >= PiggyBankManager::CanBeTaken;
}

// A bank that is not full plays the clip whose name ends in 2. The number shown is what BuyPiggy
// would pay, not what is stored.
void PiggyBankEndPopup::ShowBank(const std::string& clip) {
    const bool isFull = Bank().IsFullState() == PiggyBankManager::Full;
    piggySkeleton->PlayClip(isFull ? clip : clip + "2", true);
    SetShown(moreRoot, isFull);
    moreValueText->SetText(Bank().GetPiggyBankInfo()->moreValueString);
    diamondStorageText->SetText(std::to_string(Bank().DiamondsToTake()));
}

void PiggyBankLastChanceMenu::OnOpen(const Value&) {
    ShowBank("full_lable_idle");
    GameExtension::SetPriceFromProduct(*priceText, Bank().GetPiggyBankInfo()->shopPackageID);
    Bind(buyButton, On(this, [this] { TakeBank(*this); }));
}

void PiggyBankLastChanceMenu::OnCloseClicked() {
    // Closing does not give the bank up yet; the confirm menu asks first, and its second button
    // leads back here.
    ReplacePopup(*this, "PiggyBankLastChanceConfirmMenu");
}

void PiggyBankLastChanceConfirmMenu::OnOpen(const Value&) {
    ShowBank("cry_lable_idle");
    Bind(giveUpButton, &PiggyBankLastChanceConfirmMenu::OnCloseClicked);
    Bind(thinkTwiceButton, On(this, [this] { ReplacePopup(*this, "PiggyBankLastChanceMenu"); }));
}

// Both the give up button and the close button end here. The bank is ended as not taken, which
// lowers the next tier; the check avoids the error that EndActivity logs without a bank.
void PiggyBankLastChanceConfirmMenu::OnCloseClicked() {
    if (Bank().GetPiggyBankInfo()) Bank().EndActivity(false);
    HideThisForm();
}

PiggyBankRewardPanel::PiggyBankRewardPanel() : JumpingChestPanel(Burst) {}

// ---- The badge

void PiggyBankProgressManager::OnInit() {
    SetShown(prop, false);
    GameManager::Event->Subscribe<PiggyBankInfoChangeEventArgs>(
        On(this, [this](const PiggyBankInfoChangeEventArgs& event) {
            // Changes that pass no point, and the end of a bank, carry 0 and leave the badge
            // alone.
            if (event.notice > 0) ShowProp(event.notice);
        }));
}

// While a slide runs the value only waits, and the end of that slide fetches it. Otherwise nothing
// would, so it is started here.
void PiggyBankProgressManager::ShowProp(int value) {
    pendingValueQueue.push_back(value);
    if (!slide.IsRunning()) CheckPending();
}

// Shows one waiting value and calls itself again when its slide is over, until the queue is empty
// and the badge hides. Notices of 50 and 100 in quick succession thus appear one after the other,
// each for 0.5 + 0.5 + 0.2 seconds.
void PiggyBankProgressManager::CheckPending() {
    SetShown(prop, !pendingValueQueue.empty());
    if (pendingValueQueue.empty()) return;
    progressValueText->SetText(std::to_string(pendingValueQueue.front()));
    pendingValueQueue.erase(pendingValueQueue.begin());
    prop->SetPosition(startTransRef->GetPosition());
    slide = Sequence(*this)
                .Append(Motion::Move(*prop, endTransRef->GetPosition(), 0.5f).Ease(Ease::OutBack))
                .Wait(0.5f)
                .Append(Motion::Move(*prop, startTransRef->GetPosition(), 0.2f))
                .OnComplete(On(this, &PiggyBankProgressManager::CheckPending));
}
