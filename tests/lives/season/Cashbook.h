// What the player wins and spends, as the game tells it to analytics, source by source. The purse
// must hold the difference exactly: a reward that a kill has lost or doubled shows here.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "tests/harness/ScriptedServices.h"

class Cashbook {
public:
    enum Currency { Coins, Diamonds, Energy };
    using Amounts = std::array<std::int64_t, 3>;
    struct Entry {
        Amounts won{}, spent{};
    };

    // Begins with what the player has now.
    Cashbook() { TakeStock(); }
    void TakeStock();
    // Books all that was told since the game's last start. Says what does not balance.
    std::string Book(const std::vector<ScriptedServices::Event>& told);
    const std::string& GetLately() const { return lately; }  // what was booked last

    const std::map<std::string, Entry>& GetSources() const { return sources; }
    Entry Sum(const std::set<std::string>& only = {}) const;  // of all sources, or of these

private:
    static Amounts Purse();
    std::map<std::string, Entry> sources;
    Amounts purse{};
    int energyOfBubbles = 0;
    std::string lately;
};
