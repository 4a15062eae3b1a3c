// The bee and the sunflower: a climb of steps in a window of three days. Spent energy earns points; a
// step costs points, or is an offer. A day of last chance follows, for what the points still cover.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "offers/kit/PackSchedule.h"
#include "player/saves/BaseModel.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"

inline MergeItemData SpireTokens(int count) {
    return {1, MergeItemData::SPIRE_PACK_TOKEN_ID, count};
}

struct SpirePackStepData {
    bool isPurchase = false;
    int cost = 0;  // points, or the package of an offer
    std::vector<MergeItemData> rewards;
    FIELDS(SpirePackStepData, isPurchase, cost, rewards)
};

struct SpirePackConfigData {
    int ID = 0;     // its climb
    int level = 0;  // from 1, without gaps
    int isPurchase = 0, cost = 0;
    std::string rewardString;
    FIELDS(SpirePackConfigData, ID, level, isPurchase, cost, rewardString)

    SpirePackStepData CreateStepData() const;
};

struct DTSpirePack {
    std::vector<PackScheduleData> schedules;
    std::vector<SpirePackConfigData> configs;
    FIELDS(DTSpirePack, schedules, configs)

    struct Climb {
        int configID = 0;
        ProductNameType firstOffer = ProductNameType::None;
        std::vector<SpirePackStepData> steps;
    };
    // By id; none at all when anything in the table is amiss.
    std::vector<Climb> GetClimbs() const;
};

struct SpirePackModelData : BaseModelData {
    bool hasOpened = false;
    int scheduleID = 0, configID = 0;
    std::int64_t startTimestamp = 0;  // also tells one window from another: its period
    std::int64_t endTimestamp = 0;
    int nextStep = 0, points = 0, energyRemainder = 0;
    bool purchased = false, finished = false, openPopupShown = false, endPopupShown = false;
    std::vector<int> openedSchedules;
    std::vector<SpirePackStepData> steps;
    std::vector<int> savedKeys;  // climbs
    bool tutorialShown = false;
    FIELDS(SpirePackModelData, hasOpened, scheduleID, configID, startTimestamp, endTimestamp,
           nextStep, points, energyRemainder, purchased, finished, openPopupShown, endPopupShown,
           openedSchedules, steps, savedKeys, tutorialShown)
};

class SpirePackModel : public BaseModel<SpirePackModel, SpirePackModelData> {
public:
    // Ends a window that is over and opens the next one; whether steps can be taken now.
    bool RefreshSchedule(bool allowStart = true);
    void Finish(bool notify);
    bool IsFinished() const { return !Data.hasOpened || Data.finished; }
    bool IsActive() const;
    bool IsLastChance() const;
    bool IsAvailable() const { return (IsActive() || IsLastChance()) && CurrentStep(); }
    const SpirePackStepData* CurrentStep() const;  // or null
    int StepCount() const { return static_cast<int>(Data.steps.size()); }

    bool CanClaimCurrent() const;
    bool HasPurchaseLastChance() const;
    int GetClaimableStepCount() const;
    // The point steps directly after one that the points cover.
    static int AffordableFollowingCount(const std::vector<SpirePackStepData>& steps, int paidIndex,
                                        int points);
    std::vector<MergeItemData> GetStepRewards(int index) const;
    std::vector<MergeItemData> GetPurchaseLastChanceRewards() const;

    // Both credit and queue the step's rewards. They refuse another window, and any step but the next.
    bool TryClaim(std::int64_t period, int index);
    bool TryPurchase(std::int64_t period, int index, const Action<>& success);
    void AddKey(int configID, int count);
    void AddPoints(int amount);

    bool NeedOpenPopup() { return RefreshSchedule() && IsActive() && !Data.openPopupShown; }
    bool NeedEndPopup() { return RefreshSchedule() && IsLastChance() && !Data.endPopupShown; }
    void RecordPopup();
    // Not when it opens: who closes the game while it stands comes back to it.
    void MarkLastChanceLeft() { Change(Data.endPopupShown, true); }
    void MarkTutorialShown() { Change(Data.tutorialShown, true); }
    static void NotifyStatusChanged();

protected:
    void Repair(SpirePackModelData& data) const override;

private:
    bool IsFromFutureClock() const;
    bool OpenWindow();
    bool SpendKey();
    void CompleteStep();
};
