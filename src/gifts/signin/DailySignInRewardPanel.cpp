/*
 * Shows a reward with two ways out, a plain claim or an ad that doubles it, and both end in the
 * one stored click action. SetOnClickEvent has to store that action before a button or an ad
 * outcome can use it. From OnShow to OnHide the panel listens for ad outcomes, and the buttons
 * appear only once the reward area has finished its entrance.
 */
#include "gifts/signin/DailySignInRewardPanel.h"

#include "engine/motion/Skeleton.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "gifts/signin/DoubleByAd.h"
#include "rewards/RewardArea.h"
#include "rewards/RewardManager.h"
#include "rewards/panels/PanelMotion.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(DailySignInRewardPanel, RewardPanel, watchAdsButton, skeletonOnWatchAds, rewardArea)

void DailySignInRewardPanel::OnShow(RewardArea& area, Action<> onShowComplete) {
    GameManager::Event->Subscribe<RewardAdEarnedRewardEventArgs>(
        On(this, &DailySignInRewardPanel::OnRewardAdEarned));
    HideButtons();
    ShowBackground(0);
    PanelMotion::PopIn(*titleText);
    area.OnShow(On(this,
                   [this, onShowComplete] {
                       OfferButtons();
                       onShowComplete();
                   }),
                0);
}

void DailySignInRewardPanel::OfferButtons() {
    Tip().GetObject().SetActive(true);
    DoubleByAd::GrowAdButton(*watchAdsButton, *skeletonOnWatchAds);
    // The claim button follows a second behind the ad button.
    DoubleByAd::GrowButton(*claimButton, 1);
}

void DailySignInRewardPanel::HideButtons() {
    watchAdsButton->GetObject().SetActive(false);
    claimButton->GetObject().SetActive(false);
}

void DailySignInRewardPanel::SetOnClickEvent(Action<> onClick) {
    onClickActionCache = std::move(onClick);
    watchAdsButton->OnInit(On(this, [this] {
        // When no ad begins the buttons stay, so that the player can still claim.
        if (DoubleByAd::ShowAd(*watchAdsButton)) HideButtons();
    }));
    claimButton->OnInit(On(this, [this] {
        // Hidden first, so that a second tap cannot run the action again.
        HideButtons();
        onClickActionCache();
    }));
}

void DailySignInRewardPanel::ClearOnClickEvent() {
    watchAdsButton->OnReset();
    claimButton->OnReset();
}

void DailySignInRewardPanel::OnRewardAdEarned(const RewardAdEarnedRewardEventArgs& outcome) {
    // An outcome that belongs to another offer must not double this reward.
    if (!DoubleByAd::IsOurAd(outcome)) return;
    RewardManager& rewards = RewardManager::Instance();
    rewards.AddRewardsWithoutAnim(rewardArea->GetRewards(), "DailyReward_AdsDouble");
    rewards.DoubleReward();
    onClickActionCache();
}

void DailySignInRewardPanel::OnHide(bool quickHide, Action<> onHideComplete,
                                    Action<> onBlackBgHideStart) {
    // Ends what OnShow began; a hidden panel would otherwise go on crediting ads.
    GameManager::Event->Unsubscribe<RewardAdEarnedRewardEventArgs>(
        On(this, &DailySignInRewardPanel::OnRewardAdEarned));
    ShrinkAway(quickHide, std::move(onHideComplete), onBlackBgHideStart);
}
