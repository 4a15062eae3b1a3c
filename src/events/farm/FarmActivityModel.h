// The farm event: merges score, the stages repeat without end, and the props that a stage pays come
// out of the statue.
#pragma once

#include <map>
#include <vector>

#include "engine/data/Fields.h"
#include "events/farm/DTFarmActivity.h"
#include "events/kit/board/BoardReport.h"
#include "events/kit/run/BoardEventTraits.h"
#include "events/kit/run/StagedEventModel.h"
#include "events/kit/run/TimedBoost.h"
#include "player/saves/BaseModel.h"
#include "tables/tiers/DTPlayerActivityTier.h"

struct FarmActivityModelData : StagedRunData {
    bool startBuildingBubblePoped = false;
    FIELDS(FarmActivityModelData, recentScheduleID, recentConfigID, activityBoardSaveString,
           propInBubbleList, propInBubbleNYGRLList, propInStatueList, propsEverGot,
           propsEverCollected, groupsEverCollected, stage, score, unlockStep, currentTopRow,
           nextItemTarget, nextItemExpectedTarget, previewPoped, startPanelPoped, lastPackPopupTime,
           boardClear, itemNum, activityStartTimeStamp, currBoostEndTimestamp, currBoostConfigID,
           boostPoped, boostRewardAlreadyClaimed, boostTriggerTimes, lastUnlockTimestamp,
           startBuildingBubblePoped)
};

class FarmActivityModel : public BaseModel<FarmActivityModel, FarmActivityModelData>,
                          public StagedEventModel {
public:
    static constexpr int LastScheduleWithTimedBoost = 6;  // later runs have the shared boost

    static const BoardEventTraits& EventTraits();
    FarmActivityModel() : StagedEventModel(EventTraits(), Data, *this) {}

    const DTFarmActivity& Table() const override;
    // For a merge that makes this prop.
    int ScoreOf(int propID) const;
    // The pass through the stages that the player is in, as analytics counts it.
    BoardReport::Number CircleNum() const;

    // Also what an unlock would uncover.
    void CountComingProps(int madePropID, std::map<int, int>& held) const override;

    bool GetStartBuildingBubblePoped() const { return Data.startBuildingBubblePoped; }
    void SetStartBuildingBubblePoped() { Change(Data.startBuildingBubblePoped, true); }

protected:
    void Repair(FarmActivityModelData& record) const override { record.Repair(); }
    TimedBoost::Rules BoostRules() const override {
        return {.schedules = {1, LastScheduleWithTimedBoost}};
    }
    bool StagesRepeat() const override { return true; }
    void OnStart(const PlayerActivityTier& tier) override;
    PropsToCome GetPropsToCome() const override;
    void PayStage(const Rewards& rewards) override;
    void ReportStage() const override;
    std::vector<BoardReport::Number> MilestoneNumbers() const override { return {CircleNum()}; }
};
