// What a player owns besides props: coins, energy, tokens. Their names and pictures.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "framework/assets/DynamicAtlasKey.h"

struct DTMergeItemData {
    int ID = 0;
    std::string name;  // terms
    std::string describe;
    std::string icon;  // sprite in the atlas of the items
    mutable DynamicAtlasKey dynamicAtlasKey = DynamicAtlasKey::Unknown;  // found out when asked
    FIELDS(DTMergeItemData, ID, name, describe, icon, dynamicAtlasKey)

    // The icon; one that a running event supplies is named after the event's atlas and the item.
    std::string GetAssetName() const;
};

struct DTMergeItem {
    std::vector<DTMergeItemData> mergeItemData;
    FIELDS(DTMergeItem, mergeItemData)

    // None when there is none.
    const DTMergeItemData* GetDataRow(int id) const;
};
