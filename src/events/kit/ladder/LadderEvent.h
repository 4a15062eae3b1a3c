// The rules of an event whose tokens climb a StageLadder, for its model to derive from. A run is
//
//   running   from StartNewSchedule on, while its schedule is the current one
//   lapsed    when the schedule is over; it keeps the next run from starting until it is
//   ended     by EndSchedule or PayAndEnd
//
// Score only piles up. Stages are passed, and their rewards are due, when a screen has shown them
// (PassReachedStages) or the run is over (PayAndEnd).
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "events/kit/ladder/MapEventSchedule.h"
#include "events/kit/ladder/StageLadder.h"
#include "framework/events/CommonEventType.h"
#include "player/saves/BaseModel.h"

struct LadderEventData : BaseModelData {
    int scheduleID = 0;       // of the last run; 0: there was none
    int score = 0;            // from the start of the current stage
    int stage = 0;            // an index into the ladder; -1: ended
    int infoGroupID = 0;      // the ladder's id
    int lastShowedScore = 0;  // in the event's screen
    int totalScore = 0;
    int mergeScore = 0;                                 // the part of it that merges paid
    std::int64_t dynamicScheduleStartDayTimestamp = 0;  // of the personal window
    int skinID = 0;
    FIELDS(LadderEventData, scheduleID, score, stage, infoGroupID, lastShowedScore, totalScore,
           mergeScore, dynamicScheduleStartDayTimestamp, skinID)
};

class LadderEvent {
public:
    static constexpr int CooldownDayNum = 2;  // between personal windows

    struct Traits {
        CommonEventType statusEvent;  // fired when a run starts, passes stages or ends
        const char* rewardSource;     // of rewards that are paid without a screen
        const char* analyticsName;    // "Jungle" sends "Jungle_StageCompleted"
    };

    virtual ~LadderEvent() = default;

    // The schedule of the last run; null when the table lacks it.
    virtual const MapEventSchedule* GetSchedule() const = 0;
    virtual int GetMainItemID() const = 0;
    // An asset's name with the suffix of the run's skin.
    virtual std::string Skinned(const std::string& name) const = 0;

    const Traits& GetTraits() const { return traits; }
    int GetScore() const { return record.score; }
    int GetStage() const { return record.stage; }
    int GetLastShowedScore() const { return record.lastShowedScore; }
    const StageLadder& GetLadder() const;
    const LadderStage& CurrInfo() const { return GetLadder().At(record.stage); }  // while IsHeld
    std::int64_t GetEndTime() const;  // Unix seconds; 0 without a schedule
    MergeItemData Tokens(int count) const {
        return {MergeItemDataType::Item, GetMainItemID(), count};
    }

    // A run is running or lapsed. A saved stage that its ladder lacks counts as ended, and so does
    // a last stage that was shown full, and thus paid.
    bool IsHeld() const;
    bool ActivityStarted() const;  // a run is running
    bool NewScheduleReady() const;
    bool NewStageReached() const;
    // Where PassReachedStages would lead.
    LadderStatus GetStatusAfterAnim() const;

    // Starts a run of the current schedule, if there is one.
    void StartNewSchedule();
    void AddScore(int score);
    void RecordMergeScoreGot(int score);
    // Moves up as far as the score reaches, and ends a run that is complete. The caller credits the
    // rewards of the answer.
    LadderStatus PassReachedStages();
    // Credits every reached stage without a showing, and ends the run. Returns what was paid.
    std::vector<MergeItemData> PayAndEnd();
    // Pays nothing. Does nothing when the run has ended already.
    void EndSchedule();
    // Pays and ends a run that would never be over: its schedule has left the table, or a wrong date
    // has begun it.
    void TryFixStaleScheduleAfterUnifiedScheduleTable();

protected:
    LadderEvent(SavedModel& model, LadderEventData& record, Traits traits)
        : model(model), record(record), traits(traits) {}

    virtual const MapEventSchedule* GetCurrentSchedule() const = 0;
    virtual StageLadder ReadLadder(int infoID) const = 0;
    // A run starts: sets the record's ladder and skin, and reports the start.
    virtual void OnStart() = 0;
    virtual void OnEnd() {}

private:
    int GetRealStage() const { return GetLadder().Climb(record.stage, record.score).stage; }
    void Announce();
    void AnnounceStartOrEnd();

    SavedModel& model;
    LadderEventData& record;
    const Traits traits;
    mutable std::optional<int> ladderID;  // of `ladder`
    mutable StageLadder ladder;
};
