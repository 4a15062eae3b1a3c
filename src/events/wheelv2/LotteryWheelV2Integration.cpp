/*
 * Turns leftover carousel tokens into accelerate cards and declines other items with an empty
 * list.
 */
#include "events/wheelv2/LotteryWheelV2Integration.h"

#include <cmath>

#include "engine/base/Numbers.h"

namespace {
constexpr float AccelerateCardsPerToken = 0.4f;
}  // namespace

std::vector<MergeItemData> SimpleLotteryWheelV2CurrencyConverter::TryConvert(int, int itemID,
                                                                             int count) {
    if (itemID != MergeItemData::LOTTERY_WHEEL_V2_ACTIVITY_TOKEN) return {};
    // Fractions round up: 1 token gives 0.4, so one card; 11 give 4.4, so five.
    const float cards = static_cast<float>(count) * AccelerateCardsPerToken;
    return {MergeItemData::AccelerateItemData(ToInt(std::ceil(cards)))};
}
