// The player's week with the hungry chicks: tokens from merges and orders climb ten stages. Score
// only piles up; stages are claimed in the main panel, or when the run is settled after its end.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "events/kit/ladder/StageLadder.h"
#include "events/parrot/DTParrotActivitySchedule.h"
#include "player/saves/BaseModel.h"

struct ParrotActivityModelData : BaseModelData {
    int scheduleID = 0;        // of the last run; 0: there was none
    int score = 0;             // from the start of `stage`
    int stage = 0;             // the first that is not claimed, from 1; 11: closed
    int mergeCountRecord = 0;  // only the developer console counts merges
    int currentInfoID = 0;     // the ladder that the tier gave; 0: not looked up
    // For analytics: since the last stage that was reached, and since the start.
    int currentStageMergeTime = 0, currentScheduleMergeTime = 0;
    int currentStageCompleteOrderNum = 0, currentScheduleCompleteOrderNum = 0;
    int currentHitStage = 0;  // the highest that was reported as reached
    FIELDS(ParrotActivityModelData, scheduleID, score, stage, mergeCountRecord, currentInfoID,
           currentStageMergeTime, currentScheduleMergeTime, currentStageCompleteOrderNum,
           currentScheduleCompleteOrderNum, currentHitStage)
};

class ParrotActivityModel : public BaseModel<ParrotActivityModel, ParrotActivityModelData> {
public:
    static constexpr int LastStage = 10, ClosedStage = 11;

    int GetScore() const { return Data.score; }
    int GetStage() const { return Data.stage; }
    const ParrotActivityScheduleData* GetSchedule() const;  // of the last run; null when it is gone
    const StageLadder& GetLadder() const;                   // stage 1 has the index 0
    // Null when the run is closed, or has lost its rows.
    const LadderStage* GetCurrentStage() const;
    int GetMainPropID() const;
    MergeItemData Tokens(int count) const;
    // An asset's name with the suffix of the last run, and of the running or announced schedule.
    std::string Skinned(const std::string& name) const;
    std::string SkinnedForComingSchedule(const std::string& name) const;

    // A run has started and is not closed; its time may be over.
    bool IsHeld() const { return Data.scheduleID != 0 && Data.stage <= LastStage; }
    bool ParrotActivityAvailable() const;  // and its schedule is the running one
    bool IsNewScheduleRunning() const;
    bool ShowEntrance() const;
    bool RewardAvailable() const;
    // Where claiming would lead; its stage is an index.
    LadderStatus GetRewards() const;
    bool PredictResult() const { return GetRewards().isComplete; }

    // Starts the running schedule if it is new. What an unsettled run has reached is paid first.
    void StartActivity();
    void AddScore(int count);
    void RecordCompletedOrder();
    void SetMergeCountRecord(int count);  // and adds one merge to the total
    // Moves past the stages that are reached, and closes a complete run. The caller credits the answer.
    std::vector<MergeItemData> ClaimRewards();
    // Credits the reached stages without a showing, and closes the run. Returns what was paid.
    std::vector<MergeItemData> PayAndEnd();
    void EndRunOfAWrongClock();
    void EndActivity();

private:
    void Repair(ParrotActivityModelData& data) const override;
    int GetActivityID() const;
    void OnReachStageTarget(int stage);
    void Announce();

    mutable std::optional<int> ladderID;  // of `ladder`
    mutable StageLadder ladder;
};
