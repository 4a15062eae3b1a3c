// The merge masters: rounds of a few days for players who have served the whole main line. Their
// orders take its place and pay points, and the rank among scripted rivals pays a reward.
//
// Sources by chapter: MergeMastersModel.cpp (status, rounds, orders), MergeMastersModelRivals.cpp.
#pragma once

#include "events/masters/DTMergeMasters.h"
#include "events/masters/MergeMastersNPC.h"
#include "merge/fronts/MergeMastersFront.h"
#include "player/saves/BaseModel.h"

struct MergeMastersModelData : BaseModelData {
    int recentSchedule = 0;
    std::int64_t endTimestamp = 0;       // of the round
    std::int64_t npcCheckTimestamp = 0;  // when its difficulty is decided
    MergeMastersMode mode = MergeMastersMode::Undecided;
    int score = 0;
    std::vector<MergeMastersNPC> mergeMastersNPCs;
    std::vector<int> completedTasks;  // order ids, of the current group
    int finishedGroupNum = 0;
    std::vector<int> groupIDList;
    std::vector<int> rankList;  // rivals' ids and PlayerID, the best first
    int lastAppearedRank = 0;   // as the ranking last showed it
    bool ended = true;
    int lastUpdatedRank = 0;  // these two are for analytics
    std::int64_t lastRankUpdateTimestamp = 0;
    int currentRoundIndex = 0;
    int dataVersion = 0;  // see MergeMastersNPC
    // When the main line has grown, the player may leave the round early or stay in it.
    bool enableForceEnd = false, showForceEndHint = false, forceContinue = false;
    FIELDS(MergeMastersModelData, recentSchedule, endTimestamp, npcCheckTimestamp, mode, score,
           mergeMastersNPCs, completedTasks, finishedGroupNum, groupIDList, rankList,
           lastAppearedRank, ended, lastUpdatedRank, lastRankUpdateTimestamp, currentRoundIndex,
           dataVersion, enableForceEnd, showForceEndHint, forceContinue)
};

class MergeMastersModel : public BaseModel<MergeMastersModel, MergeMastersModelData>,
                          public MergeMastersFront {
public:
    static constexpr int PlayerID = -1;
    static constexpr int MostOrdersLeft = 7;  // of the main line, for the event to be shown
    static const DTMergeMasters& DataTable();

    // How the last round ended, for the reward panel.
    struct Result {
        int rank = 0;  // the one that was paid
        int score = 0;
        bool wasForced = false;
        std::vector<MergeItemData> rewards;
    };
    Result lastResult;
    bool poped = false;        // the event has introduced itself in this run
    bool ignoreUpdate = true;  // entrance and unit leave the rivals alone

    // ---- Status

    static int MainLineOrdersLeft();
    bool ActivityAvailable() const;  // it may be shown
    bool PlayerAvailable() const;    // the player may join
    bool MergeMastersStarted() const;
    bool RoundShouldEnd() const;
    bool RoundWillSoonEnd() const;
    bool IsPlaying() const { return MergeMastersStarted() && !RoundShouldEnd(); }
    // Of the round while the event runs, else of the current schedule; 0 without one.
    std::int64_t GetShownEndTime() const;
    // A schedule may go on for years; nobody counts those down.
    bool IsShownEndNear() const;

    // ---- Rounds

    void StartActivity();
    // Credits the reward of the player's rank, or of the last one when forced, for the next reward
    // panel, and calls EndRound.
    void SettleRound(bool isForced);
    // Starts the next round, or the event anew on a newer schedule, or ends it.
    void EndRound();
    void EndActivity();
    void TryFixStaleScheduleAfterUnifiedScheduleTable();

    void SetEnableForceEnd(bool on);
    void SetForceContinue(bool on) { Change(Data.forceContinue, on); }
    void OnForceEndButtonClicked();
    bool ShowsForceEndHint() const { return Data.enableForceEnd && Data.showForceEndHint; }

    // ---- Orders

    std::vector<int> GetCurrentGroupTasks() const;  // order ids
    std::vector<int> GetCurrentAvailableTasks() const;
    void AddScore(int num);

    std::vector<SideOrder> MergeMastersOrders() const override;
    std::optional<std::vector<int>> MergeMastersRound() const override;
    bool MergeMastersAreDue() const override { return PlayerAvailable() && ActivityAvailable(); }
    void OnMergeMastersOrderFinished(int orderID) override;
    bool IsMergeMastersOrderCompleted(int orderID) const override;
    bool MergeMastersRoundShouldEnd() const override { return RoundShouldEnd(); }

    // ---- Rivals and ranking

    // Lets the rivals catch up with the clock, and decides the difficulty when that is due.
    void UpdateNPCs();
    std::int64_t GetNextUpdateTime() const;  // when a rival's score changes next
    const MergeMastersNPC* GetNPCByID(int id) const;
    int GetScoreOf(int id) const;  // of a rival or of the player
    void UpdateRankList();
    // Before the player has joined it is filled with placeholders.
    const std::vector<int>& GetRankList();
    int GetPlayerRank();  // in that list, from 1
    void RecordLastAppearedRank() { Change(Data.lastAppearedRank, GetPlayerRank()); }
    std::vector<MergeItemData> GetRewardsOf(int rank) const;

    void ClearCache() override;
    std::string Debug_ToString() const;

private:
    void Repair(MergeMastersModelData& data) const override;
    void StartNewRound(bool randomTasks);
    void ChooseGroups(bool randomTasks);
    RivalsRound Round() const;
    void SpawnNPCs(const MergeMastersScheduleData& schedule);
    void PrepareFakeNPCs();
    bool HasInvalidFakeNPCData() const;
    void DecideMode();
    std::vector<int> CalculateCurrRankList(bool useCheckTimeScore) const;
};
