// What features know of the pictures of items.
#pragma once

#include <optional>
#include <string>

#include "framework/core/Front.h"

class ItemLooks : public Front<ItemLooks> {
public:
    // The sprite that the item table names; none for an item without a row.
    virtual std::optional<std::string> ItemAssetName(int /*itemID*/) const { return std::nullopt; }
    // The album's jokers are dealt by stars, and some count for more than their reward says.
    virtual int ResolveJokerCardStar(int star) const { return star; }
};
