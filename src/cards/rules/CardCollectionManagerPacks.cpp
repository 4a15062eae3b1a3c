// The packs that orders earn, and the queue in which packs wait to be opened.
#include <algorithm>

#include "cards/CardCollectionManager.h"
#include "cards/doubling/DoubleCardPackActivityModel.h"
#include "cards/tables/CardPackTables.h"
#include "engine/base/Lists.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/orders/DTMergeTaskData.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/items/PendingItemPool.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"

namespace {
// Adds to a progress; true when that makes a whole one, which is then taken off.
bool Fills(float& progress, float step) {
    // Takes off one whole per call and carries the rest over: 0.7 plus a step of 0.5 gives 1.2, so
    // the result is true and 0.2 remains.
    progress += step;
    if (progress < 1) return false;
    progress -= 1;
    return true;
}

// A hard order earns 3 to 5 stars, another one 0 to 2. The higher progress moves only when the
// lower one has filled. With both hard rates at 0.5 and both progresses at 0, four hard orders
// earn 3, 4, 3 and 5.
int EarnStars(CardCollectionModelData& album, const CardPackProgressData& rates, bool isHard) {
    if (isHard) {
        if (!Fills(album.star4Progress, rates.star4ProgressEachHardTask)) return 3;
        return Fills(album.star5Progress, rates.star5ProgressEachStar4) ? 5 : 4;
    }
    if (!Fills(album.star1Progress, rates.star1ProgressEachNormalTask)) return 0;
    return Fills(album.star2Progress, rates.star2ProgressEachStar1) ? 2 : 1;
}
}  // namespace

// ---- The packs of orders

int CardCollectionManager::OnGetTask(int orderID) {
    const auto* table = TableOf<DTCardPackProgress>();
    const CardPackProgressData* rates = table ? table->GetProgressData(orderID) : nullptr;
    const MergeTaskData* order = GameManager::MergeTask->GetRow(orderID);
    // Without a rate or a row for the order, it earns nothing and no progress moves.
    if (!IsAvailable() || !rates || !order) return 0;
    const int stars = EarnStars(Album(), *rates, order->TaskStar != 0);
    // An order that already has an entry keeps it here, even if the entry is 0.
    if (!Album().taskID2StarNumDic.contains(orderID)) Album().taskID2StarNumDic[orderID] = stars;
    Save();
    return stars;
}

// Deals to the orders one by one, then spreads all stars again, so that their final place depends
// on the scores and not on the sequence of the ids.
void CardCollectionManager::OnGetTasks(const std::vector<int>& orderIDs) {
    if (orderIDs.empty() || !IsAvailable()) return;
    for (const int orderID : orderIDs) OnGetTask(orderID);
    ReasignTaskStarAmongCurrentTasks();
}

// Keeps the stars that the current orders hold but hands them out by score. Scores 30, 10 and 20
// with 0, 3 and 1 stars end with 3 stars for 30, none for 10 and 1 for 20.
void CardCollectionManager::ReasignTaskStarAmongCurrentTasks() {
    SlotMap<int, int>& starsByOrder = Album().taskID2StarNumDic;
    std::vector<std::pair<int, int>> orders;  // score and id
    std::vector<int> stars;
    for (const int orderID : GameManager::MergeTask->GetCurrentMergeTaskIds()) {
        const MergeTaskData* order = GameManager::MergeTask->GetRow(orderID);
        // Points into the map, so the value has to be copied before the entry is erased below.
        const int* dealt = starsByOrder.Find(orderID);
        orders.emplace_back(order ? order->Score : 0, orderID);
        stars.push_back(dealt ? *dealt : 0);
        starsByOrder.erase(orderID);
    }
    // Pairs compare by score first, then by id, which settles equal scores the same way each time.
    std::ranges::sort(orders);
    std::ranges::sort(stars);
    // Both lists got one element per current order, so one index serves both. Zeros are not
    // written back; GetTaskStarNum reads a lacking entry as 0.
    for (std::size_t i = 0; i < orders.size(); ++i)
        if (stars[i] >= 1) starsByOrder[orders[i].second] = stars[i];
    Save();
}

void CardCollectionManager::RemoveAllMergeMastersTaskStarNum(
    const std::vector<int>& ordersThatGoOn) {
    // The upper bound itself is not part of the range. Orders outside it are untouched, and those
    // in ordersThatGoOn keep their stars.
    for (int orderID = DTMergeTaskData::MERGE_MASTERS_TASK_ID_MIN;
         orderID < DTMergeTaskData::MERGE_MASTERS_TASK_ID_MAX; ++orderID)
        if (!Contains(ordersThatGoOn, orderID)) Album().taskID2StarNumDic.erase(orderID);
    Save();
}

// Looks the order up without adding an entry and limits the result to the stars that exist.
int CardCollectionManager::GetTaskStarNum(int orderID) const {
    const int* stars = Album().taskID2StarNumDic.Find(orderID);
    return IsAvailable() && stars ? std::clamp(*stars, 0, CardPools::Stars) : 0;
}

// A little longer than the run, since the orders' cards still promise it for a moment.
bool CardCollectionManager::IsDoubled() const {
    // With an end at second 100, the answer stays true through second 102.
    constexpr int secondsMore = 3;
    return TimeUtil::GetRecentTimeStampInSeconds() - secondsMore <
           DoubleCardPackActivityModel::Instance().CurrentActivityEndTimestamp();
}

// Stricter than IsDoubled in one respect: while the start popup is still pending, the doubling is
// not shown, although it may already count.
bool CardCollectionManager::IsDoublingShown() const {
    const auto& doubling = DoubleCardPackActivityModel::Instance();
    return doubling.ActivityActive() && !doubling.PendingStartPopup();
}

// ---- Packs that wait

bool CardCollectionManager::CanOpenPacks() const {
    return IsAvailable() && !pools.GetCards().empty() &&
           !CardCollectionModel::Instance().CheckActivityEnd();
}

void CardCollectionManager::AddWaitingPack(int packID, const std::string& source) {
    if (!IsAvailable()) return;
    Album().waitingCardPackIDList.push_back(packID);
    Save();
    GameManager::Firebase->RecordMessageByEvent(
        "Pack_Get", {{"Pack_ID", packID}, {"TierID", TierID()}, {"Source", source}});
}

int CardCollectionManager::GetFirstWaitingPackID() const {
    const std::vector<int>& queue = Album().waitingCardPackIDList;
    return CanOpenPacks() && !queue.empty() ? queue.front() : -1;
}

int CardCollectionManager::GetWaitingPackCount() const {
    if (!CanOpenPacks()) return 0;
    const int queued = static_cast<int>(Album().waitingCardPackIDList.size());
    // The pack in hand still stands in the queue until it is removed, so it is taken off the
    // count: three queued with one in hand give 2. The lower bound covers an empty queue.
    return std::max(packInHand >= 1 ? queued - 1 : queued, 0);
}

int CardCollectionManager::GetVisualWaitingPackCount() const {
    return CanOpenPacks() ? GetWaitingPackCount() + PendingItemPool::Instance().PackOffset() : 0;
}

std::map<int, int> CardCollectionManager::GetWaitingPackCountByPackID(bool includeInHand) const {
    std::map<int, int> counts;
    if (!CanOpenPacks()) return counts;
    const std::vector<int>& queue = Album().waitingCardPackIDList;
    // Takes the pack in hand to be the front one, so leaving it out means starting at index 1.
    for (std::size_t i = packInHand >= 1 && !includeInHand ? 1 : 0; i < queue.size(); ++i)
        ++counts[queue[i]];
    return counts;
}

// Removes the first pack with this id and returns the id that was really removed, which callers
// must open instead of the one they asked for. From a queue of 5, 8, 5 a call with 5 leaves 8, 5.
// A call with 9 takes the front pack if none is in hand, and otherwise removes nothing and returns
// -1.
int CardCollectionManager::RemoveOpenedWaitingPack(int packID) {
    std::vector<int>& queue = Album().waitingCardPackIDList;
    if (!CanOpenPacks() || queue.empty()) return -1;
    auto place = std::ranges::find(queue, packID);
    if (place == queue.end() && packInHand >= 1) return -1;
    if (place == queue.end()) place = queue.begin();
    const int removed = *place;
    queue.erase(place);
    Save();
    return removed;
}

ReceivedCards CardCollectionManager::OpenWaitingPack(int packID) {
    const int removed = RemoveOpenedWaitingPack(packID);
    // Reset only after the removal, which still reads it to decide whether another pack may step
    // in.
    packInHand = -1;
    GameManager::Event->Fire(CardPackNumChangeEventArgs{removed == -1 ? 0 : -1});
    if (removed == -1) return {};

    ReceivedCards received = AddCardsToCollection(OpenPack(removed));
    std::map<int, int> beforeBySet;
    // Gives each entry the before value of the first entry from its set, since the pack counts as
    // one step. If two cards of a set came with 6 and 7, both now say 6.
    for (CardBatchOpenResultEntry& entry : received)
        entry.before =
            beforeBySet.try_emplace(entry.cardInfo->cardGroup, entry.before).first->second;
    CountSetsAfterPack(received);
    return received;
}

CardBatchOpenResultData CardCollectionManager::BatchOpenWaitingPacks() {
    CardBatchOpenResultData result;
    // With no pack in hand, the count below covers the whole queue, including the front pack.
    packInHand = -1;
    // Each turn takes the front pack out of the queue, so the loop comes to an end. It also stops
    // once every card is collected, and the remaining packs stay queued.
    while (GetWaitingPackCount() > 0 && !IsAllCardsCollected()) {
        const int packID = RemoveOpenedWaitingPack(GetFirstWaitingPackID());
        ++result.openedPackCount;
        GameManager::Firebase->RecordMessageByEvent("Pack_Open",
                                                    {{"Pack_ID", packID}, {"TierID", TierID()}});
        const ReceivedCards received = AddCardsToCollection(OpenPack(packID));
        AddAll(result.entries, received);
    }
    // One event reports the whole batch, for example -3 after three packs.
    if (result.openedPackCount > 0)
        GameManager::Event->Fire(CardPackNumChangeEventArgs{-result.openedPackCount});
    return result;
}

void CardCollectionManager::DEBUG_OPEN_ALL_PACK() {
    // Empties the queue before the first pack is opened, so the loop runs over its own list. The
    // cards go in through AddCopy, and one save follows at the end.
    const std::vector<int> packs = std::exchange(Album().waitingCardPackIDList, {});
    std::map<int, int> packCounts, starCounts;
    for (const int packID : packs) {
        ++packCounts[packID];
        for (const CardInfoData* card : OpenPack(packID)) {
            AddCopy(*card);
            ++starCounts[card->cardType];
        }
    }
    Save();
    std::string opened = "Opend : ", got = "Got : ";
    for (const auto& [packID, count] : packCounts)
        opened += Format("packID {0} x {1} ", packID, count);
    for (const auto& [star, count] : starCounts) got += Format("CardType {0} x {1} ", star, count);
    Log::Warning("{0}", opened);
    Log::Warning("{0}", got);
    GameManager::Event->Fire(CardPackNumChangeEventArgs{static_cast<int>(packs.size())});
}
