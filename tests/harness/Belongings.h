// What the player owns, read from the saved records: money, props wherever they are, packs, cards,
// and all that passes and events count.
//
//   const Belongings before = Belongings::Now();
//   visitor.Credit(MergeItemData("20|3|1"));
//   Belongings::Now().ChangesSince(before);       "cards: Pack3 0 -> 1"
#pragma once

#include <map>
#include <string>

struct Belongings {
    using Amounts = std::map<std::string, double>;  // an absent one is 0

    std::map<std::string, Amounts> things;   // by place: "purse", "board", "storage", "cards" ...
    std::map<std::string, Amounts> records;  // every number of every saved model, by its name

    static Belongings Now();
    // A line for each place, and one for each record that counts points, tokens, tickets and such.
    std::string Text() const;
    // The same as one list: "purse coins", "TaskPassModelData.points".
    Amounts Owned() const;
    // Something has grown or come, whatever else has gone.
    bool HoldsMoreThan(const Belongings& before) const;
    // A line for each place and record that differs; empty when there is none.
    std::string ChangesSince(const Belongings& before) const;
};
