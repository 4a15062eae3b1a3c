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
#include "rewards/RewardManager.h"

namespace {
using Model = ExcavationActivityModel;
using Row = ExcavationRewardInfo;

// Inclusive ID ranges by which the settlement tells this event's own props and its score items
// from other goods.
constexpr int FirstOwnProp = 600001, LastOwnProp = 699999;
constexpr int FirstScoreID = 6101, LastScoreID = 6199;

// Plain prop IDs with the report each one sends. Known finds return before the list is searched,
// so a report goes out on the first find only.
constexpr std::pair<int, const char*> Milestones[] = {{601226, "Excavation_Fossil10"},
                                                      {601227, "Excavation_Fossil11"},
                                                      {601216, "Excavation_Cup4"},
                                                      {601228, "Excavation_Cup5"},
                                                      {601229, "Excavation_Cup6"}};
}  // namespace

// ---- Finds

Model::BookTraits Model::TraitsOfBook() const {
    return {.screen = "ExcavationActivityCollectionPanel" + CurrentSuffix(),
            .endTime = EndTime(),
            .changed = CommonEventType::ExcavationBoardCollectionStatusChanged,
            .giftSource = "Excavation_Illustration_Reward",
            .groupSource = "Excavation Activity Group Collection",
            .finalSource = "Excavation Activity All Collected"};
}

// Builds the book from the reward table, using only rows of the current schedule's reward info.
// Rows numbered below FirstSeries are stages and are left out. Without a schedule there is no ID
// to match, and the book is empty.
std::vector<CollectionBook::Group> Model::BookGroups() const {
    std::vector<CollectionBook::Group> groups;
    if (!Schedule()) return groups;
    const int rewardInfoID = Schedule()->RewardInfoID();
    for (const Row& row : DataTable().excavationRewardInfos) {
        if (row.rewardInfoID != rewardInfoID) continue;
        // Tested before the series, so this row is not taken for one whatever its number. Its
        // group has no props of its own, only the final reward.
        if (row.stageOrSeries == Row::WholeCollection)
            groups.push_back({{}, row.Rewards()});
        else if (row.stageOrSeries >= Row::FirstSeries)
            groups.push_back({row.SeriesContentIDList(), row.Rewards(), SkinnedTerm(row.locale),
                              row.stageOrSeries});
    }
    return groups;
}

MergeItemData Model::GiftOf(int propID) const {
    for (const CollectionBook::Group& series : BookGroups()) {
        const auto place = std::ranges::find(series.props, propID);
        // Even places, counted from 0, give energy: the first, third and fifth find of a series.
        // Odd places and props outside the series fall through to the speed-up card.
        if (place != series.props.end() && (place - series.props.begin()) % 2 == 0)
            return MergeItemData::EnergyItemData(1);
    }
    return MergeItemData::AccelerateItemData(1);
}

bool Model::TryClaimPropRewardIsCollected(int propID) {
    // A repeated claim is only logged here. The call still goes on to the base class, whose answer
    // is returned.
    if (RewardIsCollected(propID)) Log::Error("Duplicated Single Prop Reward Taken");
    return CollectingEvent::TryClaimPropRewardIsCollected(propID);
}

void Model::TryMarkPropAsCollected(int propID) {
    // Finds count only while the excavation's board is the most recent one, so the same prop seen
    // on another board changes nothing.
    if (GameManager::Merge->RecentType != MergeComponentType::ExcavationBoard_4) return;
    if (PropIsCollected(propID)) return;
    // Stored and saved before the pass and the event's listeners are told, so that whoever looks
    // up the finds in response already meets the new one.
    Data.itemsCollected.push_back(propID);
    SaveToLocal();
    SmallBoardPassModel::Instance().UpdateType1Tasks(PassHostName, Data.recentScheduleID);
    GameManager::Event->Fire(ExcavationNewCollectionEventArgs{propID});
    for (const auto& [id, event] : Milestones)
        if (id == PlainID(propID)) BoardReport::Send(event);
    // Props outside the book are stored as finds too, but only those in the book are reported with
    // the total.
    if (Contains(Book().AllProps(), propID))
        BoardReport::Send("Excavation_Manual",
                          {{"TotalCollection", Book().FoundCount()}, {"PropID", propID}});
}

void Model::Debug_SetAllPropsCollected() {
    // Goes through the normal path, so known finds are skipped, and nothing is marked unless the
    // excavation's board is the recent one.
    for (const int id : Book().AllProps()) TryMarkPropAsCollected(id);
}

// ---- The end

Model::Rewards Model::GetAllUnClaimedRewards() const {
    // A run that has ended owes nothing.
    if (Ended()) return {};
    Settlement owed({.firstOwnID = FirstOwnProp,
                     .lastOwnID = LastOwnProp,
                     .scoreID = FirstScoreID,
                     .lastScoreID = LastScoreID,
                     .paysOddGoods = true});
    // The board and the pending items go in first, because AddEarnedStages reads the score the
    // settlement has gathered up to then. Moving it further up would miss stages won by score
    // still lying on the board.
    owed.AddBoard(Data.activityBoardSaveString);
    owed.AddProps(Data.pendingItemList);
    owed.AddCarriedTexts(Data.pendingItemNotYetClaimedRewardList);
    AddEarnedStages(owed);
    owed.Add(Book().OwedRewards());
    Rewards rewards = owed.Result();
    // Removed from the finished list, so pickaxes are dropped whether they came from the board, a
    // stage or the book.
    std::erase_if(rewards, [](const MergeItemData& item) { return item.IsExcavationPickaxe(); });
    return rewards;
}

// A stage of this event is won by more points than its target, not by the target itself.
void Model::AddEarnedStages(Settlement& owed) const {
    // Works on a copy, so Data.score stays as it is. With 30 points saved, 25 owed, and targets of
    // 20 and 35, the first stage is paid and leaves 35; 35 is not more than 35, so the second is
    // not.
    int score = AddSaturated(Data.score, owed.Score());
    // Stages and series share one numbering in the reward table, so the loop must stop before the
    // first series. A missing row ends it earlier.
    for (int stage = Data.stage; stage < Row::FirstSeries; ++stage) {
        const Row* row = GetRewardInfo(stage);
        if (!row || score <= row->Target()) return;
        owed.Add(row->Rewards());
        score -= row->Target();
    }
}
