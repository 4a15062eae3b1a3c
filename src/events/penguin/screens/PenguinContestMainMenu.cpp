/*
 * Chooses which of five views the popup shows and plays out what the model has recorded in the
 * meantime. Opening the popup and returning from a throw lead to ApplyPendingRoundResultOrRefresh,
 * which puts a pending victory before a pending defeat and both before the ordinary main page.
 * During a duel CatchUp replays unseen hits until the observed values have met the real ones.
 * isPlaying and isSwitching are the shared guards: the button handlers return while either is set,
 * and CatchUp waits for a running replay. Code that sets one of them must therefore clear it
 * before it calls a method that tests it.
 */
#include "events/penguin/screens/PenguinContestMainMenu.h"

#include "engine/base/Lists.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/penguin/PenguinContestManager.h"
#include "events/penguin/screens/PenguinCombatView.h"
#include "events/penguin/screens/PenguinContestConsumeMenu.h"
#include "events/penguin/screens/PenguinContestProgressBar.h"
#include "events/penguin/screens/PenguinPrizePanel.h"
#include "events/penguin/screens/PenguinWaitingView.h"
#include "framework/events/EventComponent.h"
#include "map/MapTopPanelManager.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "player/fronts/TutorialFront.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/ReplacePopup.h"

FIELDS_OF_AFTER(PenguinContestMainMenu, ContestPopup, waitOpenRoot, startedRoot, victoryRoot,
                failedMenu, victoryPlayerSkeleton, failedSkeleton, failedButton, failedText,
                failedButtonText, consumeMenu, infoRoot, progressBar, transitionSkeleton)

using enum MergeGuideType;

namespace {
// The popup has come in, and the player has had a look.
constexpr float CatchUpDelay = 0.9333f;

// While one of these steps is current, IsBusy is true and the throw page's back button is hidden.
// A step that is missing here would let the player leave in the middle of its lesson.
constexpr MergeGuideType OwnSteps[] = {PenguinContest_G1_S1, PenguinContest_G1_S2,
                                       PenguinContest_G2_S1, PenguinContest_G2_S2,
                                       PenguinContest_G2_S3};

PenguinContestManager& Penguin() {
    return PenguinContestManager::Instance();
}

PenguinContestModel& Model() {
    return PenguinContestModel::Instance();
}

bool IsInLesson() {
    return Contains(OwnSteps, TutorialFront::Get().CurrentStep());
}
}  // namespace

void PenguinContestMainMenu::OnOpen(const Value& userData) {
    opensOnThrowPage = userData.Or(false);
    isPlaying = isSwitching = pendingWaitAppear = false;
    wonMultiplier = 0;
    Bind(waitOpenRoot->startButton, &PenguinContestMainMenu::OnStartButtonClicked);
    Bind(startedRoot->snowBallButton, &PenguinContestMainMenu::OnSnowBallButtonClicked);
    Bind(startedRoot->goMergeButton, &PenguinContestMainMenu::OnGoMergeButtonClicked);
    Bind(failedButton, &PenguinContestMainMenu::OnCloseClicked);
    // Leaving the throw page goes through PlayTransitionB, which checks for a settled round again
    // before it picks the view to return to.
    Bind(consumeMenu->backButton, On(this, [this] {
             if (!IsBusy()) PlayTransitionB();
         }));
    transitionSkeleton->GetObject().SetActive(false);
    progressBar->OnInit();
}

void PenguinContestMainMenu::OnShowInit() {
    ContestPopup::OnShowInit();
    GameManager::Event->Subscribe<PenguinContestEventArgs>(
        On(Showing(), [this](const PenguinContestEventArgs& event) { OnContestEvent(event); }));
    CountDownTo(Model().EndTime());
    // Settling comes before the page is chosen, so that a side that is already down leads to the
    // victory or the defeat and not to a running duel.
    Penguin().TrySettleIfEitherSideDown();
    // The throw page opens directly only when no hit on the player is waiting to be shown.
    // Otherwise the main page opens and replays that hit first.
    if (opensOnThrowPage && Model().IsInProgress() && !Model().NeedsPlayerHitCatchUp())
        return ShowConsume();
    ApplyPendingRoundResultOrRefresh();
}

void PenguinContestMainMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    ContestPopup::OnUpdate(elapseSeconds, realElapseSeconds);
    // Asked on each update because a lesson can begin or end without a call to this class.
    consumeMenu->SetBackButtonActive(!isSwitching && !IsInLesson());
}

void PenguinContestMainMenu::OnRelease() {
    for (auto& fighter : {startedRoot->player, startedRoot->opponent, consumeMenu->opponent}) {
        fighter->Release();
        fighter->figure->ClearTracks();
    }
    ContestPopup::OnRelease();
}

ContestPhase PenguinContestMainMenu::GetPhase() const {
    return Penguin().Phase();
}

bool PenguinContestMainMenu::IsBusy() const {
    if (isPlaying || isSwitching || IsInLesson()) return true;
    // The view has to be tested too: after the last throw attackResolved stays true until the page
    // is opened again, and without this test the main page would count as busy all that time.
    return view == View::Throw && consumeMenu->IsThrowing();
}

bool PenguinContestMainMenu::CanShowInfo() const {
    return !IsBusy() && (view != View::Throw || consumeMenu->CanShowInfo());
}

void PenguinContestMainMenu::SetPlaying(bool on) {
    isPlaying = on;
    if (on) return Showing().Mask(GlobalMaskReason::StageCompStartRotateAnim);
    Showing().Unmask(GlobalMaskReason::StageCompStartRotateAnim);
}

void PenguinContestMainMenu::SetView(View next) {
    view = next;
    waitOpenRoot->GetObject().SetActive(view == View::Waiting);
    startedRoot->GetObject().SetActive(view == View::Combat);
    victoryRoot->SetActive(view == View::Victory);
    consumeMenu->GetObject().SetActive(view == View::Throw);
    failedMenu->SetActive(view == View::Failed);
    infoRoot->GetObject().SetActive(view == View::Combat || view == View::Victory);
    progressBar->GetObject().SetActive(view != View::Throw && view != View::Failed);
    // In the victory view the gain is not yet part of the total, so the track starts at the old
    // score and BeginVictoryReward lets it rise from there.
    progressBar->ShowScore(static_cast<float>(Model().Data.totalRewardScore));
}

void PenguinContestMainMenu::ApplyPendingRoundResultOrRefresh() {
    if (Model().Data.pendingVictorySettle) return EnterVictoryState();
    // Within this class the flag is cleared only by ShowMainFromFailed. A popup that goes away
    // before that leads to the defeat again when it next opens.
    if (Model().Data.pendingFailShow) return EnterFailRoute();
    RefreshView();
}

void PenguinContestMainMenu::RefreshView() {
    if (!Model().IsInProgress()) {
        SetView(View::Waiting);
        // Both values are taken and reset in one go, so the intro after a victory or a defeat
        // plays once and a later refresh gets the plain one.
        waitOpenRoot->PlayWaitOpenIntro(std::exchange(wonMultiplier, 0),
                                        std::exchange(pendingWaitAppear, false));
        // Stages are left over when the game was closed during a victory. The contest may be over,
        // too: a round that outlives the schedule ends it.
        SetPlaying(true);
        // isPlaying stays true until the prizes have been shown and the schedule has been checked,
        // so a press on the start button has no effect before that.
        return After(0, [this] {
            ClaimReachedStages(On(Showing(), [this] {
                if (Penguin().TryFinishAfterScheduleEnd()) return SwitchToEndMenu();
                SetPlaying(false);
            }));
        });
    }
    SetView(View::Combat);
    infoRoot->RestoreUnfinishedRewardVisual(Model().Data.currentMultiplier,
                                            Model().Data.roundRewardScore);
    // The old hit points go up first, because the replay slides the bars from them to the real
    // ones.
    startedRoot->ShowObserved();
    // A hit on the player waits for CatchUpDelay. Without one, CatchUp runs at once and has at
    // most the opponent's bar to move.
    if (!Model().NeedsPlayerHitCatchUp()) return CatchUp();
    After(CatchUpDelay, [this] { CatchUp(); });
}

void PenguinContestMainMenu::CatchUp() {
    const PenguinContestModelData& data = Model().Data;
    // The opponent counts as behind only when the real value is lower: 7 against an observed 10
    // starts a replay, 7 against 7 does not.
    const bool isBehind =
        Model().NeedsPlayerHitCatchUp() || data.opponent.hp < data.observedOpponentHP;
    if (view != View::Combat || isPlaying || !isBehind) return;
    // The duel may be lost by these hits. A lesson about it is offered again if it goes on.
    for (const MergeGuideType lesson : {PenguinContest_G1_S2, PenguinContest_G2_S1})
        TutorialFront::Get().Leave(lesson);
    SetPlaying(true);
    startedRoot->PlayNpcCatchUp(
        false, On(Showing(), [this] {
            // This must come first. CatchUp returns while isPlaying is set, and so does
            // TryShowContestGuide by way of IsBusy.
            SetPlaying(false);
            if (Penguin().TrySettleIfEitherSideDown() != DuelResult::Undecided)
                return ApplyPendingRoundResultOrRefresh();
            // Hits that arrived during the replay are played by another round of this method. It
            // then sets isPlaying again, so the lesson below is offered only after the last
            // replay.
            CatchUp();
            TryShowContestGuide();
        }));
}

void PenguinContestMainMenu::OnContestEvent(const PenguinContestEventArgs& event) {
    if (event.Type != PenguinContestEventType::ScoreChange || view != View::Combat) return;
    startedRoot->RefreshSnowBallScoreText();
    // During a transition the hits are left alone; both transitions call CatchUp when they end.
    if (!isSwitching) CatchUp();
}

void PenguinContestMainMenu::OnStartButtonClicked() {
    // IsBusy would not do here: it is true during a lesson, and the lesson's first step points at
    // this very button.
    if (isPlaying || isSwitching) return;
    TutorialFront::Get().Finish(PenguinContest_G1_S1);
    // A schedule that has ended leads to the end menu. A duel that cannot be started leaves the
    // view as it is.
    if (!Penguin().ActivityIsNowOpen()) return SwitchToEndMenu();
    if (!Penguin().StartContest()) return;
    SetPlaying(true);
    // The duel already runs in the model while the matching animation plays, and the combat view
    // appears only when that is over.
    waitOpenRoot->PlayMatching(On(Showing(), [this] {
        SetPlaying(false);
        RefreshView();
        infoRoot->PlayInfoRewardBackPunch(Model().Data.currentMultiplier);
        TryShowContestGuide();
    }));
}

void PenguinContestMainMenu::OnSnowBallButtonClicked() {
    // IsBusy is avoided because a lesson step points at this button as well. An unseen hit on the
    // player blocks the throw until it has been replayed.
    if (isPlaying || isSwitching || !Penguin().TakesScore() || Model().NeedsPlayerHitCatchUp())
        return;
    if (!Model().HasEnoughAttackScore()) return startedRoot->ShowGoMergeBubble();
    startedRoot->HideGoMergeBubble();
    TutorialFront::Get().Finish(PenguinContest_G2_S1);
    // The page changes beneath the cover, and the lesson starts only once the cover has gone.
    PlayTransition(On(this, &PenguinContestMainMenu::ShowConsume), On(this, [this] {
                       if (!Model().Data.isGuide2Finished) consumeMenu->BeginThrowGuide();
                   }));
}

void PenguinContestMainMenu::ShowConsume() {
    SetView(View::Throw);
    consumeMenu->Open(On(Showing(), [this] {
        // A victory is entered while isSwitching is still set, so it does not start its own reward
        // timer. The second callback starts the reward instead.
        PlayTransition(On(this, &PenguinContestMainMenu::ApplyPendingRoundResultOrRefresh),
                       On(this, [this] {
                           if (view == View::Victory) BeginVictoryReward();
                       }));
    }));
}

void PenguinContestMainMenu::OnGoMergeButtonClicked() {
    if (IsBusy()) return;
    // When the board is already open, hiding the popup is enough; otherwise the way to the board
    // is taken after the popup has been hidden.
    if (GameManager::UI->IsShown<MergeMainBoard>()) return HideThisForm();
    HideThisForm([] { MapTopPanelManager::GoToBoard(); });
}

void PenguinContestMainMenu::OnCloseClicked() {
    if (IsBusy()) return;
    // The same press has three meanings, tried in this order: leave the defeat page, close the
    // bubble about the low score, or close the popup.
    if (view == View::Failed) return ShowMainFromFailed();
    if (startedRoot->goMergePromptBox->IsActive()) return startedRoot->HideGoMergeBubble();
    HideThisForm();
}

void PenguinContestMainMenu::SwitchToEndMenu() {
    Penguin().TryFinishAfterScheduleEnd();
    ReplacePopup(*this, "PenguinContestEndMenu");
}

void PenguinContestMainMenu::TryShowContestGuide() {
    if (IsBusy() || Model().NeedsPlayerHitCatchUp()) return;
    const auto offer = [this](MergeGuideType step, const Component& at, Action<> then = {}) {
        TutorialFront::Get().CheckAndShow(step, {.at = &at.GetTransform(),
                                                 .owner = &Showing(),
                                                 .sprites = PenguinTipSprites(),
                                                 .onFinished = then});
    };
    const PenguinContestModelData& data = Model().Data;
    if (!data.isGuide1Finished && view == View::Waiting) {
        offer(PenguinContest_G1_S1, *waitOpenRoot->startButton);
    } else if (!data.isGuide1Finished && view == View::Combat) {
        // Asking again when this step ends lets the throw lesson follow at once if the score
        // already allows a throw. In the combat view that lesson is reached only after the first
        // guide is finished.
        offer(PenguinContest_G1_S2, *infoRoot, On(Showing(), [this] { TryShowContestGuide(); }));
    } else if (!data.isGuide2Finished && view == View::Combat && Model().HasEnoughAttackScore()) {
        offer(PenguinContest_G2_S1, *startedRoot->snowBallButton);
    }
}
