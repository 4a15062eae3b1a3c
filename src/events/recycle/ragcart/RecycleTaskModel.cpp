/*
 * Decides when the rag cart comes, which props it asks for and when it goes. A start takes a stock
 * of candidates from the board and storage, and each group is then drawn from that saved stock
 * until no group can be formed or an offer runs out. The flag ended and the day's count together
 * tell whether there is an offer: after the third group the cart is not over, only paused until
 * the next day. CheckAndEndOrContinueRecycle has to run before the state is relied on, since time
 * alone changes nothing here.
 */
#include "events/recycle/ragcart/RecycleTaskModel.h"

#include <algorithm>

#include "events/kit/ProgressReport.h"
#include "events/recycle/ragcart/RecycleTaskTargetUtil.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/fronts/MergeMastersFront.h"
#include "player/PlayerDataComponent.h"
#include "player/saves/RepairBounds.h"

namespace {
using namespace RecycleTaskTargetUtil;

constexpr int ExtraPropID = 102201;

std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}

// More than three quarters of board and storage are in use.
bool IsCrowded() {
    const MergeModel& storage = MergeModel::Instance();
    const int squares =
        static_cast<int>(std::ranges::distance(GameManager::Merge->GetSquares().All()));
    const int used = GameManager::PlayerData->GetStorageRecentNum() +
                     storage.GetCurrentStorageSpecialPagePropNum() +
                     static_cast<int>(GameManager::Merge->GetAllProps().size());
    const int capacity = GameManager::PlayerData->GetStorageCapacity() +
                         storage.GetStorageSpecialPageAvailableNum() + squares;
    // Multiplied out to avoid rounding: with a capacity of 100, 76 used places give 304 against
    // 300 and count as crowded, while 75 do not.
    return 4 * used > 3 * capacity;
}
}  // namespace

void RecycleTaskModel::Repair(RecycleTaskModelData& data) const {
    BoundMoments({&data.lastRecycleOverTimestamp, &data.currentRecycleStartTime});
    BoundCounts(
        {&data.todayRecycleTaskNum, &data.totalRecycleTaskNum, &data.currentRecycleEnergyReward});
}

std::vector<MergeItemData> RecycleTaskModel::Targets() const {
    std::vector<MergeItemData> targets;
    if (RecycleTaskVaild())
        for (int propID : Data.currentTaskPropIDs)
            targets.push_back(MergeItemData::FromSinglePropID(propID));
    return targets;
}

std::vector<MergeItemData> RecycleTaskModel::Rewards() const {
    if (!RecycleTaskVaild()) return {};
    return {MergeItemData::EnergyItemData(Data.currentRecycleEnergyReward),
            MergeItemData::FromSinglePropID(ExtraPropID)};
}

bool RecycleTaskModel::CheckAndStartRecycle() {
    if (!Data.ended || GameManager::PlayerData->GetOrderSingleWaveRewardIndex() < FirstWave)
        return false;
    if (MergeMastersFront::Get().MergeMastersRound() ||
        Now() - Data.lastRecycleOverTimestamp < CoolDownTime || !IsCrowded())
        return false;
    // The search through board, storage and orders comes after the cheap checks. Without a
    // complete group nothing is changed, so the start can be tried again later.
    std::vector<int> candidates = RemoveAllPropRelativeToNext14Tasks(PrepareRecycleTargets());
    if (GetCurrGroup(candidates).empty()) return false;
    Data.ended = false;
    Data.candidatePropIDs = std::move(candidates);
    Data.todayRecycleTaskNum = Data.totalRecycleTaskNum = 0;
    // The result can be ignored, as the check above has just found a group in the same candidates.
    AcceptNewRecycleTask();
    GameManager::Event->Fire(MergeTaskChangeEventArgs{});
    return true;
}

void RecycleTaskModel::CheckAndEndOrContinueRecycle() {
    // A clock that was ahead must neither prolong an offer nor keep the next one away.
    Change(Data.currentRecycleStartTime, std::min(Data.currentRecycleStartTime, Now()));
    // EndRecycle stores the planned end, which may rightly lie up to three hours ahead, so the
    // limit is not simply the present.
    Change(Data.lastRecycleOverTimestamp,
           std::min(Data.lastRecycleOverTimestamp, Now() + RecycleLastTime));
    if (Data.ended) return;
    if (RecycleTaskVaild()) {
        if (Now() > CurrentRecycleEndTime()) EndRecycle();
    } else if (TimeUtil::GetDayDeltaBetweenAAndB(Data.currentRecycleStartTime, Now()) >= 1) {
        // The group for the new day was already chosen when the last one was handed in. Its start
        // is moved to now, or its three hours would have run out during the pause.
        Data.todayRecycleTaskNum = 0;
        Change(Data.currentRecycleStartTime, Now());
    }
}

// The report has to come between the two steps: after the counts, so that it includes this group,
// and before the next group replaces the prop IDs it names.
void RecycleTaskModel::OnRecycleTaskEnd() {
    ++Data.todayRecycleTaskNum;
    ++Data.totalRecycleTaskNum;
    Report("ZivaRecycle_Commit");
    if (!AcceptNewRecycleTask()) EndRecycle();
}

bool RecycleTaskModel::AcceptNewRecycleTask() {
    // Without a further group this leaves the current list empty, and the caller has to end the
    // offer.
    Data.currentTaskPropIDs = GetCurrGroup(Data.candidatePropIDs);
    if (Data.currentTaskPropIDs.empty()) return false;
    // Takes out one copy of each prop, so a second copy can serve in a later group. The search
    // cannot fail, because the group was drawn from this very list without repeats.
    for (int propID : Data.currentTaskPropIDs)
        Data.candidatePropIDs.erase(std::ranges::find(Data.candidatePropIDs, propID));
    Data.currentRecycleStartTime = Now();
    Data.currentRecycleEnergyReward = GetEnergyRewardNumFromIds(Data.currentTaskPropIDs);
    Data.needFocus = true;
    SaveToLocal();
    Report("ZivaRecycle_Open");
    return true;
}

void RecycleTaskModel::EndRecycle() {
    // The cool-down counts from the planned end, not from the moment of the call, so a quick
    // hand-in does not bring the next cart sooner.
    Data.lastRecycleOverTimestamp = CurrentRecycleEndTime();
    Data.ended = true;
    SaveToLocal();
}

void RecycleTaskModel::Report(const char* event) const {
    std::vector<int> props = Data.currentTaskPropIDs;
    // A group has two or three props; two such as 12 and 34 are reported as 12, 34 and -1. The
    // padding is done on a copy and does not reach the saved list.
    props.resize(3, -1);
    ReportWithWave(event, "Singlewave",
                   {{"RecycleNum", Data.totalRecycleTaskNum},
                    {"PropID1", props[0]},
                    {"PropID2", props[1]},
                    {"PropID3", props[2]}});
}
