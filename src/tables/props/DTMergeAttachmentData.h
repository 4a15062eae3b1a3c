// What can sit on a prop and hold it until it is removed: boxes, webs, clouds.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "framework/assets/DynamicAtlasKey.h"

struct MergeAttachmentData {
    int ID = 0;
    std::string LogicTypeName;  // "Merge.PackingboxLogic": the class that knows its rules
    std::string Atlas;          // empty for the one of the props
    std::string AssetName;
    std::string Description;  // for the reader of the sheet
    mutable DynamicAtlasKey dynamicAtlasKey = DynamicAtlasKey::Unknown;  // found out when asked
    FIELDS(MergeAttachmentData, ID, LogicTypeName, Atlas, AssetName, Description, dynamicAtlasKey)

    std::string GetAtlasName() const;
};

struct DTMergeAttachmentData {
    std::vector<MergeAttachmentData> mergeAttachmentData;
    FIELDS(DTMergeAttachmentData, mergeAttachmentData)

    // None when there is none.
    const MergeAttachmentData* GetDataRow(int id) const;
};
