/*
 * Keeps a balance of coins, diamonds and energy and checks it against the player's purse.
 * TakeStock sets the opening amounts, and Book adds the told gains and spendings to them, together
 * with the energy from bubbles, which is read from the login data. It then compares the result
 * with the real purse and takes that purse as the next opening amounts. Totals by source pile up
 * over all calls, and Sum adds them together.
 */
#include "tests/lives/season/Cashbook.h"

#include "engine/base/Format.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"

namespace {
// In the order of the Currency enum, which indexes it. The names also build the event names, such
// as "Coin_Get" and "Energy_Spend".
constexpr const char* Names[] = {"Coin", "Diamond", "Energy"};

// Counted by the game for good, and not told to analytics.
int EnergyOfBubbles() {
    return PlayerBehaviorModel::Instance().Data.LoginData.bubbleBreakStamina;
}
}  // namespace

// Reads the player's data, and the constructor calls it, so that data must exist before a Cashbook
// is made.
void Cashbook::TakeStock() {
    purse = Purse();
    energyOfBubbles = EnergyOfBubbles();
}

Cashbook::Amounts Cashbook::Purse() {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    return {player.GetCoinNum(), player.GetDiamondNum(), player.GetEnergy()};
}

std::string Cashbook::Book(const std::vector<ScriptedServices::Event>& told) {
    Amounts due = purse;
    lately.clear();
    for (const auto& [name, parameters] : told) {
        for (int currency = Coins; currency <= Energy; ++currency) {
            const bool isGain = name == std::string(Names[currency]) + "_Get";
            if (!isGain && name != std::string(Names[currency]) + "_Spend") continue;
            const Json facts(parameters);
            // An amount that is not a whole number counts as 0, but both "Num" and "Source" have
            // to be present in the event.
            const std::int64_t amount = facts.Find("Num")->AsWhole().value_or(0);
            const std::string& source = *facts.Find("Source")->AsText();
            (isGain ? sources[source].won : sources[source].spent)[currency] += amount;
            // With 100 coins at the start, a gain of 30 and a spending of 20 make 110 due; a purse
            // of 140 is then reported as "Coin: 140 instead of 110."
            due[currency] += isGain ? amount : -amount;
            if (source != "ClickGenerator" && source != "TaskReward")
                lately +=
                    Format(" {0}{1} {2} {3};", isGain ? "+" : "-", amount, Names[currency], source);
        }
    }
    // The exchange stores the new reading and hands back the old one, so a counter that went from
    // 250 to 262 books 12 and the next call starts from 262.
    const int fromBubbles = EnergyOfBubbles() - std::exchange(energyOfBubbles, EnergyOfBubbles());
    sources["Bubble"].won[Energy] += fromBubbles;
    due[Energy] += fromBubbles;
    // Taken over even when it does not balance, so a difference is reported once and not again by
    // every later call.
    purse = Purse();
    std::string fault;
    for (int currency = Coins; currency <= Energy; ++currency)
        if (purse[currency] != due[currency])
            fault += Format("{0}: {1} instead of {2}. ", Names[currency], purse[currency],
                            due[currency]);
    return fault.empty() ? "" : fault + "Told:" + lately;
}

Cashbook::Entry Cashbook::Sum(const std::set<std::string>& only) const {
    Entry sum;
    for (const auto& [source, entry] : sources) {
        if (!only.empty() && !only.contains(source)) continue;
        for (int currency = Coins; currency <= Energy; ++currency) {
            sum.won[currency] += entry.won[currency];
            sum.spent[currency] += entry.spent[currency];
        }
    }
    return sum;
}
