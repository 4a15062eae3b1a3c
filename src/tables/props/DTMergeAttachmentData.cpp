/*
 * Names the atlas of an attachment, "PropAtlas" when its row gives none, and finds rows by
 * scanning for their id.
 */
#include "tables/props/DTMergeAttachmentData.h"

#include "tables/fronts/DynamicAtlases.h"

std::string MergeAttachmentData::GetAtlasName() const {
    if (Atlas.empty()) return "PropAtlas";
    return DynamicAtlases::Get().Resolve(Atlas, dynamicAtlasKey);
}

const MergeAttachmentData* DTMergeAttachmentData::GetDataRow(int id) const {
    for (auto& row : mergeAttachmentData)
        if (row.ID == id) return &row;
    return nullptr;
}
