/*
 * Runs one timed order at a time, from its choice to the props it earns. TryStartTask picks and
 * records an order; it then ends by being served, by running out, or by being dropped without a
 * result. Serving and expiry change the streaks and the share of time left, from which
 * GetTargetScore derives how hard the next order should be. The entry points call TryExpire first,
 * so a late order counts as lost before anything else is decided. After serving, the props stay
 * owed until TakeClaimReward hands them out, and no new order starts before that.
 */
#include "events/timedorder/TimeLimitedMergeTaskModel.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "engine/data/Json.h"
#include "events/kit/ProgressReport.h"
#include "events/kit/draws/TableRows.h"
#include "events/timedorder/TimedOrderRewards.h"
#include "framework/core/DryRun.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "merge/inventory/PropGraph.h"
#include "merge/orders/DTMergeTaskData.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/saves/RepairBounds.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"

namespace {
std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}

std::optional<TimedOrderChoice::Candidate> SelectTask(const TimeLimitedMergeTaskModel& model) {
    const TimeLimitedMergeTaskModelData& data = model.Data;
    DryRun::Tell("last difficulty {0}, share of time left {1}, {2} won and {3} lost in a row",
                 data.lastTaskDifficulty, data.lastTaskRestTimePercentage, data.winStreakCount,
                 data.loseStreakCount);
    // A last appearance below 1 means that no timed order has been recorded yet, which RangeFor is
    // told separately from the score.
    const auto range = TimedOrderChoice::RangeFor(data.lastAppearTimestamp < 1,
                                                  data.lastTaskDifficulty, model.GetTargetScore());
    return TimedOrderChoice::Select(range, data.loseStreakCount);
}
}  // namespace

const TimeLimitedMergeTaskScheduleData* DTTimeLimitedMergeTask::GetCurrentSchedule() const {
    const std::int64_t now = Now();
    for (const auto& row : scheduleDatas) {
        // Both limits are inclusive. Where schedules overlap, the first row in the table wins. The
        // result points into the table's own rows, and is null when none fits.
        if (now <= TimeUtil::ParseConfigTimeStringOfYMDAsEndDay(row.endDay) &&
            TimeUtil::ParseConfigTimeStringOfYMD(row.startDay) <= now)
            return &row;
    }
    return nullptr;
}

void TimeLimitedMergeTaskModel::Repair(TimeLimitedMergeTaskModelData& data) const {
    // The counts feed the target score, the moments the countdown and the cooldown, so bad saved
    // values would distort both.
    BoundCounts({&data.winStreakCount, &data.loseStreakCount});
    BoundMoments({&data.currentStartTimestamp, &data.currentEndTimestamp, &data.lastAppearTimestamp,
                  &data.lastAppearTimestampBeforeCurrent});
}

bool TimeLimitedMergeTaskModel::IsActive() const {
    return HasCurrentTask() && Now() < Data.currentEndTimestamp;
}

float TimeLimitedMergeTaskModel::GetTargetScore() const {
    // Each win in a row adds a fifth and each loss takes a fifth away; time left adds up to 0.35.
    // With difficulty 10, two wins and half the time left it is 10 * (0.175 + 1.4) = 15.75. After
    // one loss it is 10 * (0 + 0.8) = 8.
    const float streaks = (1 + 0.2f * static_cast<float>(Data.winStreakCount)) *
                          (1 - 0.2f * static_cast<float>(Data.loseStreakCount));
    return Data.lastTaskDifficulty * (Data.lastTaskRestTimePercentage * 0.35f + streaks);
}

bool TimeLimitedMergeTaskModel::MayStart() const {
    // Passes the condition through and tells the reason on the way. The chain below stops at the
    // first condition that applies, so at most one reason is told.
    const auto stops = [](bool applies, const char* reason) {
        if (applies) DryRun::Tell("no order starts: {0}", reason);
        return applies;
    };
    const std::int64_t last = Data.lastAppearTimestamp;
    return !stops(HasCurrentTask(), "one runs") &&
           !stops(HasPendingClaimReward(), "the last one's props are still owed") &&
           !stops(Data.hasStartedToday, "one has started today") &&
           !stops(last > 0 && SecondsSince(last) < CooldownSeconds,
                  "the last one was too recent") &&
           !stops(GameManager::PlayerData->GetAnimLevel() < MinAnimLevel, "the level is too low") &&
           !stops(!TableOrEmpty<DTTimeLimitedMergeTask>().GetCurrentSchedule(), "no schedule runs");
}

void TimeLimitedMergeTaskModel::DEBUG_CheckStartConditions() {
    // The object has a name so that it lives to the end of the method and covers TryExpire and
    // MayStart as well.
    const DryRun run("TimeLimitedMergeTask", "启动条件检查");
    TryExpire();
    if (MayStart()) DryRun::Tell("an order may start");
}

void TimeLimitedMergeTaskModel::DEBUG_SelectTask() const {
    const DryRun run("TimeLimitedMergeTask", "任务选择");
    // Goes straight to the choice without asking MayStart, so it also works while an order is
    // running. The result is dropped.
    SelectTask(*this);
}

void TimeLimitedMergeTaskModel::DEBUG_GenerateRewards() const {
    const DryRun run("TimeLimitedMergeTask", "奖励生成");
    TimedOrderRewards::Generate(Data.rewardReference);
}

std::optional<TimedOrderChoice::Candidate> TimeLimitedMergeTaskModel::ChooseTask() {
    // Comes first because an order that has run out would still block MayStart, and because its
    // loss has to be in the streaks before the score is taken.
    TryExpire();
    return MayStart() ? SelectTask(*this) : std::nullopt;
}

bool TimeLimitedMergeTaskModel::TryStartTask() {
    const auto chosen = ChooseTask();
    if (!chosen) return false;
    // Taken before the next lines overwrite lastTaskDifficulty, from which the score is computed.
    Data.o = GetTargetScore();
    Data.c = chosen->completion;
    Data.lastTaskDifficulty = chosen->difficulty;
    Data.currentTaskID = chosen->orderID;
    Data.currentStartTimestamp = Now();
    Data.currentEndTimestamp = Data.currentStartTimestamp + DurationSeconds;
    // Moves the previous appearance into the backup while writing the new one, so that
    // EndForMergeMastersNewRound can restore it.
    Data.lastAppearTimestampBeforeCurrent =
        std::exchange(Data.lastAppearTimestamp, Data.currentStartTimestamp);
    Data.hasStartedToday = true;
    SaveToLocal();
    ReportWithLevel("TimeLimitOrder_Open", "Singlewave");
    return true;
}

bool TimeLimitedMergeTaskModel::TryExpire() {
    // False means nothing ran out: there is no order, or it still has time.
    if (!HasCurrentTask() || IsActive()) return false;
    Data.lastTaskRestTimePercentage = 0;
    Data.winStreakCount = 0;
    ++Data.loseStreakCount;
    // Reported before the clearing, because Report looks up the value by currentTaskID. The
    // streaks in the report already include this loss.
    Report("TimeLimitOrder_Disappear", false);
    ClearCurrentTask();
    return true;
}

void TimeLimitedMergeTaskModel::OnTaskClaimStarted(int orderID) {
    TryExpire();
    if (!IsActiveTask(orderID)) return;
    const float value = TimedOrderChoice::RecycleValueOf(orderID);
    // Read before the losing streak is set to 0 below, or two losses in a row would never count
    // here.
    const bool isPlain =
        Data.loseStreakCount >= 2 || DTMergeTaskData::TaskIsMergeMastersTask(orderID);
    // A plain order passes its value on unchanged. Otherwise the value only raises a factor on the
    // difficulty: value 1000 and difficulty 10 give about 1.53 * 10 = 15.3. The lower bound of 0
    // keeps pow from a negative base, which with this exponent would yield NaN.
    Data.rewardReference = isPlain ? value
                                   : (1 + 0.00003313f * std::pow(std::max(value, 0.0f), 1.4014f)) *
                                         Data.lastTaskDifficulty;
    Data.pendingClaimTaskID = orderID;
    ++Data.winStreakCount;
    Data.loseStreakCount = 0;
    // Half the time left is stored as 0.5. The cap at 1 holds even if the clock was set back after
    // the start.
    Data.lastTaskRestTimePercentage =
        std::min(static_cast<float>(Data.currentEndTimestamp - Now()) / DurationSeconds, 1.0f);
    Report("TimeLimitOrder_Commit", true);
    ClearCurrentTask();
}

std::vector<int> TimeLimitedMergeTaskModel::TakeClaimReward(int orderID) {
    // The first test refuses 0, which is also the mark for nothing owed. A second call for the
    // same order returns nothing.
    if (orderID < 1 || orderID != Data.pendingClaimTaskID) return {};
    std::vector<int> props = TimedOrderRewards::Generate(Data.rewardReference);
    // If no props came out, the debt stays and the claim can be tried again.
    if (!props.empty()) Change(Data.pendingClaimTaskID, 0);
    return props;
}

void TimeLimitedMergeTaskModel::PostProcess() {
    waitingForStartPanel = false;
    // An order that is no longer among the current ones is dropped without a win, a loss or a
    // report. lastAppearTimestamp stays, so the cooldown still runs from its start.
    if (!TryExpire() && IsActive() &&
        !Contains(GameManager::MergeTask->GetCurrentMergeTaskIds(), Data.currentTaskID))
        ClearCurrentTask();
}

void TimeLimitedMergeTaskModel::EndForMergeMastersNewRound() {
    if (!IsActive()) return;
    // Takes back the appearance, so the cooldown is measured from the order before this one. It
    // must precede the clearing, which sets the backup to 0. The streaks and hasStartedToday are
    // left alone.
    Data.lastAppearTimestamp = Data.lastAppearTimestampBeforeCurrent;
    ClearCurrentTask();
}

void TimeLimitedMergeTaskModel::ClearCurrentTask() {
    Data.currentTaskID = 0;
    Data.currentStartTimestamp = Data.currentEndTimestamp = Data.lastAppearTimestampBeforeCurrent =
        0;
    SaveToLocal();
}

bool TimeLimitedMergeTaskModel::ShouldShowBuff(const PropLogic& instrument) {
    if (!IsActive() || !instrument.recentEffectiveRecipe) return false;
    const PropGraph graph = TimedOrderChoice::BuildPropGraphByTasks({Data.currentTaskID});
    // What is being cooked counts as held already.
    const PropGraph::Node* dish = graph.GetNodes().Find(instrument.recentEffectiveRecipe->goodsID);
    // As the dish in progress is part of the supply, equality means it is still needed: with a
    // demand of 2, a supply of 2 shows the buff and a supply of 3 doesn't. A dish the order has no
    // use for isn't in the graph.
    return dish && dish->demand >= dish->supply;
}

void TimeLimitedMergeTaskModel::Report(const char* event, bool withTimeLeft) const {
    Json::Object fields{{"CompletedProgress_Ct", Data.c},
                        {"OrderScore_Ot", Data.o},
                        {"RecycleValue_Vt", TimedOrderChoice::RecycleValueOf(Data.currentTaskID)},
                        {"Hard_Ht", Data.lastTaskDifficulty},
                        {"Win_Wt", Data.winStreakCount},
                        {"Lose_Lt", Data.loseStreakCount}};
    // Only a served order sends its share of time left; for an expired one it has just been set to
    // 0.
    if (withTimeLeft) fields.emplace_back("TimeRemain_Rt", Data.lastTaskRestTimePercentage);
    ReportWithLevel(event, "Singlewave", fields);
}
