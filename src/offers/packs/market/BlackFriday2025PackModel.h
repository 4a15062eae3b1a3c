// Market week: one offer, whose discount grows in five phases with the energy that the player spends.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "player/saves/BaseModel.h"
#include "tables/ProductNameType.h"
#include "tables/schedules/ActivityScheduleData.h"

struct BlackFridayPackInfo {
    int shopPackVersion = 0, tierID = 0, phaseID = 0;
    int shopPackageID = 0;
    std::string offValueString;
    FIELDS(BlackFridayPackInfo, shopPackVersion, tierID, phaseID, shopPackageID, offValueString)

    ProductNameType Product() const { return static_cast<ProductNameType>(shopPackageID); }
};

struct BlackFridayTaskInfo {
    int tierID = 0;
    int finishPhase1NeedEnergy = 0, finishPhase2NeedEnergy = 0, finishPhase3NeedEnergy = 0,
        finishPhase4NeedEnergy = 0;
    FIELDS(BlackFridayTaskInfo, tierID, finishPhase1NeedEnergy, finishPhase2NeedEnergy,
           finishPhase3NeedEnergy, finishPhase4NeedEnergy)

    int GetTargetPhaseIDNeedEnergy(int phase) const;  // -1 for the last phase
};

struct DTBlackFriday2025Pack {
    std::vector<ActivityScheduleData> blackFridaySchedule;
    std::vector<BlackFridayPackInfo> blackFridayPackInfo;
    std::vector<BlackFridayTaskInfo> blackFridayTaskInfo;
    FIELDS(DTBlackFriday2025Pack, blackFridaySchedule, blackFridayPackInfo, blackFridayTaskInfo)
};

struct BlackFridayPackModelData : BaseModelData {
    int scheduleID = 0;  // 0: no run
    int packTierID = 0, phaseID = 0;
    int accumulatedUsedEnergy = 0;                    // in this phase
    int observedPhaseID = 0, observedUsedEnergy = 0;  // what the popup showed last
    int needToFlyEnergyNum = 0;                       // to the entrance
    int taskTierID = 0;
    bool everBought = false, needToPopNextTime = false;
    FIELDS(BlackFridayPackModelData, scheduleID, packTierID, phaseID, accumulatedUsedEnergy,
           observedPhaseID, observedUsedEnergy, needToFlyEnergyNum, taskTierID, everBought,
           needToPopNextTime)
};

class BlackFriday2025PackModel
    : public BaseModel<BlackFriday2025PackModel, BlackFridayPackModelData> {
public:
    static constexpr int MaxPhase = 5;

    // The row of the run, or null. Asking begins a run, and ends one whose row has gone.
    const ActivityScheduleData* RecentScheduleData();
    std::int64_t EndTime();
    bool ShowEntrance();
    bool IsOver();  // and not ended yet
    bool HasLastChance() { return IsOver() && !Data.everBought && Data.phaseID > 3; }
    void EndActivity();

    const BlackFridayPackInfo* GetPackInfo(int phase) const;  // or null
    // What the stall sells in a phase; None without a row.
    ProductNameType GetPackage(int phase) const;
    int OVERRIDE_PACKID = -1;           // from 1 on: sold in place of every phase's package
    int GetThreshold(int phase) const;  // below 1: it never ends
    void UseEnergy(int amount);
    void ObserveEnergyAndPhase();
    void SetNeedToPopNextTime(bool isDue);
    int TakeEnergyToFly();
    void MarkBought();

protected:
    void Repair(BlackFridayPackModelData& data) const override;

private:
    void StartActivity(int scheduleID);
};
