// The player's cherry blossom: for twenty hours, round after round, five petals lie on targets of
// the current orders (PetalPlacement.h). Making a marked prop collects its petal, and five open a
// box of props.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "events/petal/DTPetalActivity.h"
#include "player/saves/BaseModel.h"
#include "tables/items/MergeItemData.h"

struct PetalActivityModelData : BaseModelData {
    int scheduleID = 0;  // of the last run; 0: there was none
    int configID = 0;
    std::int64_t dynamicScheduleStartDayTimestamp = 0;  // of the personal window
    std::int64_t currActivityEndTimestamp = 0;
    bool manuallyEnded = false;  // the run was closed after its end
    int skinID = 0;
    int finishedRoundNum = 0;
    std::vector<int> unsentRewards;  // props of an opened box that have not reached the board
    std::vector<int> markedTasks;    // the petals that are out
    int score = 0;                   // petals collected in this round
    bool canDeliver = false;         // missing petals are placed when orders next come
    FIELDS(PetalActivityModelData, scheduleID, configID, dynamicScheduleStartDayTimestamp,
           currActivityEndTimestamp, manuallyEnded, skinID, finishedRoundNum,
           unsentRewards | NullWhenEmpty, markedTasks, score, canDeliver)
};

class PetalActivityModel : public BaseModel<PetalActivityModel, PetalActivityModelData> {
public:
    static constexpr int MaxScore = 5;
    static constexpr int CooldownDayNum = 3;  // between personal windows
    static constexpr std::int64_t DurationSeconds = 20 * 3600;

    int GetScore() const { return Data.score; }
    bool IsRoundFull() const { return Data.score == MaxScore; }
    int GetFinishedRoundNum() const { return Data.finishedRoundNum; }
    const std::vector<int>& GetMarkedTasks() const { return Data.markedTasks; }
    bool IsMarked(int orderId, int targetIndex) const;
    std::int64_t GetEndTime() const { return Data.currActivityEndTimestamp; }
    const PetalActivityCongfig* GetCurrentCongfig() const;  // null without a row
    MergeItemData GetPetalItem() const;                     // only ever shown
    // An asset's name with the suffix of this run's skin, and of the next run's.
    std::string Skinned(const std::string& name) const;
    std::string SkinnedForNextRun(const std::string& name) const;

    bool ActivityActive() const;
    // A run has started and was not closed; its time may be over.
    bool IsHeld() const { return Data.scheduleID != 0 && !Data.manuallyEnded; }
    bool NewScheduleReady() const;
    void StartNewSchedule();
    bool IsFromAWrongClock() const;
    void EndSchedule();

    // A wave of orders is done: the orders that follow get the petals that found no place so far.
    void SetCanDeliver(bool canDeliver);
    void TryDeliverScoreToTasks();
    // Collects the petals whose targets the player now has.
    void CheckAndClaimActivityTasks();
    // Collects, in silence, the petals of an order that is served.
    void TryReclaimTask(int orderId);

    // Draws the box of a full round and starts the next round. The props count as unsent until
    // RecordRewardSent is told of them.
    std::vector<int> OpenBox();
    void RecordRewardSent(int propId);
    // Hands them to the props that wait beside the board.
    void SendUnsentRewards();
    // The same for a box that is full and was not opened.
    void SendFullBox();

private:
    void Repair(PetalActivityModelData& data) const override;
    void StartNewRound();
    void DeliverScoreToTasks();
    void Collect(int mark);
};
