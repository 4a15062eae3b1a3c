/*
 * Keeps the state of one crayon run and the rules for moving it on. StartNewSchedule resets the
 * data, AddScore piles up tokens, and stages are completed by TryAdvanceSingleStage or, at the
 * end, by EndSchedule. TakeFinalReward is the one gate to the reward, whichever path asks. Changes
 * that others must see go through Announce, which saves before it fires the event, so listeners
 * read saved data.
 */
#include "events/crayon/CrayonActivityModel.h"

#include "engine/base/Numbers.h"
#include "engine/data/RecordText.h"
#include "events/kit/ProgressReport.h"
#include "events/kit/ladder/MapEventRules.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "player/WrongClock.h"
#include "player/saves/RepairBounds.h"
#include "rewards/CreditQuietly.h"
#include "rewards/RewardManager.h"
#include "services/experiments/ABTestManager.h"
#include "tables/DataTableComponent.h"

namespace {
constexpr const char* RewardSource = "CrayonActivity";

const DTCrayonActivity& Table() {
    return *TableOf<DTCrayonActivity>();
}
}  // namespace

void CrayonActivityModel::Repair(CrayonActivityModelData& data) const {
    // A stage above 10 fits no picture; as -1 the run counts as ended and a later schedule can
    // begin.
    if (data.stage > FinalStageIndex) data.stage = -1;
    ClampAtZero({&data.score, &data.lastObservedScoreInMainMenu});
}

const CrayonActivitySchedule* CrayonActivityModel::GetSchedule() const {
    return Table().GetCrayonActivitySchedule(Data.scheduleID,
                                             Data.dynamicScheduleStartDayTimestamp);
}

const CrayonActivitySchedule* CrayonActivityModel::GetCurrentSchedule() const {
    return Table().GetCurrentActivitySchedule(Data.dynamicScheduleStartDayTimestamp);
}

const CrayonActivityInfo* CrayonActivityModel::GetActivityInfo() const {
    return Table().GetCrayonActivityInfo(Data.infoGroupID);
}

int CrayonActivityModel::GetCurrentStageThreshold() const {
    const CrayonActivityInfo* info = GetActivityInfo();
    return info ? info->GetStageThreshold(Data.stage) : CrayonActivityInfo::Unreachable;
}

int CrayonActivityModel::GetEffectiveActivityRewardConfigIndex() const {
    return MapEventRules::EffectiveRewardSet(Data.activityRewardConfigIndex, IsHeld());
}

bool CrayonActivityModel::ActivityStarted() const {
    const CrayonActivitySchedule* current = IsHeld() ? GetCurrentSchedule() : nullptr;
    return current && current->scheduleID == Data.scheduleID;
}

bool CrayonActivityModel::NewScheduleReady() const {
    if (!MapEventRules::IsUnlocked() || IsHeld()) return false;
    const CrayonActivitySchedule* current = GetCurrentSchedule();
    // Strictly greater, so a run that has ended cannot start again within its own days. Schedule
    // ids must therefore grow from run to run.
    return current && current->scheduleID > Data.scheduleID;
}

bool CrayonActivityModel::NewStageReached() const {
    const int threshold = GetCurrentStageThreshold();
    // Tested apart from the score, so that no score, however high, completes a stage without a
    // threshold.
    return threshold != CrayonActivityInfo::Unreachable && Data.score >= threshold;
}

bool CrayonActivityModel::WouldReachFinalStage() const {
    const CrayonActivityInfo* info = GetActivityInfo();
    if (!info || !IsHeld()) return false;
    // Wide enough for the sum of ten int thresholds. At stage 8 with 30 and 40 to go, a score of
    // 75 suffices. At stage 10 nothing is added, so an owed reward still passes.
    std::int64_t needed = 0;
    for (int stage = Data.stage; stage < FinalStageIndex; ++stage)
        needed += info->GetStageThreshold(stage);
    return Data.score >= needed;
}

void CrayonActivityModel::SetDynamicScheduleStartDayTimestamp(std::int64_t start) {
    Data.dynamicScheduleStartDayTimestamp = start;
    SaveToLocal(true);
}

void CrayonActivityModel::StartNewSchedule() {
    const CrayonActivitySchedule* schedule = GetCurrentSchedule();
    if (!schedule) return;
    Data.scheduleID = schedule->scheduleID;
    Data.score = Data.totalScore = Data.stage = Data.lastObservedScoreInMainMenu = 0;
    // No stage equals -1, so the first opening runs the bar from 0.
    Data.lastObservedStageInMainMenu = -1;
    Data.finalRewardGranted = false;
    // Must be set before the next statement, which picks the info row by it.
    Data.activityRewardConfigIndex = ABTestManager::GetActivityRewardConfigDictionaryIndex();
    Data.infoGroupID = Table().GetInfoID(MapEventRules::ChooseGroup(schedule->infoGroupID),
                                         Data.activityRewardConfigIndex);
    AnnounceStartOrEnd();
    ReportWithLevel("Crayon_Open", "SingleWave");
}

void CrayonActivityModel::AddScore(int score) {
    if (!IsHeld() || score <= 0) return;
    Data.totalScore = AddSaturated(Data.totalScore, score);
    // Once the picture is complete only the total grows; the score stays at what was left over.
    if (!IsActivityCompleted()) Data.score = AddSaturated(Data.score, score);
    Announce();
}

// Call it only when NewStageReached holds, or the score goes negative. The threshold is read
// through the stage, so it is subtracted first: 50 against 40 carries 10 over.
void CrayonActivityModel::CompleteStage() {
    Data.score -= GetCurrentStageThreshold();
    ++Data.stage;
    ReportWithLevel("Crayon_StageCompleted", "SingleWave", {{"StageNum", Data.stage}});
    if (IsActivityCompleted()) ReportWithLevel("Crayon_AllCompleted", "SingleWave");
}

std::vector<MergeItemData> CrayonActivityModel::TakeFinalReward() {
    const CrayonActivityInfo* info = GetActivityInfo();
    // The exchange stands last on purpose: the reward is marked as granted only if the row exists
    // and the picture is complete.
    if (!info || !IsActivityCompleted() || std::exchange(Data.finalRewardGranted, true)) return {};
    return info->Rewards();
}

bool CrayonActivityModel::TryAdvanceSingleStage() {
    if (!NewStageReached()) return false;
    CompleteStage();
    // The list is empty for every stage but the tenth.
    RewardManager::Instance().AddNeedGetReward(TakeFinalReward(), RewardSource);
    Announce();
    return true;
}

bool CrayonActivityModel::TryQueueUnclaimedFinalRewardForMainMenuPanel() {
    const std::vector<MergeItemData> rewards = TakeFinalReward();
    RewardManager::Instance().AddNeedGetReward(rewards, RewardSource);
    Announce();
    return !rewards.empty();
}

void CrayonActivityModel::EndSchedule() {
    // All or nothing: ready stages are completed here only if the score covers the whole rest.
    // Otherwise they lapse with the run.
    if (WouldReachFinalStage()) {
        while (NewStageReached()) CompleteStage();
        CreditQuietly(TakeFinalReward(), RewardSource);
    }
    // The schedule id is kept, which stops the same run from being offered again.
    Data.stage = Data.lastObservedStageInMainMenu = -1;
    Data.lastObservedScoreInMainMenu = 0;
    AnnounceStartOrEnd();
}

void CrayonActivityModel::TryFixStaleScheduleAfterUnifiedScheduleTable() {
    const CrayonActivitySchedule* own = GetSchedule();
    const bool wasWrongClock = own && WrongClock::HasOpened(own->StartDayTimeStamp());
    if (IsHeld() && (!own || wasWrongClock)) EndSchedule();
    // An id from a later date would block every schedule with a lower one.
    if (wasWrongClock) Change(Data.scheduleID, 0);  // for the run of the right date to begin
}

void CrayonActivityModel::SetLastObservedMainMenuSnapshot() {
    Change(Data.lastObservedScoreInMainMenu, Data.score);
    Change(Data.lastObservedStageInMainMenu, Data.stage);
}

// Never starts above the present score. With a threshold of 40 and a score of 55, a bar last seen
// at 25 starts there, and one not seen in this stage starts at 39, just short of full.
int CrayonActivityModel::GetMainMenuBarStartForOpenSequence() const {
    if (!IsHeld()) return 0;
    const bool sawThisStage = Data.lastObservedStageInMainMenu == Data.stage;
    if (!NewStageReached())
        return sawThisStage ? std::min(Data.lastObservedScoreInMainMenu, Data.score) : 0;
    const int almostFull = GetCurrentStageThreshold() - 1;
    return sawThisStage ? std::min(Data.lastObservedScoreInMainMenu, almostFull) : almostFull;
}

void CrayonActivityModel::Announce() {
    SaveToLocal();
    GameManager::Event->Fire(CrayonActivityEventArgs{CrayonActivityEventType::StatusChange});
}

// The order cards ask again which tokens they pay.
void CrayonActivityModel::AnnounceStartOrEnd() {
    Announce();
    GameManager::Event->Fire(CommonEventType::TaskUnitExtraActivityStateChange);
}

void CrayonActivityModel::Debug_PrintData() const {
    Log::Write(GameFrameworkLogLevel::Info, RecordText::Write(Data));
}
