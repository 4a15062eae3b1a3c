/*
 * Works out what the orders ask for and what the stock cannot cover, once in the constructor, and
 * answers questions from the lists it filled. A short prop puts itself and, if it has a recipe,
 * its short materials into allShort, which the questions then search for goals. The lists are a
 * snapshot, so a changed stock or order needs a new object.
 */
#include "merge/props/matching/OrderNeeds.h"

#include "engine/base/Lists.h"
#include "merge/inventory/Production.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/props/matching/OrderMatching.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"

namespace {
// Below 1 without one.
int ConversionPropOf(int propId) {
    const MergeComponent& board = *GameManager::Merge;
    // Goes by way of the route, so props of one merge route share one answer.
    return board.GetConversionPropIDFromSeries(board.GetMergeRouteId(propId));
}

bool IsOrLeadsTo(int propId, int goal) {
    // The guard on goal lets callers pass a failed conversion lookup straight in.
    return goal > 0 && (propId == goal || Contains(Production::RouteBelow(goal), propId));
}
}  // namespace

OrderNeeds::OrderNeeds(const std::vector<const MergeTaskData*>& orders,
                       const OrderMatching& stock) {
    for (const MergeTaskData* order : orders) {
        for (auto& item : order->RecipeItemDataList()) {
            AddOnce(props, item.itemID);
            // A prop that is held in full adds no materials, even if it has a recipe.
            if (stock.Held(item.itemID) >= item.itemNum) continue;
            AddOnce(shortProps, item.itemID);
            AddOnce(allShort, item.itemID);
            const auto* recipe = Production::RecipeOf(item.itemID);
            if (!recipe) continue;
            for (int material : recipe->MaterialIDList()) {
                AddOnce(ingredients, material);
                // Dishes on their way need no more material. With 3 ordered, 1 cooking and 2 of
                // the material held, 1 + 2 covers it; with 1 held it is short.
                if (stock.CookingOrFinished(item.itemID) + stock.Held(material) >= item.itemNum)
                    continue;
                AddOnce(shortIngredients, material);
                AddOnce(allShort, material);
            }
        }
    }
}

bool OrderNeeds::IsNeeded(int propId) const {
    return Contains(props, propId) || Contains(ingredients, propId);
}

std::vector<int> OrderNeeds::ConversionProps() const {
    std::vector<int> found;
    for (int propId : shortProps)
        if (const int source = ConversionPropOf(propId); source > 0) AddOnce(found, source);
    return found;
}

bool OrderNeeds::IsOnTheWay(int propId) const {
    const auto liesAbove = [=](int goal) { return Contains(Production::RouteBelow(goal), propId); };
    return std::ranges::any_of(allShort, liesAbove) ||
           std::ranges::any_of(ConversionProps(), liesAbove);
}

std::vector<int> OrderNeeds::PickUseful(const std::vector<int>& candidates) const {
    std::vector<int> useful;
    for (int goal : allShort) {
        const auto found = std::ranges::find_if(candidates, [=](int candidate) {
            // The conversion source counts as well, for a goal whose route starts from another
            // prop.
            return IsOrLeadsTo(candidate, goal) || IsOrLeadsTo(candidate, ConversionPropOf(goal));
        });
        if (found != candidates.end()) AddOnce(useful, *found);
    }
    return useful;
}
