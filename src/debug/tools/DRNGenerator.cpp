/*
 * Rolls open-ended dice and logs how often each sum of two comes up.
 */
#include "debug/tools/DRNGenerator.h"

#include <map>

#include "engine/base/Chance.h"
#include "framework/core/Log.h"

// The sum carries 5 for each 6 rolled so far: 6, 6, 3 gives 13.
int DRNGenerator::drn() {
    for (int sum = 0;; sum += 5) {
        const int roll = Chance::Range(1, 7);
        if (roll != 6) return sum + roll;
    }
}

void DRNGenerator::PrintResult() {
    constexpr int Throws = 1'000'000;
    std::map<int, int> counts;
    // The map is ordered, so the sums are logged from low to high.
    for (int i = 0; i < Throws; ++i) ++counts[DRN()];
    for (const auto& [sum, count] : counts)
        Log::Warning("{0} : {1}", sum, static_cast<float>(count) / Throws);
}
