// The entrance button of a feature on the map, for GeneralMapTopEntranceBehaviour.
#pragma once

#include "framework/events/CommonEventArgs.h"
#include "plugins/MapBehaviours.h"
#include "plugins/Question.h"
#include "plugins/entrances/EntranceSlot.h"

struct MapEntranceRow {
    CustomContentMapTopEntrancePosition position = CustomContentMapTopEntrancePosition::Right;
    std::string assetName;
    bool remote = false;                                     // it may have to be downloaded first
    std::vector<CommonEventType> commonEventTypeToListen{};  // after these it looks again
    Filters filters{};                                       // whether it is there
    AssetNameModifiers assetNameModifiers{};
};
