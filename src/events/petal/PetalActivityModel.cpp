/*
 * Runs the event's rounds and saves their progress. Starting a run sets its end, skin and
 * configuration and then opens a round, which marks orders with petals. Each mark collected raises
 * the score by one. A full score allows the box to be drawn, its props are noted as unsent until
 * they reach the player, and the next round begins. A mark is an order's id whose sign tells which
 * of the first two targets bears the petal, hence the absolute values.
 */
#include "events/petal/PetalActivityModel.h"

#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "events/kit/ProgressReport.h"
#include "events/kit/draws/PropPool.h"
#include "events/kit/ladder/MapEventRules.h"
#include "events/petal/PetalPlacement.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "player/PlayerDataComponent.h"
#include "player/WrongClock.h"
#include "player/saves/RepairBounds.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"

namespace {
const DTPetalActivity& Table() {
    return *TableOf<DTPetalActivity>();
}

std::string WithSkin(const std::string& name, int skinID) {
    const PetalActivitySkin* skin = FindSkin(Table().petalActivitySkins, skinID);
    return skin ? name + skin->suffix : name;
}

PetalPlacement::Holdings Holdings() {
    return PropsIngrediantManager::Instance().GetAllPropNumForPetalActivity();
}
}  // namespace

void PetalActivityModel::Repair(PetalActivityModelData& data) const {
    constexpr int MostRounds = 1'000'000;
    // The score is limited first, because the room for marks is worked out from it and must not be
    // negative.
    data.score = std::clamp(data.score, 0, MaxScore);
    data.finishedRoundNum = std::clamp(data.finishedRoundNum, 0, MostRounds);
    data.currActivityEndTimestamp = BoundedMoment(data.currActivityEndTimestamp);
    std::erase(data.markedTasks, std::numeric_limits<int>::min());  // has no absolute value
    // Score and marks together may not exceed the maximum: with 3 of 5 collected, only the first
    // two marks are kept.
    if (std::ssize(data.markedTasks) > MaxScore - data.score)
        data.markedTasks.resize(MaxScore - data.score);
}

bool PetalActivityModel::IsMarked(int orderId, int targetIndex) const {
    // Only an order's first two targets can bear a petal, since a sign can tell no more than two
    // apart.
    return targetIndex <= 1 &&
           Contains(Data.markedTasks, PetalPlacement::MarkOf(orderId, targetIndex));
}

const PetalActivityCongfig* PetalActivityModel::GetCurrentCongfig() const {
    return Table().GetCongfig(Data.configID);
}

MergeItemData PetalActivityModel::GetPetalItem() const {
    const PetalActivitySkin* skin = FindSkin(Table().petalActivitySkins, Data.skinID);
    return {MergeItemDataType::Item,
            skin ? skin->mainItemID : MergeItemData::PETAL_ACTIVITY_SCORE_ITEM, 1};
}

std::string PetalActivityModel::Skinned(const std::string& name) const {
    return WithSkin(name, Data.skinID);
}

std::string PetalActivityModel::SkinnedForNextRun(const std::string& name) const {
    return WithSkin(name, NextSkinID(Table().petalActivitySkins, Data.skinID));
}

// A run is still held after its time is over, until EndSchedule closes it; the time between is
// when a full box can be paid.
bool PetalActivityModel::ActivityActive() const {
    return IsHeld() && TimeUtil::GetRecentTimeStampInSeconds() < Data.currActivityEndTimestamp;
}

bool PetalActivityModel::NewScheduleReady() const {
    if (IsHeld()) return false;
    const std::int64_t personalStart = Data.dynamicScheduleStartDayTimestamp;
    return MapEventRules::IsNextRunDue(
        {Data.scheduleID, Table().GetSchedule(Data.scheduleID, personalStart),
         Table().GetCurrentActivitySchedule(personalStart)},
        CooldownDayNum);
}

void PetalActivityModel::StartNewSchedule() {
    // The personal start has to be set before the lookup below, which depends on it.
    if (MapEventRules::GetsPersonalWindows())
        Change(Data.dynamicScheduleStartDayTimestamp, MapEventRules::PersonalWindowStart());
    const auto* schedule =
        Table().GetCurrentActivitySchedule(Data.dynamicScheduleStartDayTimestamp);
    // Without a schedule the old run's data stays as it is, apart from the personal start.
    if (!schedule) return;
    Data.scheduleID = schedule->scheduleID;
    Data.skinID = NextSkinID(Table().petalActivitySkins, Data.skinID);
    // This may be -1 when the tier's list is too short. GetCurrentCongfig then finds nothing, and
    // OpenBox gives no props.
    Data.configID = Table().GetCurrentCongfigID(MapEventRules::ChooseGroup(schedule->configIndex));
    // The run lasts its full time from this moment, whenever the player begins. It must be set
    // before StartNewRound, which places petals only in an active run.
    Data.currActivityEndTimestamp = TimeUtil::GetRecentTimeStampInSeconds() + DurationSeconds;
    Data.manuallyEnded = false;
    Data.finishedRoundNum = 0;
    StartNewRound();
    // Fired last, because the entrance reads the new state and skin as soon as it hears this.
    GameManager::Event->Fire(CommonEventType::PetalActivityOpen);
    ReportWithLevel("Petal_Open", "singlewave");
}

bool PetalActivityModel::IsFromAWrongClock() const {
    // The end less the duration gives the moment of the start. This holds until EndSchedule, which
    // may move the end.
    return WrongClock::HasOpened(Data.currActivityEndTimestamp - DurationSeconds);
}

void PetalActivityModel::EndSchedule() {
    Data.manuallyEnded = true;
    // A run closed early ends now; one that is already over keeps its earlier end.
    Data.currActivityEndTimestamp =
        std::min(Data.currActivityEndTimestamp, TimeUtil::GetRecentTimeStampInSeconds());
    SaveToLocal();
}

void PetalActivityModel::StartNewRound() {
    Data.markedTasks.clear();
    Data.score = 0;
    // Comes after the clearing, since the number of petals to place is what score and marks leave
    // open. It ignores `canDeliver`, so a new round has its petals at once.
    DeliverScoreToTasks();
    // DeliverScoreToTasks returns without saving when the run is not active, so the cleared round
    // is saved here as well.
    SaveToLocal();
}

void PetalActivityModel::SetCanDeliver(bool canDeliver) {
    if (ActivityActive()) Change(Data.canDeliver, canDeliver);
}

void PetalActivityModel::TryDeliverScoreToTasks() {
    if (Data.canDeliver) DeliverScoreToTasks();
}

// Petals that are out count toward the five, so that a round can never collect more.
void PetalActivityModel::DeliverScoreToTasks() {
    if (!ActivityActive()) return;
    const std::vector<int>& current = GameManager::MergeTask->GetCurrentMergeTaskIds();
    // Marks of orders that are gone are dropped first, so that their petals can be placed again
    // below.
    std::erase_if(Data.markedTasks, [&](int mark) { return !Contains(current, std::abs(mark)); });

    std::vector<PetalPlacement::Order> unmarked;
    for (int id : current) {
        const MergeTaskData* order = GameManager::MergeTask->GetRow(id);
        // An order that bears a petal on either target gets no second one in a later delivery.
        if (order && !IsMarked(id, 0) && !IsMarked(id, 1))
            unmarked.push_back({id, order->RecipeItemDataList(), order->RewardItemDataList()});
    }
    // With 2 collected and 1 still out, 5 - 2 - 1 = 2 petals are placed.
    const int missing = MaxScore - Data.score - static_cast<int>(Data.markedTasks.size());
    AddAll(Data.markedTasks, PetalPlacement::Choose(unmarked, Holdings(), missing));
    // The permission is used up by each delivery, and SetCanDeliver has to grant it again.
    Data.canDeliver = false;
    SaveToLocal();
}

void PetalActivityModel::Collect(int mark) {
    // A mark counts once: when an order has been collected as met and is claimed later, the second
    // call finds nothing and the score stays.
    if (std::erase(Data.markedTasks, mark) == 0) return;
    Data.score = std::min(Data.score + 1, MaxScore);
    SaveToLocal();
}

void PetalActivityModel::CheckAndClaimActivityTasks() {
    if (Data.markedTasks.empty()) return;
    const PetalPlacement::Holdings holdings = Holdings();
    const Json::Member round{"RoundNum", Data.finishedRoundNum + 1};
    // Goes through a copy, because Collect erases from the list itself.
    for (int mark : std::vector(Data.markedTasks)) {
        const MergeTaskData* order = GameManager::MergeTask->GetRow(std::abs(mark));
        if (!order || !PetalPlacement::IsMet(order->RecipeItemDataList(),
                                             PetalPlacement::TargetIndexOf(mark), holdings))
            continue;
        Collect(mark);
        ReportWithWave("Petal_StageCompleted", "singlewave", {{"StageNum", Data.score}, round});
        if (IsRoundFull()) ReportWithWave("Petal_AllCompleted", "singlewave", {round});
        GameManager::Event->Fire(CommonEventType::PetalActivityScoreGet, {mark});
    }
}

// A claimed order is collected without a look at the holdings, as its items may be gone by now.
// The target that bears no mark changes nothing.
void PetalActivityModel::TryReclaimTask(int orderId) {
    for (int target : {0, 1}) Collect(PetalPlacement::MarkOf(orderId, target));
}

std::vector<int> PetalActivityModel::OpenBox() {
    const PetalActivityCongfig* config = GetCurrentCongfig();
    // If the configuration isn't found the round stays full, so the box is not lost.
    if (!IsRoundFull() || !config) return {};
    const std::vector<int> props = PropPool::Draw(config->rewardPoolString, config->randomCount);
    // Noted before StartNewRound saves, so that the props are still owed if the game stops before
    // they are handed over.
    AddAll(Data.unsentRewards, props);
    ++Data.finishedRoundNum;
    StartNewRound();
    ReportWithWave("Petal_GainReward", "singlewave", {{"RoundNum", Data.finishedRoundNum + 1}});
    return props;
}

void PetalActivityModel::RecordRewardSent(int propId) {
    // Removes a single entry: if 101 was drawn twice, sending one leaves the other owed.
    const auto unsent = std::ranges::find(Data.unsentRewards, propId);
    if (unsent == Data.unsentRewards.end()) return;
    Data.unsentRewards.erase(unsent);
    SaveToLocal();
}

void PetalActivityModel::SendUnsentRewards() {
    if (Data.unsentRewards.empty()) return;
    // The list is emptied as the payment begins, so no prop stays owed after it was given. Ids
    // without a row in the prop table are dropped.
    for (int propId : std::exchange(Data.unsentRewards, {}))
        if (TableOf<DTMergePropData>()->GetDataRow(propId))
            GameManager::PlayerData->AddAdditionalPropIdFirst(propId);
    GameManager::Event->Fire(AdditionalPropAddEventArgs{});
    SaveToLocal();
}

std::vector<int> PetalActivityModel::SendFullBox() {
    std::vector<int> props = OpenBox();
    // This also pays whatever an earlier box still owed, while the returned list names only the
    // props of this one.
    if (!props.empty()) SendUnsentRewards();
    return props;
}
