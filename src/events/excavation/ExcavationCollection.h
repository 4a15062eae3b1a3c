// The excavation's book of finds, and its button on the board.
#pragma once

#include "events/kit/collection/CollectionEntranceBase.h"
#include "events/kit/collection/CollectionPanelBase.h"
#include "events/kit/collection/CollectionSlotBase.h"

// The button that opens the book. It supplies the book's name with the current skin's suffix, the
// found and total counts, and a badge for finds whose gift is not yet taken.
class ExcavationCollectionEntrance : public CollectionEntranceBase {
    CommonEventType RefreshTrigger() const override;
    std::string CollectionPanelName() const override;
    int GetTotalCount() const override;
    int GetCurrentCount() const override;
    bool ShowRedPoint() const override;
};

// The book itself, with one area per series and a final reward for the whole collection. Its
// collected number counts gifts taken, not props found.
class ExcavationActivityCollectionPanel : public CollectionPanelBase {
public:
    void OnRelease() override;

private:
    std::int64_t EndTime() const override;
    std::vector<CollectionInfoPackage> GetAllCollectionInfos() const override;
    int GetCollectedItemNum() const override;
    std::optional<MergeItemData> GetFinalRewardIconItemData() const override;
    bool TryClaimGroupReward() override;
    bool TryClaimFinalReward() override;
};

// One find in the book. Being found and having its gift taken are separate states, each looked up
// by prop ID.
class ExcavationCollectionSlot : public CollectionSlotBase {
    bool PropIsCollected(int propID) const override;
    bool RewardIsCollected(int propID) const override;
    bool TryClaimPropRewardIsCollected(int propID) override;
    std::string RewardSourceString() const override { return "Excavation_Illustration_Reward"; }
    // Energy and a speed-up card take turns along a series.
    MergeItemData Gift() const override;
};
