// Five baskets: one more day's offer opens each day, and all five give a final prize. An offer's
// package holds a key, which is spent on its day.
#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Lists.h"
#include "player/saves/BaseModel.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"
#include "tables/reading/DayWindow.h"

struct ComboFivePackScheduleData {
    int scheduleID = 0;
    std::string startDay, endDay;
    FIELDS(ComboFivePackScheduleData, scheduleID, startDay, endDay)

    std::int64_t StartMomentTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndMomentTimeStamp() const { return end.EndOf(endDay) + 1; }
    int GetDayID(std::int64_t now) const;  // 0 before the start, at most 5

private:
    DayMoment start, end;
};

struct ComboFivePackRewardsConfigData {
    int TierID = 0;
    int DayID = 0;  // 0: the final prize
    std::string Rewards;
    std::string packageID;  // a package's name or number
    FIELDS(ComboFivePackRewardsConfigData, TierID, DayID, Rewards, packageID)
};

struct ComboFivePackLevelConfigData {
    int PlayerIAPLevel = 0;  // a spending group
    int ConfigID = 0;        // its tier
    FIELDS(ComboFivePackLevelConfigData, PlayerIAPLevel, ConfigID)
};

struct DTComboFivePack {
    static constexpr int MaxDay = 5, FinalPrizeDay = 0;

    std::vector<ComboFivePackScheduleData> ComboFivePackSchedule;
    std::vector<ComboFivePackRewardsConfigData> ComboFivePackRewardsConfig;
    std::vector<ComboFivePackLevelConfigData> ComboFivePackLevelConfig;
    FIELDS(DTComboFivePack, ComboFivePackSchedule, ComboFivePackRewardsConfig,
           ComboFivePackLevelConfig)

    int GetTierID(int playerGroupCode) const;
    const ComboFivePackRewardsConfigData* GetRewardsConfigData(int tierID, int dayID) const;
};

struct ComboFivePackData : BaseModelData {
    int scheduleID = 0, tierID = 0;
    std::vector<int> boughtDayIDs;
    bool finalPrizeReceived = false, needToPopNextTime = false;
    std::int64_t lastPopupTimestamp = 0;
    int lastSeeDayIndex = 0, observedBoughtCount = 0;  // what the menu showed last
    std::vector<int> savedKeys;
    FIELDS(ComboFivePackData, scheduleID, tierID, boughtDayIDs, finalPrizeReceived,
           needToPopNextTime, lastPopupTimestamp, lastSeeDayIndex, observedBoughtCount, savedKeys)
};

class ComboFivePackModel : public BaseModel<ComboFivePackModel, ComboFivePackData> {
public:
    // Whether the pack runs; a new schedule begins, after what the old one left was paid out.
    bool CheckAndStartActivity();
    const ComboFivePackScheduleData* ScheduleData() const;  // or null
    std::int64_t EndTime() const;                           // 0 without a row
    bool IsRunning() const;
    bool HasRedPoint() const;
    bool HasPendingKeyClaims() const;
    // What the player took and had not been given when the run ended: baskets whose keys are left,
    // and the prize for all five. Taking marks it as given; the caller credits it.
    bool HasLeftRewards() const;
    std::vector<MergeItemData> TakeLeftRewards();
    bool CanPopup() const;
    void OnPopup();

    int TierID() const { return std::max(Data.tierID, 1); }
    int CurrentDayID() const;
    int DefaultDayID() const;  // the first that was not taken
    std::int64_t GetDayUnlockTimestamp(int dayID) const;
    bool IsBought(int dayID) const { return Contains(Data.boughtDayIDs, dayID); }
    int BoughtCount() const { return static_cast<int>(Data.boughtDayIDs.size()); }
    std::vector<MergeItemData> GetDayRewards(int dayID) const;
    std::vector<MergeItemData> GetFinalPrize() const;
    ProductNameType GetProduct(int dayID) const;

    void AddKey(int package);
    // Spends the day's key and marks the day; the caller credits its rewards.
    bool TryClaimDayWithKey(int dayID);
    bool CanReceiveFinalPrize() const {
        return BoughtCount() >= DTComboFivePack::MaxDay && !Data.finalPrizeReceived;
    }
    void MarkFinalPrizeReceived() { Change(Data.finalPrizeReceived, true); }
    void SetLastSeeDayIndex(int dayID) { Change(Data.lastSeeDayIndex, dayID); }
    void SetObservedBoughtCount(int count) { Change(Data.observedBoughtCount, count); }
};
