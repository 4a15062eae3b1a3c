// The layer cake: five layers, each an order of the bar that must be served before its time is up.
// It costs nothing.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/Json.h"
#include "merge/fronts/StackedPackFront.h"
#include "player/saves/BaseModel.h"
#include "tables/items/MergeItemData.h"
#include "tables/reading/DayWindow.h"

struct StackedPackScheduleData {
    int scheduleID = 0;
    std::string startDay;  // a run begins on this day only
    std::string endDay;
    FIELDS(StackedPackScheduleData, scheduleID, startDay, endDay)

    bool CanTriggerStart(std::int64_t now) const {
        return start.BeginOf(startDay) <= now && now <= startDayEnd.EndOf(startDay);
    }
    std::int64_t EndMoment() const { return end.EndOf(endDay) + 1; }

private:
    DayMoment start, startDayEnd, end;
};

struct StackedPackRewardConfigData {
    int PlayerTier = 0;
    int ID = 0;  // the layer; 0: the grand prize, which the fifth layer pays
    int HavePrize = 0;
    std::string Rewards;
    FIELDS(StackedPackRewardConfigData, PlayerTier, ID, HavePrize, Rewards)
};

struct DTStackedPack {
    std::vector<StackedPackScheduleData> StackedPackSchedule;
    std::vector<StackedPackRewardConfigData> StackedPackRewardsConfig;
    FIELDS(DTStackedPack, StackedPackSchedule, StackedPackRewardsConfig)
};

struct StackedPackModelData : BaseModelData {
    int currentLayer = 0;   // 0: no run
    int currentTaskID = 0;  // 0 from a claim until the next layer is revealed
    std::int64_t layerEndTimestamp = 0, startTimestamp = 0, lastEndTimestamp = 0;
    bool startPopupShown = false;
    int singlewave = 0;               // the activity tier at the start
    float currentTaskDifficulty = 0;  // of the order that was chosen last
    int scheduleID = 0, displayedLayer = 0;
    int lastFinishedLayer = 0;  // these three of the run that has ended
    bool lastFinished = false, endPopupPending = false;
    bool layerUpPending = false;   // the next layer's order waits to be revealed
    int pendingFinishedLayer = 0;  // claimed, and not yet shown or paid
    int pendingTaskID = 0, pendingTaskSinglewave = 0, pendingPickedAtSinglewave = 0,
        lastPendingReevaluateSinglewave = 0;
    int flyTargetTaskID = 0;
    std::vector<int> selectedTaskIDs;  // in reserve for the layers to come
    std::vector<int> everFinishedScheduleIDList, completedTargetTaskIDs;
    FIELDS(StackedPackModelData, currentLayer, currentTaskID, layerEndTimestamp, startTimestamp,
           lastEndTimestamp, startPopupShown, singlewave, currentTaskDifficulty, scheduleID,
           displayedLayer, lastFinishedLayer, lastFinished, endPopupPending, layerUpPending,
           pendingFinishedLayer, pendingTaskID, pendingTaskSinglewave, pendingPickedAtSinglewave,
           lastPendingReevaluateSinglewave, flyTargetTaskID, selectedTaskIDs,
           everFinishedScheduleIDList, completedTargetTaskIDs)
};

struct StackedPackChangeEventArgs {};

class StackedPackModel : public BaseModel<StackedPackModel, StackedPackModelData>,
                         public StackedPackFront {
public:
    static constexpr int MaxLayer = 5, GrandPrize = 0;

    bool IsRunning() const;         // a layer's time runs
    std::int64_t LayerEnd() const;  // of that time, which the end of the event may cut short
    bool IsStackedPackOrder(int orderID) const override {
        return orderID == Data.currentTaskID && IsRunning();
    }
    bool FirstUnlockPending() const;
    bool CanPlayFirstUnlock() const;
    bool CanPlayPendingUnlock() const;
    bool ShouldShowStartPopup() const;
    bool EndPopupPending() const {
        return Data.endPopupPending && Data.pendingFinishedLayer < 1 && !Data.layerUpPending;
    }
    std::vector<MergeItemData> GetRewards(int layer) const;
    static int GetTaskDurationSeconds(float difficulty, int layer);

    bool TryStartActivity();
    void PostProcess();  // whenever the board opens
    bool TryExpire();
    void ResetActivity();  // for the developer console: as if there had never been a run
    // Whether a layer can be revealed; one that waited for a later wave is chosen anew there.
    bool TryPrepareUnlockPopup();
    void OnTaskClaimStarted(int taskID);

    // What the screens have shown.
    void MarkStartPopupShown() { Change(Data.startPopupShown, true); }
    void MarkLayerDisplayed();       // its time begins
    bool MarkCompletionDisplayed();  // true when that has queued a prize
    int ConsumeFlyTarget();          // 0 without one
    void MarkEndPopupShown() { Change(Data.endPopupPending, false); }

protected:
    void Repair(StackedPackModelData& data) const override;

private:
    std::int64_t EventEnd() const;
    bool LacksAnOrder() const;              // for the next layer
    void ChooseMissingOrder();              // each wave may bring one that suits
    void SetPendingUnlockTask(int taskID);  // 0: none
    void TryReplaceFinishedFirstTask();
    void EndActivity(bool finished);
    void ClearRun();
    void Changed();
    void Report(const std::string& event, Json::Object more = {}) const;
    void ReportOrder(const std::string& event, std::int64_t secondsLeft) const;
};
