// Where the picture of an item or prop is found:
//
//   icon.Load(*image, GameUtility::GetRewardIcon(reward));           "ItemAtlas[1002]"
#pragma once

#include <string>

struct MergeItemData;

namespace GameUtility {
std::string GetRewardSpriteKey(const MergeItemData& item);
std::string GetRewardAtlas(const MergeItemData& item);
std::string GetRewardIcon(const MergeItemData& item);
std::string GetPropIcon(int propID);
// Currencies are drawn smaller than props: this much evens them out.
float OptimizedIconScale(const MergeItemData& item);
// The address of a sprite in an atlas.
std::string GetAltasSpriteName(const std::string& spriteName, const std::string& atlasName);
}  // namespace GameUtility
