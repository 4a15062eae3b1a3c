// The penguin contest's popup. Its main page shows the wait for a duel, the duel or its victory,
// above the reward track; the throw and the defeat have pages of their own. The menu decides what
// is shown and in which order; each view plays its own part. Its user data is `true` to open on the
// throw page.
#pragma once

#include "events/kit/contest/ContestPopup.h"

class LocalizedText;
class PenguinCombatView;
class PenguinContestConsumeMenu;
class PenguinContestProgressBar;
class PenguinPrizePanel;
class PenguinWaitingView;
class Skeleton;

struct PenguinContestEventArgs;

class PenguinContestMainMenu : public ContestPopup {
public:
    Ref<PenguinWaitingView> waitOpenRoot;
    Ref<PenguinCombatView> startedRoot;
    Ref<SceneObject> victoryRoot, failedMenu;
    Ref<Skeleton> victoryPlayerSkeleton, failedSkeleton;
    Ref<DelayButton> failedButton;
    Ref<LocalizedText> failedText, failedButtonText;
    Ref<PenguinContestConsumeMenu> consumeMenu;
    Ref<PenguinPrizePanel> infoRoot;
    Ref<PenguinContestProgressBar> progressBar;
    Ref<Skeleton> transitionSkeleton;
    HAS_FIELDS

    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnPopUpAnimCompleted() override { TryShowContestGuide(); }
    void OnRelease() override;

protected:
    void OnOpen(const Value& userData) override;
    ContestPhase GetPhase() const override;
    bool IsBusy() const override;
    bool CanShowInfo() const override;
    void OnCloseClicked() override;

private:
    enum class View { Waiting, Combat, Victory, Throw, Failed };
    void SetView(View next);
    void ApplyPendingRoundResultOrRefresh();
    void RefreshView();
    void OnContestEvent(const PenguinContestEventArgs& event);
    void SetPlaying(bool on);
    void SwitchToEndMenu();
    void TryShowContestGuide();

    void OnStartButtonClicked();
    void CatchUp();
    void OnSnowBallButtonClicked();
    void ShowConsume();
    void OnGoMergeButtonClicked();

    // PenguinContestMainMenuSettlement.cpp
    void EnterVictoryState();
    void BeginVictoryReward();
    void ClaimReachedStages(Action<> then);
    void OnVictoryClaimFinished();
    void EnterFailRoute();
    void ShowMainFromFailed();
    // A cover slides over the popup while the view changes beneath it.
    void PlayTransition(Action<> covered, Action<> finished = {});
    // The popup vanishes, and pops up again with the main page.
    void PlayTransitionB();

    View view = View::Waiting;
    bool opensOnThrowPage = false;
    bool isPlaying = false;    // a round's start, the opponent's hits or a settlement
    bool isSwitching = false;  // a transition
    bool pendingWaitAppear = false;
    int wonMultiplier = 0;  // of the victory that is being shown
};
