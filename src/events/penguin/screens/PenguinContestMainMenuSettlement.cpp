// PenguinContestMainMenu: the victory, the defeat, and the transitions between its views.
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/penguin/PenguinContestManager.h"
#include "events/penguin/screens/PenguinCombatView.h"
#include "events/penguin/screens/PenguinContestMainMenu.h"
#include "events/penguin/screens/PenguinContestProgressBar.h"
#include "events/penguin/screens/PenguinPrizePanel.h"
#include "framework/sound/SoundExtension.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"

namespace {
constexpr float FailSettleDelayAfterSkeleton = 1.2f;
constexpr float TransitionSwitchDelay = 0.66f;

PenguinContestManager& Penguin() {
    return PenguinContestManager::Instance();
}

PenguinContestModel& Model() {
    return PenguinContestModel::Instance();
}
}  // namespace

void PenguinContestMainMenu::EnterVictoryState() {
    SetView(View::Victory);
    SetPlaying(true);
    // The victory page replaces the duel, so the hit points count as seen and no replay of them is
    // left for later.
    Model().CommitObservedHP();
    victoryPlayerSkeleton->PlayClip("blue_win", true);
    SoundExtension::PlayAudio("PenguinVictorySE");

    // The record holds the next round's multiplier by now.
    const int base = Model().Data.roundRewardScore, gain = Model().Data.pendingVictoryRewardGain;
    // The multiplier is worked out from the gain: a base of 10 and a gain of 30 give 3, if the
    // maximum allows it. A base below 1 gives 1 and avoids a division by zero, and a gain smaller
    // than the base is raised from 0 to 1.
    wonMultiplier = base < 1 ? 1 : std::clamp(gain / base, 1, PenguinContestModel::MaxMultiplier);
    infoRoot->RestoreUnfinishedRewardVisual(wonMultiplier, base);
    // Behind a cover the reward waits until that has gone; otherwise until the popup stands.
    if (!isSwitching) After(0.65f, [this] { BeginVictoryReward(); });
}

void PenguinContestMainMenu::BeginVictoryReward() {
    const int oldScore = Model().Data.totalRewardScore;
    // The old total is read before the reward is applied. With 40 points and a gain of 30 the
    // model stands at 70 from here on, while the track still shows 40 and rises once the reward
    // sequence is over.
    const int newScore = oldScore + Model().ApplyPendingVictoryReward();
    const Action<> claim = On(Showing(), [this] {
        ClaimReachedStages(On(Showing(), [this] { OnVictoryClaimFinished(); }));
    });
    infoRoot->PlayVictoryRewardSequence(
        wonMultiplier, Model().Data.roundRewardScore, *progressBar->indicatorRoot,
        On(Showing(), [=, this] { progressBar->PlayScoreRise(oldScore, newScore, claim); }));
}

void PenguinContestMainMenu::ClaimReachedStages(Action<> then) {
    // The prize panel needs the player's touches, so the mask goes early. isPlaying is left as it
    // is, which keeps this menu's own buttons inactive.
    Showing().Unmask(GlobalMaskReason::StageCompStartRotateAnim);
    Penguin().ClaimReachedStages();
    Penguin().TryFinishWhenAllRewardsClaimed();
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, false,
                                                 std::move(then));
}

void PenguinContestMainMenu::OnVictoryClaimFinished() {
    // The schedule may have ended while the prizes were on show; then no other duel is offered.
    if (Penguin().TryFinishAfterScheduleEnd()) return SwitchToEndMenu();
    SetPlaying(false);
    pendingWaitAppear = true;
    PlayTransitionB();
}

void PenguinContestMainMenu::EnterFailRoute() {
    // The combat view comes first so that the decisive hit can be seen; the defeat page follows
    // beneath a cover.
    SetView(View::Combat);
    SetPlaying(true);
    infoRoot->RestoreUnfinishedRewardVisual(Model().GetRoundMultiplier(),
                                            Model().Data.roundRewardScore);
    startedRoot->ShowObserved();

    const Action<> showFailed = On(Showing(), [this] {
        SetPlaying(false);
        SetView(View::Failed);
        // The schedule is asked only now, after the animation, so the texts fit the moment at
        // which the player reads them.
        const bool mayTryAgain = Penguin().ActivityIsNowOpen();
        failedText->SetTerm(mayTryAgain ? "UI.PenguinContest.Failed"
                                        : "UI.PenguinContest.LastFailed");
        failedButtonText->SetTerm(mayTryAgain ? "UI.PenguinContest.Again" : "Common.OK");
        failedSkeleton->PlayClip("blue_lose_idle", true);
        SoundExtension::PlayAudio("Penguin_LoseSE");
    });
    startedRoot->PlayNpcCatchUp(true, On(Showing(), [=, this] {
                                    After(FailSettleDelayAfterSkeleton,
                                          [=, this] { PlayTransition(showFailed); });
                                }));
}

void PenguinContestMainMenu::ShowMainFromFailed() {
    // The flag must be cleared before the transition. PlayTransitionB calls
    // ApplyPendingRoundResultOrRefresh, which would otherwise enter the defeat again.
    Model().ClearPendingFailShow();
    pendingWaitAppear = true;
    PlayTransitionB();
}

void PenguinContestMainMenu::PlayTransition(Action<> covered, Action<> finished) {
    isSwitching = true;
    SoundExtension::PlayAudio("TransationASE");
    transitionSkeleton->GetObject().SetActive(true);
    // The clip sets the total length. At 1.5 seconds the view changes after 0.66 and the cover
    // goes 0.84 later; for a clip shorter than 0.66 the second wait is 0.
    const float seconds = transitionSkeleton->PlayClip("idle").GetDuration();

    Sequence steps(*this);
    steps.Wait(TransitionSwitchDelay)
        .Call(std::move(covered))
        .Wait(std::max(seconds - TransitionSwitchDelay, 0.0f));
    Showing().Own(steps.OnComplete(On(Showing(), [=, this] {
        transitionSkeleton->GetObject().SetActive(false);
        // Cleared before the two calls below, since what they start may test it. CatchUp does
        // nothing unless the combat view is the one on show.
        isSwitching = false;
        finished();
        CatchUp();  // plays the hits that came in meanwhile
    })));
}

void PenguinContestMainMenu::PlayTransitionB() {
    isSwitching = true;
    cachedTransform->GetObject().SetActive(false);

    Sequence steps(*this);
    steps.Wait(1.0f / 3);  // the background stays dark
    steps.Call(On(Showing(), [this] {
        cachedTransform->GetObject().SetActive(true);
        cachedTransform->SetScale(0.7f);
        SoundExtension::PlayAudio("SFX_PopUpWindow");
        // A side may have gone down since the view was last chosen, so the round is settled before
        // the next view is picked. isSwitching is still set here, so a victory holds its reward
        // back until the popup stands.
        Penguin().TrySettleIfEitherSideDown();
        ApplyPendingRoundResultOrRefresh();
    }));
    // The popup grows from 0.7 past its full size to 1.06 and then settles at 1. With the dark
    // wait before it, the whole change takes about 0.77 seconds.
    steps.Append(Motion::Scale(*cachedTransform, 1.06f, 0.2f))
        .Append(Motion::Scale(*cachedTransform, 1, 0.2333f));
    Showing().Own(steps.OnComplete(On(Showing(), [this] {
        isSwitching = false;
        if (view == View::Victory) BeginVictoryReward();
        CatchUp();
    })));
}
