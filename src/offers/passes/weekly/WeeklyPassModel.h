// The two weekly passes. One that is taken runs for seven local days, raises the energy cap, may
// speed up its recovery, and has a reward each game day. Taking it again adds seven days.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "player/fronts/EnergyPasses.h"
#include "player/saves/BaseModel.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"

struct WeeklyPass {
    static constexpr int GoldenCard = 0, EnergyCard = 1;

    int identifier = 0;
    ProductNameType shopPackageType = ProductNameType::None;
    bool expired = true;
    std::int64_t expireTime = 0;  // Unix seconds, within its last day
    std::string dailyRewardString;
    int energyStorageBoost = 0;
    int energyRestoreBoost = 0;  // seconds off the time for one energy
    int displayedEnergyRestoreBoostPercentage = 0;
    bool dailyRewardTaken = false;
    std::string discountString;
    FIELDS(WeeklyPass, identifier, shopPackageType, expired, expireTime, dailyRewardString,
           energyStorageBoost, energyRestoreBoost, displayedEnergyRestoreBoostPercentage,
           dailyRewardTaken, discountString)

    DateTime GetExpectedExpireLocalDateTime() const;  // the midnight after its last day
    int DaysLeft() const;                             // 1 on its last day
    bool HasRewardToClaim() const { return !expired && !dailyRewardTaken; }
    std::vector<MergeItemData> DailyRewards() const;
};

struct WeeklyPassModelData : BaseModelData {
    std::vector<WeeklyPass> weeklyPasses;
    std::int64_t lastWeeklyPassRefreshTimestamp = 0;  // energy last came back with the boosts
    DateTime nextWeeklyPassRewardRefreshTime;         // UTC; stays while no pass runs
    int ABTestType = -1;                              // the variant: 1 or 2 once it is settled
    std::int64_t lastPopupTimestamp = 0;
    bool inited = false;
    FIELDS(WeeklyPassModelData, weeklyPasses, lastWeeklyPassRefreshTimestamp,
           nextWeeklyPassRewardRefreshTime, ABTestType, lastPopupTimestamp, inited)
};

class WeeklyPassModel : public BaseModel<WeeklyPassModel, WeeklyPassModelData>,
                        public EnergyPasses {
public:
    // Settles the variant and builds the passes, once the catalogue gives a price.
    void TryInitWeeklyPass();
    bool Available();
    const WeeklyPass* FindPass(int identifier) const;
    bool AnyWeeklyPassActivated() const { return ActiveCount() > 0; }
    void BuyWeeklyPass(int identifier);
    void OnNewDay();
    // The clock may have been ahead until now, and have ended passes that still run.
    void OnLogin(DateTime lastLogin);

    bool HaveRewardToClaim() const { return FirstToClaim() != nullptr; }
    const WeeklyPass* FirstToClaim() const;
    // Credits the day's reward and lets it fly; `onRewardTaken` runs when it has landed.
    std::vector<MergeItemData> ClaimReward(int identifier, Action<> onRewardTaken);

    bool NeedPopup();
    void OnPopUp();

    int TotalEnergyRestoreBoost() const override { return totalEnergyRestoreBoost; }
    int TotalEnergyStorageBoost() const override { return totalEnergyStorageBoost; }
    void UpdateAfterEnergyRestore(bool record) override;
    std::vector<Pass> Passes() const override;
    std::int64_t LastRefreshTimestamp() const override {
        return Data.lastWeeklyPassRefreshTimestamp;
    }
    void ClearCache() override { totalEnergyRestoreBoost = totalEnergyStorageBoost = 0; }

    void Debug_InitWeeklyPass(int variant);
    void Debug_PrintInfo() const;
    void Debug_ResetLastWeeklyPassRefreshTimestamp() {
        Change(Data.lastWeeklyPassRefreshTimestamp, 0);
    }

protected:
    void Repair(WeeklyPassModelData& data) const override;

private:
    void BuildPasses(int variant);
    void RefreshExpiry();
    void RefreshRewardDay(bool keepsTaken);
    void BeginRewardDay(bool keepsTaken);
    double SecondsUntilNextReward() const;
    int ActiveCount() const;

    int totalEnergyRestoreBoost = 0, totalEnergyStorageBoost = 0;
};
