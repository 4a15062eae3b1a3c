/*
 * Trades outdated props for the generators of newly opened special slots, in one run that first
 * decides and then acts. Recycling is told the new generators with their routes and pay rules, and
 * is then asked about each prop in the storage, on the board and waiting beside it. Finish turns
 * its notes into the sorted report. Only after that does the model change: the new slots are
 * filled, the old props removed, the pay given and the listeners told.
 */
#include "merge/inventory/storage/generators/AutoRecycling.h"

#include "engine/base/Numbers.h"
#include "engine/base/SlotSet.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/PropKeys.h"
#include "merge/board/model/MergeModel.h"
#include "merge/props/PropLogic.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropMergeData.h"
#include "tables/storage/DTMergeStorageSpecialPage.h"

namespace {
// What one run takes, and what the player is told of it.
class Recycling {
public:
    explicit Recycling(const DTMergeStorageSpecialPage& page) : page(page) {}

    // A prop of two generators belongs to the first one.
    void AddGenerator(int generator, const PropMergeData* route) {
        constexpr int PaysCards = 1;
        info.allMaxLevelGenerators.push_back(MergeItemData::FromSinglePropID(generator));
        // A generator without a route is still listed and given, but replaces nothing.
        if (route)
            for (const int propID : route->MergeRoute())
                if (!generatorOf.contains(propID)) generatorOf[propID] = generator;
        const PropRecycleConfig* rule = page.GetPropRecycleConfig(generator);
        if (!rule) return;
        // Here, too, the first generator wins: if its rule pays 2 for a prop and a later one pays
        // 3, the prop is worth 2.
        for (auto& [propID, amount] : rule->RecycleConfigDic())
            if (!payOf.contains(propID)) payOf[propID] = {amount, rule->recycleType == PaysCards};
    }

    // Whether the prop is recycled; `count` of it are noted then. The uses that cards and merges gave
    // it stay with the best generator.
    bool Takes(int propID, int count, int extraUses = 0) {
        // The route goes before the pay rules, so a lower generator is never paid for, even if a
        // rule names it.
        if (const int* generator = generatorOf.Find(propID)) {
            // Uses from many props add up here, and the sum stops at the limit instead of
            // overflowing.
            extraUsesOf[*generator] = AddSaturated(extraUsesOf[*generator], extraUses);
            // An old copy of the best generator itself is taken as well, and its uses are kept,
            // but it is neither a lower one nor an upgrade in the report.
            if (*generator == propID) return true;
            info.recycledLowLevelGenerators.push_back(Props(propID, count));
            upgraded.insert(*generator);
            return true;
        }
        const Pay* pay = payOf.Find(propID);
        if (!pay) return false;
        // Three props at 2 energy each add 6 to energyNum, and are reported as one item with a
        // count of 3.
        taken[propID] += count;
        (pay->inCards ? info.accelerateCardNum : info.energyNum) += pay->amount * count;
        return true;
    }

    // To be called once, when all props have been offered: it moves the report out. The uses by
    // generator stay behind for the caller.
    MergeStorageAutoRecycleInfo Finish() {
        for (const int generator : upgraded)
            info.upgradedMaxLevelGenerators.push_back(MergeItemData::FromSinglePropID(generator));
        for (auto& [propID, count] : taken) info.recycledProps.push_back(Props(propID, count));

        const auto place = [this](const MergeItemData& item) {
            return page.GetPropIndex(item.itemID);
        };
        // Generators with a higher index on the page come first; equal ones keep their order.
        std::ranges::stable_sort(info.upgradedMaxLevelGenerators, std::greater(), place);
        std::ranges::stable_sort(info.allMaxLevelGenerators, std::greater(), place);
        std::ranges::stable_sort(
            info.recycledLowLevelGenerators, std::greater(), [this](const MergeItemData& item) {
                // Grouped by the generator that replaces them, and within a group the higher id
                // first: (5, 103), (5, 101), (4, 210).
                return std::pair(page.GetPropIndex(generatorOf[item.itemID]), item.itemID);
            });
        return std::move(info);
    }

    MergeStorageAutoRecycleInfo info;
    SlotMap<int, int> extraUsesOf;  // by best generator

private:
    struct Pay {
        int amount = 0;
        bool inCards = false;
    };
    static MergeItemData Props(int propID, int count) {
        return {MergeItemDataType::MergeProp, propID, count};
    }

    const DTMergeStorageSpecialPage& page;
    SlotMap<int, int> generatorOf;
    SlotMap<int, Pay> payOf;
    SlotMap<int, int> taken;
    SlotSet<int> upgraded;
};

// Where the recycled props are.
struct Places {
    std::vector<int> slots;  // of the storage
    PropList onBoard;
    std::vector<int> waiting;  // beside the board: an id for each prop
};

// Only looks and notes, nothing is removed yet. Every prop that Takes accepts must also be put
// into `places`, or it would be reported and paid for but stay with the player.
Places FindProps(Recycling& recycling) {
    MergeModel& model = MergeModel::Instance();
    Places places;
    const std::vector<int> stored = model.GetStorageIDList();
    for (int i = 0; i < std::ssize(stored); ++i) {
        // Declared inside the loop, so that no prop inherits the uses of the one before it.
        int extraUses = 0;
        model.GetPropInBox(i).Read(PropKeys::ExtraUses, extraUses);
        if (recycling.Takes(stored[static_cast<std::size_t>(i)], 1, extraUses))
            places.slots.push_back(i);
    }
    for (const Square* square : GameManager::Merge->GetSquares().All()) {
        PropLogic* prop = square->GetFilledProp();
        if (prop && recycling.Takes(prop->propId, 1, prop->extraManualCapacity))
            places.onBoard.push_back(prop);
    }
    std::vector<int> counts;
    const std::vector<int> offered = model.GetSortedWaitingPropList(counts);
    for (std::size_t i = 0; i < offered.size(); ++i) {
        // Without counts each entry stands for one prop.
        const int count = counts.empty() ? 1 : counts[i];
        // The id is repeated for each prop, because Remove takes them away one by one: a count of
        // 3 gives three entries.
        if (recycling.Takes(offered[i], count))
            places.waiting.insert(places.waiting.end(), static_cast<std::size_t>(count),
                                  offered[i]);
    }
    return places;
}

void Remove(const Places& places) {
    for (const int slot : places.slots) GameManager::PlayerData->RemovePropFromStorage(slot);
    for (auto& prop : places.onBoard)
        if (prop) GameManager::Merge->ReleaseProp(prop.Get(), true);
    // Saved once after all have been released, not for each prop.
    if (!places.onBoard.empty()) GameManager::Merge->SavePropDistributedMap();
    for (const int propID : places.waiting) MergeModel::Instance().RemoveFirstPropWithID(propID);
}

void Pay(const MergeItemData& item) {
    // Spares the player an empty reward when nothing was paid in this currency.
    if (item.itemNum > 0)
        RewardManager::Instance().AddRewardWithoutAnim(item, "MaxLevelGeneratorRecycle", true);
}
}  // namespace

MergeStorageAutoRecycleInfo AutoRecycleMergeStorage() {
    const auto* page = TableOf<DTMergeStorageSpecialPage>();
    auto* routes = TableOf<DTMergePropMergeData>();
    if (!page || !routes) return {};

    // First everything is decided, so that no run stops half way.
    MergeModel& model = MergeModel::Instance();
    Recycling recycling(*page);
    // Only slots opened since the last run: with 2 as the last index and 5 available, slots 3 and
    // 4. When there are none, no generator is added and the run ends below.
    for (int slot = model.GetLastAutoRecycleIndex() + 1;
         slot < model.GetStorageSpecialPageAvailableNum(); ++slot) {
        const int generator = page->GetDataRow(slot)->propID;
        recycling.AddGenerator(generator, routes->GetDataRowContainingTargetPropID(generator));
    }
    if (recycling.info.allMaxLevelGenerators.empty()) return {};

    // The search comes before the new slots are filled, so it sees the props as they were before
    // the new generators arrived. Finish has to wait for it, as the search fills the report.
    const Places places = FindProps(recycling);
    MergeStorageAutoRecycleInfo info = recycling.Finish();

    model.FillNewSpecialPageSlots(recycling.extraUsesOf);
    Remove(places);
    Pay(MergeItemData::AccelerateItemData(info.accelerateCardNum));
    Pay(MergeItemData::EnergyItemData(info.energyNum));

    // The events come last, so that listeners find the storage, the board and the pay already
    // settled.
    if (!places.waiting.empty()) GameManager::Event->Fire(AdditionalPropAddEventArgs{});
    GameManager::Event->Fire(CommonEventType::MergeGeneratorStorageChanged);
    GameManager::Event->Fire(CommonEventType::StorageNumChangeEvent);
    return info;
}
