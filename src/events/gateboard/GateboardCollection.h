// The collection of the gate board's edition: each prop that was made brings a speed-up card, each
// group a reward, and all groups together a last one. It works on the event's record and is made
// anew for each question.
#pragma once

#include <vector>

#include "events/kit/run/CollectionBook.h"

struct GateboardActivityInfo;

class GateboardCollection {
public:
    static constexpr const char* GiftSource = "GateBoard Collection";

    // Empty without an edition.
    explicit GateboardCollection(const GateboardActivityInfo* edition);
    const CollectionBook& Book() const { return book; }

    void OnPropFound(int propID) const;
    bool RewardIsCollected(int propID) const;
    // The caller credits the gift.
    bool TryClaimPropRewardIsCollected(int propID);
    // These credit, and queue the rewards to be shown. Only claim-all pays the last reward.
    bool TryClaimGroupReward();
    struct ClaimedAll {
        std::vector<int> propIDs;
        bool group = false, final = false;
    };
    ClaimedAll TryClaimAllCollectionReward();
    // For the edition's end; marks nothing.
    std::vector<MergeItemData> UnclaimedRewards() const;

    static bool PropDescIsWatched(int propID);
    static void SetPropDescWatched(int propID);

private:
    CollectionBook book;
};
