// The cake event: tapped props score, keys open the board, and a dog brings rewards for its treats.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "events/cake/DTCakeActivity.h"
#include "events/kit/run/BoardEventTraits.h"
#include "events/kit/run/EventTables.h"
#include "events/kit/run/StagedEventModel.h"
#include "events/kit/run/TimedBoost.h"
#include "player/saves/BaseModel.h"
#include "tables/tiers/DTPlayerActivityTier.h"

struct CakeActivityModelData : StagedRunData {
    int dogStage = 0;
    std::vector<int> dogPropNYGRL;        // what the open dog still hands out, next first
    bool flushAfterMoveDownFlag = false;  // the clouds of the new step have yet to thin
    std::vector<int> propsEverWatchedDesc;
    bool itemNumBugFixed = false;
    FIELDS(CakeActivityModelData, recentScheduleID, recentConfigID, activityBoardSaveString,
           propInBubbleList, propInBubbleNYGRLList, propInStatueList, propsEverGot,
           propsEverCollected, groupsEverCollected, stage, score, unlockStep, currentTopRow,
           nextItemTarget, nextItemExpectedTarget, previewPoped, startPanelPoped, lastPackPopupTime,
           boardClear, dogStage, dogPropNYGRL, flushAfterMoveDownFlag, propsEverWatchedDesc,
           itemNum, itemNumBugFixed, activityStartTimeStamp, currBoostEndTimestamp,
           currBoostConfigID, boostPoped, boostRewardAlreadyClaimed, boostTriggerTimes,
           lastUnlockTimestamp)
};

class CakeActivityModel : public BaseModel<CakeActivityModel, CakeActivityModelData>,
                          public StagedEventModel {
public:
    static constexpr int LastScheduleWithTimedBoost = 28;  // later runs have the shared boost
    static constexpr int converterPropIDs[] = {801601, 801602, 801603, 801611};
    static constexpr int highestLevelCollectableProp[] = {801104, 801114, 801124};

    static const BoardEventTraits& EventTraits();
    CakeActivityModel() : StagedEventModel(EventTraits(), Data, *this) {
        pagesRead = &Data.propsEverWatchedDesc;
    }

    const DTCakeActivity& Table() const override;
    // The dog drops first, then the converters.
    void SortQueue() override;
    // Its steps name rows of the layout, not of the board.
    int RowOffsetOf(const EventUnlockInfo&) const override {
        return traits.rows - 1 - Data.currentTopRow;
    }
    bool IsKeyOfCurrentStep(int propID) const;

    bool GetFlushAfterMoveDownFlag() const { return Data.flushAfterMoveDownFlag; }
    void SetFlushAfterMoveDownFlag(bool on) { Change(Data.flushAfterMoveDownFlag, on); }

    // ---- The dog
    int DogID() const;
    const CakeActivityDogInfo* CurrentDogInfo() const;
    int DogKeyID() const;  // -1 without a stage: bubbles on the board have the id 0
    bool DogUnlocked() const { return !Data.dogPropNYGRL.empty(); }
    // Its key was brought: its rewards wait, and it goes on to its next stage.
    void UnlockDog();
    int DogPropNYGRLPop();  // -1 when nothing waits

    // Makes up, once, for the items that schedule 9 failed to pay.
    void TryFixItemNumBug();
    // Logs why a timed boost would start now, or would not.
    static void DebugPrintActivityBoostConditions();

protected:
    void Repair(CakeActivityModelData& record) const override { record.Repair(); }
    TimedBoost::Rules BoostRules() const override;
    void OnStart(const PlayerActivityTier& tier) override;
    void AddOwed(Settlement& owed, const Rewards& ofBook) const override;

private:
    const CakeActivitySchedule* OwnSchedule() const {
        return static_cast<const CakeActivitySchedule*>(Schedule());
    }
};
