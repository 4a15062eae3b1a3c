// Which props orders call for in a bubble.
#include "framework/core/Log.h"
#include "merge/fronts/CurrentOrders.h"
#include "merge/inventory/Production.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/orders/MergeTaskData.h"
#include "player/PlayerDataComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTMergePropData.h"

namespace {
// Walks from what is ordered down to what a merge can bring.
struct BubbleWalk {
    // The caller's own map: one walk serves the whole run over the orders, so counts from several
    // items add up in it.
    SlotMap<int, int>& limits;
    std::vector<int> path;

    // A cooked prop is not counted itself, only its materials are. Each visit adds one, however
    // many pieces the order wants.
    void Discount(int propID) {
        const MergePropData* prop = Production::FindProp(propID);
        const Descent step(path, propID);
        if (!prop || !step) return;
        if (Production::IsCooked(*prop)) {
            if (const auto* recipe = Production::FindRecipe(propID))
                for (int material : recipe->MaterialIDList()) Discount(material);
            return;
        }
        const std::vector<int> sources = prop->SourceIntList();
        // The check for sources also keeps PropBefore right: up to level 2 it reads the first
        // source without asking whether there is one.
        if (prop->mustDropBubble < 1 || (prop->Level < 3 && sources.empty())) return;
        const int inBubble = PropBefore(*prop, sources);
        const MergePropData* offered = Production::FindProp(inBubble);
        if (offered && offered->DiaBuyPropBuy() < DearestBubble) {
            ++limits[inBubble];
        } else {
            Log::Error("ERROR AT AddPropToDiscountBubbleDic  ID={0}", inBubble);
        }
    }
    // One that saves the player the last step towards it; -1 without one.
    static int PropBefore(const MergePropData& prop, const std::vector<int>& sources) {
        // Level 2 leads to the source itself, higher levels to the next lower prop of their own
        // chain, and level 1 to the prop below its source.
        if (prop.Level == 2) return sources.front();
        const MergePropData* from = prop.Level > 2 ? &prop : Production::FindProp(sources.front());
        const int lower = from ? Production::LowerPropID(*from) : 0;
        return lower > 0 ? lower : -1;
    }

    // Passes the ordered count on to a source unchanged, but asks for one of each material. With 3
    // ordered, a first chance of 0.95 adds 3. At 0.5 a level 1 prop hands the 3 to its source, and
    // a higher one adds nothing.
    void Force(int propID, int count) {
        constexpr float AlmostSure = 0.9f;
        const MergePropData* prop = Production::FindProp(propID);
        const Descent step(path, propID);
        if (!prop || !step) return;
        if (Production::IsCooked(*prop)) {
            if (const auto* recipe = Production::FindRecipe(propID))
                for (int material : recipe->MaterialIDList()) Force(material, 1);
            return;
        }
        const std::vector<float> chances = prop->BubblePossibilities();
        if (!chances.empty() && chances.front() > AlmostSure) {
            limits[propID] += count;
        } else if (const auto* source = Production::FindFirstSource(*prop);
                   source && prop->Level == 1) {
            Force(source->ID, count);
        }
    }

    static constexpr int DearestBubble = 10000;  // diamonds; from here on it is never in one
};
}  // namespace

void PropsIngrediantManager::ResetPropLimitToProduceDiscountBubble(PropCounts& limits) const {
    limits.clear();
    BubbleWalk walk{limits, {}};
    // Props that the player has generated before get no discount bubble; the forced ones below
    // make no such exception.
    for (const MergeTaskData* order : CurrentOrders::Get().GetRows())
        for (auto& item : order->RecipeItemDataList())
            if (!GameManager::PlayerData->CheckPropHasGenerated(item.itemID))
                walk.Discount(item.itemID);
}

void PropsIngrediantManager::ResetPropLimitToForceProduceBubble(PropCounts& limits) const {
    limits.clear();
    BubbleWalk walk{limits, {}};
    for (const MergeTaskData* order : CurrentOrders::Get().GetRows())
        for (auto& item : order->RecipeItemDataList()) walk.Force(item.itemID, item.itemNum);
}
