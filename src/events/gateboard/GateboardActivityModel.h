// What is saved of the gate board; GateboardActivityManager has its rules.
#pragma once

#include "events/kit/edition/EditionData.h"

struct GateboardActivityModelData : EditionData {
    static constexpr int LastStage = 4;
    static constexpr int HighestLevel = 14;

    int stageID = 0;                                // from 1 on; -1 after an edition's end
    int nextNewPropLevel = 0;                       // of the prop that energy earns next
    std::vector<std::string> waitingMIDStringList;  // "14|501001|1"; the first comes out first
    int highestGotMainPropRouteLevel = 0;
    int highestShowedMainPropRouteLevel = 0;  // by the progress bar
    std::vector<int> rewardCollectedItems;    // props of the collection whose gift was taken
    std::vector<int> groupRewardCollected;
    std::vector<int> propsEverWatchedDesc;  // stays from edition to edition
    FIELDS(GateboardActivityModelData, activityID, stageID, levelNotEnoughTimeEnoughEverPoped,
           levelEnoughTimeNotEnoughEverPoped, openMenuEverPoped, propEverGetList,
           activityBoardInfoString | NullWhenEmpty, restEnergyToGetANewProp, nextNewPropLevel,
           todayEverPopPack, packEverBought, lastTimePopPackTimeStamp, needToPopUp,
           waitingMIDStringList, highestGotMainPropRouteLevel, highestShowedMainPropRouteLevel,
           rewardCollectedItems, groupRewardCollected, propsEverWatchedDesc)
};

class GateboardActivityModel
    : public BaseModel<GateboardActivityModel, GateboardActivityModelData> {
protected:
    void Repair(GateboardActivityModelData& data) const override {
        if (data.activityID < 1) return;
        data.stageID = std::clamp(data.stageID, 1, data.LastStage);
        data.nextNewPropLevel = std::clamp(data.nextNewPropLevel, 1, data.HighestLevel);
        data.highestGotMainPropRouteLevel =
            std::clamp(data.highestGotMainPropRouteLevel, 0, data.HighestLevel);
        data.highestShowedMainPropRouteLevel =
            std::min(data.highestShowedMainPropRouteLevel, data.highestGotMainPropRouteLevel);
    }
};
