// Rewards that the player owns already, but has not seen arrive: their icon still flies, or their
// panel is still open. The counters leave them out.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/SlotMap.h"
#include "framework/core/Singleton.h"
#include "tables/items/MergeItemData.h"

class PendingItemPool : public Singleton<PendingItemPool> {
public:
    // Left out for as long as somebody keeps this, whatever is flushed meanwhile.
    using Unseen = std::shared_ptr<const std::vector<MergeItemData>>;
    Unseen Withhold(std::vector<MergeItemData> items);

    // Left out until the icon lands, or until the time-out. Returns the flight's id, for ExecuteTask.
    int AddTask(const MergeItemData& mergeItemData, float timeout);
    std::vector<int> AddTasks(const std::vector<MergeItemData>& items, float timeout);
    // It landed: the counter may count up. Only the first call for an id counts.
    void ExecuteTask(int uid);
    // Forgets everything in flight; nothing is held back any more.
    void Flush();
    // The same, but card packs are still held back until they land, or until their time-out.
    void FlushExceptPacks();

    // What the counters leave out, as numbers of 0 or less.
    int CoinOffset() const { return OffsetOf(Coin); }
    int DiamondOffset() const { return OffsetOf(Diamond); }
    int EnergyOffset() const { return OffsetOf(Energy); }
    // Only packs in flight: their counter waits for an event, and none is fired when Unseen ends.
    int PackOffset() const { return offsets[Pack]; }
    int MurmelCoinOffset() const { return OffsetOf(MurmelCoin); }
    std::string Peek() const;  // for the developer console

private:
    enum Kind { Coin, Diamond, Energy, Pack, MurmelCoin, Other };
    static Kind KindOf(const MergeItemData& item);
    int OffsetOf(Kind kind) const;
    std::vector<std::weak_ptr<const std::vector<MergeItemData>>> withheld;
    SlotMap<int, MergeItemData> pool;
    int offsets[Other + 1] = {};
    int index = 0;
};
