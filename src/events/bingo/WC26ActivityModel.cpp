/*
 * Keeps the player's progress through a bingo schedule: when it starts and ends, which stage is
 * being played and how many tokens are held. Starting or ending first pays what is still due, then
 * wipes the record, then saves and fires the status events. Each stage records its stage set and
 * pack price tier once, in two lists that run in step with the stage index, and later lookups of
 * the stage row and grid size rest on that entry. Moving on to another stage needs the completion
 * gate cleared, and deals a fresh card.
 */
#include "events/bingo/WC26ActivityModel.h"

#include "engine/base/Numbers.h"
#include "events/kit/board/BoardReport.h"
#include "events/kit/draws/TableRows.h"
#include "events/teamrank/WC26RankModel.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/WrongClock.h"
#include "player/saves/EndedSeason.h"
#include "tables/GameConfig.h"

namespace {
bool IsUnlocked() {
    return GameManager::PlayerData->GetAnimLevel() >= GameConfig::UnlockWC26ActivityLevel;
}

const WC26ActivitySchedule* CurrentSchedule() {
    return WC26ActivityModel::ActivityDataTable().GetCurrentActivitySchedule();
}

// Leaves the numbers from 0 to below `limit`, each once.
void KeepDistinctBelow(std::vector<int>& numbers, int limit) {
    // Keeps the order of first appearance: {3, 3, 30, 1} with a limit of 25 becomes {3, 1}.
    std::vector<int> kept;
    for (const int number : numbers)
        if (number >= 0 && number < limit) AddOnce(kept, number);
    numbers = std::move(kept);
}
}  // namespace

void WC26ActivityModel::Repair(WC26ActivityModelData& record) const {
    using FlipBingoGridSize::Max;
    // The bounds are those of the largest grid, 5 by 5, so 25 cells and 12 lines. The size of the
    // current card is not looked up during a repair.
    KeepDistinctBelow(record.revealedCellIndices, Max * Max);
    KeepDistinctBelow(record.claimedLineIds, FlipBingoLineIds::GetLineCount(Max));
    KeepDistinctBelow(record.claimedPackLineIds, FlipBingoLineIds::GetLineCount(Max));
    // The stage may equal the number of entries, because the entry of the stage just reached may
    // still be missing and is appended later. With two entries on record a stage of 5 becomes 2.
    record.stage = std::clamp(record.stage, -1, static_cast<int>(record.stageInfoIDs.size()));
    // Tiers that run ahead of the stage sets would stop ResolveAndRecordStageInfoID with its
    // desync error, so the surplus is cut.
    if (record.stagePackPriceTiers.size() > record.stageInfoIDs.size())
        record.stagePackPriceTiers.resize(record.stageInfoIDs.size());
    record.tokenCount = std::max(record.tokenCount, 0);
    // From the start, since the table may name another order now; turned cells are passed over.
    record.flipSequenceStep = 0;
}

// ---- The schedule

const DTWC26& WC26ActivityModel::ActivityDataTable() {
    return TableOrEmpty<DTWC26>();
}

const WC26ActivitySchedule* WC26ActivityModel::Schedule() const {
    return ActivityDataTable().GetWC26ActivitySchedule(Data.scheduleID);
}

// A schedule whose first stage could not be recorded does not count as started, which lets
// EnsureScheduleStartedIfNeeded try again.
bool WC26ActivityModel::ActivityStarted() const {
    if (Data.stage < 0 || Data.stageInfoIDs.empty()) return false;
    const WC26ActivitySchedule* current = CurrentSchedule();
    return current && current->scheduleID == Data.scheduleID;
}

bool WC26ActivityModel::NewScheduleReady() const {
    const WC26ActivitySchedule *current = CurrentSchedule(), *own = Schedule();
    if (!IsUnlocked() || !current) return false;
    // The ids are compared by order, so a current schedule with a lower id than the recorded one
    // is not new on that ground. The clock check on the recorded schedule is a separate way in.
    return Data.scheduleID < current->scheduleID ||
           (own && WrongClock::HasOpened(own->StartDayTimeStamp()));
}

bool WC26ActivityModel::IsActivityScheduleCountdownActive() const {
    return Schedule() && Schedule()->EndDayTimeStamp() > TimeUtil::GetRecentTimeStampInSeconds();
}

// Not the opposite of the countdown check: both are false without a schedule and in the very
// second of the end. With an end of 1000, the countdown runs at 999 and the schedule is expired at
// 1001.
bool WC26ActivityModel::IsScheduleExpired() const {
    return Schedule() && Schedule()->EndDayTimeStamp() < TimeUtil::GetRecentTimeStampInSeconds();
}

void WC26ActivityModel::EnsureScheduleStartedIfNeeded() {
    const WC26ActivitySchedule* current = CurrentSchedule();
    if (!current || ActivityStarted()) return;
    // ActivityStarted has failed although id and stage fit, so the list of stage sets must be
    // empty. The schedule then starts over from its first stage. An ended one has stage -1 and is
    // not caught here.
    const bool lostItsEntry = current->scheduleID == Data.scheduleID && Data.stage >= 0;
    if (lostItsEntry || NewScheduleReady()) StartNewSchedule();
}

// The order matters. ClearProgress needs the old record, the stage entry needs the new id and
// stage, and the card needs that entry to learn its grid size.
void WC26ActivityModel::StartNewSchedule() {
    const WC26ActivitySchedule* current = CurrentSchedule();
    if (!current) return;
    ClearProgress();
    Data.scheduleID = current->scheduleID;
    Data.stage = 0;
    ResolveAndRecordStageInfoID();
    ResetBoardStateForCurrentRound();
    // Written directly, so no TokenCountChange is fired; listeners hear of the new count through
    // the status event below.
    Data.tokenCount = TokenCostPerFlip;
    Data.lastPickedFlipSequenceID = 0;
    Data.flipBingoTutorialShown = false;
    SaveToLocal();
    FireStatusChangeEvents();
    BoardReport::Send("CardFlip_Open");
}

// The schedule id outlives the end, so NewScheduleReady does not take the same schedule for a
// newer one.
void WC26ActivityModel::EndSchedule() {
    if (Data.stage < 0) return;
    ClearProgress();
    Data.stage = -1;
    SaveToLocal();
    FireStatusChangeEvents();
}

SeasonDays WC26ActivityModel::DaysOnRecord() const {
    return SeasonDays::Of(Data.stage >= 0 ? Schedule() : nullptr);
}

void WC26ActivityModel::ResumeSchedule() {
    if (EndedSeason::GiveBack(*this, DaysOnRecord())) FireStatusChangeEvents();
}

// Rewards are claimed while the stage and its card still exist, and EndedSeason gets the record
// after that, with the claimed lines already marked. The season's days must also be read before
// the wipe, as they depend on the stage.
void WC26ActivityModel::ClearProgress() {
    ClaimWhatIsDue();
    EndedSeason::Keep(*this, DaysOnRecord());
    // Everything falls back to its default, tokens and purchases included, except the four fields
    // copied below. The stage becomes 0 here, so callers set the one they want afterwards. A new
    // field that should outlast a schedule must be added to the copies.
    const WC26ActivityModelData before = std::exchange(Data, {});
    Data.scheduleID = before.scheduleID;
    Data.dynamicScheduleStartDayTimestamp = before.dynamicScheduleStartDayTimestamp;
    Data.lastPickedFlipSequenceID = before.lastPickedFlipSequenceID;
    Data.flipBingoTutorialShown = before.flipBingoTutorialShown;
}

// A game that was closed while its last flip was being shown has not paid that flip yet.
void WC26ActivityModel::ClaimWhatIsDue() {
    // Asks for the recorded entry rather than InfoID(), which would write a missing one into a
    // record about to be cleared.
    if (GetStageInfoIDForIndex(Data.stage) < 1) return;
    TryClaimLineRewardsMerged(GetNewlyCompletedUnclaimedLines(), LineSource);
    TryClaimFullClearReward(FullClearSource);
}

void WC26ActivityModel::FireStatusChangeEvents() {
    GameManager::Event->Fire(WC26ActivityEventArgs{WC26ActivityEventType::StatusChange});
    GameManager::Event->Fire(CommonEventType::TaskUnitExtraActivityStateChange);
}

bool WC26ActivityModel::ShouldShowMapTopEntrance() {
    const WC26ActivitySchedule* current = CurrentSchedule();
    if (!IsUnlocked() || !current) return false;
    // Comes before the two tests for a finished bingo, since their flags still describe the old
    // schedule until the new one starts.
    if (NewScheduleReady()) return true;
    if (IsFlipBingoEntranceHiddenAfterAllComplete()) return false;
    if (IsAllStagesComplete() && HasPurchasedCurrentStagePack()) return false;
    return Data.stage >= 0 && Data.scheduleID == current->scheduleID;
}

bool WC26ActivityModel::ShouldShowMergeBarUnit() const {
    return ActivityStarted() && IsActivityScheduleCountdownActive();
}

bool WC26ActivityModel::IsFlipBingoEntranceHiddenAfterAllComplete() const {
    return Data.flipBingoEntranceHiddenAfterAllComplete && !IsActivityScheduleCountdownActive();
}

void WC26ActivityModel::HideFlipBingoEntranceAfterAllComplete() {
    if (IsActivityScheduleCountdownActive() || Data.flipBingoEntranceHiddenAfterAllComplete) return;
    Change(Data.flipBingoEntranceHiddenAfterAllComplete, true);
    FireStatusChangeEvents();
}

bool WC26ActivityModel::ShouldShowFlipBingoAllCompleteEndMenu() {
    return IsAllStagesComplete() && !Data.flipBingoAllCompleteEndMenuShown;
}

bool WC26ActivityModel::ShouldFinishFlipBingoAfterAllCompleteDismiss() {
    return IsFlipBingoEntranceHiddenAfterAllComplete() || !CanPurchaseCurrentStagePack();
}

void WC26ActivityModel::MarkFlipBingoAllCompleteEndMenuShown() {
    Change(Data.flipBingoAllCompleteEndMenuShown, true);
}

// ---- Tokens

std::optional<MergeItemData> WC26ActivityModel::TokensForOrder(int orderID, int score) {
    if (score < 1) return std::nullopt;
    const float ratio = ActivityDataTable().GetMergeTaskScoreRatio(orderID);
    // Halves go to the even number: a ratio of 0.5 pays 2 tokens for a score of 5 (2.5), 4 for a
    // score of 7 (3.5) and none for a score of 1.
    const int count = ToInt(RoundHalfEven(ratio * static_cast<float>(score)));
    if (count < 1) return std::nullopt;
    return Tokens(count);
}

void WC26ActivityModel::SetTokenCount(int count) {
    // A negative count is taken as 0, so setting -10 with 30 tokens held gives a delta of -30.
    const int delta = std::max(count, 0) - Data.tokenCount;
    if (delta == 0) return;
    Change(Data.tokenCount, Data.tokenCount + delta);
    GameManager::Event->Fire(
        WC26ActivityEventArgs{WC26ActivityEventType::TokenCountChange, Data.tokenCount, delta});
}

void WC26ActivityModel::AddTokens(int amount) {
    if (amount < 1 || Data.stage < 0) return;
    // The rank gets the full amount even where the token sum saturates. Spending goes through
    // SetTokenCount and leaves the rank score alone.
    if (Data.scheduleID == RankScheduleID) WC26RankModel::Instance().AddScore(amount);
    SetTokenCount(AddSaturated(Data.tokenCount, amount));
}

// ---- Stages

int WC26ActivityModel::InfoID() {
    if (Data.stage < 0 || Data.scheduleID < 1) return 0;
    ResolveAndRecordStageInfoID();
    return GetStageInfoIDForIndex(Data.stage);
}

int WC26ActivityModel::GetStageInfoIDForIndex(int stageIndex) const {
    const bool isRecorded = stageIndex >= 0 && stageIndex < std::ssize(Data.stageInfoIDs);
    return isRecorded ? Data.stageInfoIDs[stageIndex] : 0;
}

// Appends the entry of the current stage unless it is there. Both lists must then be exactly as
// long as the stage index, so that the new entry lands on it.
void WC26ActivityModel::ResolveAndRecordStageInfoID() {
    const int infoIDs = static_cast<int>(Data.stageInfoIDs.size());
    const int tiers = static_cast<int>(Data.stagePackPriceTiers.size());
    if (infoIDs > Data.stage) return;
    if (infoIDs == Data.stage && tiers > Data.stage)
        return Log::Error("WC26 stage entry desync: stage={0} infoIDs={1} packTiers={2}",
                          Data.stage, infoIDs, tiers);
    // Falls back to the last point where both lists agree. At stage 3 with 3 stage sets and 2
    // tiers, the stage becomes 2, both lists are cut to 2, and the entry for stage 2 is written
    // anew.
    if (const int recorded = std::min(infoIDs, tiers); recorded < Data.stage) {
        Log::Warning("WC26 stage entry heal: stage {0} -> {1}（回退到已记录关卡并补写）",
                     Data.stage, recorded);
        Data.stage = recorded;
        Data.stageInfoIDs.resize(recorded);
        Data.stagePackPriceTiers.resize(recorded);
    }
    const int infoID = ResolveInfoIDForCurrentStage();
    if (infoID < 1)
        return Log::Error("WC26 ResolveInfoID failed: scheduleID={0} stage={1}", Data.scheduleID,
                          Data.stage);
    // Both lists grow together and not before the stage set is known, so a failed lookup adds to
    // neither and the next call can try again.
    Data.stagePackPriceTiers.push_back(GetCurrentStagePackPriceTier());
    Data.stageInfoIDs.push_back(infoID);
}

int WC26ActivityModel::ResolveInfoIDForCurrentStage() const {
    const WC26ActivitySchedule* schedule = Schedule();
    if (!schedule) {
        Log::Error("WC26 ResolveInfoID: missing schedule scheduleID={0}", Data.scheduleID);
        return 0;
    }
    const PlayerActivityTier* row = TableOrEmpty<DTPlayerActivityTier>().GetTier();
    const int tier = row ? row->tier : 0;
    // The row's own stage set number wins over the tier: tier 4 with number 7 uses 7, and with
    // number 0 it uses 4.
    const int tierPart = row && row->wc26ActivityInfoID > 0 ? row->wc26ActivityInfoID : tier;
    if (tierPart > 0) return DTWC26::MakeInfoID(schedule->series, tierPart);
    Log::Error("WC26 ResolveInfoID: tier {0} names no stage set; check DTPlayerActivityTier", tier);
    return 0;
}

const WC26FlipBingoStage* WC26ActivityModel::CurrentStageRow() {
    // InfoID() has to run first, because it may record the entry and even move Data.stage back
    // before the stage is read.
    return InfoID() > 0 ? GetStageRow(Data.stage) : nullptr;
}

const WC26FlipBingoStage* WC26ActivityModel::GetStageRow(int stageIndex) const {
    const int infoID = GetStageInfoIDForIndex(stageIndex);
    return infoID > 0 ? ActivityDataTable().GetWC26FlipBingoStage(infoID, stageIndex) : nullptr;
}

int WC26ActivityModel::GridSize() {
    const WC26FlipBingoStage* row = CurrentStageRow();
    return row ? row->gridSize : 0;
}

int WC26ActivityModel::FlipBingoStageCount() const {
    return Schedule() ? Schedule()->flipBingoStageCount : 0;
}

bool WC26ActivityModel::IsRoundComplete() {
    const std::vector<int> lines = AllLinesOf(CurrentStageRow());
    // Without a row there are no lines, and an empty list would pass ContainsAll, hence the first
    // test. What counts is that rewards were claimed, not that cells were turned.
    return !lines.empty() && Data.fullClearRewardClaimed && ContainsAll(Data.claimedLineIds, lines);
}

bool WC26ActivityModel::HasNextStage() const {
    // Stages count from 0: of 3 stages, index 1 has a next one and index 2 has none.
    return Data.stage >= 0 && Data.stage + 1 < FlipBingoStageCount();
}

// The last stage is reported too, though the result is then false. The pack is settled while
// Data.stage still names the stage being left and its paid pack lines are on record; the reset
// would clear them.
bool WC26ActivityModel::TryAdvanceToNextRound() {
    if (!IsCurrentStageCompletionGateCleared()) return false;
    ReportStageCompleted();
    if (!HasNextStage()) return false;
    SettlePackOfLeftStage();
    ++Data.stage;
    ResolveAndRecordStageInfoID();
    ResetBoardStateForCurrentRound();
    SaveToLocal();
    return true;
}

void WC26ActivityModel::ReportStageCompleted() {
    if (Contains(Data.stageCompletedAnalyticsReported, Data.stage)) return;
    // Marked and saved before the report is sent, so repeated calls for the same stage send
    // nothing more.
    Data.stageCompletedAnalyticsReported.push_back(Data.stage);
    SaveToLocal();
    BoardReport::Send("CardFlip_StageCompleted", {{"StageNum", Data.stage}});
    if (!IsLastStage() || Data.stageAllCompletedAnalyticsReported) return;
    Data.stageAllCompletedAnalyticsReported = true;
    BoardReport::Send("CardFlip_StageAllCompleted");
}
