/*
 * Keeps the state of a run, from the choice of its first order to the payment or loss of its last
 * layer. TryStartActivity sets up layer 1, MarkLayerDisplayed starts its clock, and
 * OnTaskClaimStarted records the claim and picks the next order. MarkCompletionDisplayed then
 * pays, and MarkLayerDisplayed moves on to the next layer. A run ends through EndActivity, either
 * with the fifth layer paid or from TryExpire. Changes go to the save, and Changed also tells
 * listeners.
 */
#include "offers/packs/stacked/StackedPackModel.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Lists.h"
#include "framework/events/EventComponent.h"
#include "offers/kit/OfferBasics.h"
#include "offers/packs/stacked/StackedOrders.h"
#include "rewards/CreditQuietly.h"
#include "rewards/RewardManager.h"
#include "tables/DataTableComponent.h"

namespace {
constexpr int MinAnimLevel = 7;

const DTStackedPack& Table() {
    return *TableOf<DTStackedPack>();
}

bool IsStartTargetReady(int taskID) {
    // WaveOf gives the present wave or the one after, so this asks for an order of the present
    // wave that is on the bar.
    return StackedOrders::IsOnBar(taskID) && StackedOrders::WaveOf(taskID) <= Offers::Wave();
}
}  // namespace

void StackedPackModel::Repair(StackedPackModelData& data) const {
    for (int* layer : {&data.currentLayer, &data.displayedLayer, &data.lastFinishedLayer})
        *layer = std::clamp(*layer, 0, MaxLayer);
    // The upper bound is the current layer, which must therefore be clamped before this.
    data.pendingFinishedLayer = std::clamp(data.pendingFinishedLayer, 0, data.currentLayer);
    // Without a run or on the last layer there is no next layer, and revealing one would push the
    // count past five.
    if (data.currentLayer == 0 || data.currentLayer == MaxLayer) data.layerUpPending = false;
}

// ---- Questions

// A run whose row has gone is over.
std::int64_t StackedPackModel::EventEnd() const {
    const auto* row = Offers::FirstRow(Table().StackedPackSchedule, [&](auto& each) {
        return each.scheduleID == Data.scheduleID;
    });
    // A missing row yields 0, which lies before the present moment, so IsRunning is false and
    // TryExpire ends the run.
    return row ? row->EndMoment() : 0;
}

std::int64_t StackedPackModel::LayerEnd() const {
    // Before a layer is revealed its own end is 0, so the minimum is no later than 0 and the layer
    // does not count as running.
    return std::min(Data.layerEndTimestamp, EventEnd());
}

bool StackedPackModel::IsRunning() const {
    return Data.currentLayer > 0 && Data.currentTaskID > 0 && Offers::Now() < LayerEnd();
}

bool StackedPackModel::FirstUnlockPending() const {
    // Only the first layer can be in this state: for later ones MarkLayerDisplayed raises both
    // layer numbers in the same call.
    return Data.displayedLayer < Data.currentLayer && !Data.layerUpPending &&
           Data.currentTaskID > 0;
}

bool StackedPackModel::CanPlayFirstUnlock() const {
    return FirstUnlockPending() && IsStartTargetReady(Data.currentTaskID);
}

bool StackedPackModel::CanPlayPendingUnlock() const {
    // An order picked for the next wave waits here until that wave has come and the order is on
    // the bar.
    return Data.layerUpPending && Offers::Wave() >= Data.pendingTaskSinglewave &&
           StackedOrders::IsOnBar(Data.pendingTaskID);
}

bool StackedPackModel::ShouldShowStartPopup() const {
    return !Data.startPopupShown && FirstUnlockPending() && Offers::Now() < EventEnd();
}

std::vector<MergeItemData> StackedPackModel::GetRewards(int layer) const {
    // Of two rows for the same prize the later one counts.
    const StackedPackRewardConfigData* row = nullptr;
    for (const StackedPackRewardConfigData& each : Table().StackedPackRewardsConfig)
        if (each.PlayerTier == std::max(Data.singlewave, 1) && each.ID == layer) row = &each;
    std::vector<MergeItemData> rewards;
    // The grand prize is given regardless of HavePrize; an ordinary layer needs that flag.
    if (row && (layer == GrandPrize || row->HavePrize != 0))
        MergeItemData::ParseMergeItemDataList(row->Rewards, rewards);
    return rewards;
}

// Difficulty 50 gives 5 minutes on any layer. Difficulty 1000 gives 45 minutes on the first and 38
// on the fifth, as the span shrinks from 40 to 33.
int StackedPackModel::GetTaskDurationSeconds(float difficulty, int layer) {
    const float span = 40 - 1.75f * static_cast<float>(std::clamp(layer, 1, MaxLayer) - 1);
    const float minutes = 5 + (difficulty - 50) / 950 * span;
    return static_cast<int>(std::ceil(minutes * 60));
}

// ---- A run

bool StackedPackModel::TryStartActivity() {
    if (Data.currentLayer != 0 || Offers::ShownLevel() < MinAnimLevel) return false;
    const auto* row =
        Offers::FirstRow(Table().StackedPackSchedule,
                         [now = Offers::Now()](auto& each) { return each.CanTriggerStart(now); });
    // A schedule is entered in this list whether its run was won or lost, so it cannot be played
    // twice.
    if (!row || Contains(Data.everFinishedScheduleIDList, row->scheduleID)) return false;
    if (!StackedOrders::AllLayersCanHaveOne()) return false;
    // Leftovers of an earlier run must go before the pick, which counts completed orders and
    // reuses the reserve.
    ClearRun();
    const int taskID = StackedOrders::PickTask(Data);
    if (!IsStartTargetReady(taskID)) {
        ClearRun();
        return false;
    }
    Data.currentLayer = 1;
    Data.currentTaskID = taskID;
    // The tier is fixed for the whole run, so the prizes stay the same if the player's tier
    // changes meanwhile.
    Data.singlewave = std::max(Offers::ActivityTier(), 1);
    Data.scheduleID = row->scheduleID;
    Data.startTimestamp = Offers::Now();
    Data.startPopupShown = Data.endPopupPending = false;
    Changed();
    Report("StackingPrizes_Open");
    return true;
}

bool StackedPackModel::LacksAnOrder() const {
    return Data.currentLayer >= 1 && Data.currentLayer < MaxLayer && Data.currentTaskID <= 0 &&
           !Data.layerUpPending;
}

void StackedPackModel::ChooseMissingOrder() {
    if (!LacksAnOrder()) return;
    SetPendingUnlockTask(StackedOrders::PickTask(Data));
    // A fruitless search is not announced; the lack remains and the next call tries again.
    if (Data.layerUpPending) Changed();
}

void StackedPackModel::PostProcess() {
    // Expiry goes first. A run that ends here has no order left, so the replacement then does
    // nothing.
    TryExpire();
    TryReplaceFinishedFirstTask();
}

void StackedPackModel::TryReplaceFinishedFirstTask() {
    if (!FirstUnlockPending() || !StackedOrders::IsFinished(Data.currentTaskID)) return;
    Data.currentTaskID = StackedOrders::PickTask(Data);
    // The run is dropped without EndActivity. The schedule is not marked as finished, so a new run
    // may begin while its start day lasts.
    if (!IsStartTargetReady(Data.currentTaskID)) ClearRun();
    Changed();
}

bool StackedPackModel::TryPrepareUnlockPopup() {
    if (CanPlayFirstUnlock()) return true;
    ChooseMissingOrder();
    if (!Data.layerUpPending) return false;
    const int wave = Offers::Wave();
    // An order picked in wave 12 for wave 13 is weighed anew when 13 arrives, and just once in
    // that wave.
    const bool isOutdated =
        Data.pendingPickedAtSinglewave < wave && wave != Data.lastPendingReevaluateSinglewave;
    if (isOutdated || StackedOrders::IsFinished(Data.pendingTaskID)) {
        // The waiting order goes back into the reserve to compete with the others. If it is
        // finished, PickTask discards it.
        AddOnce(Data.selectedTaskIDs, Data.pendingTaskID);
        SetPendingUnlockTask(StackedOrders::PickTask(Data));
        // This must follow SetPendingUnlockTask, which resets the mark to 0.
        Data.lastPendingReevaluateSinglewave = wave;
        Changed();
    }
    return CanPlayPendingUnlock();
}

void StackedPackModel::SetPendingUnlockTask(int taskID) {
    Data.layerUpPending = taskID > 0;
    Data.pendingTaskID = taskID;
    Data.pendingTaskSinglewave = taskID > 0 ? StackedOrders::WaveOf(taskID) : 0;
    Data.pendingPickedAtSinglewave = taskID > 0 ? Offers::Wave() : 0;
    Data.lastPendingReevaluateSinglewave = 0;
}

void StackedPackModel::OnTaskClaimStarted(int taskID) {
    if (!IsStackedPackOrder(taskID)) return;
    // The report reads the difficulty and the end time of this order. PickTask overwrites the
    // first and the end of this method clears the second, so it has to come before both.
    ReportOrder("StackingPrizes_OrderSuccess", Data.layerEndTimestamp - Offers::Now());
    Report("StackingPrizes_StageCompleted", {{"StageID", Data.currentLayer}});
    // The claimed order must still be the current one and not yet among the completed. That way it
    // is counted once: the first claim leaves 5 - 0 - 1 = 4 to find.
    if (Data.currentLayer < MaxLayer) SetPendingUnlockTask(StackedOrders::PickTask(Data));
    Data.completedTargetTaskIDs.push_back(taskID);
    Data.pendingFinishedLayer = Data.currentLayer;
    Data.layerEndTimestamp = Data.currentTaskID = 0;
    Changed();
}

void StackedPackModel::MarkLayerDisplayed() {
    if (CanPlayPendingUnlock()) {
        ++Data.currentLayer;
        Data.currentTaskID = Data.pendingTaskID;
        SetPendingUnlockTask(0);
    } else if (!FirstUnlockPending()) {
        return;
    }
    // The clock starts at the reveal, not at the pick. The layer number is already raised here,
    // and the difficulty is that of the latest pick, which is the order now revealed.
    Data.layerEndTimestamp =
        Offers::Now() + GetTaskDurationSeconds(Data.currentTaskDifficulty, Data.currentLayer);
    Data.displayedLayer = Data.currentLayer;
    Data.flyTargetTaskID = Data.currentTaskID;
    Changed();
}

bool StackedPackModel::MarkCompletionDisplayed() {
    // Taking the number out and saving it before the prize is queued keeps a second call from
    // paying again.
    const int layer = std::exchange(Data.pendingFinishedLayer, 0);
    if (layer < 1) return false;
    SaveToLocal();
    if (layer == MaxLayer) EndActivity(true);
    // EndActivity leaves the tier in place, so the prize can still be looked up after the run has
    // been cleared.
    const std::vector<MergeItemData> prize = GetRewards(layer == MaxLayer ? GrandPrize : layer);
    if (!prize.empty()) RewardManager::Instance().AddNeedGetReward(prize, "StackedPack");
    return !prize.empty();
}

int StackedPackModel::ConsumeFlyTarget() {
    const int taskID = Data.flyTargetTaskID;
    Change(Data.flyTargetTaskID, 0);
    return taskID;
}

bool StackedPackModel::TryExpire() {
    // Copied now because EndActivity clears it, while the layer must still be paid below.
    const int unpaidLayer = Data.pendingFinishedLayer;
    // A cake whose fifth layer is claimed is won and can no longer expire; it only waits to be
    // shown.
    if (Data.currentLayer < 1 || unpaidLayer == MaxLayer) return false;
    const bool isTimeUp = Data.currentTaskID > 0 && Data.layerEndTimestamp > 0 &&
                          Offers::Now() >= Data.layerEndTimestamp;
    ChooseMissingOrder();
    // A run without a next order is given up only once no further wave could bring one.
    const bool isStuck = LacksAnOrder() && StackedOrders::IsLastWave();
    if (!isTimeUp && !isStuck && Offers::Now() < EventEnd()) return false;
    EndActivity(false);
    if (unpaidLayer > 0) CreditQuietly(GetRewards(unpaidLayer), "StackedPack");
    return true;
}

// Losing during layer 3 records 2 finished layers. Between layers 2 and 3 the current layer is
// still 2 and counts as done.
void StackedPackModel::EndActivity(bool finished) {
    if (finished) Report("StackingPrizes_AllStageCompleted");
    if (!finished && Data.layerEndTimestamp > 0) ReportOrder("StackingPrizes_OrderFailed", 0);
    // Between two layers the present one is done.
    Data.lastFinishedLayer = Data.currentTaskID > 0 ? Data.currentLayer - 1 : Data.currentLayer;
    Data.lastFinished = finished;
    Data.endPopupPending = true;
    Data.lastEndTimestamp = Offers::Now();
    AddOnce(Data.everFinishedScheduleIDList, Data.scheduleID);
    // Comes after the lines above, which read the layer, the order and the schedule that it wipes.
    ClearRun();
    Changed();
}

// Leaves the tier, the popup flags and the results of the ended run alone, as they are read
// afterwards. Saving is up to the caller.
void StackedPackModel::ClearRun() {
    SetPendingUnlockTask(0);
    Data.currentLayer = Data.currentTaskID = Data.displayedLayer = Data.scheduleID = 0;
    Data.pendingFinishedLayer = Data.flyTargetTaskID = 0;
    Data.layerEndTimestamp = 0;
    Data.currentTaskDifficulty = 0;
    Data.selectedTaskIDs.clear();
    Data.completedTargetTaskIDs.clear();
}

void StackedPackModel::ResetActivity() {
    Data = {};
    Changed();
}

void StackedPackModel::Changed() {
    SaveToLocal();
    GameManager::Event->Fire(StackedPackChangeEventArgs{});
}

void StackedPackModel::Report(const std::string& event, Json::Object more) const {
    more.push_back({"PlayerLevel", Offers::ShownLevel()});
    more.push_back({"Singlewave", Data.singlewave});
    Offers::Report(event, more);
}

void StackedPackModel::ReportOrder(const std::string& event, std::int64_t secondsLeft) const {
    // With 1290 seconds for the order and 290 left, 1000 were used. A failed order passes 0 left
    // and so reports its full time.
    const std::int64_t used =
        GetTaskDurationSeconds(Data.currentTaskDifficulty, Data.currentLayer) - secondsLeft;
    Report(event, {{"StageID", Data.currentLayer},
                   {"OrderTime", static_cast<int>(std::max<std::int64_t>(used, 0))},
                   {"H", static_cast<double>(Data.currentTaskDifficulty)}});
}
