// Nothing lost, nothing doubled. Keeps books on a player's save, knowing the game's tables but none
// of its code: every change from one frame to the next must be the sum of deals that the rules
// allow, such as a use and some energy for a generator's output, or a prop for its price. As a save
// is booked in every frame, a game that is killed at any moment holds no half of a deal.
//
// A prop is worth 2^(level - 1) of its chain wherever it is, so merging and moving need no deal.
// Chains, uses and coins balance exactly. Diamonds may be spent, and energy may recover.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "tests/harness/Holdings.h"

// How often each kind of thing has happened.
using Tally = std::map<std::string, int>;

class Ledger {
public:
    // What the screen offers; no save knows of it.
    struct Offers {
        bool undo = false;    // of a sale
        bool energy = false;  // for diamonds or an ad
        bool ad = false;      // one is playing
    };

    // Begins with what the player has now.
    explicit Ledger(Tally& tally) : tally(tally), before(SavedState::Now()) {}
    // Throws what does not balance.
    void Book(Offers now);

private:
    Tally& tally;
    Holdings before;
    Offers offered;
    std::optional<Thing> sold;    // while that can be undone
    bool isAdEnergyOwed = false;  // an ad pays also when its offer was closed meanwhile
    int framesUntilAdHasPaid = 0;
};
