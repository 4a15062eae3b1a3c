// The saved state of the streak contest and its arithmetic. A round is a race to a target; a
// rewarded rank earns reward score, times a multiplier that grows with each win in a row. Reward
// score is spent on the stages of a track.
#pragma once

#include "events/kit/contest/Racer.h"
#include "events/streak/DTStreakContest.h"
#include "player/saves/BaseModel.h"

#define STREAK_CONTEST_STATES(X) \
    X(NotStarted, 0) X(InProgress, 1) X(RoundFinished, 2) X(ActivityFinished, 3)
NAMED_ENUM(StreakContestState, STREAK_CONTEST_STATES)

struct StreakContestModelData : BaseModelData {
    int scheduleID = 0;  // -1 after a contest was closed
    std::vector<int> everFinishedScheduleIDList;
    StreakContestState contestState = StreakContestState::NotStarted;
    int streakLayerIndex = 0;  // wins in a row
    int playerPoint = 0;
    int rewardScore = 0;  // not yet spent on stages
    int rewardStage = 0;  // the last one paid; -1 once all are
    int lastShowedRewardScore = 0;
    std::int64_t startTimeStamp = 0;  // 0 while no round runs
    std::vector<Racer> playerDataList;
    int continuousFailedRoundNum = 0;
    int scheduleConfigID = 0;
    int singlewave = 0;  // the player's tier when the contest began
    int everEnteredStreakLayerMask = 0;
    bool hasFinishedFirstFourWinCycle = false;  // unused; keeps its place in the record
    int currentRoundConfigID = 0, currentStreakLayer = 0;
    int currentTargetScore = 0, currentMultiplier = 0;
    bool isGuide1Finished = false, isGuide4Finished = false;
    int lastSeeIndex = 0, lastMainMenuSeeIndex = 0;  // the multiplier that each menu last showed
    bool openMenuEverPoped = false;
    int multiplierTierIndex = 0;
    // A win at the top or a loss at the bottom left the multiplier in place; each menu says so once.
    bool pendingOpenMenuExtremeMultiplierSkeleton = false;
    bool pendingMainMenuExtremeMultiplierSkeleton = false;
    FIELDS(StreakContestModelData, scheduleID, everFinishedScheduleIDList, contestState,
           streakLayerIndex, playerPoint, rewardScore, rewardStage, lastShowedRewardScore,
           startTimeStamp, playerDataList, continuousFailedRoundNum, scheduleConfigID, singlewave,
           everEnteredStreakLayerMask, hasFinishedFirstFourWinCycle, currentRoundConfigID,
           currentStreakLayer, currentTargetScore, currentMultiplier, isGuide1Finished,
           isGuide4Finished, lastSeeIndex, lastMainMenuSeeIndex, openMenuEverPoped,
           multiplierTierIndex, pendingOpenMenuExtremeMultiplierSkeleton,
           pendingMainMenuExtremeMultiplierSkeleton)
};

// Where the reward track stands once all reward score is spent.
struct StreakRewardStatus {
    std::vector<const StreakContestRewardConfigData*> reached;  // in their order
    int score = 0;                                              // what is left over
    int stage = 0;                                              // -1: the track is complete
};

class StreakContestModel : public BaseModel<StreakContestModel, StreakContestModelData> {
public:
    using Stages = std::vector<const StreakContestRewardConfigData*>;
    static constexpr int TopTier = 3;

    // ---- The contest
    void StartActivity(const ContestScheduleData& schedule);
    bool HasActiveSchedule() const { return Data.scheduleID > 0; }
    const ContestScheduleData* Schedule() const;
    bool CheckActivityEnd() const;  // also without a schedule or its row
    void MarkActivityFinished();    // the schedule stays the player's until EndActivity
    void EndActivity();

    // ---- A round
    const StreakContestRoundConfigData* GetUpcomingRoundConfig() const;
    const StreakContestRoundConfigData* GetCurrentRoundConfig() const;
    bool StartContestRound();  // false without a row for it
    bool RecentRoundIsOn() const { return Data.startTimeStamp > 0; }
    void SetPlayerPoint(int points);
    void CalculateRealPoint();
    void CommitObservedPoints();
    int GetPlayerRank() const;  // 0 without racers
    std::vector<int> RankPrizes() const;
    // The reward score of the player's rank, before the multiplier; empty for a lost round.
    std::optional<int> PlayerPrize() const;
    bool IsRoundShouldFinish() const;
    // Settles the round and steps the streak. True for a win.
    bool FinishContestRound();
    void Debug_FinishContestRoundAsFail();

    // ---- The multiplier, as an index from 0 to TopTier
    int RealSeeIndex() const;
    // Each menu calls its own when it shows the multiplier; true when that is worth a celebration.
    bool CommitLastSeeIndex();
    bool CommitLastMainMenuSeeIndex(bool isRoundEnding);

    // ---- The reward track
    Stages GetRewardConfigs() const;
    // The first stage after `stage`; the number of stages when there is none.
    static int FindNextRewardConfigIndex(const Stages& stages, int stage);
    const StreakContestRewardConfigData* GetNextRewardConfig() const;
    StreakRewardStatus GetRewardStatusAfterAnim() const;
    void CommitRewardStatus(int score, int stage);

    void SetOpenMenuEverPoped() { Change(Data.openMenuEverPoped, true); }
    void SetGuide1Finished() { Change(Data.isGuide1Finished, true); }
    void SetGuide4Finished() { Change(Data.isGuide4Finished, true); }

protected:
    void Repair(StreakContestModelData& record) const override;

private:
    bool IsFromAWrongClock() const;
    std::vector<Racer> BuildPlayerDataListForRound(const StreakContestRoundConfigData& row) const;
    void CloseRound();
    void AdvanceStreakLayerOnWin();
    void ResetStreakLayer();
    void SetTier(int tier);
    bool Observe(int& lastSeen, bool& pending, bool mayConsume);
};
