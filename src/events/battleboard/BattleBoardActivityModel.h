// What is kept of the battle board; BattleBoardActivityManager has its rules.
#pragma once

#include <algorithm>

#include "engine/base/Geometry.h"
#include "events/kit/edition/EditionData.h"

struct BattleBoardActivityModelData : EditionData {
    bool hasBoughtPack = false;  // a normal one, in any edition
    int infoID = 0;
    int phaseID = 0;                          // from 1 on; 0 after the edition's end
    int recentHP = 0, maxHP = 0;              // -1 when the phase has no row
    int rewardIndex = 0;                      // hits in this phase
    std::vector<int> pendingHitRewardIDLsit;  // placeholders that have not dropped yet
    bool everShowEnterAnim = false;           // in this phase
    Vector2Int nextEnergyTotalAndAmount;      // what the next prop costs, and its level
    int energyIndex = 0;                      // costs drawn in this edition
    std::vector<int> waitingPropIdList;       // the next one first
    FIELDS(BattleBoardActivityModelData, activityID, hasBoughtPack, infoID,
           levelNotEnoughTimeEnoughEverPoped, levelEnoughTimeNotEnoughEverPoped, openMenuEverPoped,
           phaseID, recentHP, maxHP, rewardIndex, pendingHitRewardIDLsit, everShowEnterAnim,
           activityBoardInfoString | NullWhenEmpty, nextEnergyTotalAndAmount,
           restEnergyToGetANewProp, energyIndex, todayEverPopPack, packEverBought,
           lastTimePopPackTimeStamp, needToPopUp, waitingPropIdList)
};

class BattleBoardActivityModel
    : public BaseModel<BattleBoardActivityModel, BattleBoardActivityModelData> {
protected:
    void Repair(BattleBoardActivityModelData& data) const override {
        std::erase_if(data.waitingPropIdList, [](int propID) { return propID < 1; });
        constexpr int HighestCost = 10'000;  // far more energy than any prop costs
        int& cost = data.nextEnergyTotalAndAmount.x;
        cost = std::clamp(cost, 0, HighestCost);
        data.restEnergyToGetANewProp = std::clamp(data.restEnergyToGetANewProp, 0, cost);
    }
};
