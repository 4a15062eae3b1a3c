/*
 * Keeps the player's currencies, accelerate cards and portrait lists in Data, and saves after
 * changes. Credits go to a main or an additional count; spending folds the additional count into
 * the main one first, and SyncAllItemData folds all of them at once. Totals add both counts, and
 * the current values also add the offsets of PendingItemPool, which are 0 or less. Spending
 * diamonds or energy and gaining coins is also reported to the quest counters.
 */
#include "player/items/ItemModel.h"

#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/PlayerHooks.h"
#include "player/energy/MergeEnergyComponent.h"
#include "player/fronts/BehaviourRecords.h"
#include "player/items/PendingItemPool.h"
#include "player/profile/DTUserPortrait.h"
#include "tables/DataTableComponent.h"

FIELDS_OF(ItemModelData, coin, diamond, energy, additionalCoin, additionalDiamond, additionalEnergy,
          accelerateItem, unlockedPortraitIDList, portraitRedPointIDList, murmelCoin,
          additionalMurmelCoin)

int ItemModel::GetCoinTotal() const {
    return AddSaturated(Data.coin, Data.additionalCoin);
}
int ItemModel::GetDiamondTotal() const {
    return AddSaturated(Data.diamond, Data.additionalDiamond);
}
int ItemModel::GetEnergyTotal() const {
    return AddSaturated(Data.energy, Data.additionalEnergy);
}
int ItemModel::GetMurmelCoinTotal() const {
    return AddSaturated(Data.murmelCoin, Data.additionalMurmelCoin);
}

int ItemModel::GetCoinCurrent() const {
    // With 100 coins, 50 additional and those 50 still in flight, the total is 150 and the offset
    // -50, so the counter shows 100.
    return AddSaturated(GetCoinTotal(), PendingItemPool::Instance().CoinOffset());
}
int ItemModel::GetDiamondCurrent() const {
    return AddSaturated(GetDiamondTotal(), PendingItemPool::Instance().DiamondOffset());
}
int ItemModel::GetEnergyCurrent() const {
    return AddSaturated(GetEnergyTotal(), PendingItemPool::Instance().EnergyOffset());
}
int ItemModel::GetMurmelCoinCurrent() const {
    return AddSaturated(GetMurmelCoinTotal(), PendingItemPool::Instance().MurmelCoinOffset());
}

// The references must point into Data, since SaveToLocal stores that. The fold is kept and saved
// even when the answer is false: with 30 and 50 additional, asking for 100 fails and leaves 80 and
// 0, while asking for 60 succeeds and leaves 20 and 0. Testing before subtracting keeps the count
// from going below 0.
bool ItemModel::Use(int& count, int& additional, int num) {
    if (num < 0) return false;
    if (additional > 0) count = AddSaturated(count, std::exchange(additional, 0));
    const bool isEnough = count >= num;
    if (isEnough) count -= num;
    SaveToLocal();
    return isEnough;
}

bool ItemModel::UseCoin(int num) {
    return Use(Data.coin, Data.additionalCoin, num);
}
bool ItemModel::UseMurmelCoin(int num) {
    return Use(Data.murmelCoin, Data.additionalMurmelCoin, num);
}
bool ItemModel::UseDiamond(int num) {
    if (!Use(Data.diamond, Data.additionalDiamond, num)) return false;
    // Reached only after the payment went through, so refused spending never counts for a quest.
    RunHooks(QuestCounters(), TaskPassTaskType::SpendDiamond_3, num);
    return true;
}
bool ItemModel::UseEnergy(int num) {
    if (!Use(Data.energy, Data.additionalEnergy, num)) return false;
    BehaviourRecords::Get().RecordAccumulatedStaminaConsumed(num);
    RunHooks(QuestCounters(), TaskPassTaskType::SpendEnergy_5, num);
    auto& recovery = GameManager::MergeEnergy;
    // Use has already folded the additional energy in, so the main count alone is everything the
    // player has left to compare with the limit.
    if (recovery && Data.energy < recovery->CurrentMaxRestoreEnergyNum())
        recovery->StartRestoreEnergy();
    return true;
}

void ItemModel::Add(int& count, int num) {
    if (num <= 0) return;
    count = AddSaturated(count, num);
    SaveToLocal();
}

void ItemModel::AddCoin(int num, bool skipTask) {
    Add(Data.coin, num);
    // Add ignores amounts of 0 or less without telling the caller, so the test is repeated here to
    // keep them from the quests.
    if (!skipTask && num > 0) RunHooks(QuestCounters(), TaskPassTaskType::GetGold_6, num);
}
void ItemModel::AddAdditionalCoin(int num) {
    Add(Data.additionalCoin, num);
    // Quests count these coins when they are credited. The later fold into the main count runs no
    // hook, so they are not counted twice.
    if (num > 0) RunHooks(QuestCounters(), TaskPassTaskType::GetGold_6, num);
}
void ItemModel::AddDiamond(int num) {
    Add(Data.diamond, num);
}
void ItemModel::AddEnergy(int num) {
    Add(Data.energy, num);
}
void ItemModel::AddMurmelCoin(int num) {
    Add(Data.murmelCoin, num);
}
void ItemModel::AddAdditionalDiamond(int num) {
    Add(Data.additionalDiamond, num);
}
void ItemModel::AddAdditionalEnergy(int num) {
    Add(Data.additionalEnergy, num);
}
void ItemModel::AddAdditionalMurmelCoin(int num) {
    Add(Data.additionalMurmelCoin, num);
}

// Totals stay the same, as each amount only moves from one count to the other. The events carry
// the amounts moved, not the new totals, and are fired even for a currency where that is 0.
void ItemModel::SyncAllItemData(bool sendExpAndItemEvent) {
    const auto fold = [](int& count, int& additional) {
        const int moved = std::exchange(additional, 0);
        count = AddSaturated(count, moved);
        return moved;
    };
    const int coins = fold(Data.coin, Data.additionalCoin);
    const int diamonds = fold(Data.diamond, Data.additionalDiamond);
    const int energy = fold(Data.energy, Data.additionalEnergy);
    const int murmelCoins = fold(Data.murmelCoin, Data.additionalMurmelCoin);
    SaveToLocal();
    if (sendExpAndItemEvent && GameManager::Event) {
        GameManager::Event->Fire(CoinNumChangeEventArgs{coins});
        GameManager::Event->Fire(DiamondNumChangedEventArgs{diamonds});
        GameManager::Event->Fire(EnergyNumChangeEventArgs{energy});
        GameManager::Event->Fire(MurmelCoinNumChangeEventArgs{murmelCoins});
    }
    // Clears the offsets of currency in flight, so the current values rise to the totals, less
    // whatever a living Unseen still withholds.
    PendingItemPool::Instance().FlushExceptPacks();
}

void ItemModel::SetAccelerateItem(int num) {
    Data.accelerateItem = std::max(num, 0);
    SaveToLocal();
}

bool ItemModel::UnlockPortraitIDContains(int targetPortraitID) const {
    return Contains(Data.unlockedPortraitIDList, targetPortraitID);
}
bool ItemModel::PortraitRedPointIDContains(int targetPortraitID) const {
    return Contains(Data.portraitRedPointIDList, targetPortraitID);
}
// The id is appended without a search, so a repeated call lists it twice; UnlockPortraitIDContains
// tells beforehand whether it is there.
void ItemModel::AddUnlockedPortraitID(int portraitID) {
    Data.unlockedPortraitIDList.push_back(portraitID);
    Data.portraitRedPointIDList.push_back(portraitID);
    SaveToLocal();
}
void ItemModel::RemoveAllPortraitRedPointIDOfType(int type) {
    const DTUserPortrait* portraits = TableOf<DTUserPortrait>();
    // Without the table each id would look unknown and lose its red point, so nothing is touched.
    if (!portraits) return;
    // What the table no longer has could never be looked at, and its red point would stay for good.
    std::erase_if(Data.portraitRedPointIDList, [&](int id) {
        const UserPortraitData* row = portraits->GetDataRow(id);
        return !row || row->Type == type;
    });
    SaveToLocal();
}

// A save may come from outside: nobody owes anything.
void ItemModel::Repair(ItemModelData& record) const {
    // Only counts below 0 change: -5 becomes 0, and 7 stays. A count added to the record needs a
    // place in this list to be covered.
    for (int* count : {&record.coin, &record.diamond, &record.energy, &record.additionalCoin,
                       &record.additionalDiamond, &record.additionalEnergy, &record.accelerateItem,
                       &record.murmelCoin, &record.additionalMurmelCoin})
        *count = std::max(*count, 0);
}
