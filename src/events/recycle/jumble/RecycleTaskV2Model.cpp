/*
 * Runs the jumble sale as saved state in Data. TryStartIfEligible opens Part 1; the order methods
 * then move target keys from marked to resolved and score them, and enough points complete a
 * round, which opens or extends stage 2 and asks the provider for a task. Nothing here runs on a
 * timer: a deadline takes effect when a method that checks it is called. Part 1 and stage 2 end
 * separately, so the stall can outlast the tags, and a new sale waits until both are over.
 */
#include "events/recycle/jumble/RecycleTaskV2Model.h"

#include <algorithm>

#include "engine/base/Chance.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "events/kit/ProgressReport.h"
#include "events/kit/draws/TableRows.h"
#include "framework/core/DryRun.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/MergeComponentType.h"
#include "merge/inventory/Production.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/WrongClock.h"
#include "player/saves/RepairBounds.h"
#include "tables/props/DTMergePropData.h"
#include "tables/tiers/DTPlayerActivityTier.h"

namespace {
using enum RecycleTaskV2StateChangedEventArgs::Flag;

std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}

const DTRecycleTaskV2& Table() {
    return TableOrEmpty<DTRecycleTaskV2>();
}

IRecycleTaskV2Provider& Provider() {
    return RecycleTaskV2ProviderRegistry::Provider();
}

// Names a target by its order and its place in the recipe, from 0: the first item of order 12 is
// "12#0". The keys are saved, so after a change of format SyncStage1Targets would drop the old
// ones as gone and sort the targets afresh.
std::string KeyOf(int orderID, std::size_t targetIndex) {
    return Format("{0}#{1}", orderID, targetIndex);
}

// 0 for a length that makes no sense.
std::int64_t Part1Seconds(const RecycleTaskV2Context& context) {
    const std::int64_t seconds = Provider().GetPart1DurationSeconds(context);
    if (seconds > 0) return seconds;
    Log::Error("RecycleTaskV2 provider returned an invalid Part1 duration.");
    return 0;
}

struct OrderTarget {
    std::string key;
    bool isHeld = false;
};

std::vector<OrderTarget> CurrentOrderTargets() {
    const auto holdings = PropsIngrediantManager::Instance().GetAllPropNumForPetalActivity();
    std::vector<OrderTarget> targets;
    for (int id : GameManager::MergeTask->GetCurrentMergeTaskIds()) {
        const MergeTaskData* order = GameManager::MergeTask->GetRow(id);
        // An order id without a row adds no targets.
        for (std::size_t i = 0; order && i < order->RecipeItemDataList().size(); ++i) {
            const MergeItemData& item = order->RecipeItemDataList()[i];
            const int* held = holdings.Find(item.itemID);
            // Each target is measured against the whole holding, not against what other targets
            // leave: with 2 of an item held, two orders that want 2 each both count as held.
            targets.push_back({KeyOf(id, i), held && *held >= item.itemNum});
        }
    }
    return targets;
}
}  // namespace

// Works on the data passed in, not on the member. If no stage 2 target survives,
// Stage2TaskAvailable turns false and the next refresh that is due brings a new task.
void RecycleTaskV2Model::Repair(RecycleTaskV2ModelData& data) const {
    BoundCounts({&data.stage1Score, &data.stage1Round, &data.stage2ActivationCount,
                 &data.stage2TaskSequence, &data.currentRoundFinishedTaskCount});
    BoundMoments({&data.stage2EndTimestamp, &data.nextTaskRefreshTimestamp, &data.part1EndTimestamp,
                  &data.lastActivityStartTimestamp});
    std::erase_if(data.currentStage2Targets, [](const MergeItemData& target) {
        return target.itemNum < 1 || target.itemNum > HighestSavedCount;
    });
}

// Saves before it fires, so listeners react to state that is already stored. Zero saves without an
// event, which is what a failed GenerateStage2Task leads to.
void RecycleTaskV2Model::SaveAndRaise(int changeType) {
    SaveToLocal();
    if (changeType != 0) GameManager::Event->Fire(RecycleTaskV2StateChangedEventArgs{changeType});
}

// Rounds count from 1, while stage1Round counts completed ones: pass stage1Round for the last
// completed round and stage1Round + 1 for the one in progress. Null past the last row is how Part
// 1 learns that no rounds are left.
const RecycleTaskV2Config* RecycleTaskV2Model::GetRoundConfig(int round) const {
    return Table().GetConfig(Data.configID, round);
}

bool RecycleTaskV2Model::TryStartIfEligible() {
    const std::int64_t now = Now();
    // This wipes recentScheduleID and the start time too, so neither the schedule check nor the
    // interval below holds back the next start.
    if (WrongClock::HasOpened(Data.lastActivityStartTimestamp)) {
        Data = {};
        SaveAndRaise(Part1Ended | Stage1TargetsChanged);
    }
    // stage2Active blocks a start even when its time has run out, until ExpireStage2 has cleared
    // it.
    if (GameManager::PlayerData->GetOrderSingleWaveRewardIndex() < FirstWave || Part1Active() ||
        Data.stage2Active)
        return false;
    // Schedule ids have to grow: after schedule 7 has run, 7 and anything lower is refused and 8
    // is accepted.
    const RecycleTaskV2Schedule* schedule = Table().GetStartSchedule(now);
    if (!schedule || schedule->scheduleID <= Data.recentScheduleID || !Provider().CanStart(now))
        return false;
    // Starts lie at least 10800 seconds apart: after one at 100000 the next is possible from
    // 110800. A start time of 0 means there is nothing to wait for.
    if (Data.lastActivityStartTimestamp > 0 &&
        now - Data.lastActivityStartTimestamp < ActivityStartIntervalSeconds)
        return false;
    const int configID = ConfigOfTier(&PlayerActivityTier::RecycleTaskV2ConfigDictionary,
                                      schedule->configIndexInPlayerTier, 0);
    // Without a row for round 1, TryEndPart1IfNeeded would end the sale as soon as it began.
    if (configID < 1 || !Table().GetConfig(configID, 1)) {
        Log::Error("RecycleTaskV2 schedule {0} resolved invalid configID {1}.",
                   schedule->scheduleID, configID);
        return false;
    }
    const std::int64_t duration = Part1Seconds({.NowTimestamp = now, .ConfigID = configID});
    if (duration < 1) return false;
    // Everything that can refuse the start comes before this reset, so a refusal here leaves the
    // earlier sale's data alone. The new ids and times have to be written after it.
    Data = {};
    Data.configID = configID;
    Data.recentScheduleID = schedule->scheduleID;
    Data.lastActivityStartTimestamp = now;
    Data.part1EndTimestamp = now + duration;
    // Needs configID and part1EndTimestamp in place, as it first checks whether Part 1 is still
    // running. It may raise its own targets event before Started goes out.
    SyncStage1Targets();
    SaveAndRaise(Started | Stage1TargetsChanged);
    ReportWithWave("ZivaRecycle2_Open", "SingleWave");
    return true;
}

// ---- Part 1

void RecycleTaskV2Model::EnsurePart1EndTimestamp() {
    // Fills in a missing end time, counted from now. If the provider gives no usable length the
    // end stays 0, and TryEndPart1IfNeeded then ends Part 1 at once.
    if (Data.part1EndTimestamp > 0) return;
    if (const std::int64_t seconds = Part1Seconds(CreateContext()); seconds > 0)
        Change(Data.part1EndTimestamp, Now() + seconds);
}

bool RecycleTaskV2Model::TryEndPart1IfNeeded() {
    if (!Part1Active()) return false;
    EnsurePart1EndTimestamp();
    // Part 1 runs while there is both time and a next round. With three rows it ends after the
    // third round, since round 4 has none. Stage 2 is left as it is.
    if (Now() < Data.part1EndTimestamp && GetRoundConfig(Data.stage1Round + 1)) return false;
    Data.stage1Score = 0;
    Data.part1Ended = true;
    Data.stage1MarkedTargetKeys.clear();
    Data.stage1ResolvedTargetKeys.clear();
    SaveAndRaise(Part1Ended | Stage1ScoreChanged | Stage1TargetsChanged);
    return true;
}

bool RecycleTaskV2Model::CanProcessPart1() {
    TryEndPart1IfNeeded();
    return Part1Active();
}

// At least 1, also without a row, so RoundShare never divides by zero.
int RecycleTaskV2Model::Stage1ScoreThreshold() const {
    const RecycleTaskV2Config* round = GetRoundConfig(Data.stage1Round + 1);
    return std::max(round ? round->require : 1, 1);
}

float RecycleTaskV2Model::RoundShare() const {
    return std::min(
        static_cast<float>(Data.stage1Score) / static_cast<float>(Stage1ScoreThreshold()), 1.0f);
}

int RecycleTaskV2Model::GetRewardPart2Time() const {
    const RecycleTaskV2Config* round = GetRoundConfig(Data.stage1Round + 1);
    return std::max(round ? round->rewardTaskTime : 1, 1);
}

bool RecycleTaskV2Model::IsStage1TargetMarked(int orderID, int targetIndex) const {
    return Part1Active() && Contains(Data.stage1MarkedTargetKeys, KeyOf(orderID, targetIndex));
}

// Brings the two key lists in line with the current orders. A key already in either list stays
// there, so a marked target that is now held keeps its tag until TryScoreSatisfiedStage1Targets or
// a claim scores it.
void RecycleTaskV2Model::SyncStage1Targets() {
    if (!CanProcessPart1()) return;
    auto &marked = Data.stage1MarkedTargetKeys, &resolved = Data.stage1ResolvedTargetKeys;
    const std::vector<OrderTarget> targets = CurrentOrderTargets();
    const auto isGone = [&](const std::string& key) {
        return std::ranges::find(targets, key, &OrderTarget::key) == targets.end();
    };
    std::size_t changes = std::erase_if(marked, isGone) + std::erase_if(resolved, isGone);
    for (const OrderTarget& target : targets) {
        // A target that is already held when first seen goes straight to resolved and earns no
        // point; only one that was lacking can score later.
        if (Contains(marked, target.key) || Contains(resolved, target.key)) continue;
        (target.isHeld ? resolved : marked).push_back(target.key);
        ++changes;
    }
    if (changes > 0) SaveAndRaise(Stage1TargetsChanged);
}

// The sync comes first so that new targets are sorted before scoring: what was held from the start
// is resolved by then and AwardStage1Points passes it over.
bool RecycleTaskV2Model::TryScoreSatisfiedStage1Targets() {
    SyncStage1Targets();
    // The sync may just have ended Part 1.
    if (!Part1Active()) return false;
    std::vector<std::string> held;
    for (const OrderTarget& target : CurrentOrderTargets())
        if (target.isHeld) held.push_back(target.key);
    return AwardStage1Points(held);
}

// A claimed order has all its items, so each target still marked scores now, even if no scan saw
// it held. The keys are then forgotten, and the same order id can be tagged anew if it returns.
void RecycleTaskV2Model::OnMainTaskClaimed(const MergeTaskData& order) {
    if (!CanProcessPart1()) return;
    std::vector<std::string> keys;
    for (std::size_t i = 0; i < order.RecipeItemDataList().size(); ++i)
        keys.push_back(KeyOf(order.ID, i));
    AwardStage1Points(keys);
    if (std::erase_if(Data.stage1ResolvedTargetKeys,
                      [&](const std::string& key) { return Contains(keys, key); }) > 0)
        SaveAndRaise(Stage1TargetsChanged);
}

// Scores each key that is still marked. The keys must not be one of the lists in Data, because
// both change during the loop.
bool RecycleTaskV2Model::AwardStage1Points(const std::vector<std::string>& keys) {
    bool hasScored = false;
    for (const std::string& key : keys) {
        // Removal from the marked list is what lets a key score, so a repeated or resolved key
        // gives nothing. If a round ends Part 1 midway, the list is empty and the remaining keys
        // are skipped.
        if (std::erase(Data.stage1MarkedTargetKeys, key) == 0) continue;
        hasScored = true;
        Data.stage1ResolvedTargetKeys.push_back(key);
        ++Data.stage1Score;
        SaveAndRaise(Stage1ScoreChanged | Stage1TargetsChanged);
        // Completion sets the score back to 0 and later keys count for the next round: with 2 of 3
        // points and three marked keys, the first completes the round and the others leave 2
        // points.
        if (Data.stage1Score >= Stage1ScoreThreshold()) CompleteStage1Round();
    }
    return hasScored;
}

void RecycleTaskV2Model::CompleteStage1Round() {
    // Read before stage1Round goes up, or the time would come from the following round's row.
    const int seconds = GetRewardPart2Time();
    Data.stage1Score = Data.currentRoundFinishedTaskCount = 0;
    ++Data.stage1Round;
    int change = Stage1RoundCompleted | Stage1ScoreChanged | Stage1TargetsChanged;
    // Time left is kept and added to: at 900 with an end of 1000, a reward of 600 gives 1600. At
    // 1100 the old stage is over, and a new one runs until 1700.
    if (Stage2HasRemainingTime()) {
        Data.stage2EndTimestamp += seconds;
        change |= Stage2Extended | GenerateStage2Task();
    } else {
        // An old stage may be out of time but not yet expired. Its targets have to go, or they
        // would pass for a task on offer.
        ClearStage2State();
        Data.stage2Active = true;
        ++Data.stage2ActivationCount;
        Data.stage2TaskSequence = 0;
        Data.stage2EndTimestamp = Now() + seconds;
        GenerateStage2Task();
        change |= Stage2Activated;
    }
    SaveAndRaise(change);
    // Comes after the round's own event, so listeners hear of the last round before they hear that
    // Part 1 has ended.
    TryEndPart1IfNeeded();
    ReportWithWave("ZivaRecycle2_StageCompleted", "SingleWave",
                   {{"StageNum", Data.stage1Round - 1}});
}

// ---- Stage 2

bool RecycleTaskV2Model::Stage2HasRemainingTime() const {
    return Data.stage2Active && Now() < Data.stage2EndTimestamp;
}

std::vector<int> RecycleTaskV2Model::GetStage2TargetIDs() const {
    std::vector<int> ids;
    for (const MergeItemData& target : Data.currentStage2Targets) ids.push_back(target.itemID);
    return ids;
}

RecycleTaskV2Context RecycleTaskV2Model::CreateContext() const {
    return {.NowTimestamp = Now(),
            .ConfigID = Data.configID,
            .Stage1Round = Data.stage1Round,
            .Stage2ActivationCount = Data.stage2ActivationCount,
            .Stage2TaskSequence = Data.stage2TaskSequence,
            .Stage2EndTimestamp = Data.stage2EndTimestamp};
}

// Changes Data without saving; the caller saves and announces. stage1Round has to be up to date
// first, since the standard provider takes its value range from the last completed round.
int RecycleTaskV2Model::GenerateStage2Task() {
    // Has to be read before the fields below change; it decides between replaced and refreshed.
    const bool wasOnOffer = Stage2TaskAvailable();
    RecycleTaskV2TaskDefinition task = Provider().CreateStage2Task(CreateContext());
    Data.lastStage2TaskCreatedSuccess = task.IsValid();
    if (!task.IsValid()) {
        // On failure a task already on offer stays and can still be completed; otherwise the stall
        // waits. Either way the next try is due in 15 seconds.
        Data.waitingForTaskRefresh = !wasOnOffer;
        Data.nextTaskRefreshTimestamp = Now() + RetrySeconds;
        Log::Warning("RecycleTaskV2 failed to create Stage2 task. Retry at {0}.",
                     Data.nextTaskRefreshTimestamp);
        return 0;
    }
    Data.waitingForTaskRefresh = false;
    Data.currentStage2Targets = std::move(task.Targets);
    ++Data.stage2TaskSequence;
    // The sequence has already gone up, so the provider's context counts the new task. A time in
    // the past is raised to now.
    Data.nextTaskRefreshTimestamp =
        std::max(Now(), Provider().GetNextTaskRefreshTimestamp(CreateContext()));
    return wasOnOffer ? Stage2TaskReplaced : Stage2TaskRefreshed;
}

// Completing a task does not bring this forward: one made at 1000 with the standard 180 seconds
// and completed at 1050 is followed by the next at 1180.
void RecycleTaskV2Model::TryRefreshStage2Task() {
    if (Stage2HasRemainingTime() && Now() >= Data.nextTaskRefreshTimestamp)
        SaveAndRaise(GenerateStage2Task());
}

// Makes the retry due at once by setting a time long past; TryRefreshStage2Task does the work on
// its next call. A task on offer is left alone.
void RecycleTaskV2Model::ExternalRefreshStage2Task() {
    if (Data.stage2Active && !Data.lastStage2TaskCreatedSuccess && !Stage2TaskAvailable())
        Change(Data.nextTaskRefreshTimestamp, 1);
}

// Worth by the prop table alone, used for the progress report. A prop without a row adds nothing.
float RecycleTaskV2Model::ValueOf(const std::vector<MergeItemData>& targets) {
    float sum = 0;
    for (const MergeItemData& target : targets)
        if (const MergePropData* prop = Production::FindProp(target.itemID))
            sum += prop->RecycleValue * static_cast<float>(target.itemNum);
    return sum;
}

float RecycleTaskV2Model::ScoreOf(const std::vector<MergeItemData>& targets) {
    float sum = 0;
    for (const MergeItemData& target : targets)
        if (float value = 0;
            PropsIngrediantManager::IsPropValidForRecycleTaskV2(target.itemID, value))
            sum += value * static_cast<float>(target.itemNum);
    return sum;
}

// Asks the provider just as a real refresh does, but leaves Data unchanged.
std::vector<MergeItemData> RecycleTaskV2Model::DEBUG_PrepareRecycleTaskV2QuestTargets() const {
    const DryRun run("RecycleTaskV2", "任务目标生成");
    return Provider().CreateStage2Task(CreateContext()).Targets;
}

// The standard provider checks this too, so off the main board a real task also fails and is
// retried.
bool RecycleTaskV2Model::IsOnMainBoard() {
    const bool isLive = GameManager::Merge->RecentType == MergeComponentType::MainBoard_1;
    if (!isLive) DryRun::Tell("生成失败: 当前不在主棋盘环境");
    return isLive;
}

int RecycleTaskV2Model::DEBUG_PrepareRecycleTaskV2RewardItemID() const {
    const DryRun run("RecycleTaskV2", "奖励物品生成");
    if (!IsOnMainBoard()) return -1;
    if (Data.currentStage2Targets.empty()) {
        DryRun::Tell("生成失败: 当前 Model 没有 Part2 任务目标");
        return -1;
    }
    // The reward aims at 50 to 60 percent of the task's score: a score of 200 and a ratio of 0.55
    // look for a prop worth about 110.
    const float score = ScoreOf(Data.currentStage2Targets), ratio = Chance::Range(0.5f, 0.6f);
    DryRun::Tell(
        "正式参数来源: currentTargets={0}, taskScore={1:F2}, rewardRatio={2:F3}, "
        "targetValue={3:F2}",
        DryRun::TextOf(GetStage2TargetIDs()), score, ratio, score * ratio);
    return PropsIngrediantManager::Instance().PrepareRecycleTaskV2RewardItemID(score * ratio);
}

// Keeps the books only: the caller takes the props and gives the reward.
bool RecycleTaskV2Model::TryCompleteCurrentStage2Task() {
    if (!Stage2TaskAvailable()) return false;
    // The targets leave Data before the event fires, so a listener cannot complete the same task
    // again; the copy serves the report.
    const std::vector<MergeItemData> targets = std::exchange(Data.currentStage2Targets, {});
    Data.waitingForTaskRefresh = true;
    ++Data.currentRoundFinishedTaskCount;
    SaveAndRaise(Stage2TaskCompleted);
    std::string props;
    for (const MergeItemData& target : targets) props += Format("{0},", target.itemID);
    ReportWithWave("ZivaRecycle2_Commit", "SingleWave",
                   {{"TaskProp", props},
                    {"TaskScore", ValueOf(targets)},
                    {"StageNum", Data.stage1Round},
                    {"RoundNum", Data.currentRoundFinishedTaskCount}});
    return true;
}

// Also reached when stage 2 is not active, where ExpireStage2 does nothing.
void RecycleTaskV2Model::TryExpireStage2() {
    if (!Stage2HasRemainingTime()) ExpireStage2();
}

void RecycleTaskV2Model::ExpireStage2() {
    if (!Data.stage2Active) return;
    ClearStage2State();
    SaveAndRaise(Stage2Expired);
}

// Leaves the activation and sequence counts alone; they go into the provider's context.
void RecycleTaskV2Model::ClearStage2State() {
    Data.stage2Active = Data.waitingForTaskRefresh = false;
    Data.stage2EndTimestamp = Data.nextTaskRefreshTimestamp = 0;
    Data.currentStage2Targets.clear();
}
