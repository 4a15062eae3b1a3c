/*
 * Offers energy for diamonds or an ad, or free during the tutorial, and hands it out through the
 * reward queue. OnInit wires the buttons of both layouts, then ShowOffersOfToday picks the layout,
 * price and pass offer, and does so again when the day changes. Each way of getting energy hides
 * the form. Further offers follow only from OnClose, and only if the player did not come from the
 * energy bar. In the tutorial a mask covers the time from OnInit until OnShowInit starts the step.
 */
#include "rewards/popups/MergeNoEnergyMenu.h"

#include "engine/draw/Text.h"
#include "engine/scene/Pointer.h"
#include "framework/core/TimeUtil.h"
#include "framework/steps/TaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/fronts/BehaviourRecords.h"
#include "player/fronts/MultiEnergyFront.h"
#include "player/fronts/OfferFronts.h"
#include "player/fronts/ShopFront.h"
#include "player/fronts/TutorialFront.h"
#include "player/profile/DateModel.h"
#include "plugins/popups/EnergyPackLeaveWithoutPurchaseBehaviour.h"
#include "rewards/RewardManager.h"
#include "services/experiments/ABTestManager.h"
#include "services/language/LocalizedText.h"
#include "services/remote/FirebaseComponent.h"
#include "services/remote/FirebaseExtension.h"
#include "tables/GameConfig.h"
#include "ui/DiamondPurchase.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/MeetAs.h"
#include "ui/popups/Dusk.h"
#include "ui/popups/FlowForms.h"

FIELDS_OF_AFTER(MergeNoEnergyMenu, PopupMenuForm, closeButton, upperWatchAdsForEnergyPart,
                lowerBuyEnergyPart, wholeEnergyPart, lowerBuyWithDiaButton,
                another_LowerBuyWithDiaButton, buyWithDiaPriceText, another_BuyWithDiaPriceText,
                upperWatchAdsButton, lowerBuyFreeInGuideButton, another_BuyFreeInGuideButton,
                diaBuyStaminaBgRectTrans, another_diaBuyStaminaBgRectTrans, jumpToTaskPassRoot,
                jumpToTaskPassButton, jumpToTaskPassButton_upgrade, bgTrans,
                bgTrans_JumpToTaskRootExist, bgTrans_JumpToTaskRootNotExist, energyNumText,
                taskPassWindowTitleLocalize)

namespace {
constexpr auto EnergyGuide = MergeGuideType::MergeGuide_30_1;
constexpr float GuideMaskTime = 3;

// Inclusive: level 6 still gets the free prop, level 7 does not.
constexpr int LastLevelOfBeginners = 6;
constexpr int FirstSuperPassPeriod = 9;

// True in two cases: the refill lesson is unfinished and energy is below 1, or the step before it
// is running. It is worked out anew on each call, so OnShowInit has to ask before it finishes that
// earlier step.
bool IsInGuide() {
    return (!TutorialFront::Get().IsFinished(EnergyGuide) &&
            GameManager::PlayerData->GetEnergy() < 1) ||
           TutorialFront::Get().IsIn(MergeGuideType::MergeGuide_30_0);
}

// The energy is not added directly: it is queued as a reward item and shown without a panel of its
// own.
void GiveEnergy(int amount, const std::string& source) {
    auto& rewards = RewardManager::Instance();
    rewards.AddNeedGetReward(MergeItemData::EnergyItemData(amount), source);
    rewards.ShowNeedGetRewards(RewardPanelType::None, true);
}

Json::Object Stage() {
    return {{"SingleWaveNum", GameManager::PlayerData->GetOrderSingleWaveRewardIndex()}};
}

// Beginners are shown the free prop of the shop, once a day.
bool OfferFreeProp() {
    BehaviourRecords& today = BehaviourRecords::Get();
    if (GameManager::PlayerData->GetAnimLevel() > LastLevelOfBeginners ||
        !today.FreeDailyPropAvailable() || !GameManager::PlayerData->ShowShopEntrance() ||
        today.GetTodayHaveJumpToShopFreePack())
        return false;
    // Set before the shop opens, so a later close on the same day goes on to the energy pack.
    today.SetTodayHaveJumpToShopFreePack(true);
    GameManager::UI->ShowUIFormWithGlobalMask("MergeShopMenu", [](UIForm& form) {
        if (auto* shop = MeetAs<IShopForm>(form)) shop->ExternalFocusOnFreeReward();
    });
    return true;
}

}  // namespace

void MergeNoEnergyMenu::OfferEnergyPack() {
    BehaviourRecords& records = BehaviourRecords::Get();
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    // If the pack came up recently, another offer takes its turn and the time stamps stay as they
    // are, so the wait is not prolonged.
    if (records.RecentHasPopEnergyEmptyPack(now)) {
        EnergyPackLeaveWithoutPurchaseBehaviour::TryTriggerRecommendedBehaviour();
        return;
    }
    records.SetPopEnergyEmptyPackTimeStamp(now);
    records.SetEnergyEmptyPackPopupCoolDownOverTimeStamp(
        now + GameConfig::ENERGY_EMPTY_PACK_POPUP_COOLDOWN);
    GameManager::UI->ShowUIFormWithGlobalMask("EnergyEmptyPackPopupMenu", [](UIForm& form) {
        if (auto* offer = MeetAs<IPassivePopup>(form)) offer->SetPassivePopup();
    });
    EnergyPackLeaveWithoutPurchaseBehaviour::ResetLoopingIndex();
}

int MergeNoEnergyMenu::GetDiaPrice(int purchasesToday) {
    constexpr int prices[] = {10, 20, 40, 80, 160};
    const bool isCapped = ABTestManager::RemoteConfig_LowerEnergyDiaPrice_20260409() == 2;
    // The clamp keeps the index inside the table. The first purchase costs 10, the second 20, and
    // from the fifth on it stays at 160. With the cap the index stops at 2, so the fourth purchase
    // costs 40 instead of 80.
    return prices[std::clamp(purchasesToday, 0, isCapped ? 2 : 4)];
}

// ---- Showing

void MergeNoEnergyMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // Without user data the form counts as not asked for, and closing it leads to further offers.
    fromEnergyBarClickCache = userData.Or(false);
    closeButton->OnInit(On(this, &MergeNoEnergyMenu::OnClose));
    // Both layouts are wired, since a new day can swap them while the form is open.
    for (auto& button : {lowerBuyWithDiaButton, another_LowerBuyWithDiaButton})
        button->OnInit(On(this, &MergeNoEnergyMenu::OnBuyWithDiaButtonClicked));
    for (auto& button : {lowerBuyFreeInGuideButton, another_BuyFreeInGuideButton})
        button->OnInit(On(this, &MergeNoEnergyMenu::OnBuyFreeInGuideButtonClicked));
    for (auto& button : {jumpToTaskPassButton, jumpToTaskPassButton_upgrade})
        button->OnInit(On(this, &MergeNoEnergyMenu::OnJumpToTaskPassButtonClicked));
    upperWatchAdsButton->OnInit(On(this, &MergeNoEnergyMenu::OnWatchAdsButtonClicked));

    if (IsInGuide()) {
        guideMask.Raise(GlobalMaskReason::Guide_30_1);
        // An upper limit: if OnShowInit has not dropped the mask after three seconds, the timer
        // does.
        GameManager::Task->AddDelayTriggerTask(GuideMaskTime,
                                               On(this, [this] { guideMask.Drop(); }));
    }
    // The contents are filled in before the base class goes on with opening the form.
    ShowBuyButtons();
    ShowOffersOfToday();
    PopupMenuForm::OnInit(group, ready, userData);
}

// Called once, from OnInit: a change of day refreshes prices and layout but does not turn a free
// refill into a paid one.
void MergeNoEnergyMenu::ShowBuyButtons() {
    const bool isFree = IsInGuide();
    for (auto& button : {lowerBuyWithDiaButton, another_LowerBuyWithDiaButton})
        button->GetObject().SetActive(!isFree);
    for (auto& button : {lowerBuyFreeInGuideButton, another_BuyFreeInGuideButton})
        button->GetObject().SetActive(isFree);
}

void MergeNoEnergyMenu::ShowOffersOfToday() {
    endOfShownDay = DateModel::Instance().Data.TodayEndTime;
    // Kept so that the price on the button is also the one charged and reported.
    diamondCostCache = GetDiaPrice(BehaviourRecords::Get().GetTodayBuyEnergyTimes());
    for (auto& text : {buyWithDiaPriceText, another_BuyWithDiaPriceText})
        text->SetText(std::to_string(diamondCostCache));
    // With an ad, the upper and lower parts share the form; without one, the whole part replaces
    // both.
    const bool hasAd = RVManager::CheckRVRestTimeAvailable(RVType::NoEnergy_GetEnergy);
    upperWatchAdsForEnergyPart->SetActive(hasAd);
    lowerBuyEnergyPart->SetActive(hasAd);
    wholeEnergyPart->SetActive(!hasAd);
    RefreshTaskPass();
}

// Whoever is out of energy may put the phone aside until the next day.
void MergeNoEnergyMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    PopupMenuForm::OnUpdate(elapseSeconds, realElapseSeconds);
    const bool isNewDay = endOfShownDay != DateModel::Instance().Data.TodayEndTime;
    // The swap waits for a running tutorial step, which points at a button of the current layout.
    // The old day's end is kept meanwhile, so the refresh follows on the first update after the
    // step.
    if (isNewDay && !TutorialFront::Get().HasCurrentStep()) ShowOffersOfToday();
}

void MergeNoEnergyMenu::RefreshTaskPass() {
    const PlayerTaskPassData& pass = PlayerBehaviorModel::Instance().Data.TaskPassData;
    const bool isBought = pass.hasPurchaseBP;
    // Period 0 and periods from 9 on have a second, higher pass. There the offer stands until that
    // one is bought, in periods 1 to 8 only until the ordinary pass is. A buyer of the ordinary
    // pass thus sees no offer in period 8, but an upgrade in period 9.
    const bool hasSuper =
        pass.taskPassPeriodID == 0 || pass.taskPassPeriodID >= FirstSuperPassPeriod;
    const bool hasBetter = hasSuper ? !pass.hasPurchaseSuperBP : !isBought;
    const bool isOver = TimeUtil::GetRecentTimeStampInSeconds() >= pass.endTimeStampInSecond;
    const bool isOffered = pass.isOpen && !isOver && hasBetter;
    jumpToTaskPassRoot->SetActive(isOffered);
    // The background has one place with the pass offer and another without it.
    bgTrans->SetPosition(
        (isOffered ? bgTrans_JumpToTaskRootExist : bgTrans_JumpToTaskRootNotExist)->GetPosition());
    // For periods without the higher pass, title, number and buttons stay as they are.
    if (!hasSuper) return;
    taskPassWindowTitleLocalize->SetTerm(isBought ? "UI.TaskPass.SuperVIP" : "UI.VIPPass");
    // The upgrade is announced with less, as the ordinary pass is already owned.
    energyNumText->SetText(isBought ? "+50" : "+150");
    jumpToTaskPassButton->GetObject().SetActive(!isBought);
    jumpToTaskPassButton_upgrade->GetObject().SetActive(isBought && hasBetter);
}

void MergeNoEnergyMenu::OnShowInit() {
    PopupMenuForm::OnShowInit();
    if (!IsInGuide()) return;
    // The step must point at the free button of the visible layout, which OnInit has chosen by
    // now.
    const bool isWhole = wholeEnergyPart->IsActiveSelf();
    const auto& button = isWhole ? another_BuyFreeInGuideButton : lowerBuyFreeInGuideButton;
    const auto& area = isWhole ? another_diaBuyStaminaBgRectTrans : diaBuyStaminaBgRectTrans;
    TutorialFront& tutorial = TutorialFront::Get();
    tutorial.Finish(MergeGuideType::MergeGuide_30_0);
    tutorial.CheckAndShow(MergeGuideType::MergeGuide_30_1,
                          {.at = &button->GetTransform(), .area = area});
    guideMask.Drop();  // from here on the step blocks touches
}

void MergeNoEnergyMenu::OnRelease() {
    // For a form that goes before the step or the timer has dropped the mask. It also runs when
    // that has already happened, or when no mask was raised.
    guideMask.Drop();
    PopupMenuForm::OnRelease();
}

void MergeNoEnergyMenu::OnClose() {
    if (fromEnergyBarClickCache) return HideThisForm();
    Dusk::AwaitAfter(*this);
    // The next offer waits until this form is hidden. The energy pack comes only if the free prop
    // was not shown; the callback uses nothing of this form.
    HideThisForm([] {
        if (!OfferFreeProp()) OfferEnergyPack();
    });
}

// ---- Energy

void MergeNoEnergyMenu::OnBuyWithDiaButtonClicked() {
    if (Pointer::IsTappingOn()) return;
    PlayerDataComponent& player = *GameManager::PlayerData;
    // With the shop off, too few diamonds end the attempt here and the menu stays open. With it
    // on, the attempt goes on to UseDiamond, whose refusal leads to the shop.
    if (!ShopFront::Get().IsOn() && !DiamondPurchase::Afford(diamondCostCache)) return;
    // Checks and pays in one step. On a refusal no energy is given and no purchase is counted.
    if (!player.UseDiamond(diamondCostCache)) {
        player.RecordMessageForFirstDiamondNotEnough();
        HideThisForm();
        return GameManager::UI->JumpToShopIAPTab(
            [](UIForm& form) {
                if (auto* shop = MeetAs<IShopForm>(form)) shop->SetBackToMergeNoEnergyMenu();
            },
            false);
    }
    FirebaseExtension::RecordDiaSpend("BuyEnergy", diamondCostCache);
    // Raises the next price; the report below still uses the cached one, which was paid.
    BehaviourRecords::Get().AddTodayBuyEnergyTimes();
    GiveEnergy(LEFT_ENERGY_NUM, "NoEnergy_Dia");
    Json::Object report = Stage();
    report.push_back({"Price", diamondCostCache});
    GameManager::Firebase->RecordMessageByEvent("Energy_Shop_Diamond", report);

    // The start menu waits for the hide, while the purchase is reported to MultiEnergyFront
    // without waiting.
    HideThisForm([] { MultiEnergyFront::Get().PopupStartMenu(); });
    MultiEnergyFront::Get().OnEnergyBought();
}

// The lesson may have given way before this; its refill is free only once all the same.
void MergeNoEnergyMenu::OnBuyFreeInGuideButtonClicked() {
    // From now on an empty energy bar alone no longer makes the refill free.
    TutorialFront::Get().MarkFinished(EnergyGuide);
    GiveEnergy(LEFT_ENERGY_NUM, "NoEnergy_Free");
    HideThisForm();
}

void MergeNoEnergyMenu::OnWatchAdsButtonClicked() {
    // The tap itself gives nothing: energy comes only from the callback, once the reward is
    // earned.
    ad.Show("NoEnergy_BuyEnergy", RVType::NoEnergy_GetEnergy, *upperWatchAdsButton,
            On(this, &MergeNoEnergyMenu::OnRewardAdEarned));
}

void MergeNoEnergyMenu::OnRewardAdEarned() {
    // Does not count as a purchase, so the price in diamonds stays the same.
    GiveEnergy(RIGHT_ENERGY_NUM, "NoEnergy_Ads");
    GameManager::Firebase->RecordMessageByEvent("Energy_Shop_Ad", Stage());
    HideThisForm();
}

void MergeNoEnergyMenu::OnJumpToTaskPassButtonClicked() {
    GameManager::UI->ShowUIFormWithGlobalMask(
        "TaskPassPurchaseMenuV2", On(this, [this](UIForm& form) {
            // This menu stays open underneath. After a purchase the refresh turns the offer into
            // an upgrade or removes it; appending keeps other actions that wait for that form to
            // hide.
            form.onHideCompleteAction.Append(On(this, &MergeNoEnergyMenu::RefreshTaskPass));
        }));
}
