/*
 * Finds the props that a gift box offers. GetRewardList_V2 looks up the box, collects the prop at
 * the box's level from the merge routes, and asks which of them are useful now. Pick then trims
 * that set, or tops it up from the fallback, to the box's number of choices. Nothing is kept
 * between calls, and the random draws depend on the seed text alone.
 */
#include "offers/packs/choice/GiftChoice.h"

#include <algorithm>
#include <random>
#include <set>

#include "engine/base/Lists.h"
#include "engine/base/SlotMap.h"
#include "engine/base/SlotSet.h"
#include "framework/core/Log.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "tables/DataTableComponent.h"
#include "tables/GameConfig.h"
#include "tables/props/DTMergePropMergeData.h"

namespace {
struct Box {
    int propID, level, choices;
};
constexpr Box Boxes[] = {{100764, 3, 3}, {100765, 4, 3}, {100766, 5, 3}, {100768, 5, 5}};

// `props` must not be empty, since the remainder by zero is undefined. Erasing keeps the rest in
// order, so Pick's result stays ascending.
int TakeAny(std::vector<int>& props, std::mt19937& random) {
    const auto place = props.begin() + static_cast<std::ptrdiff_t>(random() % props.size());
    const int prop = *place;
    props.erase(place);
    return prop;
}
}  // namespace

std::vector<int> GiftChoice::Pick(std::set<int> needed, const std::set<int>& fallback, int count,
                                  const std::string& seedText) {
    unsigned seed = 0;
    // "12" has the codes 49 and 50, which add 9 and 0, so the seed is 9.
    for (const unsigned char letter : seedText) seed += letter % 10;
    std::mt19937 random(seed);

    // A spare prop that is needed already adds nothing but still leaves `spare`, so the loop ends.
    std::vector<int> spare(fallback.begin(), fallback.end());
    while (std::ssize(needed) < count && !spare.empty()) needed.insert(TakeAny(spare, random));
    std::vector<int> choice(needed.begin(), needed.end());
    while (std::ssize(choice) > count) TakeAny(choice, random);
    return choice;
}

std::vector<int> GiftChoice::GetRewardList_V2(int boxPropID, const std::string& seedText) {
    const Box* box = std::ranges::find(Boxes, boxPropID, &Box::propID);
    if (box == std::end(Boxes)) {
        Log::Error("Unexpected UnknownPropID {0}", boxPropID);
        return {};
    }
    SlotSet<int> pool;
    std::set<int> fallback, needed;
    for (const PropMergeData& route : TableOf<DTMergePropMergeData>()->GetAllRoutes()) {
        if (route.SeriesType != 1 && route.SeriesType != 2) continue;
        // For level 3 this takes the third prop of a type 1 route and the second of a type 2
        // route.
        const int level = route.SeriesType == 1 ? box->level : box->level - 1;
        if (std::ssize(route.MergeRoute()) < level) continue;
        const int prop = route.MergeRoute()[static_cast<std::size_t>(level - 1)];
        pool.insert(prop);
        if (Contains(GameConfig::basicSeriesIDList, route.ID)) fallback.insert(prop);
    }
    // The set sorts the props, so the order in which they arrive cannot change the seeded choice.
    for (const int prop : PropsIngrediantManager::Instance().PickTaskUsefulPropID(pool))
        needed.insert(prop);
    return Pick(std::move(needed), fallback, box->choices, seedText);
}
