// The penguin contest as the rest of the game sees it: joins the running schedule, runs throws and
// the opponent's attacks, pays the reward track, and says which screen is due. A round that runs
// when the schedule ends is played out first.
#pragma once

#include "events/kit/contest/Contests.h"
#include "events/penguin/PenguinContestModel.h"
#include "framework/core/Singleton.h"

enum class PenguinContestEventType { None, StateChange, ScoreChange, EntranceIdleRefresh };

struct PenguinContestEventArgs {
    PenguinContestEventType Type = PenguinContestEventType::None;
};

class PenguinContestManager : public Singleton<PenguinContestManager> {
public:
    static constexpr float RefreshIntervalInSeconds = 5;

    static PenguinContestModel& Model() { return PenguinContestModel::Instance(); }
    PenguinContestRoundState RoundState() const { return Model().Data.contestState; }
    bool IsBetweenRounds() const;
    bool TakesScore() const { return Model().IsInProgress() && !Model().IsPlayerFailed(); }
    ContestPhase Phase() const { return Contests::PhaseOf(Model().EndTime(), TakesScore()); }
    // How the player's penguin stands on the entrances: worried when it is behind.
    const char* ResolveEntrancePlayerIdleAnim() const;

    // These join a schedule that has begun.
    bool ShowEntrance();  // the order bar's unit too
    bool ActivityIsNowOpen();
    bool IsScheduleEnded();
    bool ShouldShowEntranceAlert();
    bool ShouldShowOpenPopup();
    bool ShouldShowEndPopup();
    void OpenFromEntrance();

    void Update(float elapseSeconds);
    // Opens the contest for a player who was knocked over, but not over the popups that greet him.
    void ShowDefeatWhenMapRests() { isDefeatDue = true; }
    bool StartContest();
    void AddContestScore(int score);
    void SetContestScore(int score);
    // A hit that the player does not see in the main menu is announced by a banner on the map.
    void RefreshCombatFromTimeline();
    DuelResult TryPlayerAttack(int damage);
    DuelResult TrySettleIfEitherSideDown();

    // Credits the stages that are reached, and queues their rewards to be shown.
    void ClaimReachedStages();
    // Both are true when the contest is over. The second pays what is left without a screen.
    bool TryFinishWhenAllRewardsClaimed();
    bool TryFinishAfterScheduleEnd();
    void FinishActivity();  // the end menu closes

private:
    bool HasSchedule();
    void ShowAttackBanner(int fromHp, int toHp);
    void OnRoundFinished(DuelResult result, int multiplier);
    void NotifyContestStateChange();
    void NotifyScoreChange();
    void NotifyEntranceIdleRefresh();

    Contests::RefreshTimer refreshTimer{RefreshIntervalInSeconds};
    bool isDefeatDue = false;
};
