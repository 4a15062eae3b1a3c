/*
 * Runs three popups that share no state but the competition's own. The invitation spins and gives
 * way to the main menu. The jump plays the stages, then hands a finished round to the main menu or
 * sends the stages into the dish on the order bar. The end popup settles the round as it opens and
 * hands out the rewards as it is left.
 */
#include "events/stagecompetition/screens/StageCompScreens.h"

#include "engine/draw/Image.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/stagecompetition/StageCompActivityManager.h"
#include "events/stagecompetition/screens/StageCompActivityJumpStageRoot.h"
#include "framework/steps/HandOver.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/ReplacePopup.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF_AFTER(StageCompActivityStartMenu, ContestPopup, confirmButton, spinner, goalLocalize)
FIELDS_OF_AFTER(StageCompActivityJumpStageMenu, ContestPopup, stageRoot)
FIELDS_OF_AFTER(StageCompActivityEndMenu, ContestPopup, confirmButton, rewardItems, timeIsUpInfo,
                rankLocalize)

namespace {
constexpr const char* MainMenu = "StageCompActivityMainMenu";

StageCompActivityManager& Competition() {
    return StageCompActivityManager::Instance();
}
}  // namespace

// ---- The invitation

bool StageCompActivityStartMenu::CanOpen() {
    return Competition().IsRoundRunning();
}

void StageCompActivityStartMenu::OnOpen(const Value&) {
    // Without this, a popup opened a second time would ignore its button.
    isLeaving = false;
    Bind(confirmButton, &StageCompActivityStartMenu::OnCloseClicked);
    spinner->Reset();
    goalLocalize->SetParameterValue("0", std::to_string(Competition().Data().waveNumCache));
    CountDownTo(Competition().GetActivityEndTimeStamp());
}

void StageCompActivityStartMenu::OnCloseClicked() {
    // The first click gets false and goes on; later ones get true and return, so the spinner
    // starts once and the popup is replaced once.
    if (std::exchange(isLeaving, true)) return;
    Showing().Mask(GlobalMaskReason::StageCompStartRotateAnim);
    spinner->PlayRotatingAnim(2, On(Showing(), [this] { ReplacePopup(*this, MainMenu); }));
}

// ---- The jump

bool StageCompActivityJumpStageMenu::CanOpen() {
    return Competition().IsRoundRunning();
}

void StageCompActivityJumpStageMenu::OnShowInit() {
    ContestPopup::OnShowInit();
    Showing().Mask(GlobalMaskReason::StageCompJumpStageAnim);
    // FlyIntoTheDish leaves the stages shrunk to nothing at the dish, so place and size are
    // restored before they play.
    stageRoot->GetTransform().SetLocalPosition({0, 0});
    stageRoot->GetTransform().SetScale(1);
    stageRoot->Play(Showing(), 1, On(Showing(), [this] { OnAnimFinished(); }));
}

// Each way from here ends in ReplacePopup or HideThisForm, because the popup reports itself busy
// throughout and has to leave by itself.
void StageCompActivityJumpStageMenu::OnAnimFinished() {
    constexpr float Pause = 0.5f, FadeAhead = 0.3f, FadeSeconds = 0.5f;
    if (Competition().Model().RecentRoundIsFinished())
        return After(Pause, [this] { ReplacePopup(*this, MainMenu); });
    // The fade starts at 0.5 - 0.3 = 0.2 s and ends at 0.7 s, so it is still running when the bar
    // begins to scroll.
    Showing().Own(Motion::Fade(*bgImage, 0, FadeSeconds).Delay(Pause - FadeAhead));
    After(Pause, [this] {
        // The bar is looked up anew at each step, since it may be gone after a wait; without it
        // the popup just closes.
        MergeTopBar* bar = MergeTopBar::Find();
        if (!bar) return HideThisForm();
        bar->ScrollToSingleWaveRewardUnit(On(Showing(), [this] { FlyIntoTheDish(); }));
    });
}

void StageCompActivityJumpStageMenu::FlyIntoTheDish() {
    constexpr float Seconds = 0.5f;
    const MergeTopBar* bar = MergeTopBar::Find();
    const Transform* dish = bar ? bar->GetSilverDishTrans() : nullptr;
    if (!dish) return HideThisForm();
    // Shrinking and moving share duration and easing, so the stages vanish exactly as they reach
    // the dish.
    Showing().Own(Motion::Scale(*stageRoot, 0, Seconds).Ease(Ease::InOutSine));
    Showing().Own(Motion::Move(*stageRoot, dish->GetPosition(), Seconds).Ease(Ease::InOutSine));
    After(Seconds, [this] {
        if (MergeTopBar* row = MergeTopBar::Find()) row->BringOrdersIntoSight();
        HideThisForm();
    });
}

// ---- The end

bool StageCompActivityEndMenu::CanOpen() {
    return Competition().TimeIsOver();
}

void StageCompActivityEndMenu::OnOpen(const Value&) {
    Bind(confirmButton, &StageCompActivityEndMenu::OnCloseClicked);
    // Settling comes first, since the rank read below is the one the round was finished with.
    const std::vector<MergeItemData> rewards = Competition().SettleAfterTimeIsOver();
    for (std::size_t i = 0; i < rewardItems.size(); ++i) {
        // Spare slots are hidden, and rewards beyond the slots are not shown: three rewards in two
        // slots show the first two.
        rewardItems[i]->GetObject().SetActive(i < rewards.size());
        if (i < rewards.size()) rewardItems[i]->InitWithNoPlusNorx(rewards[i]);
    }
    const int rank = Competition().Data().playerRankWhenFinished;
    timeIsUpInfo->SetActive(rank == StageCompSingleRoundData::TimeOutRank);
    rankLocalize->GetObject().SetActive(rank != StageCompSingleRoundData::TimeOutRank);
    rankLocalize->SetParameterValue("0", std::to_string(rank));
}

void StageCompActivityEndMenu::OnCloseClicked() {
    const auto pay = [](const HandOver& rest) {
        // The rest of the leaving waits until the rewards are done. It is copied into the
        // callback, which may outlive the reference.
        RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::None, true,
                                                     Always([rest] { rest.Run(); }));
    };
    Leave(pay, false);
}
