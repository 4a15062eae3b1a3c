// An event without score, stages or energy: colossal and rebate. Orders fill its drop queue, and
// the player merges up its main chain and fills its collection.
#pragma once

#include "engine/data/Fields.h"
#include "events/kit/board/DropQueue.h"
#include "events/kit/board/Settlement.h"
#include "events/kit/run/BoardEventModel.h"
#include "events/kit/run/BoardEventTraits.h"
#include "events/kit/run/EventTables.h"
#include "player/saves/SavedModel.h"
#include "tables/items/MergeItemData.h"
#include "tables/tiers/DTPlayerActivityTier.h"

struct ChainEventSchedule : EventSchedule {
    FIELDS(ChainEventSchedule, scheduleID, previewStartDay, startDay, endDay,
           configIndexInPlayerTier, configIndexInPlayerTier_IAP, collectionID, collectionID_IAP,
           mainSeriesID, levelOffset, defaultItems, suffix, itemOverrideID, attachmentAbovePropFlag,
           attachmentSetPropGrayFlag)
};

struct ChainEventConfig : EventConfig {
    FIELDS(ChainEventConfig, configID, taskItemRatio)
};

struct ChainRunData : BoardRunData {
    bool ended = false;
    FIELDS(ChainRunData, recentScheduleID, recentConfigID, activityBoardSaveString | NullWhenEmpty,
           propInBubbleList, propInBubbleNYGRLList, propsEverGot, propsEverCollected,
           groupsEverCollected, ended, previewPoped, startPanelPoped, lastPackPopupTime, itemNum)
};

class ChainEventModel : public BoardEventModel {
public:
    ChainEventModel(const BoardEventTraits& traits, ChainRunData& data, SavedModel& saved)
        : BoardEventModel(traits, data, saved), data(data) {}

    bool Ended() const override { return data.ended || data.recentScheduleID < 1; }
    bool IsPlayable() const override { return ActivityIsNowOpen(); }
    bool MayStart(const EventSchedule& schedule) const override {
        return schedule.scheduleID >= data.recentScheduleID;
    }
    int CurrentTopRow() const override;
    void SetCurrentTopRow(int) override {}

    // Props that are credited while no run is open are lost.
    void AddMergePropToBubble(const MergeItemData& props) override;
    DropQueue::Entry PopFirstActivityBoardProp() override;
    // The player has collected a prop or a bubble on the board.
    void LogMergeRewardGain(int propID) const { Report("MergeRewardGain", {{"PropID", propID}}); }

protected:
    void OnStart(const PlayerActivityTier&) override { data.ended = false; }
    void OnEnd() override;
    void AddOwed(Settlement& owed, const Rewards& ofBook) const override;
    bool PaysOddGoods() const override { return false; }
    bool IsReportedWhenGot(int propID) const override;

private:
    ChainRunData& data;
};
