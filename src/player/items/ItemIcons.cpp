/*
 * Builds the address of the picture for a reward or prop, in the form atlas[sprite]. The sprite
 * name and the atlas name are chosen separately, each by the item's type, and joined at the end.
 * The two choices must stay in step, since the sprite is looked for in the atlas named beside it.
 * Props and portraits are looked up in their tables, while ordinary items ask ItemLooks and fall
 * back to their id.
 */
#include "player/items/ItemIcons.h"

#include "engine/base/Format.h"
#include "framework/util/TypeNames.h"
#include "player/fronts/ItemLooks.h"
#include "player/profile/DTUserPortrait.h"
#include "tables/DataTableComponent.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergePropData.h"

namespace {
// Null both when the table is absent and when it has no row for the id, so callers need only one
// check.
const MergePropData* FindProp(int id) {
    const auto* props = TableOf<DTMergePropData>();
    return props ? props->GetDataRow(id) : nullptr;
}

// A prop type must be listed here to be looked up in the prop table. A type that neither this nor
// the switches below know ends as PropAtlas[prop_unlockStorage].
bool IsProp(MergeItemDataType type) {
    switch (type) {
        case MergeItemDataType::MergeProp:
        case MergeItemDataType::SmallBoardProp:
        case MergeItemDataType::GateBoardProp:
        case MergeItemDataType::WishBoardProp:
        case MergeItemDataType::CakeBoardProp:
        case MergeItemDataType::FarmBoardProp:
        case MergeItemDataType::RebateBoardProp:
        case MergeItemDataType::ColossalBoardProp:
            return true;
        default:
            return false;
    }
}

std::string PropSprite(int id) {
    const MergePropData* row = FindProp(id);
    return row ? row->AssetName : std::to_string(id);
}

std::string PropAtlas(int id) {
    const MergePropData* row = FindProp(id);
    return row ? row->GetAtlasName() : "PropAtlas";
}

std::string ItemSprite(int id) {
    const std::string own = std::to_string(id);
    if (id == MergeItemData::TASKPASS_SCORE_ID) return GameUtility::GetTypeName(own);  // has skins
    return ItemLooks::Get().ItemAssetName(id).value_or(own);
}

std::string PortraitSprite(int id) {
    const auto* portraits = TableOf<DTUserPortrait>();
    const UserPortraitData* row = portraits ? portraits->GetDataRow(id) : nullptr;
    return row ? row->PicName : "";
}
}  // namespace

std::string GameUtility::GetRewardSpriteKey(const MergeItemData& item) {
    const auto type = static_cast<MergeItemDataType>(item.itemType);
    if (IsProp(type)) return PropSprite(item.itemID);
    switch (type) {
        case MergeItemDataType::Item:
            return ItemSprite(item.itemID);
        case MergeItemDataType::HeadPortraitOrFrame:
            return PortraitSprite(item.itemID);
        case MergeItemDataType::CardPack_20:
            return Format("Cardpack_{0}", item.itemID);
        case MergeItemDataType::JokerCard:
            // The picture goes by the star resolved from the id, so cards of equal star share one.
            return Format("JokerCard_{0}", ItemLooks::ResolveJokerCardStar(item.itemID));
        default:
            return "prop_unlockStorage";
    }
}

std::string GameUtility::GetRewardAtlas(const MergeItemData& item) {
    const auto type = static_cast<MergeItemDataType>(item.itemType);
    if (IsProp(type)) return PropAtlas(item.itemID);
    switch (type) {
        case MergeItemDataType::Item:
            return "ItemAtlas";
        case MergeItemDataType::HeadPortraitOrFrame:
            // A portrait's atlas is named after its sprite: a PicName of p1 gives Portrait_p1[p1]
            // in the end.
            return "Portrait_" + PortraitSprite(item.itemID);
        case MergeItemDataType::CardPack_20:
        case MergeItemDataType::JokerCard:
            return "PackAtlas";
        default:
            return "PropAtlas";
    }
}

std::string GameUtility::GetRewardIcon(const MergeItemData& item) {
    return GetAltasSpriteName(GetRewardSpriteKey(item), GetRewardAtlas(item));
}

// Both halves have their own fallback, so a prop 7 without a row still gets an address,
// PropAtlas[7].
std::string GameUtility::GetPropIcon(int propID) {
    return GetAltasSpriteName(PropSprite(propID), PropAtlas(propID));
}

float GameUtility::OptimizedIconScale(const MergeItemData& item) {
    return item.IsCoin() || item.IsDiamond() || item.IsEnergy() ? 1.0f : 0.8f;
}

std::string GameUtility::GetAltasSpriteName(const std::string& spriteName,
                                            const std::string& atlasName) {
    return atlasName + "[" + spriteName + "]";
}
