// What the ledger knows of the events that move props on the main board.
#pragma once

#include <vector>

#include "tests/merge/chance/BoardEventDeals.h"

struct Change;
struct Deal;

// What their saves say is owed or asked for.
struct EventState {
    std::vector<int> parcels;  // props that helicopters have yet to drop
    bool isDogOwing = false;
    std::vector<int> stallAsks;
    bool isStallServed = false;
    std::vector<int> cartAsks;
    int cartPays = 0, cartLoads = 0;
    int energyMultiplier = 1;
    std::vector<int> tirelessGenerators;  // in the fever
    int frozenChainPosition = -1;
    BoardEventState boardEvent;

    static EventState Now();
    bool operator==(const EventState&) const = default;
};

void AddEventDeals(const Change& change, std::vector<Deal>& deals);
