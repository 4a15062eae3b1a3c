// The player's shift in the soup kitchen: fourteen hours, at most once a day, in which orders earn
// score toward three stages. From the first stage on every order also brings a prop, and the higher
// the stage the richer it is.
#pragma once

#include <cstdint>

#include "events/cooking/DTCookingManiaActivity.h"
#include "player/saves/BaseModel.h"
#include "tables/items/MergeItemData.h"

struct CookingManiaActivityModelData : BaseModelData {
    int configID = 0;
    std::int64_t currentActivityEndTimestamp = 0;
    std::int64_t nextAvailableStartTimestamp = 0;
    int currentStage = 0;
    int score = 0;
    bool pendingStartPopup = false;
    bool pendingStageUpgradePopup = false;
    bool hasStartedToday = false;
    FIELDS(CookingManiaActivityModelData, configID, currentActivityEndTimestamp,
           nextAvailableStartTimestamp, currentStage, score, pendingStartPopup,
           pendingStageUpgradePopup, hasStartedToday)
};

class CookingManiaActivityModel
    : public BaseModel<CookingManiaActivityModel, CookingManiaActivityModelData> {
public:
    static constexpr int UnlockLevel = 30;
    static constexpr int LastStage = 3;
    static constexpr std::int64_t DurationSeconds = 14 * 3600, CooldownSeconds = 3600;
    static constexpr float ScoreRate = 2.47f;  // for each point of an order's Score2

    // What an order with that Score2 pays.
    static MergeItemData ScoreItem(int orderScore);

    bool AcivityStarted() const;  // a shift runs
    std::int64_t GetEndTime() const { return Data.currentActivityEndTimestamp; }
    int GetCurrentStage() const { return Data.currentStage; }
    int GetScore() const { return Data.score; }
    // A stage pays only once its popup has been shown.
    int GetRewardStage() const {
        return Data.currentStage - (Data.pendingStageUpgradePopup ? 1 : 0);
    }
    int GetThreshold(int stage) const;     // 0 for stage 0, and without a row
    float GetProgressToNextStage() const;  // 0 to 1; 1 on the last stage

    // Starts a shift if one is due.
    void TrySyncAcivityStates();
    void OnNewDay() { Change(Data.hasStartedToday, false); }
    bool IsStartPopupPending() const { return Data.pendingStartPopup; }
    void RecordStartPopup() { Change(Data.pendingStartPopup, false); }
    bool IsStageUpgradePopupPending() const { return Data.pendingStageUpgradePopup; }
    void ResetPendingStageUpgradePopup() { Change(Data.pendingStageUpgradePopup, false); }

    void AddOrderScore(int deltaScore);
    // Gives the prop of an order that was just served: unseen on the main board, or else among the
    // waiting props. The event DistributeReward asks for its showing.
    void OnOrderSubmitted(int taskID);

private:
    void Repair(CookingManiaActivityModelData& data) const override;
    const CookingManiaActivityConfig* GetConfig(int stage) const;
};
