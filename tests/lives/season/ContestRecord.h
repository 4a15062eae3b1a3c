// How the player fares against the made-up rivals of the contests, as the game tells it to analytics.
#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "tests/harness/ScriptedServices.h"

class ContestRecord {
public:
    // All that was told since the game's last start.
    void Book(const std::vector<ScriptedServices::Event>& told);
    // "won 12 of 18, places 1 3 2", of one feature; empty while it has not been decided once.
    std::string Of(const std::string& feature) const;

private:
    struct Results {
        int won = 0, lost = 0;
        std::vector<int> places;
    };
    std::map<std::string, Results> results;
    int placeOnTheHill = 0;  // after the last wave of a stage competition
};
