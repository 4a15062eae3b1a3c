// The jumble sale. Part 1, an hour long: what the orders still lack wears a tag, which the player
// wins by making it. Enough tags complete a round and open stage 2 for a while: a stall that takes
// spare props and gives one that is needed.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "events/recycle/jumble/DTRecycleTaskV2.h"
#include "events/recycle/jumble/RecycleTaskV2Provider.h"
#include "merge/orders/MergeTaskData.h"
#include "player/saves/BaseModel.h"
#include "tables/items/MergeItemData.h"

struct RecycleTaskV2ModelData : BaseModelData {
    int stage1Score = 0;
    int stage1Round = 0;  // rounds that are complete
    // "order#place": targets that can still score, and those that cannot.
    std::vector<std::string> stage1MarkedTargetKeys, stage1ResolvedTargetKeys;
    bool stage2Active = false;
    std::int64_t stage2EndTimestamp = 0;
    bool waitingForTaskRefresh = false;
    std::int64_t nextTaskRefreshTimestamp = 0;
    std::vector<MergeItemData> currentStage2Targets;
    int stage2ActivationCount = 0, stage2TaskSequence = 0;
    int configID = 0;
    bool part1Ended = false;
    std::int64_t part1EndTimestamp = 0;
    int recentScheduleID = 0;
    std::int64_t lastActivityStartTimestamp = 0;
    bool lastStage2TaskCreatedSuccess = false;
    int currentRoundFinishedTaskCount = 0;
    FIELDS(RecycleTaskV2ModelData, stage1Score, stage1Round, stage1MarkedTargetKeys,
           stage1ResolvedTargetKeys, stage2Active, stage2EndTimestamp, waitingForTaskRefresh,
           nextTaskRefreshTimestamp, currentStage2Targets, stage2ActivationCount,
           stage2TaskSequence, configID, part1Ended, part1EndTimestamp, recentScheduleID,
           lastActivityStartTimestamp, lastStage2TaskCreatedSuccess, currentRoundFinishedTaskCount)
};

struct RecycleTaskV2StateChangedEventArgs {
    enum Flag {
        Started = 1,
        Stage1TargetsChanged = 2,
        Stage1ScoreChanged = 4,
        Stage1RoundCompleted = 8,
        Stage2Activated = 16,
        Stage2Extended = 32,
        Stage2TaskCompleted = 64,
        Stage2TaskRefreshed = 128,
        Stage2Expired = 256,
        Part1Ended = 512,
        Stage2TaskReplaced = 1024
    };
    int ChangeType = 0;

    bool HasAny(int flags) const { return (ChangeType & flags) != 0; }
};

class RecycleTaskV2Model : public BaseModel<RecycleTaskV2Model, RecycleTaskV2ModelData> {
public:
    static constexpr int FirstWave = 48;
    static constexpr int ActivityStartIntervalSeconds = 3 * 3600, RetrySeconds = 15;

    bool TryStartIfEligible();
    bool EntranceVisible() const { return Part1Active() || Stage2HasRemainingTime(); }

    // ---- Part 1
    bool Part1Active() const { return Data.configID != 0 && !Data.part1Ended; }
    bool TryEndPart1IfNeeded();
    int Stage1ScoreThreshold() const;
    float RoundShare() const;        // of the round in progress that is done, up to 1
    int GetRewardPart2Time() const;  // of the round in progress
    bool IsStage1TargetMarked(int orderID, int targetIndex) const;
    // Tags what new orders lack, and forgets orders that are gone.
    void SyncStage1Targets();
    bool TryScoreSatisfiedStage1Targets();
    void OnMainTaskClaimed(const MergeTaskData& order);

    // ---- Stage 2
    bool Stage2HasRemainingTime() const;
    bool Stage2TaskAvailable() const {
        return Data.stage2Active && !Data.waitingForTaskRefresh &&
               !Data.currentStage2Targets.empty();
    }
    // A new task comes when the provider says, whether the old one was done or not.
    void TryRefreshStage2Task();
    // The board has changed: a task that could not be made is tried again.
    void ExternalRefreshStage2Task();
    bool TryCompleteCurrentStage2Task();
    void TryExpireStage2();
    void ExpireStage2();
    // Of the round completed last; null without a row.
    const RecycleTaskV2Config* GetCurrentRoundConfig() const {
        return GetRoundConfig(Data.stage1Round);
    }
    std::vector<int> GetStage2TargetIDs() const;
    static float ValueOf(const std::vector<MergeItemData>& targets);
    // What the reward is measured by: the worth of those that could be asked for now.
    static float ScoreOf(const std::vector<MergeItemData>& targets);

    // For the developer console: what the stall would ask for and pay now. The log tells why.
    std::vector<MergeItemData> DEBUG_PrepareRecycleTaskV2QuestTargets() const;
    int DEBUG_PrepareRecycleTaskV2RewardItemID() const;  // or -1
    static bool IsOnMainBoard();                         // tells a dry run when not

protected:
    void Repair(RecycleTaskV2ModelData& data) const override;

private:
    const RecycleTaskV2Config* GetRoundConfig(int round) const;
    void EnsurePart1EndTimestamp();
    bool CanProcessPart1();
    bool AwardStage1Points(const std::vector<std::string>& keys);
    void CompleteStage1Round();
    void ClearStage2State();
    RecycleTaskV2Context CreateContext() const;
    // Gives the change to announce; 0 when no task could be made.
    int GenerateStage2Task();
    void SaveAndRaise(int changeType);
};
