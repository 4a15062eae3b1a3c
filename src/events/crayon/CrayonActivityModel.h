// The player's crayon picture: tokens fill ten stages, and the tenth pays the event's one reward.
// Score only piles up; stages are completed one at a time while the menu draws them, or all at once
// when the event ends with enough score for the whole picture.
#pragma once

#include <cstdint>

#include "events/crayon/DTCrayonActivity.h"
#include "player/saves/BaseModel.h"

enum class CrayonActivityEventType { None, StatusChange };
struct CrayonActivityEventArgs {
    CrayonActivityEventType Type = CrayonActivityEventType::None;
};

struct CrayonActivityModelData : BaseModelData {
    int scheduleID = 0;   // of the last run; 0: there was none
    int score = 0;        // toward the current stage
    int stage = 0;        // the index of the stage being filled; 10: complete; -1: ended
    int infoGroupID = 0;  // the id of the run's info row
    int totalScore = 0;
    std::int64_t dynamicScheduleStartDayTimestamp = 0;  // nothing opens this personal window
    bool finalRewardGranted = false;
    int lastObservedScoreInMainMenu = 0;
    int lastObservedStageInMainMenu = 0;  // -1: the menu was not seen in this run
    int activityRewardConfigIndex = -1;   // the reward experiment's set at the start; -1: not kept
    FIELDS(CrayonActivityModelData, scheduleID, score, stage, infoGroupID, totalScore,
           dynamicScheduleStartDayTimestamp, finalRewardGranted, lastObservedScoreInMainMenu,
           lastObservedStageInMainMenu, activityRewardConfigIndex | KeepsDefault)
};

class CrayonActivityModel : public BaseModel<CrayonActivityModel, CrayonActivityModelData> {
public:
    static constexpr int FinalStageIndex = CrayonActivityInfo::StageThresholdCount;

    int GetScore() const { return Data.score; }
    int GetStage() const { return Data.stage; }
    const CrayonActivitySchedule* GetSchedule() const;  // of the last run; null when it is gone
    const CrayonActivityInfo* GetActivityInfo() const;  // null without a row
    int GetCurrentStageThreshold() const;
    int GetEffectiveActivityRewardConfigIndex() const;

    // A run has started and was not ended; its time may be over.
    bool IsHeld() const { return Data.scheduleID >= 1 && Data.stage >= 0; }
    bool ActivityStarted() const;  // and its schedule is the current one
    bool NewScheduleReady() const;
    bool NewStageReached() const;
    bool IsActivityCompleted() const { return Data.stage == FinalStageIndex; }
    bool IsFinalRewardGranted() const { return Data.finalRewardGranted; }
    // Whether the score completes every stage that is left.
    bool WouldReachFinalStage() const;

    void SetDynamicScheduleStartDayTimestamp(std::int64_t start);  // saves at once
    void StartNewSchedule();
    void AddScore(int score);
    // Completes the current stage if it is ready. The tenth credits the reward, and queues it for
    // the reward panel.
    bool TryAdvanceSingleStage();
    // The same for a complete picture whose reward is still owed.
    bool TryQueueUnclaimedFinalRewardForMainMenuPanel();
    // Credits the reward without a showing, if the score has earned it.
    void EndSchedule();
    // Ends a run whose schedule has left the table, or that a wrong date began: see EndSchedule.
    void TryFixStaleScheduleAfterUnifiedScheduleTable();

    // The menu's bar runs from what the player saw last time to the present score.
    void SetLastObservedMainMenuSnapshot();
    int GetMainMenuBarStartForOpenSequence() const;

    void Debug_PrintData() const;

private:
    void Repair(CrayonActivityModelData& data) const override;
    const CrayonActivitySchedule* GetCurrentSchedule() const;
    void CompleteStage();
    // Empty when it was paid before.
    std::vector<MergeItemData> TakeFinalReward();
    void Announce();
    void AnnounceStartOrEnd();
};
