/*
 * Picks a prize index from a list of chances, and writes a chance as a percentage.
 */
#include "events/kit/draws/Odds.h"

#include "services/language/NumberText.h"

int Odds::Pick(std::span<const double> chances, double drawn) {
    int last = Nothing;
    double sum = 0;
    for (int i = 0; i < std::ssize(chances); ++i) {
        // Written as a negation so that NaN is skipped too.
        if (!(chances[i] > 0)) continue;
        last = i;
        sum += chances[i];
        if (sum > drawn) break;
    }
    // If the draw lies beyond the sum, the last possible entry is taken. Chances 0.2 and 0.3 with
    // 0.25 drawn give index 1.
    return last;
}

std::string Odds::Percent(double chance) {
    return PercentText(chance, 2);
}
