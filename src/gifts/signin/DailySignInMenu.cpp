/*
 * Runs the daily sign-in from the tearing of today's sheet to the opening of a box. Once the sheet
 * is off, the player claims the reward or watches an ad to double it; without ads the claim starts
 * by itself. Both ways sign the day first, which credits everything, and then present it: the
 * reward, the track's advance and the box if there is one. Masks cover the waits in between, and
 * the menu closes at the end.
 */
#include "gifts/signin/DailySignInMenu.h"

#include "ads/limits/AdsStateManager.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/steps/TaskComponent.h"
#include "gifts/signin/DailySignInAccumulatedSignSlider.h"
#include "gifts/signin/DailySignInCalendarProp.h"
#include "gifts/signin/DoubleByAd.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/widgets/prompts/ItemPromptBox.h"

FIELDS_OF_AFTER(DailySignInMenu, Popup, accumulatedDaysText, signSlider, signSliderRewardBoxButtons,
                calendarProps, itemPromptBox, watchAdsButton, claimButton, skeletonOnWatchAds,
                todayRewardBackEffect, farewellText)

namespace {
RewardManager& Rewards() {
    return RewardManager::Instance();
}
}  // namespace

bool DailySignInMenu::CanOpen() {
    return GameManager::PlayerData->NeedPopLogin();
}

void DailySignInMenu::OnOpen(const Value& userData) {
    // The day is signed with this time, so a menu left open past midnight still signs the day it
    // was opened on.
    openedAt = TimeUtil::GetRecentTimeStampInSeconds();
    ShowButtons(false);
    farewellText->SetActive(false);
    Bind(claimButton, &DailySignInMenu::OnClaimBtnClicked);
    Bind(watchAdsButton, &DailySignInMenu::OnWatchAdsBtnClicked);
    // The ad's reward arrives as an event, not as a result of ShowAd. Other placements raise the
    // same event, hence the test.
    GameManager::Event->Subscribe<RewardAdEarnedRewardEventArgs>(
        On(Showing(), [this](const RewardAdEarnedRewardEventArgs& outcome) {
            if (DoubleByAd::IsOurAd(outcome)) ClaimDoubleReward();
        }));
    InitTrack();
    // The value passed in tells whether to skip the tearing; without one the sheet is torn.
    InitCalendar(userData.Or(false));
}

void DailySignInMenu::InitTrack() {
    const int days = GameManager::PlayerData->GetAccumulatedLoginDays();
    accumulatedDaysText->SetText(std::to_string(days));
    signSlider->OnInit(days);
    int box = 0;
    // `box++` is evaluated as each lambda is created, so every button keeps its own index.
    for (const Ref<DelayButton>& button : signSliderRewardBoxButtons)
        Bind(button, On(this, [this, index = box++] { ShowPrompt(index); }));
}

void DailySignInMenu::InitCalendar(bool skipAnimation) {
    const int cells = static_cast<int>(calendarProps.size());
    // The index is held within the cells, of which there must be at least one.
    const int today = std::clamp(GameManager::PlayerData->GetContinuousLoginDays(), 0, cells - 1);
    int index = 0;
    for (const auto& cell : calendarProps) cell->Init(index++, today, skipAnimation);

    todayCalendarProp = calendarProps[static_cast<std::size_t>(today)];
    todayCalendarProp->GetObject().SetLastSibling();  // its sheet falls over the other cells
    todayRewardBackEffect->SetParent(&todayCalendarProp->GetObject());
    todayRewardBackEffect->SetFirstSibling();
    todayRewardBackEffect->GetTransform().SetLocalPosition({0, 0});
    todayRewardBackEffect->SetActive(true);

    // Today's sheet was left out by Init, so there is no animation to wait for and the buttons
    // come up at once.
    if (skipAnimation) return OnPropAnimFinished_SkipAnimVersion();
    todayCalendarProp->PlayTearCalendarAnim(On(Showing(), [this] { OnPropAnimFinished(); }));
}

void DailySignInMenu::ShowPrompt(int box) {
    const Ref<DelayButton>& button = signSliderRewardBoxButtons[static_cast<std::size_t>(box)];
    itemPromptBox->Init(DailySignIn::RewardsOfBox(box));
    // The last box has its triangle shifted by 60 to the negative side; the prompt is then moved
    // to fit the screen.
    itemPromptBox->triangelOffset = button == signSliderRewardBoxButtons.back() ? -60 : 0;
    itemPromptBox->ShowPromptBox(PromptBoxShowDirection::Up, button->GetTransform().GetPosition());
    itemPromptBox->SetTriangleOffsetToMakeBoxInsideScreen(20);
}

void DailySignInMenu::OnPropAnimFinished() {
    // With no ad to choose, the player has no decision to make and the claim follows directly.
    if (!AdsStateManager::AllowDailySignInAds()) return OnClaimBtnClicked();
    DoubleByAd::GrowAdButton(*watchAdsButton, *skeletonOnWatchAds);
    DoubleByAd::GrowButton(*claimButton);
}

void DailySignInMenu::OnPropAnimFinished_SkipAnimVersion() {
    ShowButtons(true);
    skeletonOnWatchAds->GetObject().SetActive(true);
    PlayThenLoop(*skeletonOnWatchAds, "appear", "idle");
}

void DailySignInMenu::ShowButtons(bool shown) {
    for (const Ref<DelayButton>& button : {watchAdsButton, claimButton}) {
        button->GetObject().SetActive(shown);
        // Puts the scale back to full size, whatever an earlier animation left.
        button->GetTransform().SetScale(1);
    }
}

// Without the choice of an ad there is nothing to put off.
void DailySignInMenu::OnCloseClicked() {
    if (AdsStateManager::AllowDailySignInAds()) HideThisForm();
}

DailySignIn::Signed DailySignInMenu::SignDay() {
    DailySignIn::Signed today = DailySignIn::SignDayOf(openedAt);
    // The box is credited already but not yet presented. The handle keeps it withheld until
    // PresentBox or OnRelease lets it go.
    unseenBox = PendingItemPool::Instance().Withhold(today.box);
    farewellText->SetActive(true);
    return today;
}

void DailySignInMenu::OnClaimBtnClicked() {
    // Hidden before the signing, so that a second press can't sign again.
    ShowButtons(false);
    const DailySignIn::Signed today = SignDay();
    // The track moves on after the reward has been presented; the last callback draws today's
    // check.
    Rewards().ShowNeedGetRewards(
        RewardPanelType::DefaultRewardPanel, true,
        On(Showing(), [=, this] { AdvanceTrack(today); }), {},
        On(Showing(), [this] { todayCalendarProp->PlayGreenCheckAnim(); }));
}

void DailySignInMenu::OnWatchAdsBtnClicked() {
    // If no ad starts, both buttons stay and the player can still claim the single reward.
    if (DoubleByAd::ShowAd(*watchAdsButton)) ShowButtons(false);
}

void DailySignInMenu::ClaimDoubleReward() {
    const DailySignIn::Signed today = SignDay();
    todayCalendarProp->PlayGreenCheckAnim();
    // The panel must be shown with the single reward before the second is credited, as
    // DoubleReward later changes what it displays.
    Rewards().ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, false,
                                 On(Showing(), [=, this] { AdvanceTrack(today); }));
    if (today.reward) CreditSecondReward(*today.reward);
}

// The panel shows the single reward first, and doubles its number a moment later.
void DailySignInMenu::CreditSecondReward(const MergeItemData& reward) {
    // Credited at once, before the wait, so closing the menu within that second doesn't lose it.
    Rewards().AddRewardWithoutAnim(reward, "DailyReward_AdsDouble");
    GameManager::Firebase->RecordMessageByEvent("DailyBonus_Ad_Double");
    Showing().Mask(GlobalMaskReason::SignInAnim);
    // The handle is captured by the task below and so lasts until that task is gone. Of a reward
    // of 20, the panel shows 20 first and 40 a second later.
    const PendingItemPool::Unseen unseen = PendingItemPool::Instance().Withhold({reward});
    GameManager::Task->AddDelayTriggerTask(1, On(Showing(), [this, unseen] {
                                               Showing().Unmask(GlobalMaskReason::SignInAnim);
                                               Rewards().DoubleReward();
                                           }));
}

void DailySignInMenu::AdvanceTrack(const DailySignIn::Signed& today) {
    // Covers the bar and the opening of the box; PresentBox takes it off.
    Showing().Mask(GlobalMaskReason::SignInAnim);
    accumulatedDaysText->SetText(std::to_string(today.accumulatedDays));
    signSlider->AnimateTo(today.accumulatedDays,
                          On(Showing(), [this, box = today.box] { PresentBox(box); }));
}

void DailySignInMenu::PresentBox(const std::vector<MergeItemData>& box) {
    Showing().Unmask(GlobalMaskReason::SignInAnim);
    if (box.empty()) return HideThisForm();
    // SignDayOf has credited these items, so they are queued for showing alone; adding them as
    // rewards would pay them twice.
    for (const MergeItemData& item : box) Rewards().AddAlreadyGrantedRewardPresentation(item);
    Rewards().ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, true,
                                 On(Showing(), [this] { HideThisForm(); }));
    // Let go after the panel has been asked to show the box, so that the items don't count as seen
    // beforehand.
    unseenBox = nullptr;
}

void DailySignInMenu::OnRelease() {
    // Covers a menu that closes before its box was presented: the items are the player's already
    // and must not stay withheld.
    unseenBox = nullptr;
    itemPromptBox->HidePromptBox();
    itemPromptBox->OnRelease();
    for (const auto& cell : calendarProps) cell->OnRelease();
    Popup::OnRelease();
}
