// The race as the rest of the game sees it: joins the running schedule, starts and pays rounds,
// moves the rivals on, and says which popup is due. RaceActivityV2Model keeps the state.
#pragma once

#include "events/kit/contest/Contests.h"
#include "events/race/RaceActivityV2Model.h"
#include "framework/core/Singleton.h"

class RaceActivityV2Manager : public Singleton<RaceActivityV2Manager> {
public:
    static constexpr const char* AssetName = "RaceActivityV2PopUp";
    static constexpr float REFRESH_INTERVAL_IN_SECONDS = 10;

    static RaceActivityV2Model& Model() { return RaceActivityV2Model::Instance(); }
    RaceRoundState RoundState() const { return Model().Data.roundState; }
    int Round() const { return Model().Data.round; }
    int ObservedRound() const { return Model().Data.observerdRound; }
    int PlayerPoint() const { return Model().Data.playerPoint; }
    int PlayerRank() const { return Model().GetPlayerRank(); }
    const ContestScheduleData* RecentScheduleData() const { return Model().Schedule(); }
    bool CheckActivityEnd() const { return Model().CheckActivityEnd(); }
    // As they stand at this moment.
    const std::vector<Racer>& PlayerDataList();

    // Both join a schedule that has begun.
    bool ActivityIsNowOpen();
    bool ShowEntrance();
    bool IsOpenOrInRace();
    std::int64_t EndTime() const;  // 0 without a schedule
    ContestPhase Phase() const;

    void Update(float elapseSeconds);
    void RefreshRound();  // moves the rivals on and decides the round

    bool StartRound();
    void AddPlayerPoint(int points);
    // Credits the rank's reward and queues it to be shown; false when there is none.
    bool FinishThisRound();
    // The overall menu has shown the last win. Returns the chest that this has earned, not yet
    // credited; empty after most rounds.
    std::vector<MergeItemData> ObserveRound();
    // What was won and not yet shown is paid first.
    void EndActivity();
    void TryFixStaleScheduleAfterUnifiedScheduleTable();

    bool CheckShouldPopUpWhenTaskFinished() const;
    // Asked on the map. Half an hour after its end a race without a result to show closes without a
    // word.
    bool CheckShouldPopUpFailedRound();

    static constexpr const char* ChestSource = "RaceOverallReward";

private:
    void PrepareRecentActivityInfo();
    bool IsBeforeTheEnd() const;

    Contests::RefreshTimer refreshTimer{REFRESH_INTERVAL_IN_SECONDS};
};
