// The rules of an event's collection. Each prop that was found has a gift; a group pays when all
// its gifts are taken, and the book when all groups have paid. It works on three lists of the
// event's record and credits nothing itself.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "tables/items/MergeItemData.h"

class CollectionBook {
public:
    static constexpr int FinalMark = -1;

    using Rewards = std::vector<MergeItemData>;
    struct Group {
        std::vector<int> props;  // empty for the reward of the whole book
        Rewards rewards;
        std::string nameTerm{};
        int mark = 0;  // of a paid group in the record; 0: its first prop
    };
    struct Record {
        const std::vector<int>& found;
        std::vector<int>& giftsTaken;
        std::vector<int>& groupsPaid;
    };

    CollectionBook(std::vector<Group> rows, Record record);

    const std::vector<Group>& Groups() const { return groups; }
    const std::optional<Rewards>& FinalRewards() const { return finalRewards; }
    std::vector<int> AllProps() const;
    int FoundCount() const;
    std::vector<int> WaitingGifts() const;
    bool IsFinalPaid() const;
    bool HasAnythingToClaim() const;

    // Each marks one thing as paid, when it is due.
    bool TakeGift(int propID);
    std::optional<Rewards> TakeGroup();
    std::optional<Rewards> TakeFinal();

    // For the event's end: a speed-up card for each gift that was never opened, the rewards of unpaid
    // groups whose props were all found, and that of the book when this completes it.
    Rewards OwedRewards() const;

private:
    static int MarkOf(const Group& group);
    bool IsPaid(const Group& group) const;
    const Group* DueGroup() const;
    bool IsFinalDue() const;

    std::vector<Group> groups;
    std::optional<Rewards> finalRewards;
    Record record;
};
