// Props that wait to be put on the board. At first there is one entry for each, the newest first;
// from level 15 on each kind has one, with a count, in the order of the storage.
#include "engine/base/Numbers.h"
#include "engine/base/SlotSet.h"
#include "framework/core/Log.h"
#include "merge/board/PropSortingManager.h"
#include "merge/board/model/MergeModelDerived.h"
#include "player/PlayerDataComponent.h"
#include "services/experiments/ABTestManager.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropMergeData.h"

namespace {
constexpr int SortedFromLevel = 15;
// A generator route counts as known once the player has had this one of it.
constexpr std::size_t KeyLevel = 4;

int SortValue(int propId) {
    return PropSortingManager::Instance().CalculateSortValue(propId);
}
}  // namespace

bool MergeModel::CheckHasAdditionalPropId() const {
    return Data.useNewWaitingPropList ? !Data.newWaitingPropIDList.empty()
                                      : !Data.waitingPropIdList.empty();
}

std::vector<int> MergeModel::GetAllAdditionalPropIds() const {
    if (!Data.useNewWaitingPropList) return Data.waitingPropIdList;
    // Spells the counted form out: kinds 7 and 9 with counts 2 and 1 give 7, 7, 9. The two lists
    // belong together by index, so every change must keep them equally long.
    std::vector<int> all;
    for (std::size_t i = 0; i < Data.newWaitingPropIDList.size(); ++i)
        all.insert(all.end(), static_cast<std::size_t>(Data.newWaitingPropNumList[i]),
                   Data.newWaitingPropIDList[i]);
    return all;
}

// Each kind appears once, whichever form is in use; how many wait is not told.
SlotSet<int> MergeModel::GetAllAdditionalPropIDHashset() const {
    SlotSet<int> kinds;
    for (const int propId :
         Data.useNewWaitingPropList ? Data.newWaitingPropIDList : Data.waitingPropIdList)
        kinds.insert(propId);
    return kinds;
}

// Does not save, so that callers can add many props and save once.
void MergeModel::AddWaitingProp(int propId) {
    if (!Data.useNewWaitingPropList) {
        Data.waitingPropIdList.insert(Data.waitingPropIdList.begin(), propId);
        return;
    }
    auto& ids = Data.newWaitingPropIDList;
    auto& counts = Data.newWaitingPropNumList;
    const auto known = std::ranges::find(ids, propId);
    if (known != ids.end()) {
        ++counts[static_cast<std::size_t>(known - ids.begin())];
        return;
    }
    // Searches by sort value, not by ID, and therefore relies on the list being in that order
    // already. A new kind goes before those of equal value: among values 10, 20 and 30, another 20
    // takes index 1.
    const auto place = std::ranges::lower_bound(ids, SortValue(propId), {}, SortValue);
    // The count goes in first, while place still points into an unchanged list; inserting the ID
    // may move the list's memory and make place invalid.
    counts.insert(counts.begin() + (place - ids.begin()), 1);
    ids.insert(place, propId);
}

void MergeModel::AddAdditionalPropIdFirst(int propId) {
    AddWaitingProp(propId);
    SaveToLocal();
}

void MergeModel::RemoveFirstPropWithID(int propId) {
    auto& ids = Data.useNewWaitingPropList ? Data.newWaitingPropIDList : Data.waitingPropIdList;
    const auto found = std::ranges::find(ids, propId);
    if (found == ids.end()) {
        // A miss is logged only in the counted form. In either form it changes and saves nothing.
        if (Data.useNewWaitingPropList) Log::Error("Error RemoveFirstPropWithID : No Such ID");
        return;
    }
    if (Data.useNewWaitingPropList) {
        auto& counts = Data.newWaitingPropNumList;
        const auto count = counts.begin() + (found - ids.begin());
        // One prop is taken, not the whole kind. At zero the entry leaves both lists, so the kinds
        // that are listed are those that still wait.
        if (--*count < 1) {
            counts.erase(count);
            ids.erase(found);
        }
    } else {
        ids.erase(found);
    }
    SaveToLocal();
}

void MergeModel::InitWaitingPropIdList() {
    constexpr int FirstGift = 101551;
    // Replaces the whole list: two gifts, or none when UseMergeTaskOverrider says yes.
    Data.waitingPropIdList.assign(ABTestManager::UseMergeTaskOverrider() ? 0 : 2, FirstGift);
    SaveToLocal();
}

// Empties both forms, but leaves the flag that chooses between them and the props whose icon still
// flies.
void MergeModel::DEBUG_ClearWaitingPropIdList() {
    Data.waitingPropIdList.clear();
    Data.newWaitingPropIDList.clear();
    Data.newWaitingPropNumList.clear();
    SaveToLocal();
}

std::map<int, int> MergeModel::DropUnknownWaitingProps() {
    std::map<int, int> dropped;
    // Answers whether the prop has to go and adds it to the total. The log line comes before the
    // total is touched, because dropped[propId] creates the entry that contains looks for. An
    // unknown prop found once in a single list and 3 times in the counted one is logged once and
    // returned as 4.
    const auto drop = [&](int propId, int count) {
        if (GetPropType(propId) != PropType::None) return false;
        if (!dropped.contains(propId))
            Log::Error("The waiting prop {0} does not exist and is left out", propId);
        dropped[propId] = AddSaturated(dropped[propId], count);
        return true;
    };
    for (auto* single : {&Data.extraWaitingPropIdList, &Data.waitingPropIdList})
        std::erase_if(*single, [&](int propId) { return drop(propId, 1); });
    auto& ids = Data.newWaitingPropIDList;
    auto& counts = Data.newWaitingPropNumList;
    // Runs from the back so that an erased entry does not shift those still to be looked at.
    for (std::size_t i = ids.size(); i-- > 0;) {
        if (!drop(ids[i], counts[i])) continue;
        ids.erase(ids.begin() + static_cast<std::ptrdiff_t>(i));
        counts.erase(counts.begin() + static_cast<std::ptrdiff_t>(i));
    }
    if (!dropped.empty()) SaveToLocal();
    return dropped;
}

void MergeModel::TryStartUseNewWaitingPropListIfNot() {
    if (Data.useNewWaitingPropList || GameManager::PlayerData->GetAnimLevel() < SortedFromLevel)
        return;
    Data.newWaitingPropIDList.clear();
    Data.newWaitingPropNumList.clear();
    // Must be set before the loop, because AddWaitingProp chooses the list by it and would
    // otherwise refill the old one. The old list is emptied while its former content is walked: 5,
    // 3, 5 becomes two kinds, with 5 counted twice.
    Data.useNewWaitingPropList = true;
    for (const int propId : std::exchange(Data.waitingPropIdList, {})) AddWaitingProp(propId);
    SaveToLocal();
}

// ---- Props whose icon still flies

void MergeModel::AddExtraAdditionalPropID(int propId) {
    Data.extraWaitingPropIdList.push_back(propId);
    SaveToLocal();
}

bool MergeModel::SyncAllExtraAdditionalPropIDs() {
    if (Data.extraWaitingPropIdList.empty()) return false;
    // The props go in one by one, so in the uncounted form the one that was added last ends up
    // first.
    for (const int propId : std::exchange(Data.extraWaitingPropIdList, {})) AddWaitingProp(propId);
    SaveToLocal();
    return true;
}

// True when all that the item stands for were there.
bool MergeModel::SyncSpecificExtraAdditionalPropID(const MergeItemData& item) {
    auto& held = Data.extraWaitingPropIdList;
    int rest = item.itemNum;
    // What can be moved is moved even if it is not enough: an item of 3 with only 2 held moves
    // those 2, saves and answers false. An item of 0 answers true and saves nothing.
    while (rest > 0) {
        const auto found = std::ranges::find(held, item.itemID);
        if (found == held.end()) break;
        held.erase(found);
        AddWaitingProp(item.itemID);
        --rest;
    }
    if (rest < item.itemNum) SaveToLocal();
    return rest <= 0;
}

// ---- The order in which they are offered

void MergeModel::TryUpdatePriorityList(int newlyGeneratedProp) {
    auto& priorities = GetDerived().priorities;
    // Only a key prop can settle a route, so any other prop leaves the result standing. After a
    // reset, GetSortedWaitingPropList works it out anew.
    if (priorities && priorities->keyProps.contains(newlyGeneratedProp)) priorities.reset();
}

void MergeModel::Derived::FindPriorities(const MergeModel& model) {
    constexpr int NoPriority = 3;  // a SeriesType
    // Filled before the table is looked up, so that without a table there are empty sets, which
    // the caller can read, and not an empty optional.
    priorities.emplace();
    auto* routes = TableOf<DTMergePropMergeData>();
    if (!routes) return;
    for (auto& route : routes->GetAllRoutes()) {
        const std::vector<int>& props = route.MergeRoute();
        if (!route.IsGeneratorRoute || route.SeriesType == NoPriority || props.empty()) continue;
        // The fourth prop of the route, or the last of a shorter one: a route of 3 gives index 2.
        // Empty routes are skipped above, as the subtraction would wrap around for them.
        const int keyProp = props[std::min(props.size(), KeyLevel) - 1];
        // Once its key prop has been had, a route adds nothing; its props keep their priority only
        // through another route.
        if (model.CheckPropHasGenerated(keyProp)) continue;
        priorities->keyProps.insert(keyProp);
        priorities->props.insert(props.begin(), props.end());
    }
}

// Gives an order for showing and leaves the stored lists alone. In the uncounted form counts comes
// back empty.
std::vector<int> MergeModel::GetSortedWaitingPropList(std::vector<int>& counts) {
    Derived& known = GetDerived();
    if (!known.priorities) known.FindPriorities(*this);
    // The prop forced to the top has rank 0 even if it also lies on a priority route, since it is
    // asked about first.
    const auto rankOf = [&](int propId) {
        if (propId == forcePutOnTopPropID) return 0;
        return known.priorities->props.contains(propId) ? 1 : 2;
    };
    const bool isCounted = Data.useNewWaitingPropList;
    const auto& ids = isCounted ? Data.newWaitingPropIDList : Data.waitingPropIdList;
    std::vector<int> sorted;
    counts.clear();
    // One pass for each rank keeps the stored order within a rank. With 4, 8, 6 waiting, 8 forced
    // to the top and 6 on a priority route, the result is 8, 6, 4, and each count moves along with
    // its prop.
    for (int rank = 0; rank <= 2; ++rank) {
        for (std::size_t i = 0; i < ids.size(); ++i) {
            if (rankOf(ids[i]) != rank) continue;
            sorted.push_back(ids[i]);
            if (isCounted) counts.push_back(Data.newWaitingPropNumList[i]);
        }
    }
    return sorted;
}
