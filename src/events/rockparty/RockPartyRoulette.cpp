/*
 * Plans the frame's steps by walking the sorted slots in a ring and stopping one short of the
 * drawn slot, to which closingWait leads.
 */
#include "events/rockparty/RockPartyRoulette.h"

#include <algorithm>

namespace {
constexpr int Rounds = 3, SlowingSteps = 4;

float WaitOf(int step, int stepCount, bool isFast) {
    // Of 10 steps, 6 to 9 have late 0 to 3 and wait 1/6, 0.2, 0.3 and 0.47 seconds when not fast.
    if (const int late = step - stepCount + SlowingSteps; late >= 0) {
        const auto square = static_cast<float>(late * late);
        return isFast ? 1.0f / 15 + square / 60 : 1.0f / 6 + square / 30;
    }
    const float normal = step < 2 * stepCount / 3 ? 1.0f / 15 : 0.1f;
    return isFast ? normal / 2 : normal;
}
}  // namespace

RockPartyRoulette RockPartyRoulette::Plan(std::vector<int> slots, int drawnSlot, bool isFast) {
    const int count = static_cast<int>(slots.size());
    if (count < 2) return {};
    std::ranges::sort(slots);
    // Slots 2, 5, 9 with 5 drawn give 1 + 3 * 3 = 10 steps; the last, i = 9, is on slot 2.
    const int stepCount =
        static_cast<int>(std::ranges::find(slots, drawnSlot) - slots.begin()) + Rounds * count;
    RockPartyRoulette roulette{.closingWait = isFast ? 0.4f : 0.75f};
    for (int i = 0; i < stepCount; ++i)
        roulette.steps.push_back({WaitOf(i, stepCount, isFast), slots[i % count]});
    return roulette;
}
