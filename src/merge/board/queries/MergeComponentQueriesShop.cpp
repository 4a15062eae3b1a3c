// What the board's shop sells today. Half of it follows the orders: what leads to their props, as
// far as the player lacks them.

#include "engine/base/Chance.h"
#include "engine/base/SlotSet.h"
#include "framework/core/Log.h"
#include "merge/board/MergeComponent.h"
#include "merge/fronts/CurrentOrders.h"
#include "merge/inventory/Production.h"
#include "merge/orders/MergeTaskData.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/OrderBehaviours.h"
#include "tables/DataTableComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/fronts/KnownProps.h"
#include "tables/items/DTShopRandomGoods.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"
#include "tables/reading/WeightedPick.h"

namespace {
using Goods = std::vector<const ShopRandomGoodsData*>;

// The smallest part of a chain that the player has met and that has a place in the generator
// storage; `otherwise` stands for those who have met none.
int PickPart(int PropMergeData::*place, int otherwise) {
    // The column is passed in as a member pointer, so the same search serves generators and
    // instruments; a route belongs when its value there is above 0.
    std::vector<int> parts;
    if (auto* routes = TableOf<DTMergePropMergeData>())
        for (auto& route : routes->GetAllRoutes())
            if (const auto& chain = route.MergeRoute();
                route.*place > 0 && !chain.empty() && KnownProps::Get().KnowsChainOf(chain[0]))
                parts.push_back(chain[0]);
    // Also keeps the pick below from reaching into an empty list, as when there is no table or the
    // player knows no chain.
    if (parts.empty()) return otherwise;
    return parts[static_cast<std::size_t>(Chance::Range(0, static_cast<int>(parts.size())))];
}

Goods AvailableGoods() {
    const auto* table = TableOf<DTShopRandomGoods>();
    return table ? table->GetAllAvailableRandomGoodsData() : Goods();
}

// One weight per good, in the same order, so that the place picked among the weights is also the
// place in goods.
std::vector<int> WeightsOf(const Goods& goods) {
    std::vector<int> weights;
    for (auto* each : goods) weights.push_back(each->weight);
    return weights;
}

// How many orders ask for a prop that is merged: themselves, or for a dish made from it.
SlotMap<int, int> FindNeeds() {
    // A list of its own, so the pretended orders added below do not end up among the real ones.
    std::vector<const MergeTaskData*> orders = CurrentOrders::Get().GetRows();
    auto& content = CustomContentBehaviourCollection::Instance();
    for (auto* pretended : content.GetActiveBehaviours<MergeTaskBehaviour>())
        if (pretended->AffectShopArea2()) orders.push_back(pretended->GetFakeMergeTaskData());
    SlotMap<int, int> needs;
    for (const MergeTaskData* order : orders) {
        for (auto& item : order->RecipeItemDataList()) {
            const MergePropData* prop = Production::FindProp(item.itemID);
            if (!prop) {
                Log::Error("Unexpected item.itemID {0}", item.itemID);
            } else if (prop->ProductionType == 0) {
                // Counts one for each item of an order, whatever number it asks for. An order for
                // a dish of 3 and 4 and another for 3 itself give 3 twice and 4 once.
                ++needs[prop->ID];
            } else if (const auto* recipe = Production::FindRecipe(prop->ID)) {
                for (int material : recipe->MaterialIDList()) ++needs[material];
            }
        }
    }
    return needs;
}

// Finds the goods that lead to a prop: lower ones of its route, and the same for its sources.
struct RelatedGoods {
    SlotSet<int> offered;
    SlotSet<int> related;
    std::vector<int> path;

    void Visit(int propID) {
        const MergePropData* prop = Production::FindProp(propID);
        // Generators end the walk: neither they nor their lower ranks are looked for among the
        // goods.
        if (!prop || prop->propType == PropType::Generator_2) return;
        const Descent step(path, propID);
        if (!step) return;
        if (Production::IsCooked(*prop)) {
            // A dish isn't matched with the goods itself; the walk goes on to what it is cooked
            // from.
            if (const auto* recipe = Production::FindRecipe(propID))
                for (int material : recipe->MaterialIDList()) Visit(material);
        } else if (prop->ProductionType == 0) {
            // Lower ranks count as well as the prop itself, since they can be merged up to it.
            // What isn't offered is skipped, so related stays a part of offered.
            for (int each : Production::RouteUpTo(*prop))
                if (offered.contains(each)) related.insert(each);
            for (int source : prop->SourceIntList()) Visit(source);
        }
    }
};

SlotSet<int> FindRelatedGoods(const SlotSet<int>& offered) {
    SlotMap<int, int> owned;
    GameManager::Merge->ExternalGetAllPropNumOnChessboardAndStorageAndInstrumentMaterial(owned);
    // One walk serves all needs, so its related goods add up without duplicates.
    RelatedGoods walk{offered, {}, {}};
    for (auto& [propID, need] : FindNeeds()) {
        const int* const has = owned.Find(propID);
        // A prop without an entry isn't owned at all. With 1 owned and 2 needed, the prop is
        // followed; with 2 owned, it isn't.
        if (!has || *has < need) walk.Visit(propID);
    }
    // A member of a local object isn't moved by itself on return, so without std::move the set
    // would be copied.
    return std::move(walk.related);
}

using GoodsOfRoute = SlotMap<int, Goods>;

// In the order of the routes and of their props.
GoodsOfRoute ByRoute(const Goods& goods, const SlotSet<int>& chosen) {
    GoodsOfRoute byRoute;
    auto* routes = TableOf<DTMergePropMergeData>();
    if (!routes) return byRoute;
    for (auto& route : routes->GetAllRoutes()) {
        for (int propID : route.MergeRoute()) {
            const auto row = std::ranges::find(goods, propID, &ShopRandomGoodsData::id);
            // A route gets its entry with its first good, so the map holds no empty lists, and
            // PickFrom relies on that.
            if (row != goods.end() && chosen.contains(propID)) byRoute[route.ID].push_back(*row);
        }
    }
    return byRoute;
}

// Any route, but none again while there are others.
int PickRoute(const GoodsOfRoute& byRoute, const std::vector<int>& chosenBefore) {
    // The map must have at least one route, or there is nothing to index at the end; the caller
    // checks this.
    std::vector<int> candidates;
    for (auto& [route, goods] : byRoute) candidates.push_back(route);
    for (int route : chosenBefore)
        if (candidates.size() > 1) std::erase(candidates, route);
    return candidates[static_cast<std::size_t>(
        Chance::Range(0, static_cast<int>(candidates.size())))];
}

int PickFrom(const Goods& goods) {
    return goods[static_cast<std::size_t>(WeightedPick::LastLendsFirst(WeightsOf(goods)))]->id;
}
}  // namespace

std::array<int, 5> MergeComponent::GetRandomDailyPropArea1IDs() const {
    // The first three are the same on all days. The numbers in the calls below are the props used
    // when the player has met no fitting chain.
    return {114500, 100620, MergeItemData::ACCELERATE_ID,
            PickPart(&PropMergeData::IndexForGenerator, 101551),
            PickPart(&PropMergeData::IndexForInstrument, 101651)};
}

std::array<int, 6> MergeComponent::GetRandomDailyPropArea2IDs() const {
    // All zeros at first, and returned so when the shop isn't shown or has no goods.
    std::array<int, 6> ids{};
    Goods goods = AvailableGoods();
    if (!GameManager::PlayerData->ShowShopEntrance() || goods.empty()) return ids;
    for (int& id : ids) {
        const int place = WeightedPick::Fair(WeightsOf(goods));
        id = goods[static_cast<std::size_t>(place)]->id;
        // Picked goods leave the list so that they don't repeat, but the last one stays to fill
        // the remaining places. With 4 goods, the first four ids differ and the last two repeat
        // the fourth.
        if (goods.size() > 1) goods.erase(goods.begin() + place);
    }
    return ids;
}

std::array<int, 6> MergeComponent::GetRandomDailyPropArea2IDsByMergeTask() const {
    std::array<int, 6> ids{};
    if (!GameManager::PlayerData->ShowShopEntrance()) return ids;
    const Goods goods = AvailableGoods();
    SlotSet<int> offered;
    // The ids of today's goods limit both groupings below, so a related prop that isn't on sale
    // cannot be picked.
    for (auto* each : goods) offered.insert(each->id);
    const GoodsOfRoute related = ByRoute(goods, FindRelatedGoods(offered));
    const GoodsOfRoute all = ByRoute(goods, offered);
    std::vector<int> chosen;
    for (int& id : ids) {
        // Related routes come first, one place for each. With 2 of them, the first two ids come
        // from those and the other four from all routes; with none, all six do.
        const GoodsOfRoute& source = chosen.size() < related.size() ? related : all;
        // Reached when no good on sale belongs to a route; the places left stay 0.
        if (source.empty()) break;
        chosen.push_back(PickRoute(source, chosen));
        // The route was picked from the keys of this same source, so Find has an entry to give.
        id = PickFrom(*source.Find(chosen.back()));
    }
    return ids;
}
