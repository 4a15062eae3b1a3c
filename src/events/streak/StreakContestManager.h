// The streak contest as the rest of the game sees it: joins the running schedule, starts and
// settles rounds, pays the reward track, and says which screen is due. A round that runs when the
// schedule ends is played out first.
#pragma once

#include "events/kit/contest/Contests.h"
#include "events/streak/StreakContestModel.h"
#include "framework/core/Singleton.h"

// The state has changed, or the player's rank.
struct StreakContestEventArgs {};

class StreakContestManager : public Singleton<StreakContestManager> {
public:
    static constexpr float RefreshIntervalInSeconds = 10;

    static StreakContestModel& Model() { return StreakContestModel::Instance(); }
    StreakContestState State() const { return Model().Data.contestState; }
    bool IsInProgress() const { return State() == StreakContestState::InProgress; }
    std::int64_t EndTime() const;  // 0 without a schedule
    ContestPhase Phase() const;

    // These join a schedule that has begun.
    bool ShowEntrance();
    bool ShowMergeBarUnit();
    bool ActivityIsNowOpen();
    bool IsScheduleEnded();
    bool ShouldShowOpenPopup();
    bool ShouldShowMainPopup();  // a round waits to be settled
    bool ShouldShowEndPopup();
    bool ShouldShowEntranceAlert() const { return State() == StreakContestState::RoundFinished; }
    // The open menu; after a win whose reward score the player has not seen arrive, the reward menu,
    // which leads on to the open menu.
    const char* MenuBetweenRounds() const;
    void OpenFromEntrance();

    void Update(float elapseSeconds);
    bool StartContest();
    void AddPlayerPoint(int points);
    bool CompleteContest();  // true for a win
    bool Debug_ForceFailSettle();

    // Pays the stages that the reward score reaches; true when that completes the track.
    bool ClaimRewards();
    // Lives while the reward menu plays a claim; the contest does not finish meanwhile.
    Ref<Living> runningClaim;

    // True when the contest is over. Stages that were reached are paid without a screen.
    bool TryFinishAfterScheduleEnd();
    void FinishActivity();  // the end menu closes

private:
    bool HasSchedule();
    bool IsBetweenRounds() const;
    StreakRewardStatus PayReachedStages();
    void OnRoundSettled(bool hasWon);
    void NotifyContestStateChange();

    Contests::RefreshTimer refreshTimer{RefreshIntervalInSeconds};
};
