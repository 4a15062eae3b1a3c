// Adds up what a player still holds in an event when it ends. Collectable props turn into their
// goods, rewards that props carry are paid as they are, and the event's own props are worth nothing.
//
//   Settlement owed({.firstOwnID = 900001, .lastOwnID = 999999});
//   owed.AddBoard(Data.activityBoardSaveString);
//   owed.AddProps(Data.propInBubbleList);
//   return owed.Result();
#pragma once

#include <string>
#include <vector>

#include "tables/items/MergeItemData.h"

class Settlement {
public:
    struct Rules {
        int firstOwnID = 0, lastOwnID = 0;  // the event's own props, both included
        int scoreID = 0;                    // its score counts toward stages, but is never paid
        int lastScoreID = 0;                // above scoreID where each skin has a score of its own
        // Wheel tokens are exchanged for accelerate cards, and a carried prop whose goods cannot be
        // paid is handed over itself. Without it both are worth nothing, and goods count once for
        // each piece of a carried prop.
        bool paysOddGoods = false;
        // Props under a box or web count too, and goods of any kind are paid.
        bool paysAllOnBoard = false;
    };

    explicit Settlement(const Rules& rules) : rules(rules) {}

    void AddBoard(const std::string& boardText);
    // Props that wait in a queue or a store; ids below 1 are skipped.
    void AddProps(const std::vector<int>& propIDs);
    // The rewards that the entries of a drop queue carry.
    void AddCarriedTexts(const std::vector<std::string>& texts);
    void AddCarried(const MergeItemData& reward);
    // Rewards of a table, as they stand.
    void Add(const std::vector<MergeItemData>& rewards);

    // Score among what was added so far.
    int Score() const;
    // One entry for each kind of item, in the order of their first appearance.
    std::vector<MergeItemData> Result() const;

private:
    // False when the prop is not collectable, or its goods cannot be paid.
    bool AddGoods(int propID, int count);
    bool IsScore(const MergeItemData& item) const;
    bool IsPaid(const MergeItemData& item) const;

    Rules rules;
    std::vector<MergeItemData> items;
};
