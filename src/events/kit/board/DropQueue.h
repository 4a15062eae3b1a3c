// The props that wait to be dropped onto an event's board. It works on the two parallel lists of
// the event's record, and is a stack: the entry that was added last drops first. Whoever changes it
// saves the record.
#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "tables/items/MergeItemData.h"

class PropLogic;

class DropQueue {
public:
    static constexpr int Bubble = -1;  // the id of an entry that carries the content of a bubble

    struct Entry {
        int propID = Bubble;
        std::vector<MergeItemData> carried;  // rewards that the prop still holds
    };

    DropQueue(std::vector<int>& propIDs, std::vector<std::string>& carriedTexts)
        : propIDs(propIDs), carriedTexts(carriedTexts) {}

    int Count() const { return static_cast<int>(propIDs.size()); }
    // -1 for a bubble and for an empty queue.
    int TopID() const { return propIDs.empty() ? Bubble : propIDs.back(); }
    // What the next drop looks like: its prop, or the content of its bubble.
    std::optional<MergeItemData> TopItem() const;

    void Push(int propID);
    void PushToBottom(int propID);
    void PushBubble(const MergeItemData& content);
    // Takes back a prop that leaves the board, with all that it holds.
    void PutBack(const PropLogic& prop);
    // An empty queue gives a bubble without content.
    Entry Pop();

    // Move entries with these ids to the top: all of them, in their order, or only the lowest one.
    // True when that changed the queue.
    bool LiftAll(std::span<const int> ids);
    bool LiftLowest(std::span<const int> ids);

    // For lists that come from a save: cuts both to one length, and drops entries that could never
    // become a prop.
    void Repair();

private:
    void Add(int propID, std::string carriedText);
    void MoveToTop(std::size_t index);

    std::vector<int>& propIDs;
    std::vector<std::string>& carriedTexts;
};
