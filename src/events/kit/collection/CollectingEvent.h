// An event whose finds fill a collection. It says what belongs to that, and this pays the player,
// each thing once; the screens of EventCollectionScreens.h show it as a book.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "events/kit/collection/CollectionBook.h"
#include "framework/events/CommonEventType.h"
#include "tables/items/MergeItemData.h"

class SavedModel;

class CollectingEvent {
public:
    struct BookTraits {
        std::string screen;  // the asset of the book
        std::int64_t endTime = 0;
        CommonEventType changed{};  // fired when something was found or claimed
        std::string giftSource, groupSource, finalSource;
        // What claim-all pays for each find, in place of its gift; empty: the book has no claim-all.
        MergeItemData claimAllGift{};
    };

    CollectingEvent(CollectionBook::Record finds, SavedModel& saved) : finds(finds), saved(saved) {}
    virtual ~CollectingEvent() = default;

    CollectionBook Book() const { return {BookGroups(), finds}; }
    virtual BookTraits TraitsOfBook() const = 0;
    // What a tap on the gift of this find brings.
    virtual MergeItemData GiftOf(int propID) const;

    bool PropIsCollected(int propID) const;    // found
    bool RewardIsCollected(int propID) const;  // its gift was opened
    int GetClaimedGiftNum() const { return static_cast<int>(finds.giftsTaken.size()); }
    bool HasAnyClaimableCollectionReward() const;

    // Opens a gift; the caller credits what is in it.
    virtual bool TryClaimPropRewardIsCollected(int propID);
    // These credit, and queue the rewards to be shown.
    bool TryClaimGroupReward();
    bool TryClaimFinalCollectionReward();
    struct ClaimedAll {
        std::vector<int> propIDs;  // whose gifts were opened
        bool group = false, final = false;
    };
    ClaimedAll TryClaimAllCollectionReward();

    // In some events a find has a page to read.
    bool PropDescIsWatched(int propID) const;
    void SetPropDescWatched(int propID);

protected:
    // While the run lasts.
    virtual bool IsCollecting() const = 0;
    virtual std::vector<CollectionBook::Group> BookGroups() const = 0;

    std::vector<int>* pagesRead = nullptr;  // in the record of an event that has pages

private:
    bool Pay(const std::optional<CollectionBook::Rewards>& rewards, const std::string& source);
    void Changed();

    const CollectionBook::Record finds;
    SavedModel& saved;
};
