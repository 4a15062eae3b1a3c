// What the buttons of the bottom bar do.
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/MergeComponent.h"
#include "merge/fronts/FrozenProps.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/TaughtProps.h"
#include "merge/ui/bottombar/MergeBottomBar.h"
#include "merge/ui/bottombar/RoutePage.h"
#include "merge/ui/confirm/SellConfirmMenu.h"
#include "player/PlayerDataComponent.h"
#include "player/PlayerHooks.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/props/DTMergePropData.h"
#include "ui/DiamondPurchase.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/MeetAs.h"

namespace {
// The tutorial shows the info button with these props.
constexpr std::pair<int, MergeGuideType> StepsOfTheInfoButton[] = {
    {TaughtProps::TulipBucket, MergeGuideType::MergeGuide_8_1},
    {114500, MergeGuideType::MergeGuide_56_0}};
// The free skip is refused only once all of these are finished; a single open step is enough to
// allow it.
constexpr MergeGuideType StepsWithAFreeSkip[] = {MergeGuideType::MergeGuide_31_1,
                                                 MergeGuideType::MergeGuide_31_2,
                                                 MergeGuideType::MergeGuide_40_3};

void SkipPropTime(PropLogic& prop) {
    // Only refills count for the quest; opening a lock does not.
    if (!prop.isLocked) RunHooks(QuestCounters(), TaskPassTaskType::GeneratorSpeedUp_10, 1);
    // The cast cuts off the fraction and the 1 makes up for it: a rest of 12.7 seconds is sped up
    // by 13, so nothing is left over.
    prop.SpeedUpTimer(static_cast<std::int64_t>(BarRules::RestOfWait(prop)) + 1);
}

// A lock opens at once; a refill comes nearer by what the generator's row says.
void SkipPropTimeWithAds(PropLogic& prop, RVType watched) {
    // The kind was fixed when the ad was asked for, so the reward matches the offer even if the
    // prop has changed meanwhile.
    if (watched == RVType::SkipBoxTime) {
        GameManager::Firebase->RecordMessageByEvent("Ad_For_ChestCD");
        // The lock may have run out by itself during the ad; then there is nothing left to skip.
        if (prop.isLocked) SkipPropTime(prop);
        return;
    }
    GameManager::Firebase->RecordMessageByEvent(
        "Ad_For_GeneratorCD", {{"LevelNum", GameManager::PlayerData->GetAnimLevel()}});
    RunHooks(QuestCounters(), TaskPassTaskType::GeneratorSpeedUp_10, 1);
    // Each kind of timer has its own reduction. Unlike SkipPropTime this need not end the wait.
    prop.SpeedUpGeneratorTimer(static_cast<float>(prop.propTimerType == PropTimerType::Auto
                                                      ? prop.GetAdsReduceAutoTimeInSeconds()
                                                      : prop.GetAdsReduceManualTimeInSeconds()));
}
}  // namespace

void MergeBottomBar::BindButtons() {
    using Bar = MergeBottomBar;
    // Selling and deleting share a handler, and so do their two ways back; the handlers tell them
    // apart by the price.
    const std::pair<Ref<DelayButton>, void (Bar::*)()> actions[] = {
        {infoButton, &Bar::OnInfoButtonClick},
        {sellButton, &Bar::OnSellButtonClick},
        {deleteButton, &Bar::OnSellButtonClick},
        {cancelSoldButton, &Bar::OnCancelButtonClick},
        {cancelDeleteButton, &Bar::OnCancelButtonClick},
        {unlockButton, &Bar::OnUnlockButtonClick},
        {skipByDiamondButton, &Bar::OnSkipByDiamondButtonClicked},
        {skipByDiamondFreeButton, &Bar::OnSkipByDiamondFreeButtonClicked},
        {skipByAdsButton, &Bar::OnSkipByAdsButtonClicked},
        {putBackToAdditionalAreaButton, &Bar::OnPutBackToRewardAreaBtnClicked},
        {skipFrozenPropButton, &Bar::OnBreakFrozenPropButtonClicked}};
    for (auto& [button, action] : actions) button->OnInit(On(this, action));
    // Bound apart from the rest because it shows the route of the sold prop, while
    // OnInfoButtonClick shows that of the selected one.
    infoButtonInCancelArea->OnInit(On(this, [this] {
        if (soldProp) RoutePage::Open(soldProp->propId);
    }));
}

void MergeBottomBar::OnInfoButtonClick() {
    if (!selectedProp) return;  // merged or used up between the tap and its click
    // Opening the information completes the tutorial step for this prop, also when it is frozen
    // and gets the other menu below.
    for (auto& [propId, step] : StepsOfTheInfoButton)
        if (selectedProp->propId == propId) TutorialFront::Get().Finish(step);
    if (!selectedProp->IsFrozenProp()) return RoutePage::Open(selectedProp->propId);
    GameManager::UI->ShowUIFormWithGlobalMask("FrozenPropDescMenu", {}, {}, selectedProp);
}

// ---- Selling

void MergeBottomBar::OnSellButtonClick() {
    // A prop that is still moving, or is no longer the selected one on the board, cannot be sold.
    if (!selectedProp || !selectedProp->IsSelected() ||
        selectedProp->GetMovementState() != PropMovementState::Static)
        return;
    // Common props go at once, since the sale can be undone in the bar; rare ones ask first.
    if (selectedProp->propData->rareItem < 1) return SellPropImpl();
    // The answer holds for this prop alone, whatever happens on the board behind the question.
    const Action<> sell = On(this, [this, asked = selectedProp] {
        if (asked && selectedProp == asked.Get()) SellPropImpl();
    });
    // The menu does not exist yet at this point, so the answer is registered in the callback that
    // receives it.
    GameManager::UI->ShowUIFormWithGlobalMask<SellConfirmMenu>(
        Always([sell](SellConfirmMenu& menu) { menu.RegisterOnConfirm(sell); }), {},
        selectedProp->propId);
}

void MergeBottomBar::SellPropImpl() {
    // Prop and square are noted before the sale: the way back needs both, and the square is asked
    // for while the prop still stands on it.
    const Ref<PropLogic> prop = selectedProp;
    const Ref<Square> square = prop->GetSquare();
    const std::optional<int> price = PropsManager::Instance->SellProp(*prop);
    // No price means that the sale did not happen, so an earlier state of the bar stays as it is.
    // A price of 0 is a valid sale.
    if (!price) return;
    // Set only after SellProp has succeeded, so a change of selection during the call cannot make
    // this very sale final.
    soldProp = prop;
    soldPropLastSquare = square;
    // The area is filled first and then shown by the refresh.
    ApplyCancelSaleAreaInfo(*price);
    RefreshDescribeArea();
    SoundExtension::PlayAudio("merge_coin");
}

void MergeBottomBar::OnCancelButtonClick() {
    // On failure soldProp is kept, so the player can make room or earn coins and try again.
    if (soldProp && !PropsManager::Instance->CancelSellProp(*soldProp, soldPropLastSquare.Get())) {
        const int price = soldProp->propData->SalePrice;
        const bool isSpent = GameManager::PlayerData->GetCoinNum() < price;
        // The hint appears above whichever of the two buttons is visible for this price.
        const DelayButton& button = price > 0 ? *cancelSoldButton : *cancelDeleteButton;
        return UIExtension::ShowWeakHint(isSpent ? "BottomBar.CoinsAreSpent" : "Merge.BoardFull",
                                         button.GetTransform().GetPosition() + Vector2(0, 0.1f));
    }
    // Only the reference is dropped. The prop is back on the board and must not be released, as
    // MakeSaleFinal would do.
    soldProp = nullptr;
    RefreshDescribeArea();
}

void MergeBottomBar::MakeSaleFinal() {
    if (!soldProp) return;
    // soldProp is emptied before the prop is released, so a call that comes back here during the
    // release finds nothing to do. The temporary reference lasts until ReleaseProp returns.
    GameManager::Merge->ReleaseProp(std::exchange(soldProp, nullptr).Get(), true);
    cancelSaleArea->SetActive(false);
}

// ---- Waits

void MergeBottomBar::OnUnlockButtonClick() {
    if (!selectedProp || !selectedProp->isLocked) return;
    // A second tap must not start the lock again; it only gets a hint.
    if (selectedProp->startUnlock) return UIExtension::ShowWeakHint("Merge.UnlockInfo");
    selectedProp->StartUnlock();
}

void MergeBottomBar::OnSkipByDiamondButtonClicked() {
    PropLogic* prop = GetWaitingProp();
    if (!prop) return;
    // The price is worked out once, so that what is paid and what is reported are the same even
    // while the time runs.
    const int price = BarRules::SkipPriceOf(*prop);
    // Taken before the skip, which can open the lock and so change isLocked.
    const std::string source = prop->isLocked ? "ChestCD" : "GeneratorCD";
    // Without payment nothing is reported or skipped.
    if (!DiamondPurchase::Pay(price, source)) return;
    Json::Object report{{"Num", price}};
    if (!prop->isLocked) report.push_back({"LevelNum", GameManager::PlayerData->GetAnimLevel()});
    if (price > 0) GameManager::Firebase->RecordMessageByEvent("Diamond_For_" + source, report);
    // Comes last, after payment and report, because both describe the prop as it was while
    // waiting.
    SkipPropTime(*prop);
}

void MergeBottomBar::OnSkipByDiamondFreeButtonClicked() {
    PropLogic* prop = GetWaitingProp();
    if (!prop) return;
    const auto isFinished = [](MergeGuideType step) {
        return TutorialFront::Get().IsFinished(step);
    };
    // The button may still be on after the tutorial; this check keeps it from giving away skips
    // for good.
    if (std::ranges::all_of(StepsWithAFreeSkip, isFinished))
        return Log::Error("TutorialIsFinished cannot SkipByDaimond Free");
    SkipPropTime(*prop);
}

void MergeBottomBar::OnSkipByAdsButtonClicked() {
    PropLogic* prop = GetWaitingProp();
    const auto type = prop ? BarRules::SkipAdOf(*prop) : std::nullopt;
    if (!type) return;
    // The callback belongs to the prop and not to the bar, because the selection can change while
    // the ad runs. The reward then still goes to the prop it was asked for.
    skipAd.Show("SkipBoxOrGenerator", *type, *skipByAdsButton,
                On(prop, [prop, type] { SkipPropTimeWithAds(*prop, *type); }));
}

// ---- Other offers

void MergeBottomBar::OnPutBackToRewardAreaBtnClicked() {
    // The conditions are checked again at the click, since the button was switched on at the last
    // refresh and the prop may have left its square since.
    if (!selectedProp || !selectedProp->GetSquare() ||
        !BarRules::CanPutBackToRewardArea(*selectedProp))
        return;
    // The id is stored before the prop is released, and the flight and the afterimage are started
    // while square and view can still be asked for. The board is saved last, so that it no longer
    // holds the prop.
    GameManager::PlayerData->AddExtraAdditionalPropID(selectedProp->propId);
    RewardManager::Instance().SimpleFlyMergePropToAdditionalPropUnit(
        selectedProp->propId, selectedProp->GetSquare()->GetTransform().GetPosition(), "MainBoard");
    // A prop may have no view at the moment; it then goes without an afterimage.
    if (const Prop* view = selectedProp->GetProp()) view->LeaveAfterimage();
    GameManager::Merge->ReleaseProp(selectedProp.Get(), true);
    GameManager::Merge->SavePropDistributedMap();
}

void MergeBottomBar::OnBreakFrozenPropButtonClicked() {
    PropLogic* prop = selectedProp.Get();
    if (!prop || !prop->IsFrozenProp()) return;
    // Keeps the ice from breaking while the menu is asking about it. The last callback lifts this
    // again, and without it the prop would stay frozen.
    prop->tempCannotBreak = true;
    GameManager::UI->ShowUIFormWithGlobalMask("FrozenPropInfoMenu",
                                              Always([frozen = selectedProp](UIForm& form) {
                                                  // The menu is opened by name, so its type is only
                                                  // known here; a form of another kind is left alone.
                                                  if (auto* menu = MeetAs<IFrozenPropForm>(form))
                                                      menu->SetTargetPropLogic(frozen.Get());
                                              }),
                                              On(prop, [prop] { prop->tempCannotBreak = false; }));
}
