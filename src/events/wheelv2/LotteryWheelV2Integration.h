// Two decisions of the carousel that can be replaced: which offer pays out the paid pool, and what
// tokens become once their period is over.
#pragma once

#include <optional>
#include <vector>

#include "framework/core/Replaceable.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"

class ILotteryWheelV2ProductProvider {
public:
    virtual ~ILotteryWheelV2ProductProvider() = default;
    // Null when the period has no offer.
    virtual std::optional<ProductNameType> TryGetProduct(int scheduleID) = 0;
};

class SimpleLotteryWheelV2ProductProvider : public ILotteryWheelV2ProductProvider {
public:
    std::optional<ProductNameType> TryGetProduct(int) override {
        return ProductNameType::LotteryWheelV2Pack;
    }
};

class ILotteryWheelV2CurrencyConverter {
public:
    using Rewards = std::vector<MergeItemData>;

    virtual ~ILotteryWheelV2CurrencyConverter() = default;
    // Empty when the tokens are to stay as they are.
    virtual Rewards TryConvert(int scheduleID, int itemID, int count) = 0;
};

// Ten tokens become four accelerate cards.
class SimpleLotteryWheelV2CurrencyConverter : public ILotteryWheelV2CurrencyConverter {
public:
    Rewards TryConvert(int scheduleID, int itemID, int count) override;
};

struct LotteryWheelV2Integration {
    static inline Replaceable<ILotteryWheelV2ProductProvider, SimpleLotteryWheelV2ProductProvider>
        ProductProvider;
    static inline Replaceable<ILotteryWheelV2CurrencyConverter,
                              SimpleLotteryWheelV2CurrencyConverter>
        CurrencyConverter;
};
