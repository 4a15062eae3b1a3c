/*
 * Tracks how much of each kind of reward the counters must leave out for now. Flights live in a
 * map by id, with a running negative sum per kind in offsets; withheld lists are held weakly and
 * summed afresh on each query. A flight ends through ExecuteTask, called on landing or by the
 * time-out, or through a flush. The map and the sums must change together.
 */
#include "player/items/PendingItemPool.h"

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/steps/TaskComponent.h"

PendingItemPool::Kind PendingItemPool::KindOf(const MergeItemData& item) {
    if (item.IsCoin()) return Coin;
    if (item.IsDiamond()) return Diamond;
    if (item.IsEnergy()) return Energy;
    if (item.IsCardPack()) return Pack;
    if (item.IsMurmelCoin()) return MurmelCoin;
    return Other;
}

PendingItemPool::Unseen PendingItemPool::Withhold(std::vector<MergeItemData> items) {
    // Lists whose owners have let go are dropped here, so the vector does not grow with each call.
    std::erase_if(withheld, [](const auto& each) { return each.expired(); });
    Unseen unseen = std::make_shared<const std::vector<MergeItemData>>(std::move(items));
    withheld.push_back(unseen);
    return unseen;
}

// With 20 coins in flight and a living list of 30, this gives -50; once the list's owner lets go,
// -20.
int PendingItemPool::OffsetOf(Kind kind) const {
    int offset = offsets[kind];
    for (const auto& each : withheld)
        if (const Unseen items = each.lock())
            for (const MergeItemData& item : *items)
                if (KindOf(item) == kind) offset = AddSaturated(offset, -item.itemNum);
    return offset;
}

// The time-out needs no cancelling: if the flight has landed or was flushed, its id is gone from
// the map and ExecuteTask returns at once.
int PendingItemPool::AddTask(const MergeItemData& mergeItemData, float timeout) {
    const int uid = ++index;
    pool[uid] = mergeItemData;
    offsets[KindOf(mergeItemData)] -= mergeItemData.itemNum;
    if (GameManager::Task)
        GameManager::Task->AddDelayTriggerTask(timeout,
                                               On(this, [this, uid] { ExecuteTask(uid); }));
    return uid;
}

std::vector<int> PendingItemPool::AddTasks(const std::vector<MergeItemData>& items, float timeout) {
    std::vector<int> ids;
    for (auto& item : items) ids.push_back(AddTask(item, timeout));
    return ids;
}

void PendingItemPool::ExecuteTask(int uid) {
    const MergeItemData* found = pool.Find(uid);
    if (!found) return;
    // Copied because the pointer leads into the map, and the entry is erased next.
    const MergeItemData item = *found;
    pool.erase(uid);
    const Kind kind = KindOf(item);
    // Restored before the event is fired, so a listener that reads the offset finds this flight
    // already gone.
    offsets[kind] += item.itemNum;
    if (!GameManager::Event) return;
    switch (kind) {
        case Coin:
            return GameManager::Event->Fire(CoinNumChangeEventArgs{item.itemNum});
        case Diamond:
            return GameManager::Event->Fire(DiamondNumChangedEventArgs{item.itemNum});
        case Energy:
            return GameManager::Event->Fire(EnergyNumChangeEventArgs{item.itemNum});
        case Pack:
            return GameManager::Event->Fire(CardPackNumChangeEventArgs{item.itemNum});
        case MurmelCoin:
            return GameManager::Event->Fire(MurmelCoinNumChangeEventArgs{item.itemNum});
        case Other:
            return;
    }
}

void PendingItemPool::Flush() {
    pool.clear();
    std::ranges::fill(offsets, 0);
}

// Packs go back under their old ids, so their time-outs and the ids held by callers still work.
// With 50 coins and packs of 1 and 3 in flight, the coin offset becomes 0 and the pack offset -4.
void PendingItemPool::FlushExceptPacks() {
    const auto flying = std::exchange(pool, {});
    std::ranges::fill(offsets, 0);
    for (const auto& [uid, item] : flying) {
        if (KindOf(item) != Pack) continue;
        pool[uid] = item;
        offsets[Pack] -= item.itemNum;
    }
}

std::string PendingItemPool::Peek() const {
    std::string text = Format("coin:{0} ; diamond:{1} ; energy:{2} murmelCoinCache:{3}\n",
                              CoinOffset(), DiamondOffset(), EnergyOffset(), MurmelCoinOffset());
    for (auto& [uid, item] : pool) text += Format("{0} : {1}\n", uid, item.ToSaveDataString());
    return text;
}
