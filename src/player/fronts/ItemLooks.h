// What features know of the pictures of items.
#pragma once

#include <optional>
#include <string>

#include "framework/core/Front.h"

class ItemLooks : public Front<ItemLooks> {
public:
    // The sprite that the item table names; none for an item without a row.
    virtual std::optional<std::string> ItemAssetName(int /*itemID*/) const { return std::nullopt; }
    // The joker that a reward stands for: the one for cards of star 5 is good for any card.
    static int ResolveJokerCardStar(int star) { return star == 5 ? 6 : star; }
};
