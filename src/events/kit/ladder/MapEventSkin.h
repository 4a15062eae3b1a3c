// The skins of a map event, which its runs wear in turn.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"

struct MapEventSkin {
    int skinID = 0;      // 1, 2, 3 ...
    std::string suffix;  // of the event's asset names
    int mainItemID = 0;  // its token
    FIELDS(MapEventSkin, skinID, suffix, mainItemID)
};

// Null when there is no such skin.
inline const MapEventSkin* FindSkin(const std::vector<MapEventSkin>& skins, int skinID) {
    const auto found = std::ranges::find(skins, skinID, &MapEventSkin::skinID);
    return found == skins.end() ? nullptr : &*found;
}

// The one after `skinID`, or else the first.
inline int NextSkinID(const std::vector<MapEventSkin>& skins, int skinID) {
    const auto follows = [=](const MapEventSkin& skin) { return skin.skinID - 1 == skinID; };
    return std::ranges::any_of(skins, follows) ? skinID + 1 : 1;
}
