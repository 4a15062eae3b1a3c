// The pack challenge: on the days of its schedule each card that the player gets counts toward the
// milestones of its number of stars.
#pragma once

#include "events/challenges/Challenge.h"
#include "events/challenges/ChallengeTables.h"
#include "framework/core/Singleton.h"

struct CardNumChangeEventArgs;

struct PackChallengeModelData : ChallengeRecord {
    static constexpr int Stars = 5;
    // Each by star - 1.
    std::vector<int> cardNumObservedProgress = std::vector<int>(Stars);
    std::vector<int> cardNumProgress = std::vector<int>(Stars);
    std::vector<int> cardNumGotAfterEndTime = std::vector<int>(Stars);  // for the next challenge
    int needToFlyCardNum = 0;
    FIELDS(PackChallengeModelData, scheduleID, openMenuEverPoped, packID, taskGroupID, isBought,
           cardNumObservedProgress, cardNumProgress, needToFlyCardNum, claimFlags,
           continuousBuyTime, recordOpenMessage, cardNumGotAfterEndTime)
};

class PackChallengeModel : public BaseModel<PackChallengeModel, PackChallengeModelData> {
    void Repair(PackChallengeModelData& data) const override;
};

class PackChallengeManager : public Challenge, public Singleton<PackChallengeManager> {
public:
    PackChallengeManager();
    const PackChallengeModelData& Record() const override;

    bool ShowEntrance() override;
    std::int64_t EndTime() const override;
    bool CheckActivityEnd() const override;
    void EndActivity() override;
    void TryFixStaleScheduleAfterUnifiedScheduleTable();
    void ClearCache() override { recentScheduleInfo = nullptr; }
    bool NeedPopUp();

    void CountCard(int star);
    std::vector<Milestone> Milestones() const override;
    void ObserveProgress() override;
    int TakeProgressToFly() override;
    int HasRewardToClaim() const override;

private:
    PackChallengeModelData& Changed() override;
    SavedModel& Model() const override { return PackChallengeModel::Instance(); }
    std::int64_t StartTime() const override;
    void PrepareRecentActivityInfo();
    void OnCardNumChange(const CardNumChangeEventArgs& event);

    const CCScheduleData* recentScheduleInfo = nullptr;
    bool isCounting = false;  // from the first look at a schedule on
};
