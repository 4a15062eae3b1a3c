// What the small, the gate and the battle board all save. Each event's record lists these members
// in its own order.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "player/saves/BaseModel.h"

struct EditionData : BaseModelData {
    int activityID = 0;  // 0 before the first edition, -1 after the end of one
    // The three notices, each shown once an edition.
    bool levelNotEnoughTimeEnoughEverPoped = false;
    bool levelEnoughTimeNotEnoughEverPoped = false;
    bool openMenuEverPoped = false;
    std::vector<int> propEverGetList;     // made on the event's board in this edition
    std::string activityBoardInfoString;  // empty: the board is laid out anew
    int restEnergyToGetANewProp = 0;      // 0 or less: a new cost is drawn
    bool todayEverPopPack = false;
    int packEverBought = 0;  // which offer's free second copy waits; 0 for none
    std::int64_t lastTimePopPackTimeStamp = 0;
    bool needToPopUp = false;  // the board was closed with no prop waiting

    // A new edition, or -1 for none.
    void BeginEdition(int id) {
        activityID = id;
        levelNotEnoughTimeEnoughEverPoped = levelEnoughTimeNotEnoughEverPoped = false;
        openMenuEverPoped = false;
        propEverGetList.clear();
        activityBoardInfoString.clear();
        restEnergyToGetANewProp = 0;
    }
    void ClearPackMarks() {
        todayEverPopPack = needToPopUp = false;
        packEverBought = 0;
        lastTimePopPackTimeStamp = 0;
    }
};
