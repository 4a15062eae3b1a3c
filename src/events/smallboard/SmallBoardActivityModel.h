// What is saved of the small board; SmallBoardActivityManager has its rules.
#pragma once

#include "events/kit/edition/EditionData.h"

struct SmallBoardActivityModelData : EditionData {
    int activityBoardNewPropNum = 0;     // waiting props of saves that are older than the list
    std::vector<int> waitingPropIdList;  // the oldest first
    FIELDS(SmallBoardActivityModelData, activityID, levelNotEnoughTimeEnoughEverPoped,
           levelEnoughTimeNotEnoughEverPoped, openMenuEverPoped, propEverGetList,
           activityBoardInfoString | NullWhenEmpty, activityBoardNewPropNum,
           restEnergyToGetANewProp, todayEverPopPack, packEverBought, lastTimePopPackTimeStamp,
           needToPopUp, waitingPropIdList)
};

class SmallBoardActivityModel
    : public BaseModel<SmallBoardActivityModel, SmallBoardActivityModelData> {
protected:
    void Repair(SmallBoardActivityModelData& data) const override {
        std::erase_if(data.waitingPropIdList, [](int propID) { return propID < 1; });
    }
};
