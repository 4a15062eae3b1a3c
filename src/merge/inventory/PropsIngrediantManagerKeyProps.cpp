// What the orders lack of the props that generators give, and the graph of all that they need.
#include <numeric>

#include "engine/base/Lists.h"
#include "engine/base/SlotSet.h"
#include "engine/frame/Clock.h"
#include "merge/board/MergeComponent.h"
#include "merge/inventory/Production.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/props/PropsManager.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTMergePropData.h"

namespace {
using PropCounts = PropsIngrediantManager::PropCounts;

// Needs for these are served last.
constexpr int LowPriorityProps[] = {101851, 200426, 200448, 200813, 200912, 201328};

// Serves the needs of orders from a pool of props, and notes what is missing.
struct KeyPropWalk {
    // Both maps belong to the manager and are changed in place: what is left in the pool after the
    // walk is the surplus that IsSufficientKeyProp reads.
    PropCounts& missing;
    PropCounts& pool;
    PropCounts deferred;
    // Set for the second pass, in which low priority props are served instead of being put off
    // again.
    bool servesDeferred = false;
    std::vector<int> path;

    // Takes from the pool first, then passes on only the rest to materials, lower levels or the
    // source. The order of calls therefore decides who gets scarce pieces.
    void Need(int propID, int count) {
        const MergePropData* prop = Production::FindProp(propID);
        if (!prop || count < 1) return;
        if (!servesDeferred && Contains(LowPriorityProps, propID)) {
            deferred[propID] += count;
            return;
        }
        count -= TakeFromPool(propID, count);
        const Descent step(path, propID);
        if (count == 0 || !step) return;
        if (Production::IsCooked(*prop)) {
            for (int material : Production::MaterialsOf(propID)) Need(material, count);
            return;
        }
        const MergePropData* source = Production::FindFirstSource(*prop);
        if (!source) return;
        const bool isConverted = source->propType == PropType::ChangeToOtherProp_3;
        if (!isConverted && source->propType != PropType::Generator_2) return;
        // Noted at every level on the way down. With one level 3 prop needed and one of level 2
        // held, a converted chain notes one of level 3, then one of level 2, then asks for two of
        // level 1.
        missing[propID] += count;
        // For a prop from a generator the shortage stays at its own level; nothing below it is
        // asked for.
        if (!isConverted) return;
        if (prop->Level > 1) {
            Need(Production::LowerPropID(*prop), 2 * count);
        } else {
            NeedSource(source->ID, propID, count);
        }
    }

    // Gives what there is, up to the count, and drops the entry once it is used up.
    int TakeFromPool(int propID, int count) {
        int* const held = pool.Find(propID);
        if (!held) return 0;
        const int taken = std::min(*held, count);
        *held -= taken;
        if (*held == 0) pool.erase(propID);
        return taken;
    }

    // A source turns into a prop of each of its kinds at every use; what the last one keeps, and
    // the other kinds, serve later needs.
    void NeedSource(int sourceID, int propID, int count) {
        // At least one use, or the division below would be by zero.
        const int uses = std::max(Production::MaxCapacity(sourceID), 1);
        // Rounded up. For 5 pieces at 3 uses each that is 2 sources with 1 use kept, so the pool
        // gains 1 of the wanted kind and 6 of each other kind.
        const int sources = (count + uses - 1) / uses;
        const int usesKept = sources * uses - count;
        for (int converted : Production::ConversionsOf(sourceID)) {
            if (usesKept > 0) pool[converted] += usesKept;
            if (converted != propID) pool[converted] += count;
        }
        Need(sourceID, sources);
    }
};

// Sources that nobody needed as such stand for what they turn into.
void ConvertLeftovers(const SlotMap<int, std::vector<int>>& usesLeft, PropCounts& pool) {
    for (auto& [propID, uses] : usesLeft) {
        const int* const left = pool.Find(propID);
        if (!left) continue;
        // The pool may hold fewer pieces than were listed at the start, and then the last entries
        // of the list stand for them. With uses {1, 3, 2} and two pieces left, the sum is 5 for
        // each kind that they turn into.
        const auto counted = std::min<std::ptrdiff_t>(*left, std::ssize(uses));
        const int sum = std::accumulate(uses.end() - counted, uses.end(), 0);
        for (int converted : Production::ConversionsOf(propID)) pool[converted] += sum;
        // The source must leave the pool, or it would count both as itself and as what it turns
        // into.
        pool.erase(propID);
    }
}
}  // namespace

void PropsIngrediantManager::FindKeyProps() {
    Holdings held = PreparePropDic();
    propNumDic = std::move(held.counts);
    keyPropNumDic.clear();
    KeyPropWalk walk{keyPropNumDic, propNumDic, {}, false, {}};
    for (const MergeTaskData* order : GetAllTasks())
        for (auto& item : order->RecipeItemDataList()) walk.Need(item.itemID, item.itemNum);
    // Has to come between the two passes: ordinary needs may still claim a source as such, while
    // the deferred ones can already draw on what the leftover sources turn into.
    ConvertLeftovers(held.usesLeft, propNumDic);
    // Also keeps Need from adding to the deferred map while the loop below runs over it.
    walk.servesDeferred = true;
    for (auto& [propID, count] : walk.deferred) walk.Need(propID, count);
}

bool PropsIngrediantManager::IsSufficientKeyProp(int propID) {
    // The exchange stores the current frame and gives back the last one, so the search runs once
    // per frame. Changes to the board later in that frame show up in the next.
    if (std::exchange(keyPropFrame, Clock::FrameNumber()) != Clock::FrameNumber()) FindKeyProps();
    // A prop that was never noted as missing needs no look at its route.
    if (!keyPropNumDic.contains(propID)) return false;
    // Going up the route, what is left of lower props counts as what it merges into.
    int balance = 0;
    // Counted in pieces of the lowest level. If one level 3 prop is missing, with one of level 2
    // and two of level 1 left over, the balance is 2 + 2 - 4 = 0 and nothing is lacking. With only
    // one of level 1 it is -1, and the answer is true.
    int worth = 1;
    for (int each : GameManager::Merge->GetMergeRouteList(propID)) {
        if (const int* left = propNumDic.Find(each)) balance += *left * worth;
        if (const int* missing = keyPropNumDic.Find(each)) {
            balance -= *missing * worth;
            if (each == propID) return balance < 0;
            // A shortage at a lower level is not charged to the levels above; only a surplus is
            // carried up.
            balance = std::max(balance, 0);
        }
        worth *= 2;
    }
    return false;
}

std::optional<PropGraph> PropsIngrediantManager::GetCurrentPropGraph() const {
    return GetCurrentPropGraph(PreparePropDic());
}

std::optional<PropGraph> PropsIngrediantManager::GetCurrentPropGraph(
    const Holdings& holdings) const {
    const PropsManager* input = PropsManager::Instance.Get();
    if (GameManager::Merge->RecentType != MergeComponentType::MainBoard_1 || !input ||
        !input->isMainBoardPropsManager)
        return std::nullopt;
    return BuildPropGraph(GetAllTasks(), holdings);
}

PropGraph PropsIngrediantManager::BuildPropGraph(const std::vector<const MergeTaskData*>& orders,
                                                 const Holdings& holdings) {
    PropGraph graph;
    // The orders go in first, because the check below asks whether they already brought a
    // conversion into the graph.
    for (const MergeTaskData* order : orders)
        for (auto& item : order->RecipeItemDataList()) graph.AddDemand(item.itemID, item.itemNum);
    // A source that is partly used up covers less than a whole one.
    for (auto& [propID, uses] : holdings.usesLeft) {
        const std::vector<int> conversions = Production::ConversionsOf(propID);
        // Supply counts whole pieces, so uses already spent are set against it as extra demand. At
        // a capacity of 5, two pieces with 3 and 5 uses left have 2 spent, which adds a demand of
        // 2 for the first conversion.
        const int used = Production::MaxCapacity(propID) * static_cast<int>(uses.size()) -
                         std::accumulate(uses.begin(), uses.end(), 0);
        if (used >= 1 && !conversions.empty() && graph.GetNodes().contains(conversions.front()))
            graph.AddDemand(conversions.front(), used);
    }
    for (auto& [propID, count] : holdings.counts) graph.AddSupply(propID, count);
    return graph;
}

// Empty when there is no graph, such as on another board than the main one.
SlotSet<int> PropsIngrediantManager::GetUsableProps(const SlotSet<int>& props) const {
    SlotSet<int> usable;
    if (std::optional<PropGraph> graph = GetCurrentPropGraph())
        for (int propID : props)
            if (graph->IsInShortage(propID)) usable.insert(propID);
    return usable;
}
