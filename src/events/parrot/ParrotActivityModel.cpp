/*
 * Keeps the saved state of one run and works out the rest from it and the tables. A run begins in
 * StartActivity, gains score in AddScore, and is closed by PayAndEnd, or by ClaimRewards once it
 * is complete. AddScore leaves the stage alone; claiming moves it. A schedule counts as new only
 * if its id is larger than the saved one. Stages are numbered from 1 in the save and from 0 in the
 * ladder, hence the - 1 and + 1.
 */
#include "events/parrot/ParrotActivityModel.h"

#include "engine/base/Numbers.h"
#include "events/kit/ladder/MapEventRules.h"
#include "events/parrot/DTParrotActivityInfo.h"
#include "framework/events/EventComponent.h"
#include "player/WrongClock.h"
#include "rewards/CreditQuietly.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergeLevelGoodsCollect.h"
#include "tables/tiers/DTPlayerActivityTier.h"

namespace {
const DTParrotActivitySchedule& Schedules() {
    return TableOrEmpty<DTParrotActivitySchedule>();
}

int LadderFromTier(const ParrotActivityScheduleData& schedule) {
    return MapEventRules::FromTier(&PlayerActivityTier::ParrotActivityInfoDictionary,
                                   schedule.infoIndexInPlayerTier);
}

std::string WithSuffix(const std::string& name, const ParrotActivityScheduleData* schedule) {
    return schedule ? name + schedule->suffix : name;
}
}  // namespace

void ParrotActivityModel::Repair(ParrotActivityModelData& data) const {
    // A stage outside 1 to 11 closes the run: 0 would pass IsHeld and ask the ladder for the index
    // -1. Without a run, stage 0 is normal and stays.
    if (data.scheduleID != 0 && (data.stage < 1 || data.stage > ClosedStage))
        data.stage = ClosedStage;
    data.score = std::max(data.score, 0);
}

const ParrotActivityScheduleData* ParrotActivityModel::GetSchedule() const {
    return Schedules().GetScheduleData(Data.scheduleID);
}

int ParrotActivityModel::GetActivityID() const {
    const ParrotActivityScheduleData* schedule = GetSchedule();
    if (schedule && schedule->activityID >= 1) return schedule->activityID;
    // The ladder noted at the start comes before the tier, so a player whose tier changes during
    // the run keeps the same targets. It also serves when the schedule's row is gone.
    if (Data.currentInfoID != 0) return Data.currentInfoID;
    return schedule && schedule->infoIndexInPlayerTier > 0 ? LadderFromTier(*schedule) : 1;
}

const StageLadder& ParrotActivityModel::GetLadder() const {
    const auto* table = TableOf<DTParrotActivityInfo>();
    // Fetched again only when the id changes. Without the table the id is not noted, so a later
    // call tries again. Stages handed out by GetCurrentStage belong to this ladder, so do not hold
    // them across a change of id.
    if (const int activityID = GetActivityID(); table && ladderID != activityID) {
        ladder = table->GetLadder(activityID);
        ladderID = activityID;
    }
    return ladder;
}

const LadderStage* ParrotActivityModel::GetCurrentStage() const {
    const bool hasStage = IsHeld() && GetLadder().Has(Data.stage - 1);
    return hasStage ? &GetLadder().At(Data.stage - 1) : nullptr;
}

int ParrotActivityModel::GetMainPropID() const {
    return TableOrEmpty<DTParrotActivityInfo>().GetMainPropID(GetActivityID());
}

MergeItemData ParrotActivityModel::Tokens(int count) const {
    const LevelGoodsCollectData* goods =
        TableOf<DTMergeLevelGoodsCollect>()->GetDataRow(GetMainPropID());
    return {MergeItemDataType::Item,
            goods ? goods->itemId : MergeItemData::PARROT_ACTIVITY_TOKEN_ID_MIN, count};
}

std::string ParrotActivityModel::Skinned(const std::string& name) const {
    return WithSuffix(name, GetSchedule());
}

std::string ParrotActivityModel::SkinnedForComingSchedule(const std::string& name) const {
    const ParrotActivityScheduleData* running = Schedules().GetCurrSchedule();
    return WithSuffix(name, running ? running : Schedules().GetCurrPreviewSchedule());
}

bool ParrotActivityModel::ParrotActivityAvailable() const {
    const ParrotActivityScheduleData* running = IsHeld() ? Schedules().GetCurrSchedule() : nullptr;
    return running && running->scheduleID == Data.scheduleID;
}

bool ParrotActivityModel::IsNewScheduleRunning() const {
    const ParrotActivityScheduleData* running = Schedules().GetCurrSchedule();
    return running && running->scheduleID > Data.scheduleID;
}

bool ParrotActivityModel::ShowEntrance() const {
    // An announcement outranks a running schedule and decides alone, even when the answer is no.
    if (const auto* preview = Schedules().GetCurrPreviewSchedule())
        return preview->scheduleID > Data.scheduleID;
    if (IsNewScheduleRunning()) return true;  // whatever became of the last one
    const ParrotActivityScheduleData* running = Schedules().GetCurrSchedule();
    return running && running->scheduleID == Data.scheduleID && Data.stage < ClosedStage;
}

bool ParrotActivityModel::RewardAvailable() const {
    const LadderStage* stage = GetCurrentStage();
    return stage && Schedules().GetCurrSchedule() && Data.score >= stage->target;
}

LadderStatus ParrotActivityModel::GetRewards() const {
    // Without a stage the numbers come back as they are: stage 11 goes out as index 10, and
    // ClaimRewards would store 11 again.
    if (!GetCurrentStage()) return {Data.stage - 1, Data.score};
    return GetLadder().Climb(Data.stage - 1, Data.score);
}

void ParrotActivityModel::StartActivity() {
    if (!IsNewScheduleRunning()) return;
    // The old run is paid before Data is reset, since the payment is worked out from its stage and
    // score.
    if (IsHeld()) PayAndEnd();
    const ParrotActivityScheduleData& schedule = *Schedules().GetCurrSchedule();
    Data = {};
    Data.scheduleID = schedule.scheduleID;
    Data.stage = 1;
    Data.currentInfoID =
        schedule.infoIndexInPlayerTier < 1 ? schedule.activityID : LadderFromTier(schedule);
    Announce();
    GameManager::Event->Fire(CommonEventType::TaskUnitExtraActivityStateChange);
    GameManager::Firebase->RecordMessageByEvent(
        "Parrot_Start",
        {{"SingleWaveNum", MapEventRules::Wave()}, {"ScheduleID", Data.scheduleID}});
}

void ParrotActivityModel::AddScore(int count) {
    Data.score = AddSaturated(Data.score, std::max(count, 0));
    // With stages 1 and 2 full the index is 2, which is the third stage and also the number of the
    // last one filled. currentHitStage keeps later tokens from reporting it again. A score that
    // fills two stages at once is reported once, for the higher.
    const int reached = GetRewards().stage;  // an index is the number of the stage before it
    if (reached > Data.currentHitStage && ParrotActivityAvailable()) OnReachStageTarget(reached);
    Announce();
}

void ParrotActivityModel::OnReachStageTarget(int stage) {
    const Json::Member wave{"SingleWaveNum", MapEventRules::Wave()},
        schedule{"ScheduleID", Data.scheduleID};
    GameManager::Firebase->RecordMessageByEvent(
        "Parrot_Stage", {{"StageNum", stage},
                         wave,
                         {"CompletedOrderNum", Data.currentStageCompleteOrderNum},
                         {"MergeTimes", Data.currentStageMergeTime},
                         schedule});
    // The stage's counters start again only after the report has taken them. The schedule's totals
    // run on and go out with stage 10.
    Data.currentStageCompleteOrderNum = Data.currentStageMergeTime = 0;
    Data.currentHitStage = stage;
    if (stage < LastStage) return;
    GameManager::Firebase->RecordMessageByEvent(
        "Parrot_Completed", {wave,
                             {"CompletedOrderNum", Data.currentScheduleCompleteOrderNum},
                             {"MergeTimes", Data.currentScheduleMergeTime},
                             schedule});
}

void ParrotActivityModel::RecordCompletedOrder() {
    for (int* orders : {&Data.currentStageCompleteOrderNum, &Data.currentScheduleCompleteOrderNum})
        *orders = AddSaturated(*orders, 1);
    SaveToLocal();
}

void ParrotActivityModel::SetMergeCountRecord(int count) {
    for (int* merges : {&Data.currentStageMergeTime, &Data.currentScheduleMergeTime})
        *merges = AddSaturated(*merges, 1);
    Data.mergeCountRecord = count;
    SaveToLocal();
}

std::vector<MergeItemData> ParrotActivityModel::ClaimRewards() {
    const LadderStatus status = GetRewards();
    // The index becomes a number again: 4 is stored as stage 5. For a complete run EndActivity
    // then sets 11.
    Data.stage = status.stage + 1;
    Data.score = status.score;
    if (status.isComplete) {
        EndActivity();
    } else {
        Announce();
    }
    return status.rewards;
}

std::vector<MergeItemData> ParrotActivityModel::PayAndEnd() {
    // The rewards are read before the run closes, because a closed run has no current stage and
    // yields none. For the same reason a second call pays nothing.
    const std::vector<MergeItemData> rewards = GetRewards().rewards;
    EndActivity();
    CreditQuietly(rewards, "ParrotActivityUnclaimed");
    return rewards;
}

void ParrotActivityModel::EndRunOfAWrongClock() {
    if (!WrongClock::HasOpened(GetSchedule())) return;
    // Paid while the id still stands, since IsHeld is false for the id 0. With 0 saved, a running
    // schedule with an id above 0 counts as new again, even if it is below the old one.
    if (IsHeld()) PayAndEnd();
    Change(Data.scheduleID, 0);  // for the run of the right date to begin
}

void ParrotActivityModel::EndActivity() {
    Data.stage = ClosedStage;
    Announce();
    GameManager::Event->Fire(CommonEventType::TaskUnitExtraActivityStateChange);
}

void ParrotActivityModel::Announce() {
    SaveToLocal();
    GameManager::Event->Fire(CommonEventType::ParrotActivityStatusChange);
}
