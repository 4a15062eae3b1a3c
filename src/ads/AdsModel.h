// What the player has paid and what ads have earned. From the payments follows the player's group,
// by which offers choose their prices and ads their limits.
//
// A group's number tells: thousands, all that was spent; hundreds and tens, how often in the last
// week; the last digit, the largest single price. 1000 has paid nothing.
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "player/saves/BaseModel.h"
#include "services/remote/AdCounters.h"
#include "tables/ProductNameType.h"

struct AdsModelData : BaseModelData {
    bool IsRemoveAds = false;  // has taken a paid offer, or restored one
    bool IsUseMytarget = false;
    int watchRVNum = 0;  // ads that were paid for
    bool everRecordedFirstCharge = true;
    float iapValue = 0;
    int iaaTimes = 0;     // ads that were paid for
    float iaaValue = 0;   // what they earned
    float iapValue2 = 0;  // all that the player paid
    // One entry each for every payment: Unix seconds and price.
    std::vector<std::int64_t> iapRecordListTimeStamp;
    std::vector<float> iapRecordListValue;
    int playerGroup = -1;  // -1: not computed yet
    bool wrongIapValueChecked = false;
    int playerIAPGroupCode = 0;  // 0: not computed yet
    int completedAdsForValueOrder168h = 0;
    int adValueOrder168hReportedTierMask = 0;
    FIELDS(AdsModelData, IsRemoveAds, IsUseMytarget, watchRVNum,
           everRecordedFirstCharge | KeepsDefault, iapValue, iaaTimes, iaaValue, iapValue2,
           iapRecordListTimeStamp, iapRecordListValue, playerGroup | KeepsDefault,
           wrongIapValueChecked, playerIAPGroupCode, completedAdsForValueOrder168h,
           adValueOrder168hReportedTierMask)
};

class AdsModel : public BaseModel<AdsModel, AdsModelData>, public AdCounters {
public:
    static constexpr int PaidNothing = 1000;

    void SetRemoveAds(bool on) { Change(Data.IsRemoveAds, on); }
    void SetUseMytarget(bool on) { Change(Data.IsUseMytarget, on); }
    void SetWatchRVNum(int count) { Change(Data.watchRVNum, count); }
    void SetIapValue(float total) { Change(Data.iapValue, total); }
    void SetIaaTimes(int count) { Change(Data.iaaTimes, count); }
    void SetIaaValue(float total) { Change(Data.iaaValue, total); }
    void SetEverRecordFirstCharge(bool on) { Change(Data.everRecordedFirstCharge, on); }
    void SetIapValue2(float total) { Change(Data.iapValue2, total); }

    int PlayerIAPGroupCode();
    int PlayerGroup();  // 0 to 6
    static bool IsSmallRPlayerIAPGroupCode(int code) { return code >= 1001 && code <= 1999; }
    // After each payment, and each day, since a week's payments grow old.
    void UpdatePlayerGroupAndCode();
    // A paid offer was taken. Its price was added to the total before.
    void RecordIAP(std::int64_t time, float price);
    // Once a save: some prices were recorded in cents.
    void CheckWrongIapValue();

    // Which offers of a list, cheapest first, suit the player's group: the first and the last,
    // counted from 1.
    using Range = std::pair<int, int>;
    Range GetProductPriceTierByGroup(const std::vector<ProductNameType>& products);
    static Range GetProductPriceTierByGroup(const std::vector<ProductNameType>& products, int code);

    Profile GetProfile() override;
    int CountPaidAd(float value) override;
    std::string GetIAPIAADebugString() const override;

protected:
    void Repair(AdsModelData& data) const override;
};
