// The air drop: once a day, when the player has spent enough energy, a window of six hours opens.
// Energy spent in it is its score, and each of three milestones drops a batch of props on the board.
//
// Nothing ticks here: the questions that are not const first bring the window up to date.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/Transform.h"
#include "events/airdrop/DTAirDropActivity.h"
#include "player/saves/BaseModel.h"
#include "tables/items/MergeItemData.h"

enum class AirDropEventType {
    None,
    StatusChange,
    ScoreChange,
    MilestoneClaimChange,
    EnergyConsumeRewardFly
};

struct AirDropEventArgs {
    AirDropEventType Type = AirDropEventType::None;
    int EnergyConsumeAmount = 0;
    Ref<Transform> EnergyConsumeSource{};
};

struct AirDropPendingRewardBatch {
    int milestoneTier = 0;
    std::vector<std::string> rewardItemStrings;  // those not delivered yet
    FIELDS(AirDropPendingRewardBatch, milestoneTier, rewardItemStrings)
};

struct AirDropActivityModelData : BaseModelData {
    std::int64_t activityStartTimestamp = 0, activityEndTimestamp = 0;  // 0 without a window
    std::int64_t cooldownUntilTimestamp = 0;
    int lastTriggerDayKey = 0;
    int staminaTowardTrigger = 0, dailyTriggerStaminaThreshold = 0;
    int lastDailyResetDayKey = 0;
    bool pendingStartPopup = false, pendingEndPopup = false;
    int cachedActivityConfigId = 0;
    int activityScore = 0, lastObservedActivityScoreInMainMenu = 0;
    bool milestone1RewardClaimed = false, milestone2RewardClaimed = false,
         milestone3RewardClaimed = false;
    bool lastEndedSessionMilestone1Claimed = false, lastEndedSessionMilestone2Claimed = false,
         lastEndedSessionMilestone3Claimed = false;
    std::vector<AirDropPendingRewardBatch> pendingAirDropRewardBatches;  // the oldest first
    std::int64_t pendingEndPopupReferenceScheduledEndTimestamp = 0;
    FIELDS(AirDropActivityModelData, activityStartTimestamp, activityEndTimestamp,
           cooldownUntilTimestamp, lastTriggerDayKey, staminaTowardTrigger,
           dailyTriggerStaminaThreshold, lastDailyResetDayKey, pendingStartPopup, pendingEndPopup,
           cachedActivityConfigId, activityScore, lastObservedActivityScoreInMainMenu,
           milestone1RewardClaimed, milestone2RewardClaimed, milestone3RewardClaimed,
           lastEndedSessionMilestone1Claimed, lastEndedSessionMilestone2Claimed,
           lastEndedSessionMilestone3Claimed, pendingAirDropRewardBatches,
           pendingEndPopupReferenceScheduledEndTimestamp)
};

class AirDropActivityModel : public BaseModel<AirDropActivityModel, AirDropActivityModelData> {
public:
    static bool IsUnlockLevelReached();
    // The UTC date on which the game day began, as 20260504.
    static int GetGameDayKey();

    // ---- The window
    // Begins a new day, ends a window that has run out, and drops an end popup that is stale.
    void RefreshActivityWindowStateIfNeeded();
    void OnNewDay();
    // Claims what was reached, and owes the end popup.
    void OnActivityWindowEnded();
    bool IsActivityRunning(std::int64_t now) const;
    bool RefreshAndIsActivityRunning();
    bool IsInCooldown(std::int64_t now) const { return now < Data.cooldownUntilTimestamp; }
    // Null without a table.
    const AirDropActivityConfigRow* GetActivityConfigRowForCurrentSession() const;

    // ---- Energy
    bool CanAccumulateStaminaTowardTrigger();
    // Returns whether this spend has opened a window.
    bool OnEnergyConsumeForStaminaTowardTrigger(int consumeNum);
    bool TryStartActivityFromThreshold();
    bool CanAccumulateActivityScore() {
        return IsUnlockLevelReached() && RefreshAndIsActivityRunning();
    }
    void OnActivityEnergyConsume(int consumeNum, Transform& source);
    void SetLastObservedActivityScoreInMainMenu(int score);

    // ---- Milestones, by tier
    bool IsMilestoneRewardClaimed(int tier) const;
    bool HasAllMilestoneRewardsClaimed() const;
    // The first that is reached and not claimed; 0 when there is none.
    int GetClaimableTier() const;
    bool HasClaimableMilestone() {
        return RefreshAndIsActivityRunning() && GetClaimableTier() != 0;
    }
    // Rolls the milestone's props and claims it with them.
    void ClaimMilestone(int tier);
    void MarkMilestoneClaimedAndEnqueuePendingRewards(int tier,
                                                      const std::vector<MergeItemData>& rolled);
    // The two halves of it, each without a report.
    void MarkMilestoneRewardClaimed(int tier);
    void EnqueuePendingAirDropRewards(int tier, const std::vector<MergeItemData>& rewards);
    void ClearMilestoneRewardClaimFlags();  // without saving

    // ---- Batches that wait to be dropped
    bool HasPendingAirDropRewardBatches() const {
        return !Data.pendingAirDropRewardBatches.empty();
    }
    // What is left of the oldest.
    std::vector<MergeItemData> PeekFirstPendingAirDropRewardBatch() const;
    // Takes a delivered item out of the oldest, so that an interrupted drop does not repeat it.
    void NoteDelivered(const MergeItemData& item);
    void RemoveFirstPendingAirDropRewardBatch();

    // ---- Popups
    bool ShouldShowStartPopup();
    void ClearPendingStartPopup() { Change(Data.pendingStartPopup, false); }
    // The window has run out, or all its drops are delivered.
    bool ShouldShowEndPopup();
    // Of the window that the end popup tells about.
    int ClaimedCountForEndPopup();
    void OnAirDropEndMenuDismissed();

protected:
    void Repair(AirDropActivityModelData& data) const override;

private:
    void ApplyDailyResetIfGameDayChanged();
    void EndWindow(bool owesEndPopup);
    void ClearPendingEndPopup();
    void Announce(AirDropEventType type);
};
