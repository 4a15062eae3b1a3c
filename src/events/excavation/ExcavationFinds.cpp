// The excavation's collection, and what a run still owes at its end.
#include <algorithm>

#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "events/boardpass/SmallBoardPassModel.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "events/kit/board/BoardReport.h"
#include "events/kit/board/Settlement.h"
#include "framework/core/GameManager.h"
#include "framework/core/Log.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/board/MergeComponent.h"
#include "player/rewards/RewardManager.h"

namespace {
using Model = ExcavationActivityModel;
using Row = ExcavationRewardInfo;

constexpr int FirstOwnProp = 600001, LastOwnProp = 699999;
constexpr int FirstScoreID = 6101, LastScoreID = 6199;

constexpr std::pair<int, const char*> Milestones[] = {{601226, "Excavation_Fossil10"},
                                                      {601227, "Excavation_Fossil11"},
                                                      {601216, "Excavation_Cup4"},
                                                      {601228, "Excavation_Cup5"},
                                                      {601229, "Excavation_Cup6"}};
}  // namespace

// ---- Finds

std::vector<const Row*> Model::Series() const {
    std::vector<const Row*> series;
    if (!Schedule()) return series;
    const int rewardInfoID = Schedule()->RewardInfoID();
    for (const Row& row : DataTable().excavationRewardInfos)
        if (row.rewardInfoID == rewardInfoID && row.stageOrSeries >= Row::FirstSeries)
            series.push_back(&row);
    return series;
}

std::vector<int> Model::CollectionPropIDs() const {
    std::vector<int> ids;
    for (const Row* series : Series())
        for (const int id : series->SeriesContentIDList()) AddOnce(ids, id);
    return ids;
}

int Model::FoundCount() const {
    return static_cast<int>(
        std::ranges::count_if(CollectionPropIDs(), [&](int id) { return GetPropIsCollected(id); }));
}

void Model::TryMarkPropAsCollected(int propID) {
    if (GameManager::Merge->RecentType != MergeComponentType::ExcavationBoard_4) return;
    if (GetPropIsCollected(propID)) return;
    Data.itemsCollected.push_back(propID);
    SaveToLocal();
    SmallBoardPassModel::Instance().UpdateType1Tasks(PassHostName, Data.recentScheduleID);
    GameManager::Event->Fire(ExcavationNewCollectionEventArgs{propID});
    for (const auto& [id, event] : Milestones)
        if (id == PlainID(propID)) BoardReport::Send(event);
    if (Contains(CollectionPropIDs(), propID))
        BoardReport::Send("Excavation_Manual",
                          {{"TotalCollection", FoundCount()}, {"PropID", propID}});
}

bool Model::GetPropIsCollected(int propID) const {
    return Contains(Data.itemsCollected, propID);
}

bool Model::GetPropRewardCollected(int propID) const {
    return Contains(Data.itemRewardTaken, propID);
}

bool Model::MarkPropRewardAsCollected(int propID) {
    if (Ended()) return false;
    if (GetPropRewardCollected(propID)) {
        Log::Error("Duplicated Single Prop Reward Taken");
        return false;
    }
    Data.itemRewardTaken.push_back(propID);
    SaveToLocal();
    return true;
}

void Model::PayCollection(const Row& row, const char* source) {
    Data.seriesRewardTaken.push_back(row.stageOrSeries);
    SaveToLocal();
    RewardManager::Instance().AddNeedGetReward(row.Rewards(), source);
}

bool Model::TryClaimGroupCollectionReward() {
    if (Ended()) return false;
    for (const Row* series : Series()) {
        if (Contains(Data.seriesRewardTaken, series->stageOrSeries)) continue;
        if (!ContainsAll(Data.itemRewardTaken, series->SeriesContentIDList())) continue;
        PayCollection(*series, "Excavation Activity Group Collection");
        GameManager::Event->Fire(CommonEventType::ExcavationBoardCollectionStatusChanged);
        return true;
    }
    return false;
}

bool Model::TryClaimFinalCollectionReward() {
    const Row* whole = GetRewardInfo(Row::WholeCollection);
    const auto isPaid = [&](const Row* row) {
        return Contains(Data.seriesRewardTaken, row->stageOrSeries);
    };
    if (Ended() || !whole || isPaid(whole) || !std::ranges::all_of(Series(), isPaid)) return false;
    PayCollection(*whole, "Excavation Activity All Collected");
    return true;
}

void Model::Debug_SetAllPropsCollected() {
    for (const int id : CollectionPropIDs()) TryMarkPropAsCollected(id);
}

// ---- The end

Model::Rewards Model::GetAllUnClaimedRewards() const {
    if (Ended()) return {};
    Settlement owed({.firstOwnID = FirstOwnProp,
                     .lastOwnID = LastOwnProp,
                     .scoreID = FirstScoreID,
                     .lastScoreID = LastScoreID,
                     .paysOddGoods = true});
    owed.AddBoard(Data.activityBoardSaveString);
    owed.AddProps(Data.pendingItemList);
    owed.AddCarriedTexts(Data.pendingItemNotYetClaimedRewardList);
    AddEarnedStages(owed);
    AddEarnedCollection(owed);
    Rewards rewards = owed.Result();
    std::erase_if(rewards, [](const MergeItemData& item) { return item.IsExcavationPickaxe(); });
    return rewards;
}

// Here a stage needs more than its target.
void Model::AddEarnedStages(Settlement& owed) const {
    int score = AddSaturated(Data.score, owed.Score());
    for (int stage = Data.stage; stage < Row::FirstSeries; ++stage) {
        const Row* row = GetRewardInfo(stage);
        if (!row || score <= row->Target()) return;
        owed.Add(row->Rewards());
        score -= row->Target();
    }
}

// A series is paid once its finds are there, and gifts that were never opened come as speed-up cards.
void Model::AddEarnedCollection(Settlement& owed) const {
    bool isComplete = true;
    for (const Row* series : Series()) {
        if (Contains(Data.seriesRewardTaken, series->stageOrSeries)) continue;
        const std::vector<int> finds = series->SeriesContentIDList();
        for (const int id : finds)
            if (GetPropIsCollected(id) && !GetPropRewardCollected(id))
                owed.Add({MergeItemData::AccelerateItemData(1)});
        if (ContainsAll(Data.itemsCollected, finds))
            owed.Add(series->Rewards());
        else
            isComplete = false;
    }
    const Row* whole = GetRewardInfo(Row::WholeCollection);
    if (isComplete && whole && !Contains(Data.seriesRewardTaken, Row::WholeCollection))
        owed.Add(whole->Rewards());
}
