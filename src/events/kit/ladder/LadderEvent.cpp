/*
 * Keeps the saved record of a run and moves it from start through its stages to its end. Added
 * score changes only the score; the stage stays behind until PassReachedStages or PayAndEnd
 * catches up, so screens can still show the climb. Changes to the record are saved before the
 * status event fires, so listeners read the new state. A stage of -1 marks the end and keeps a run
 * from being paid again.
 */
#include "events/kit/ladder/LadderEvent.h"

#include "engine/base/Numbers.h"
#include "events/kit/ProgressReport.h"
#include "events/kit/ladder/MapEventRules.h"
#include "framework/events/EventComponent.h"
#include "player/WrongClock.h"
#include "rewards/CreditQuietly.h"

const StageLadder& LadderEvent::GetLadder() const {
    // The ladder is read again whenever the record's id changes, as it may when a run starts.
    // ladderID is empty at first, so even id 0 is read once.
    if (ladderID != record.infoGroupID) {
        ladder = ReadLadder(record.infoGroupID);
        ladderID = record.infoGroupID;
    }
    return ladder;
}

std::int64_t LadderEvent::GetEndTime() const {
    const MapEventSchedule* schedule = GetSchedule();
    return schedule ? schedule->EndDayTimeStamp() : 0;
}

bool LadderEvent::IsHeld() const {
    if (record.scheduleID < 1 || !GetLadder().Has(record.stage)) return false;
    const bool isLastStage = record.stage == GetLadder().Length() - 1;
    // The shown score counts here, not the real one. On a last stage with target 50, a score of 50
    // of which 40 were shown is still held, so its reward can still be paid.
    return !isLastStage || record.lastShowedScore < CurrInfo().target;
}

bool LadderEvent::ActivityStarted() const {
    const MapEventSchedule* current = IsHeld() ? GetCurrentSchedule() : nullptr;
    return current && current->scheduleID == record.scheduleID;
}

bool LadderEvent::NewScheduleReady() const {
    // A lapsed run is still held, and must be settled before the next one may start.
    if (IsHeld()) return false;
    return MapEventRules::IsNextRunDue({record.scheduleID, GetSchedule(), GetCurrentSchedule()},
                                       CooldownDayNum);
}

bool LadderEvent::NewStageReached() const {
    return IsHeld() && record.score >= CurrInfo().target;
}

LadderStatus LadderEvent::GetStatusAfterAnim() const {
    return GetLadder().ClimbToLastStage(record.stage, record.score);
}

void LadderEvent::StartNewSchedule() {
    if (MapEventRules::GetsPersonalWindows()) {
        // Stored before GetCurrentSchedule is asked, so that the answer can take the new window
        // into account.
        record.dynamicScheduleStartDayTimestamp = MapEventRules::PersonalWindowStart();
        model.SaveToLocal();
    }
    const MapEventSchedule* schedule = GetCurrentSchedule();
    if (!schedule) return;
    record.scheduleID = schedule->scheduleID;
    record.stage = 0;
    record.score = record.lastShowedScore = record.totalScore = record.mergeScore = 0;
    // Comes before the announcement, which saves the record, so the ladder and skin set here are
    // saved with it.
    OnStart();
    AnnounceStartOrEnd();
}

void LadderEvent::AddScore(int score) {
    if (!IsHeld() || score <= 0) return;
    // This is the stage that the score reaches, not record.stage, which does not move here.
    // Comparing it before and after reports a stage when it is reached, not when it is shown.
    const int before = GetRealStage();
    record.score = AddSaturated(record.score, score);
    record.totalScore = AddSaturated(record.totalScore, score);
    model.SaveToLocal();

    const int reached = GetRealStage();
    // Score that crosses several stages at once sends one report, with the highest stage reached.
    if (reached == before) return;
    const std::string name = traits.analyticsName;
    ReportWithWave(name + "_StageCompleted", "SingleWave", {{"StageID", reached}});
    // Reports count the arrival on the last stage as well as its end.
    if (reached >= GetLadder().Length() - 1) ReportWithWave(name + "_AllCompleted", "SingleWave");
}

void LadderEvent::RecordMergeScoreGot(int score) {
    record.mergeScore = AddSaturated(record.mergeScore, score);
    model.SaveToLocal();
}

LadderStatus LadderEvent::PassReachedStages() {
    // Computed before the record changes, since it starts from the stage and score that are
    // overwritten next.
    const LadderStatus status = GetStatusAfterAnim();
    record.stage = status.stage;
    record.score = record.lastShowedScore = status.score;
    // Ending here, and not in the screen that follows, keeps the last stage from paying twice.
    if (status.isComplete) {
        EndSchedule();
    } else {
        Announce();
    }
    return status;
}

std::vector<MergeItemData> LadderEvent::PayAndEnd() {
    if (!IsHeld()) return {};
    const LadderStatus status = GetLadder().Climb(record.stage, record.score);
    CreditQuietly(status.rewards, traits.rewardSource);
    // The reached stage is not stored, because EndSchedule replaces it with -1 and saves the
    // record.
    record.score = record.lastShowedScore = status.score;
    EndSchedule();
    return status.rewards;
}

void LadderEvent::EndSchedule() {
    if (record.stage < 0) return;
    // Set before anything is announced, so listeners find the run ended, and a nested call returns
    // at the check above.
    record.stage = -1;
    AnnounceStartOrEnd();
    OnEnd();
}

void LadderEvent::TryFixStaleScheduleAfterUnifiedScheduleTable() {
    const MapEventSchedule* own = GetSchedule();
    const bool wasWrongClock = own && WrongClock::HasOpened(own->StartDayTimeStamp());
    // PayAndEnd does nothing unless a run is held, so repeating this repair pays nothing twice.
    if (!own || wasWrongClock) PayAndEnd();
    if (!wasWrongClock) return;
    record.scheduleID = 0;  // for the run of the right date to begin
    model.SaveToLocal();
}

void LadderEvent::Announce() {
    model.SaveToLocal();
    GameManager::Event->Fire(traits.statusEvent);
}

// The order cards ask again which tokens they pay.
void LadderEvent::AnnounceStartOrEnd() {
    Announce();
    GameManager::Event->Fire(CommonEventType::TaskUnitExtraActivityStateChange);
}
