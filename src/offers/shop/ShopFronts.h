// Features that have a place of their own in the board's shop.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "framework/core/Front.h"
#include "tables/ProductNameType.h"

class SceneObject;

// Implemented by the weekly pass. The shop loads WeeklyPassShopMenuUnit.
class WeeklyPassInShop : public Front<WeeklyPassInShop> {
public:
    virtual bool Available() const { return false; }
    virtual void InitUnit(SceneObject& /*unit*/) {}
};

// Implemented by the seasonal pack. The shop loads "MergeShopSeasonalPackUnit_" with the theme.
class SeasonalPackInShop : public Front<SeasonalPackInShop> {
public:
    struct Offer {
        ProductNameType product;
        std::int64_t endTime;  // Unix seconds
        std::string theme;
    };
    virtual std::optional<Offer> FindOffer() { return std::nullopt; }
    virtual void OnTaken() {}
};
