// The energy challenge: for four days the coins that the player earns fill a track of energy
// rewards; then it rests for some days. Among the merge masters their points count instead.
#pragma once

#include "events/challenges/Challenge.h"
#include "events/challenges/ChallengeTables.h"
#include "framework/core/Singleton.h"
#include "player/TaskPassTaskType.h"

struct EnergyChallengeModelData : ChallengeRecord {
    int observedCoinProgress = 0, coinProgress = 0;
    int needToFlyCoinNum = 0;
    std::int64_t lastMainBoardPopupTimeStamp = 0;
    std::vector<int> everFinishedScheduleIDList;  // not read any more
    bool useAltMode = false;
    int remoteConfig_energyChallengeDuration_20250718 = -1;  // not read any more
    int coinGotAfterEndTime = 0;                             // the next challenge starts with it
    std::int64_t dynamicScheduleStartTimeStamp = 0, dynamicScheduleEndTimeStamp = 0;
    std::int64_t nextDynamicScheduleCoolDownTimeStamp = 0;
    FIELDS(EnergyChallengeModelData, scheduleID, openMenuEverPoped, packID, taskGroupID, isBought,
           observedCoinProgress, coinProgress, needToFlyCoinNum, claimFlags, continuousBuyTime,
           recordOpenMessage, lastMainBoardPopupTimeStamp, everFinishedScheduleIDList, useAltMode,
           remoteConfig_energyChallengeDuration_20250718, coinGotAfterEndTime,
           dynamicScheduleStartTimeStamp, dynamicScheduleEndTimeStamp,
           nextDynamicScheduleCoolDownTimeStamp)
};

class EnergyChallengeModel : public BaseModel<EnergyChallengeModel, EnergyChallengeModelData> {
    void Repair(EnergyChallengeModelData& data) const override;
};

class EnergyChallengeManager : public Challenge, public Singleton<EnergyChallengeManager> {
public:
    EnergyChallengeManager();
    const EnergyChallengeModelData& Record() const override;

    bool ShowEntrance() override;
    std::int64_t EndTime() const override;
    bool CheckActivityEnd() const override;
    void EndActivity() override;
    static int CalculateCDDaysAccordingToIAPGroupCode(int code);
    void ClearCache() override { recentScheduleInfo = nullptr; }

    // Counts coins, and with `useAltMode` the masters' points.
    void UpdateTask(TaskPassTaskType type, int count, bool useAltMode);
    std::vector<Milestone> Milestones() const override;
    void ObserveProgress() override;
    int TakeProgressToFly() override;
    int HasRewardToClaim() const override;
    std::vector<MergeItemData> GetRewardNotClaimed() const override;  // all counts as energy

    // Points are worth more than coins: the progress is converted at 5 to 9, and back.
    static bool ShouldUseAltMode();
    void TryApplyAltMode();
    void TryEndAltMode();

    bool NeedPopUpInMainMenu();
    bool NeedPopUpOnMainBoard();
    void RecordPopupTimeStamp();

private:
    EnergyChallengeModelData& Changed() override;
    SavedModel& Model() const override { return EnergyChallengeModel::Instance(); }
    std::int64_t StartTime() const override { return Record().dynamicScheduleStartTimeStamp; }
    bool IsResting() const;
    void PrepareRecentActivityInfo();
    void StartActivity(const ECScheduleData& schedule);
    void CloseRecord();
    void SetAltMode(bool on);
    bool HaveRecentlyPopuped() const;

    const ECScheduleData* recentScheduleInfo = nullptr;
};
