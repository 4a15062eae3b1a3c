/*
 * Plain arithmetic for skipping a cooking time and for choosing a recipe; it keeps no state and
 * changes none of its input.
 */
#include "merge/ui/bottombar/CookingRules.h"

#include <algorithm>
#include <cstdint>

#include "tables/cooking/DTMergeLevelGoodsCooking.h"

int CookingRules::CardsToSpend(int restSeconds, int cardsHeld) {
    // 12 seconds need 12 / 5 + 1 = 3 cards.
    return std::max(0, std::min(restSeconds / SecondsOfACard + 1, cardsHeld));
}

int CookingRules::SkipPrice(int restSeconds, int wholeSeconds, int priceOfWhole) {
    if (wholeSeconds <= 0) return 0;
    // 64 bits keep the product from overflowing. The division rounds up: 61 of 600 seconds at a
    // price of 10 cost 2.
    const std::int64_t share = std::int64_t{restSeconds} * priceOfWhole;
    return static_cast<int>((share + wholeSeconds - 1) / wholeSeconds);
}

const CookingRules::Recipe* CookingRules::FindClosestRecipe(
    const std::vector<const Recipe*>& candidates, int instrumentSeries,
    const std::vector<int>& availablePropIds) {
    const Recipe* closest = nullptr;
    std::size_t fewest = 0;
    for (const Recipe* recipe : candidates) {
        if (recipe->instrumentType != instrumentSeries) continue;
        std::vector<int> missing = recipe->MaterialIDList();
        // Each prop strikes out one entry only, so a recipe that needs two of a kind needs two
        // props.
        for (int id : availablePropIds)
            if (auto found = std::ranges::find(missing, id); found != missing.end())
                missing.erase(found);
        if (closest && missing.size() >= fewest) continue;
        closest = recipe;
        fewest = missing.size();
    }
    return closest;
}

int CookingRules::FirstSlotInView(int held, int slots, int slotsInView) {
    // With 6 slots and 3 in view, holding 2 scrolls by 1, and holding 5 by 3 at most.
    return std::max(0, std::min(held - 1, slots - slotsInView));
}
