// The saved state of the race and the rules of its twelve rounds. The player and four rivals race
// to a round's total; the first three win. A lost round is ridden again.
#pragma once

#include "events/kit/contest/Racer.h"
#include "events/race/DTRaceActivityV2.h"
#include "player/saves/BaseModel.h"

#define RACE_ROUND_STATES(X) \
    X(NotStarted, 0)         \
    X(InRace, 1) X(RaceWin, 2) X(RaceLose, 3) X(ActivityFinished, 4) X(RaceSilentLose, 5)
NAMED_ENUM(RaceRoundState, RACE_ROUND_STATES)

using RaceActivityV2PlayerData = Racer;

struct RaceActivityV2ModelData : BaseModelData {
    int scheduleID = 0;  // -1 after a race
    int overallDataID = 0;
    int observerdRound = 0;  // as the overall menu last showed it
    int round = 0;           // 13 once all are won
    int singleRoundID = 0;
    RaceRoundState roundState = RaceRoundState::NotStarted;
    int lastRoundPlayerRank = 0;
    int playerPoint = 0;
    bool openMenuEverPoped = false;
    bool everPopTutorial = false;
    std::int64_t startTimeStamp = 0;  // above 0 while a round is on
    std::vector<Racer> playerDataList;
    std::vector<int> everFinishedScheduleIDList;
    bool haveSentFirstJoin = false, haveSentComplete12 = false;
    int continuousFailedRoundNum = 0;
    std::vector<int> historicRankList;  // of the won rounds
    int activityRewardConfigIndex = -1;
    FIELDS(RaceActivityV2ModelData, scheduleID, overallDataID, observerdRound, round, singleRoundID,
           roundState, lastRoundPlayerRank, playerPoint, openMenuEverPoped, everPopTutorial,
           startTimeStamp, playerDataList, everFinishedScheduleIDList, haveSentFirstJoin,
           haveSentComplete12, continuousFailedRoundNum, historicRankList,
           activityRewardConfigIndex | KeepsDefault)
};

class RaceActivityV2Model : public BaseModel<RaceActivityV2Model, RaceActivityV2ModelData> {
public:
    static constexpr int WinningRanks = 3;
    static constexpr int Lanes = 5;
    static constexpr const char* RewardSource = "RaceActivityV2";

    // ---- The event
    void StartActivity(int scheduleID);
    void EndActivity();
    // Also true when the schedule's row is gone.
    bool CheckActivityEnd() const;
    // -1 while it runs, and when the row is gone.
    std::int64_t SecondsAfterEnd() const;
    int GetEffectiveActivityRewardConfigIndex() const;
    const ContestScheduleData* Schedule() const;
    const RaceActivityV2OverallData* OverallRow() const;

    // ---- A round
    // Null before the first round of a race.
    const RaceActivityV2SingleRoundData* RoundRow() const;
    bool StartRound();  // false without a row for it
    bool RecentRoundIsOn() const { return Data.startTimeStamp > 0; }
    // Decided by points: the player is at the goal, or all rewarded ranks are taken.
    bool RecentRoundIsFinished() const;
    int GetPlayerRank() const;
    void SetPlayerPoint(int points);
    void CalculateRealPoint();  // moves the rivals on
    void CheckRoundState();
    // Whether the screen shows older points.
    bool RacersHaveMoved() const;
    void RecordObservedPoint();
    // Returns to NotStarted, and returns what the player's rank has won.
    std::vector<MergeItemData> FinishThisRound();

    void SetObservedRound() { Change(Data.observerdRound, Data.round); }
    void SetOpenMenuEverPoped() { Change(Data.openMenuEverPoped, true); }
    void SetEverPopTutorial(bool shown) { Change(Data.everPopTutorial, shown); }

protected:
    void Repair(RaceActivityV2ModelData& record) const override;

private:
    // The row of the round that is on. A round whose row has left the table ends unpaid.
    const RaceActivityV2SingleRoundData* RunningRound();
    std::vector<Racer> PreparePlayerData(const RaceActivityV2SingleRoundData& row) const;
    // The rivals have not arrived yet after all: the clock was ahead, and is right again.
    void ResumeRoundLostTooEarly(const RaceActivityV2SingleRoundData& row);
    void UpdatePlayerDataRanks(int total);
    void CloseRound();
    void ResetProgress();
};
