// The wish event: energy and orders queue props directly, tapped props score, and the statue trades
// clovers for props.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "events/kit/run/BoardEventTraits.h"
#include "events/kit/run/StagedEventModel.h"
#include "events/kit/run/TimedBoost.h"
#include "events/wish/DTWishActivity.h"
#include "player/saves/BaseModel.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergePropData.h"

struct WishActivityModelData : StagedRunData {
    bool schedule1Fixed = false;
    FIELDS(WishActivityModelData, recentScheduleID, recentConfigID, activityBoardSaveString,
           propInBubbleList, propInBubbleNYGRLList, propInStatueList, propsEverGot,
           propsEverCollected, groupsEverCollected, stage, score, unlockStep, currentTopRow,
           nextItemTarget, nextItemExpectedTarget, previewPoped, startPanelPoped, lastPackPopupTime,
           boardClear, schedule1Fixed, activityStartTimeStamp, currBoostEndTimestamp,
           currBoostConfigID, boostPoped, boostRewardAlreadyClaimed, boostTriggerTimes,
           lastUnlockTimestamp)
};

class WishActivityModel : public BaseModel<WishActivityModel, WishActivityModelData>,
                          public StagedEventModel {
public:
    static constexpr int highestLevelCollectableProp[] = {701104, 701205, 702104, 702205};

    static const BoardEventTraits& EventTraits();
    WishActivityModel() : StagedEventModel(EventTraits(), Data, *this) {}

    const DTWishActivity& Table() const override;
    // A beginner's rewards wait behind all that is queued.
    void AddMergePropToBubble(const MergeItemData& props) override;
    // Only props of the main series.
    bool IsStock(const MergeItemData& reward) const override;
    // One converter drops first.
    void SortQueue() override;
    bool IsWon() const override;
    int WishedPropID() const;  // 0 for none
    // The statue takes a clover: the props that its row names wait in the store.
    void StoreCloverRewards(const MergePropData& clover);

    // Schedule 1 failed to count two props for the collection. A player who opens the board gets
    // them counted; one who does not gets their rewards by mail. Whichever comes first, once.
    void FixCollectionError();
    void TryFixSchedule1CollectionError();
    // The rewards of that mail as an item text; empty when none is owed.
    std::string Schedule1Compensation() const;

protected:
    void Repair(WishActivityModelData& record) const override { record.Repair(); }
    TimedBoost::Rules BoostRules() const override;
    void OnEnd() override;

private:
    bool NeedsSchedule1Fix() const { return Data.recentScheduleID == 1 && !Data.schedule1Fixed; }
    std::vector<int> UncountedProps() const;
};
