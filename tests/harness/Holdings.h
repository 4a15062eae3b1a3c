// All that a player has, read from the save alone: what the next start would find.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "tests/harness/EventState.h"

// The save's own words. Cheap to take and to compare, so that it can be done in every frame.
struct SavedState {
    std::string board;
    std::vector<std::string> storage;
    std::vector<int> waiting;
    std::string finishedOrders;
    int wave = 0, wavesOfTheGoldDish = 0;
    std::vector<int> claimedLevels, claimedRoyalLevels;
    std::vector<int> decoratedSteps, paidAreas;
    int starBox = 0;
    bool hasLessonsPotion = false;  // given by the tutorial, and still waiting
    std::vector<int> dailyGoods, dailyGoodsTaken;
    float offersTaken = 0;  // the sum of their prices
    int coins = 0, diamonds = 0, energy = 0;
    std::int64_t energyRecoveryStart = 0;
    EventState events;

    static SavedState Now();
    bool operator==(const SavedState&) const = default;
};

struct Thing {
    enum class Place {
        Board,
        OnOffer,  // in a bubble: not the player's
        Bought,   // still in its bubble
        Instrument,
        Cooking,  // in an instrument that was started
        Storage,
        Waiting,
        Event  // on the board of an event, or on its way there
    };
    int id = 0;
    Place place = Place::Board;
    int square = 0;  // row * 10 + column, of what is on the board
    int uses = 0, extraUses = 0;
    std::int64_t refillStart = 0;

    std::string Text() const;
    auto operator<=>(const Thing&) const = default;
};
using Things = std::vector<Thing>;

struct Holdings {
    SavedState saved;
    Things things;  // sorted

    explicit Holdings(SavedState from);

private:
    void Add(const class PropSavedData& prop, Thing::Place place, int square = 0);
};
