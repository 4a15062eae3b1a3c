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
    std::vector<CommonEventType> commonEventTypeToListen{};  // each has `filters` asked again
    Filters filters{};                                       // shown while all of them pass
    AssetNameModifiers assetNameModifiers{};
};
