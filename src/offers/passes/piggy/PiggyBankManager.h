// The piggy bank: fills with diamonds while the player spends energy, and can be taken once it holds
// more than its first threshold. Screens only show what this class knows.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "framework/core/Singleton.h"
#include "player/fronts/OfferFronts.h"
#include "player/saves/BaseModel.h"
#include "player/saves/SeasonDays.h"
#include "tables/ProductNameType.h"

struct PiggyBankInfo {
    int ID = 0;
    int useShopPackageV2 = 0;  // the version of the offers: 1 or 2
    int tierID = 0;
    ProductNameType shopPackageID = ProductNameType::None;
    int diamondNumThreshold1 = 0, diamondNumThreshold2 = 0;
    int activityDurationInHrs = 0, activityCoolDownInHrs = 0;
    int progressOneEveryXEnergy = 0;
    int noticePercentage = 0;  // of the second threshold, from one notice to the next
    std::string moreValueString;
    FIELDS(PiggyBankInfo, ID, useShopPackageV2, tierID, shopPackageID, diamondNumThreshold1,
           diamondNumThreshold2, activityDurationInHrs, activityCoolDownInHrs,
           progressOneEveryXEnergy, noticePercentage, moreValueString)

    std::vector<int> NoticeThresholdList() const;  // ascending
};

struct DTPiggyBank {
    std::vector<PiggyBankInfo> piggyBankInfoData;
    FIELDS(DTPiggyBank, piggyBankInfoData)

    // Without such a row both log an error and answer the first one; null for an empty table.
    const PiggyBankInfo* GetPiggyBankInfo(int id) const;
    const PiggyBankInfo* GetPiggyBankInfoFromPackageVersionAndTier(int version, int tier) const;
};

struct PiggyBankModelData : BaseModelData {
    int infoID = 0;  // 0: no bank runs
    int recentTierID = 0, nextTierID = 0;
    std::int64_t activityEndTimeStamp = 0, nextActivityStartTimeStamp = 0;
    int accumulatedEnergySpent = 0, accumulatedDiamondStorage = 0;
    bool everPopedAfterThreshold1 = false, everPopedAfterThreshold2 = false;
    std::int64_t lastPopUpAfterReachThreshold2 = 0;
    FIELDS(PiggyBankModelData, infoID, recentTierID, nextTierID, activityEndTimeStamp,
           nextActivityStartTimeStamp, accumulatedEnergySpent, accumulatedDiamondStorage,
           everPopedAfterThreshold1, everPopedAfterThreshold2, lastPopUpAfterReachThreshold2)
};

class PiggyBankModel : public BaseModel<PiggyBankModel, PiggyBankModelData> {
public:
    void StartActivity(int infoID, int tierID, std::int64_t endTime);
    void EndActivity(std::int64_t nextStartTime, bool taken);

protected:
    void Repair(PiggyBankModelData& data) const override;
};

enum class PiggyBankInfoEventType { None = 0, DiaProgressChange = 1, ActivityEnd = 2 };
struct PiggyBankInfoChangeEventArgs {
    PiggyBankInfoEventType Type = PiggyBankInfoEventType::None;
    int notice = 0;  // the notice point that was passed; 0: none
};

class PiggyBankManager : public Singleton<PiggyBankManager>, public PiggyBankFront {
public:
    enum FillState { NoBank = -1, NotEnough = 0, CanBeTaken = 1, Full = 2 };

    const PiggyBankInfo* GetPiggyBankInfo() const;  // of the running bank, or null
    int IsFullState() const override;
    int DiamondsToTake() const;  // the threshold that was reached, not what is stored
    static std::int64_t ActivityEndTimeStamp();
    static int AccumulatedDiamondStorage();
    void ClearCache() { piggyBankInfo = nullptr; }

    // Whether a bank may start now: level reached, cooldown over, none running.
    static bool CheckActivityStart();
    void StartActivity();
    void SpendEnergy(int energy);
    // Takes the bank's offer and ends it; its diamonds are queued for a reward panel.
    bool BuyPiggy();
    void EndActivity(bool taken);
    // A wrong date may have ended a bank that still runs: it comes back as it was.
    void OnLogin();
    // True while an ended bank has its last chance; otherwise an ended one goes without a word.
    bool CheckActivityEndAndEndSilentlyIfNeeded();

    bool NeedToAutoPopUp_Check_I() const;         // on the board: once when it is full
    bool NeedToAutoPopUp_Check_I_And_II() const;  // on the map: again every two hours
    void RecordAutoPopUp();
    void Report(const std::string& event) const;

private:
    SeasonDays Days() const;  // of the running bank

    mutable const PiggyBankInfo* piggyBankInfo = nullptr;
};
