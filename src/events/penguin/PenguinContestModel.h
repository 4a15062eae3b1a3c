// The saved state of the penguin contest and the rules of its duels. Both sides start with the
// round's hit points. The player spends contest score on throws; the opponent hits at moments that
// were drawn at the start, by the clock alone. Whoever reaches 0 first loses.
#pragma once

#include "events/penguin/DTPenguinContest.h"
#include "player/saves/BaseModel.h"

#define PENGUIN_ROUND_STATES(X) X(NotStarted, 0) X(InProgress, 1) X(RoundFinished, 2) X(End, 3)
NAMED_ENUM(PenguinContestRoundState, PENGUIN_ROUND_STATES)

struct PenguinContestBotCurve {
    static constexpr int AttackDamage = 60;

    std::vector<std::int64_t> attackTimeOffsets;  // seconds after the round's start
    int finishTimeInSecond = 0;
    FIELDS(PenguinContestBotCurve, attackTimeOffsets, finishTimeInSecond)

    // As many attacks as bring `hp` to 0 at the finish time. Without ratios they are spread evenly.
    static PenguinContestBotCurve Of(const std::vector<float>& timeRatios, int finishTime, int hp);
    int GetDueAttackCount(std::int64_t elapsedSeconds) const;
};

struct PenguinContestOpponentData {
    std::string playerName;
    int portraitID = 0, portraitFrameID = 0;
    int hp = 0;
    PenguinContestBotCurve botCurve;
    FIELDS(PenguinContestOpponentData, playerName, portraitID, portraitFrameID, hp, botCurve)
};

struct PenguinContestModelData : BaseModelData {
    int scheduleID = 0;  // -1 after a contest was closed
    int scheduleConfigID = 0;
    int singlewave = 0;               // the player's order wave when the contest began
    std::int64_t startTimeStamp = 0;  // of the round; 0 while none runs
    std::int64_t endTimeStamp = 0;    // of the contest
    std::vector<int> everFinishedScheduleIDList;
    PenguinContestRoundState contestState = PenguinContestRoundState::NotStarted;
    int currentMultiplier = 1;  // after a settlement: that of the next round
    int currentRoundConfigID = 0, currentStreakLayer = 0;
    int roundMaxHP = 0, roundRewardScore = 0;
    int totalRewardScore = 0;
    int claimedRewardIndex = -1;
    int observedHP = 0, realHP = 0, observedOpponentHP = 0;  // observed: as the screens last showed
    int appliedNpcAttackCount = 0;
    int everEnteredMultiplierMask = 0;
    PenguinContestOpponentData opponent;
    int contestScore = 0;
    int winStreakCount = 0, failCount = 0;  // in a row
    bool isGuide1Finished = false, isGuide2Finished = false;
    bool openMenuEverPoped = false;
    bool pendingVictorySettle = false, pendingFailShow = false;  // a result waits to be shown
    int pendingVictoryRewardGain = 0;
    int totalFailCount = 0;
    FIELDS(PenguinContestModelData, scheduleID, scheduleConfigID, singlewave, startTimeStamp,
           endTimeStamp, everFinishedScheduleIDList, contestState, currentMultiplier | KeepsDefault,
           currentRoundConfigID, currentStreakLayer, roundMaxHP, roundRewardScore, totalRewardScore,
           claimedRewardIndex | KeepsDefault, observedHP, realHP, observedOpponentHP,
           appliedNpcAttackCount, everEnteredMultiplierMask, opponent, contestScore, winStreakCount,
           failCount, isGuide1Finished, isGuide2Finished, openMenuEverPoped, pendingVictorySettle,
           pendingFailShow, pendingVictoryRewardGain, totalFailCount)
};

enum class DuelResult { Undecided, Won, Lost };

class PenguinContestModel : public BaseModel<PenguinContestModel, PenguinContestModelData> {
public:
    static constexpr int AttackCostScore = 60;
    static constexpr int MaxMultiplier = 3;
    static constexpr int MaxLookupStreakLayer = 6;

    // ---- The contest
    void StartActivity(const ContestScheduleData& schedule);
    bool HasActiveSchedule() const { return Data.scheduleID > 0; }
    std::int64_t EndTime() const;  // 0 when it is unknown
    bool CheckActivityEnd() const;
    void MarkActivityFinished();  // the schedule stays the player's until EndActivity
    void EndActivity();

    // ---- A round
    const PenguinContestRoundConfigData* GetUpcomingRoundConfig() const;
    const PenguinContestRoundConfigData* GetCurrentRoundConfig() const;  // else the upcoming one
    const PenguinContestRoundConfigData* GetRoundConfig(int wave, int streakLayer) const;
    int GetRoundMultiplier() const;  // of the round begun last, also once it is settled
    float ScoreMultiplierVersusJungleBasis() const;
    bool StartContestRound();
    bool IsInProgress() const { return Data.contestState == PenguinContestRoundState::InProgress; }
    // Down, but the round is not settled yet.
    bool IsPlayerFailed() const { return IsInProgress() && Data.realHP < 1; }
    bool HasEnoughAttackScore() const { return Data.contestScore >= AttackCostScore; }
    bool NeedsPlayerHitCatchUp() const { return Data.realHP < Data.observedHP; }
    void AddContestScore(int score);
    void RefreshCombatFromTimeline();  // the opponent's attacks that have fallen due
    // Both settle the round when they answer a result.
    DuelResult TryPlayerAttack(int damage);
    DuelResult TrySettleIfEitherSideDown();
    void CommitObservedHP();
    void ClearPendingFailShow() { Change(Data.pendingFailShow, false); }
    // The multiplier that the last loss has cost; returned once.
    int ConsumePendingFailMultiplierFrom() { return std::exchange(pendingFailMultiplierFrom, 0); }

    void SetRealHP(int hp) { Change(Data.realHP, hp); }
    void SetContestScore(int score) { Change(Data.contestScore, score); }
    void SetCurrentMultiplier(int multiplier);  // keeps it within its limits

    // ---- The reward track
    PenguinStages GetRewardConfigs() const;
    int ApplyPendingVictoryReward();  // returns what it added
    // Marks the stages that are reached and not yet claimed as claimed; the caller credits them.
    PenguinStages CollectPendingRewards();
    bool AreAllRewardStagesClaimed() const;

    void SetOpenMenuEverPoped() { Change(Data.openMenuEverPoped, true); }
    void SetGuide1Finished() { Change(Data.isGuide1Finished, true); }
    void SetGuide2Finished() { Change(Data.isGuide2Finished, true); }
    void SetGuidesFinished(bool first, bool second);

protected:
    void Repair(PenguinContestModelData& record) const override;

private:
    bool IsFromAWrongClock() const;
    PenguinContestOpponentData BuildOpponent(const PenguinContestRoundConfigData& round) const;
    DuelResult FinishContestRound(bool hasWon);

    int pendingFailMultiplierFrom = 0;
};
