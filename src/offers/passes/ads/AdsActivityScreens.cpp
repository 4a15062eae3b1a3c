/*
 * Draws the ad pass on the map and in its popup, both from the state that AdsActivityManager
 * reports. Ads finish loading and pauses run out without a call to these classes, so both look
 * again about once a second. In the popup, a tap notes the step and the day and begins an ad; the
 * earned-reward event then pays, and the popup either refreshes or closes. Buying the offer leads
 * to Redeem, which claims the remaining steps and closes the popup.
 */
#include "offers/passes/ads/AdsActivityScreens.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/steps/TaskComponent.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferFlow.h"
#include "offers/passes/ads/AdsActivityManager.h"
#include "player/GameDay.h"
#include "player/PlayerDataComponent.h"
#include "player/RewardPanelType.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/fronts/AdsFront.h"
#include "player/items/GameExtension.h"
#include "rewards/RewardedAdOffer.h"
#include "services/remote/AppsFlyerComponent.h"
#include "tables/DataTableComponent.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF_AFTER(AdsActivityEntrance, OfferEntrance, freeText, loadingText, finishedText)
FIELDS_OF(AdsActivityNode, button, reward, backYellow, effectRoot, checkMark)
FIELDS_OF_AFTER(AdsActivityPopUp, Popup, nodeList, watchAdsButton, buyButton, priceText,
                adsCountdownTimer, notFinishedRoot, finishedRoot, countDownRoot,
                grayAndLoadingButton)

namespace {
constexpr const char* AdKey = "AdsActivity";
constexpr auto Package = ProductNameType::AdvertisementPass;

bool IsAdLoaded() {
    return AdsFront::Get().CheckRewardedAdIsLoaded();
}

// True once a second.
bool IsCheckDue(float& accumulated, float elapseSeconds) {
    // The surplus is dropped: two frames of 0.6 make 1.2, and counting restarts from 0, not 0.2.
    // Checks may come a little late but do not bunch up after a slow frame.
    accumulated += elapseSeconds;
    if (accumulated < 1) return false;
    accumulated = 0;
    return true;
}
}  // namespace

void AdsActivityEntrance::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    OfferEntrance::OnUpdate(elapseSeconds, realElapseSeconds);
    if (IsCheckDue(accumulatedCheckInterval, elapseSeconds)) UpdateObj();
}

void AdsActivityEntrance::UpdateObj() {
    const bool isFinished = AdsActivityManager::IsFinished();
    // A finished pass counts as having no pause, so the countdown cannot appear beside the
    // finished text.
    const std::int64_t pauseEnd = isFinished ? 0 : AdsActivityManager::CoolDownEnd();
    // The pass is either finished, pausing or open. When open, the loaded ad decides between the
    // free text with its red point and the loading text.
    const bool isOpen = !isFinished && pauseEnd == 0;
    SetShown(finishedText, isFinished);
    SetShown(countDownTimer, pauseEnd != 0);
    SetShown(redPoint, isOpen && IsAdLoaded());
    SetShown(freeText, isOpen && IsAdLoaded());
    SetShown(loadingText, isOpen && !IsAdLoaded());
    if (pauseEnd != 0) countDownTimer->StartCountdown(pauseEnd);
}

// With 3 steps claimed, nodes 1 to 3 are ticked and half transparent, node 4 is highlighted, and
// the later ones stay plain. The effect on node 4 also needs an ad that can be watched now.
void AdsActivityNode::Refresh(int id, bool canWatch) {
    const int claimed = AdsActivityManager::AdsActivityClaimedIndex();
    SetShown(backYellow, id == claimed + 1);
    SetShown(effectRoot, id == claimed + 1 && canWatch);
    SetShown(checkMark, id <= claimed);
    reward->GetObject().FindOrAdd<GroupAlpha>().alpha = id <= claimed ? 0.5f : 1;
}

void AdsActivityPopUp::OnOpen(const Value&) {
    isAdShowing = false;
    CountDownTo(TimeUtil::GetNextServerMidnight(Offers::Now()));
    int id = 0;
    for (auto& node : nodeList) {
        // Nodes take the IDs 1, 2, 3 and so on in list order. A node without a row is hidden and
        // its reward left unset.
        const AdsActivityData* row = TableOf<DTAdsActivity>()->GetSingleRow(++id);
        SetShown(node, row);
        if (row) node->reward->OnInit(row->RewardItemData());
        // A node passes no ID: tapping any of them asks for the next step, just like the main
        // button.
        Bind(node->button, &AdsActivityPopUp::OnWatchAdsButtonClicked);
    }
    Bind(watchAdsButton, &AdsActivityPopUp::OnWatchAdsButtonClicked);
    Bind(buyButton, &AdsActivityPopUp::OnBuyButtonClicked);
    GameExtension::SetPriceFromProduct(*priceText, Package);
    GameManager::Event->Subscribe<RewardAdEarnedRewardEventArgs>(
        On(Showing(),
           [this](const RewardAdEarnedRewardEventArgs& outcome) { OnRewardAdEarned(outcome); }));
    Refresh();
    // A claim chance that is still unspent is redeemed on opening, after the popup has been seen
    // for a moment.
    if (PlayerBehaviorModel::Instance().GetAdsActivityClaimChance() < 1 ||
        AdsActivityManager::IsFinished())
        return;
    Showing().Mask(GlobalMaskReason::AdsActivityUnclaimedReward);
    // Bound to this showing, like the mask above. Redeem closes the popup, so the mask is not
    // lifted separately here.
    GameManager::Task->AddDelayTriggerTask(0.75f, On(Showing(), [this] { Redeem(); }));
}

void AdsActivityPopUp::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    adsCountdownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
    if (IsCheckDue(accumulatedCheckInterval, elapseSeconds)) Refresh();
}

void AdsActivityPopUp::Refresh() {
    const std::int64_t pauseEnd = AdsActivityManager::CoolDownEnd();
    // Outside a pause, either the watch button or the grey loading one is shown; during a pause
    // the countdown replaces both.
    const bool canWatch = pauseEnd == 0 && IsAdLoaded();
    SetShown(finishedRoot, AdsActivityManager::IsFinished());
    SetShown(notFinishedRoot, !AdsActivityManager::IsFinished());
    SetShown(countDownRoot, pauseEnd != 0);
    SetShown(watchAdsButton, canWatch);
    SetShown(grayAndLoadingButton, pauseEnd == 0 && !canWatch);
    if (pauseEnd != 0) adsCountdownTimer->StartCountdown(pauseEnd);
    int id = 0;
    for (auto& node : nodeList) node->Refresh(++id, canWatch);
}

void AdsActivityPopUp::OnWatchAdsButtonClicked() {
    // Checked on the tap as well, because the nodes' buttons stay bound during a pause and after
    // the last step.
    if (isAdShowing || AdsActivityManager::IsFinished() || AdsActivityManager::CoolDownEnd() != 0)
        return;
    // Noted before the ad begins, since the day may change while it plays and the claimed index
    // may then no longer tell which step was meant.
    stepOfAd = AdsActivityManager::AdsActivityClaimedIndex() + 1;
    dayOfAd = GameDay::Today();
    isAdShowing = RewardedAdOffer::Begin(AdKey, *watchAdsButton);
}

void AdsActivityPopUp::OnRewardAdEarned(const RewardAdEarnedRewardEventArgs& outcome) {
    // Rewarded ads from elsewhere may raise the same event. Only one that carries this pass's key
    // is paid here.
    const auto* key = outcome.UserData.As<std::string>();
    if (!key || *key != AdKey) return;
    isAdShowing = false;
    // An ad begun on one game day and finished on the next pays the noted step and leaves the new
    // day's index and pause alone.
    const bool isDayOver = dayOfAd != GameDay::Today();
    if (isDayOver) {
        AdsActivityManager::PayStepOfFormerDay(stepOfAd);
    } else {
        AdsActivityManager::ClaimRewardAndStepToNext();
    }
    // After a change of day the popup shows the old day's steps, and after the last step nothing
    // is left to watch, so both cases close it. Otherwise it stays open and moves on to the next
    // node.
    if (isDayOver || AdsActivityManager::IsFinished())
        return OfferFlow::CloseAndPresent(*this, RewardPanelType::DefaultRewardPanel, true);
    OfferFlow::Present({}, RewardPanelType::DefaultRewardPanel, true);
    Refresh();
}

void AdsActivityPopUp::OnTimeOver() {
    if (!isAdShowing) HideThisForm();  // otherwise it stays until the ad has paid
}

void AdsActivityPopUp::OnBuyButtonClicked() {
    if (AdsActivityManager::IsFinished()) return;
    // ClaimRestRewards pays only if the player's record holds a claim chance by the time this
    // callback runs.
    TakeOffer(Package, On(this, [this] {
                  const int level = GameManager::PlayerData->GetLevel();
                  Offers::Report("Adspass_purchase", {{"LevelNum", level}});
                  GameManager::AppsFlyer->SendEvent("Adspass_purchase",
                                                    {{"LevelNum", std::to_string(level)}});
                  Redeem();
              }));
}

void AdsActivityPopUp::Redeem() {
    // The result is not needed: the popup closes and presents the queued rewards either way.
    AdsActivityManager::ClaimRestRewards();
    OfferFlow::CloseAndPresent(*this);
}
