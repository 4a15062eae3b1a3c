// Rewards whose icon is still flying to its counter. They belong to the player already; the
// counters leave them out until they land, or until the time-out.
#pragma once

#include <string>
#include <vector>

#include "engine/base/SlotMap.h"
#include "framework/core/Singleton.h"
#include "tables/items/MergeItemData.h"

class PendingItemPool : public Singleton<PendingItemPool> {
public:
    // Returns the flight's id, for ExecuteTask.
    int AddTask(const MergeItemData& mergeItemData, float timeout);
    std::vector<int> AddTasks(const std::vector<MergeItemData>& items, float timeout);
    // It landed: the counter may count up. Only the first call for an id counts.
    void ExecuteTask(int uid);
    // Forgets everything in flight; nothing is held back any more.
    void Flush();

    // What the counters leave out, as numbers of 0 or less.
    int CoinOffset() const { return offsets[Coin]; }
    int DiamondOffset() const { return offsets[Diamond]; }
    int EnergyOffset() const { return offsets[Energy]; }
    int PackOffset() const { return offsets[Pack]; }
    int MurmelCoinOffset() const { return offsets[MurmelCoin]; }
    std::string Peek() const;  // for the developer console

private:
    enum Kind { Coin, Diamond, Energy, Pack, MurmelCoin, Other };
    static Kind KindOf(const MergeItemData& item);
    SlotMap<int, MergeItemData> pool;
    int offsets[Other + 1] = {};
    int index = 0;
};
