/*
 * Gives access to an edition's collection book and claims its rewards, with the taken rewards and
 * read descriptions kept in the gate board's saved model. The book decides what is due. Claims
 * take from it, save the model and, for groups and the final reward, hand the result to
 * RewardManager; gifts for single props are paid only by the call that claims all.
 */
#include "events/gateboard/GateboardCollection.h"

#include "engine/base/Lists.h"
#include "events/gateboard/DTGateBoardActivitySchedule.h"
#include "events/gateboard/GateboardActivityModel.h"
#include "events/kit/board/BoardReport.h"
#include "framework/events/EventComponent.h"
#include "player/rewards/RewardManager.h"
#include "tables/DataTableComponent.h"

namespace {
GateboardActivityModel& Model() {
    return GateboardActivityModel::Instance();
}

// Without an edition the book has no groups, so it holds no props and the calls below need no
// check of their own.
std::vector<CollectionBook::Group> GroupsOf(const GateboardActivityInfo* edition) {
    std::vector<CollectionBook::Group> groups;
    if (!edition) return groups;
    const auto& table = *TableOf<DTGateBoardActivitySchedule>();
    for (const auto* row : table.GetGateBoardPropCollections(edition->propCollectionID))
        groups.push_back({row->PropsToCollect(), row->Rewards(), row->seriesLocale});
    return groups;
}

// Returns false, without saving, when nothing was due. Otherwise the claim is saved before the
// reward is handed over, so a stop in between cannot lead to a second payment.
bool Pay(const std::optional<CollectionBook::Rewards>& rewards, const char* source) {
    if (!rewards) return false;
    Model().SaveToLocal();
    RewardManager::Instance().AddNeedGetReward(*rewards, source);
    return true;
}
}  // namespace

GateboardCollection::GateboardCollection(const GateboardActivityInfo* edition)
    : book(GroupsOf(edition), {Model().Data.propEverGetList, Model().Data.rewardCollectedItems,
                               Model().Data.groupRewardCollected}) {}

void GateboardCollection::OnPropFound(int propID) const {
    if (!Contains(book.AllProps(), propID)) return;
    GameManager::Event->Fire(CommonEventType::GateboardCollectionStatusChange);
    BoardReport::Send("Fashion_Manual",
                      {{"TotalCollection", book.FoundCount()}, {"PropID", propID}});
}

bool GateboardCollection::RewardIsCollected(int propID) const {
    return Contains(Model().Data.rewardCollectedItems, propID);
}

// Marks the gift as taken and saves, but pays nothing; a caller has to hand out the item itself,
// as TryClaimAllCollectionReward does.
bool GateboardCollection::TryClaimPropRewardIsCollected(int propID) {
    if (!book.TakeGift(propID)) return false;
    Model().SaveToLocal();
    return true;
}

bool GateboardCollection::TryClaimGroupReward() {
    return Pay(book.TakeGroup(), "GateBoard Collection Group");
}

GateboardCollection::ClaimedAll GateboardCollection::TryClaimAllCollectionReward() {
    // The list is fixed before the loop, since taking gifts changes what is waiting; its size
    // later gives the amount. Three waiting gifts are paid as one item with a count of 3.
    ClaimedAll claimed{.propIDs = book.WaitingGifts()};
    for (const int propID : claimed.propIDs) TryClaimPropRewardIsCollected(propID);
    while (TryClaimGroupReward()) claimed.group = true;
    claimed.final = Pay(book.TakeFinal(), "GateBoard All Collected");

    // The gifts are shown only beside a larger reward.
    const auto gifts = MergeItemData::AccelerateItemData(static_cast<int>(claimed.propIDs.size()));
    if (claimed.group || claimed.final)
        RewardManager::Instance().AddNeedGetReward(gifts, GiftSource);
    else if (gifts.itemNum > 0)
        RewardManager::Instance().AddRewardWithoutAnim(gifts, GiftSource);
    // Fired once after all claims, even if nothing was due, so listeners see the finished state.
    GameManager::Event->Fire(CommonEventType::GateboardCollectionStatusChange);
    return claimed;
}

// Only looks and takes nothing, so it can be called repeatedly. Waiting gifts are summed into one
// entry at the front, which is left out when there are none.
std::vector<MergeItemData> GateboardCollection::UnclaimedRewards() const {
    std::vector<MergeItemData> rewards = book.EarnedRewards();
    const int gifts = static_cast<int>(book.WaitingGifts().size());
    if (gifts > 0) rewards.insert(rewards.begin(), MergeItemData::AccelerateItemData(gifts));
    return rewards;
}

bool GateboardCollection::PropDescIsWatched(int propID) {
    return Contains(Model().Data.propsEverWatchedDesc, propID);
}

void GateboardCollection::SetPropDescWatched(int propID) {
    AddOnce(Model().Data.propsEverWatchedDesc, propID);
    Model().SaveToLocal();
}
