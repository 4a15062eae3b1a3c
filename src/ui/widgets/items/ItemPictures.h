// Where the picture of an item is found. The tables of props and items know it; an item without a
// row goes by its id.
#pragma once

#include <string>

#include "framework/core/Front.h"
#include "player/items/MergeItemData.h"

class ItemPictures : public Front<ItemPictures> {
public:
    virtual std::string GetRewardSpriteKey(const MergeItemData& item) const;
    virtual std::string GetRewardAtlas(const MergeItemData& item) const;
    std::string AddressOf(const MergeItemData& item) const;  // "ItemAtlas[1002]"

    // Currencies are drawn smaller than props: this much evens them out.
    static float OptimizedScale(const MergeItemData& item);
};
