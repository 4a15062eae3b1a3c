/*
 * Sorts the entries into critical, ordinary and already won ones, then joins the three groups
 * again in display order.
 */
#include "events/kit/draws/PrizeOdds.h"

#include <algorithm>

#include "engine/base/Lists.h"

std::vector<PrizeOdds> PrizeOdds::InShownOrder(const std::vector<PrizeOdds>& all, bool byChance) {
    std::vector<PrizeOdds> shown, plain, won;
    for (const PrizeOdds& odds : all) {
        if (!odds.chance)
            won.push_back(odds);
        else if (odds.isCritical)
            shown.insert(shown.begin(), odds);
        else
            plain.push_back(odds);
    }
    // Entries with equal chances keep the order they came in.
    if (byChance) std::ranges::stable_sort(plain, std::greater(), &PrizeOdds::chance);
    AddAll(shown, plain);
    AddAll(shown, won);
    return shown;
}
