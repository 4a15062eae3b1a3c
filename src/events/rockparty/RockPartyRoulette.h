// The way of the selection frame over the prizes that are left: three rounds and on to the drawn
// one, slower and slower.
#pragma once

#include <vector>

struct RockPartyRoulette {
    struct Step {
        float wait;  // seconds before the frame moves
        int slot;
    };

    std::vector<Step> steps;  // empty for the last prize
    float closingWait = 0;    // before the frame moves to the drawn slot

    // `slots` are those of the prizes that were left, the drawn one among them.
    static RockPartyRoulette Plan(std::vector<int> slots, int drawnSlot, bool isFast);
};
