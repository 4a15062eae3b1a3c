// The rules of the game as its ledger knows them: what may be given for what.
#pragma once

#include <limits>
#include <map>
#include <optional>

#include "tables/items/MergeItemData.h"
#include "tests/harness/Holdings.h"

// A chain by its series, a prop without one by its id, or one of these.
using Account = int;
constexpr Account Coins = -1, Diamonds = -2, Energy = -3, Uses = -4;
constexpr Account EventItems = -6, EventScore = -7;

using Worth = std::map<Account, std::int64_t>;
void Add(Worth& sum, const Worth& more, int times = 1);
Worth WorthOfProp(int id);
Worth WorthOfItems(const std::vector<MergeItemData>& items);
std::string Text(const Worth& worth);
bool IsHalfOf(const Thing& half, const Thing& whole);

// How far an account may move without a deal.
struct Leeway {
    static constexpr int Any = std::numeric_limits<int>::max();
    std::int64_t least = 0, most = 0;
    bool Allows(std::int64_t amount) const { return amount >= least && amount <= most; }
};

// From one frame's save to the next.
struct Change {
    const Holdings &before, &after;
    Things gone, came;  // what has only moved, or has other uses now, is in both
    Things givers;      // generators and boxes whose uses or wait changed, as they were
    Worth worth;
    std::map<Account, Leeway> leeway;

    Change(const Holdings& before, const Holdings& after);

private:
    void FollowGivers();
};

struct Deal {
    std::string kind;
    Worth worth;         // for the player
    int most = 1;        // times in one frame
    bool isDue = false;  // the save says that it took place
    std::optional<Thing> sold;
};

// What orders, waves, levels and the village owe, by the marks that one save has and the other lacks.
std::vector<Deal> MainLineDeals(const SavedState& before, const SavedState& after);
// Those for which the change shows a reason.
std::vector<Deal> PossibleDeals(const Change& change);
// The reason for these two is on the screen.
Deal Sale(const Thing& thing);
Deal UndoneSale(const Thing& thing);
