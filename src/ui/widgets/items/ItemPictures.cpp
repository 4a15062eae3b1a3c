/*
 * Puts together the address of an item's picture from an atlas and a sprite key. Both parts are
 * virtual, so a derived class that overrides either one changes what AddressOf gives as well.
 */
#include "ui/widgets/items/ItemPictures.h"

#include "engine/base/Format.h"

std::string ItemPictures::GetRewardSpriteKey(const MergeItemData& item) const {
    return std::to_string(item.itemID);
}

std::string ItemPictures::GetRewardAtlas(const MergeItemData& item) const {
    return item.IsMergeProp() ? "PropAtlas" : "ItemAtlas";
}

std::string ItemPictures::AddressOf(const MergeItemData& item) const {
    return Format("{0}[{1}]", GetRewardAtlas(item), GetRewardSpriteKey(item));
}

float ItemPictures::OptimizedScale(const MergeItemData& item) {
    return item.IsCoin() || item.IsDiamond() || item.IsEnergy() ? 1.0f : 0.8f;
}
