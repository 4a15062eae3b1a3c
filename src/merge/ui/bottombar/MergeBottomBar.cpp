/*
 * Keeps the bar in step with the prop that is selected on the main board. RefreshDescribeArea is
 * the centre: it reads the selection, stores it with its BarMode, and lets ShowNameAndDescription,
 * ShowOffers and ShowTimes fill the bar before the layout is set. It runs on OnInit, on a change
 * of selection, and from OnUpdate when the mode has changed; between those only the times are
 * redrawn. The button handlers work on the same selectedProp, mode and soldProp, so these must be
 * set before anything is drawn.
 */
#include "merge/ui/bottombar/MergeBottomBar.h"

#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/PropIcon.h"
#include "merge/ui/bottombar/MergeBottomBarCookingArea.h"
#include "merge/ui/bottombar/PropDescription.h"
#include "merge/ui/bottombar/RoutePage.h"
#include "merge/ui/bubbles/MergeBottomBarBubbleArea.h"
#include "player/fronts/TutorialFront.h"
#include "services/language/LocalizationComponent.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(MergeBottomBar, UIForm, clickTipText, propDescribeArea, otherPropUnlockText,
                propImage, propNameText, propDescribeText, infoButton, sellButton, deleteButton,
                unlockButton, putBackToAdditionalAreaButton, salePriceText, unlockButtonTimeText,
                oneButtonTransRef, skipButtonRoot, skipByAdsButton, skipByDiamondButton,
                skipByDiamondFreeButton, skipByDiamondPriceText, skipButtonTimeText, skipButtonGO,
                skipButtonShineSpine, leftTimesAreaRoot, frozenPropAreaRoot, leftTimesText,
                frozenPropTimeText, skipFrozenPropButton, cancelSaleArea, soldRootInCancel,
                deleteRootInCancel, propImageInCancelSaleArea, propNameInCancelAreaText,
                soldPriceText, infoButtonInCancelArea, cancelSoldButton, cancelDeleteButton,
                bubbleArea, cookingArea, infoButtonGuideTargetRef, bgTransRef)

namespace {
constexpr int WebOfABrokenBox = 2001;
// The distance from one button place to the next on its left.
constexpr float ButtonPitch = 133;

// What is left for the words beside no button, one and two.
struct TextWidths {
    float name, description;
};
// The index is the number of button places that are taken, from 0 to 2.
constexpr TextWidths WidthsBesideButtons[] = {{600, 660}, {470, 536}, {350, 400}};

// None while another board is live: its selection is not the bar's business.
PropsManager* MainBoardInput() {
    const bool isLive = GameManager::Merge->RecentType == MergeComponentType::MainBoard_1;
    return isLive ? PropsManager::Instance.Get() : nullptr;
}

BarMode ModeOf(const PropsManager* input) {
    // Always computed afresh. The member of the same name is what the bar last showed, and
    // comparing the two reveals a change.
    return input ? BarRules::ModeOf(input->GetSelectedProp(), input->curUnlockingProp.Get())
                 : BarMode::Nothing;
}

std::string Translate(const std::string& term) {
    return GameManager::Localization->GetString(term);
}

bool IsOn(const Ref<DelayButton>& button) {
    return button->GetObject().IsActiveSelf();
}
}  // namespace

// ---- Life

void MergeBottomBar::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // Translated once here, because ShowTimes needs them on every update.
    timeUnits = {Translate("game_Time_Hour"), Translate("game_Time_minute"),
                 Translate("game_Time_Second")};
    Listen();
    BindButtons();
    // Both areas must be ready before RefreshDescribeArea below, which hides or fills them.
    bubbleArea->OnInit();
    cookingArea->OnInit();
    // A free skip that the tutorial left on must not carry over into a new opening of the form.
    SetSkipIsFree(false);
    RefreshDescribeArea();
    UIForm::OnInit(group, ready, userData);
}

void MergeBottomBar::Listen() {
    GameManager::Event->Subscribe<SelectedPropChangeEventArgs>(On(Showing(), [this] {
        // While another board is live its selection must neither end the sale nor redraw this bar.
        if (!MainBoardInput()) return;
        // Comes before the refresh, which would otherwise still find soldProp and could offer to
        // undo it.
        MakeSaleFinal();
        RefreshDescribeArea();
    }));
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(Showing(), [this](const CommonEventArgs& event) {
            // A tap on an empty generator draws the eye to the button that refills it.
            if (event.Type == CommonEventType::OnGeneratorClickButEmpty)
                PlayShinyEffectOnDiaSkipBtn();
        }));
}

// Locks open and generators run dry or fill up while they stay selected.
void MergeBottomBar::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    UIForm::OnUpdate(elapseSeconds, realElapseSeconds);
    const PropsManager* input = MainBoardInput();
    if (!input) return;
    // A full refresh is done only when the mode changes; the running times below need no more than
    // new texts.
    if (ModeOf(input) != mode) RefreshDescribeArea();
    if (selectedProp) ShowTimes(*selectedProp);
    cookingArea->OnUpdate();
}

void MergeBottomBar::OnRelease() {
    for (DelayButton* button : GetObject().FindAllBeneath<DelayButton>(true)) button->OnReset();
    mode = BarMode::Nothing;
    // A soldProp left here would bring the undo area back at the next OnInit, as that shows
    // whenever nothing is selected.
    selectedProp = soldProp = nullptr;
    soldPropLastSquare = nullptr;
    bubbleArea->Hide();
    cookingArea->Hide();
    UIForm::OnRelease();
}

// ---- The selected prop

void MergeBottomBar::RefreshDescribeArea() {
    const PropsManager* input = MainBoardInput();
    // Selection and mode are stored first, since all the steps below read them and not the board.
    selectedProp = input ? input->GetSelectedProp() : nullptr;
    mode = ModeOf(input);

    // One of three is shown: the selected prop, else the sale that can be undone, else the tip. A
    // selection hides the undo area even while soldProp is set.
    clickTipText->SetActive(!selectedProp && !soldProp);
    cancelSaleArea->SetActive(!selectedProp && soldProp);
    propDescribeArea->SetActive(selectedProp && mode != BarMode::Cooking);
    if (mode == BarMode::Bubble) {
        bubbleArea->ApplyInfo(*selectedProp);
    } else {
        bubbleArea->Hide();
    }
    // The cooking area replaces the whole description, so names, offers and the event for the
    // diamond bar are skipped.
    if (mode == BarMode::Cooking) return cookingArea->ApplyInfo(*selectedProp);

    cookingArea->Hide();
    GameManager::Event->Fire(CommonEventType::SwitchToShowDiamondBar);
    // The areas are already hidden and the event is out; the rest needs a prop.
    if (!selectedProp) return;
    ShowNameAndDescription(*selectedProp);
    ShowOffers(*selectedProp);
    ShowTimes(*selectedProp);
    // Must follow ShowOffers, because the widths depend on which buttons that has switched on.
    RefreshPropDescribeAndNameAreaLayout();

    TutorialFront& guide = TutorialFront::Get();
    // Selecting the locked prop completes this step, and the next one points at the unlock button,
    // which ShowOffers has just made visible in this mode.
    if (mode == BarMode::Locked && guide.IsIn(MergeGuideType::MergeGuide_40_1)) {
        guide.Finish(MergeGuideType::MergeGuide_40_1);
        TutorialFront::Get().CheckAndShow(MergeGuideType::MergeGuide_40_2,
                                          {.at = &unlockButton->GetTransform()});
    }
    // The free opening is still owed when the game was closed before it.
    if (mode == BarMode::Unlocking &&
        guide.IsFinished(MergeGuideType::MergeGuide_40_1_EverTriggered))
        guide.CheckAndShow(MergeGuideType::MergeGuide_40_3);
}

void MergeBottomBar::ShowNameAndDescription(const PropLogic& prop) {
    propImage->Show(prop.propId);
    // A prop in this web is named through a term with two parameters, its name and its rank,
    // instead of by its plain name.
    if (prop.attachmentId == WebOfABrokenBox) {
        propNameText->SetParameterValue("0", Translate(prop.propData->PropName), false);
        propNameText->SetParameterValue("1", std::to_string(prop.GetRank()), false);
        propNameText->SetTerm("goods_info_name_lock");
    } else {
        GameManager::Merge->SetPropNameToTextLocalize(*propNameText, *prop.propData);
    }

    const bool isBehindAnother = mode == BarMode::LockedBehindAnother;
    otherPropUnlockText->SetActive(isBehindAnother);
    // Behind another lock, otherPropUnlockText stands in for the description; in a bubble,
    // bubbleArea does the telling.
    propDescribeText->GetObject().SetActive(!isBehindAnother && mode != BarMode::Bubble);
    ShowPropDescription(*propDescribeText, prop.propId, BarRules::DescriptionOf(prop, mode));
}

void MergeBottomBar::ShowOffers(PropLogic& prop) {
    const bool isFrozen = prop.IsFrozenProp();
    frozenPropAreaRoot->SetActive(isFrozen);

    const int price = prop.propData->SalePrice;
    // Only a prop in Plain mode can be sold, so never one that is locked, refilling or in a
    // bubble.
    const bool isForSale =
        mode == BarMode::Plain && prop.IsUsable() && PropsManager::Instance->CanSell(prop);
    // The price picks the button: above 0 it is a sale, at exactly 0 a deletion. Both lead to the
    // same handler.
    sellButton->GetObject().SetActive(isForSale && price > 0);
    deleteButton->GetObject().SetActive(isForSale && price == 0);
    salePriceText->SetText(std::to_string(price));
    putBackToAdditionalAreaButton->GetObject().SetActive(mode == BarMode::Plain &&
                                                         BarRules::CanPutBackToRewardArea(prop));

    unlockButton->GetObject().SetActive(mode == BarMode::Locked);
    unlockButtonTimeText->SetText(BarRules::GetTimeString(prop.unlockSeconds, timeUnits));
    // The root holds the ways to skip, and goes away as a whole when the prop does not wait.
    skipButtonRoot->SetActive(GetWaitingProp());
    const auto ad = GetWaitingProp() ? BarRules::SkipAdOf(prop) : std::nullopt;
    // The button needs both a kind of ad for this prop and an offer that is open now.
    skipByAdsButton->GetObject().SetActive(ad && RewardedAdOffer::IsOpen(*ad));

    leftTimesAreaRoot->SetActive(prop.propData->propType == PropType::Scissors_16 &&
                                 mode != BarMode::Bubble);
    // The extra uses come on top of the one that the prop has anyway: 2 extra read "3".
    leftTimesText->SetText(std::to_string(prop.extraManualCapacity + 1));
}

void MergeBottomBar::ShowTimes(const PropLogic& prop) {
    // Price and time are read together on each update, so the price falls as the wait runs down.
    if (GetWaitingProp()) {
        skipButtonTimeText->SetText(BarRules::GetTimeString(BarRules::RestOfWait(prop), timeUnits));
        skipByDiamondPriceText->SetText(std::to_string(BarRules::SkipPriceOf(prop)));
    }
    if (prop.IsFrozenProp()) {
        // May drop below 0 until the ice is gone; GetTimeString then shows 0 seconds.
        const auto rest = prop.frozenPropBreakTimestamp - TimeUtil::GetRecentTimeStampInSeconds();
        frozenPropTimeText->SetText(BarRules::GetTimeString(static_cast<float>(rest), timeUnits));
    }
}

PropLogic* MergeBottomBar::GetWaitingProp() const {
    // Its wait may have ended since the bar was last updated: a click would pay for a whole new one.
    if (mode != ModeOf(MainBoardInput())) return nullptr;
    // Handlers call this again at the click instead of trusting what was on screen, and do nothing
    // on null.
    return mode == BarMode::Unlocking || mode == BarMode::Refilling ? selectedProp.Get() : nullptr;
}

// Buttons gather at the right end; the words take the rest.
void MergeBottomBar::RefreshPropDescribeAndNameAreaLayout() {
    // Any of these fills the rightmost place.
    const bool isEndTaken = IsOn(sellButton) || IsOn(deleteButton) || IsOn(unlockButton) ||
                            skipButtonRoot->IsActiveSelf() || leftTimesAreaRoot->IsActiveSelf() ||
                            frozenPropAreaRoot->IsActiveSelf();
    const bool hasAd = IsOn(skipByAdsButton);
    // The two flags add up to the index. The ad needs a waiting prop and the way back needs Plain
    // mode, so they share the second place and the sum stays within 2. A sell button beside the
    // way back gives 2, hence 350 and 400.
    const TextWidths widths =
        WidthsBesideButtons[isEndTaken + (hasAd || IsOn(putBackToAdditionalAreaButton))];
    propNameText->GetTransform().SetWidth(widths.name);
    propDescribeText->GetTransform().SetWidth(widths.description);
    // Takes the rightmost place if that is free, else moves one pitch to the left of it.
    putBackToAdditionalAreaButton->GetTransform().SetLocalPosition(
        oneButtonTransRef->GetLocalPosition() - Vector2(isEndTaken ? ButtonPitch : 0, 0));

    // The parent is moved, so whatever stands beside the time goes along. With an ad button it
    // sits at x = 0 between the two, without one in line with the diamond button.
    Transform& time = skipButtonTimeText->GetObject().GetParent()->GetTransform();
    time.SetLocalPosition({hasAd ? 0 : skipByDiamondButton->GetTransform().GetLocalPosition().x,
                           time.GetLocalPosition().y});
}

void MergeBottomBar::SetSkipIsFree(bool on) {
    // Exactly one of the two buttons is on, so a free skip can never stand beside the paid one.
    skipByDiamondButton->GetObject().SetActive(!on);
    skipByDiamondFreeButton->GetObject().SetActive(on);
}

void MergeBottomBar::PlayShinyEffectOnDiaSkipBtn() {
    // A tap during the last punch would leave the button at a scale in between, and the new punch
    // would start from there. So the motion is stopped and the scale put back first.
    Motion::Kill(*skipButtonGO);
    skipButtonGO->SetScale(1);
    Motion::PunchScale(*skipButtonGO, {0.1f, 0.1f}, 0.6f);
    skipButtonShineSpine->GetObject().SetActive(true);
    // The shine is shown only while its clip plays.
    skipButtonShineSpine->PlayClip("idle").OnComplete(
        On(this, [this] { skipButtonShineSpine->GetObject().SetActive(false); }));
}

// Reads soldProp, so the caller must have set it. It only fills the area; RefreshDescribeArea
// decides whether it is seen.
void MergeBottomBar::ApplyCancelSaleAreaInfo(int soldPrice) {
    GameManager::Merge->SetPropNameToTextLocalize(*propNameInCancelAreaText, *soldProp->propData);
    propImageInCancelSaleArea->Show(soldProp->propId);
    // What cannot be sold for coins is shown as deleted, with its own button to undo it.
    soldRootInCancel->SetActive(soldPrice > 0);
    deleteRootInCancel->SetActive(soldPrice <= 0);
    soldPriceText->SetText(std::to_string(soldPrice));
}
