// The carousel's table: its periods, the wheel of each level, and the ticket shop.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "events/wheelv2/LotteryWheelV2Pool.h"
#include "tables/items/LazyItems.h"
#include "tables/items/MergeItemData.h"
#include "tables/reading/DayWindow.h"

struct LotteryWheelV2Schedule {
    int scheduleID = 0;
    std::string startDay, endDay;
    int configIndexInPlayerTier = 0, configIndexInPlayerTier_IAP = 0;
    std::string previewStartDay;  // empty: no preview
    std::string suffix;           // of the skin
    FIELDS(LotteryWheelV2Schedule, scheduleID, startDay, endDay, configIndexInPlayerTier,
           configIndexInPlayerTier_IAP, previewStartDay, suffix)

    std::int64_t StartTimestamp() const { return start.BeginOf(startDay); }
    std::int64_t EndTimestamp() const { return end.EndOf(endDay); }
    std::int64_t PreviewStartTimestamp() const;
    int ConfigIndexInPlayerTier() const;

    DayMoment start{}, end{}, preview{};
};

struct LotteryWheelV2Config {
    int configID = 0;
    std::string rewardPoolsString, tokenCostsString;  // one entry for each wheel level
    int shopID = 0;
    float tokenRatio = 0;  // tokens for each point of an order's second score
    FIELDS(LotteryWheelV2Config, configID, rewardPoolsString, tokenCostsString, shopID, tokenRatio)

    // 0 when the list has no entry for that level.
    int RewardPoolAt(int configLevel) const;
    int TokenCostAt(int configLevel) const;
};

struct LotteryWheelV2RewardPool {
    int poolID = 0;
    std::string rewardsString, paidRewardsString;
    std::string weightString;  // "weight|flag" for each slot; flag 1 marks a critical one
    std::string hitWeightString;
    FIELDS(LotteryWheelV2RewardPool, poolID, rewardsString, paidRewardsString, weightString,
           hitWeightString)

    // Null, and logged once, for a row with too few slots or a reward that the wheel cannot pay.
    const LotteryWheelV2Pool* Pool() const;

private:
    mutable bool isRead = false;
    mutable std::optional<LotteryWheelV2Pool> pool;
};

struct LotteryWheelV2Shop {
    int shopID = 0;
    std::string groupsString;  // stages between ";", their goods between "|"
    std::string infiniteGoodsString;
    std::string finalRewardsString;
    FIELDS(LotteryWheelV2Shop, shopID, groupsString, infiniteGoodsString, finalRewardsString)

    std::vector<std::vector<int>> Groups() const;
    // Without a limit, once the last stage is open.
    std::vector<int> InfiniteGoodIDs() const;
    const std::vector<MergeItemData>& FinalRewards() const { return finals.Of(finalRewardsString); }
    // The goods of all stages but the last: exchanging them all pays the final rewards.
    std::vector<int> FinalRewardGoodIDs() const;

    LazyItems finals{};
};

struct LotteryWheelV2SingleGood {
    int goodID = 0;
    int ticketCost = 0;
    std::string rewardString;
    FIELDS(LotteryWheelV2SingleGood, goodID, ticketCost, rewardString)

    MergeItemData Reward() const { return MergeItemData(rewardString); }
};

// Lookups answer null when there is no such row.
struct DTLotteryWheelV2 {
    std::vector<LotteryWheelV2Schedule> lotteryWheelV2Schedules;
    std::vector<LotteryWheelV2Config> lotteryWheelV2Configs;
    std::vector<LotteryWheelV2RewardPool> lotteryWheelV2RewardPools;
    std::vector<LotteryWheelV2Shop> lotteryWheelV2Shops;
    std::vector<LotteryWheelV2SingleGood> lotteryWheelV2SingleGoods;
    FIELDS(DTLotteryWheelV2, lotteryWheelV2Schedules, lotteryWheelV2Configs,
           lotteryWheelV2RewardPools, lotteryWheelV2Shops, lotteryWheelV2SingleGoods)

    // The loaded table; an empty one until then.
    static const DTLotteryWheelV2& Get();

    const LotteryWheelV2Schedule* GetSchedule(int id) const;
    const LotteryWheelV2Config* GetConfig(int id) const;
    const LotteryWheelV2RewardPool* GetPool(int id) const;
    const LotteryWheelV2Shop* GetShop(int id) const;
    const LotteryWheelV2SingleGood* GetSingleGood(int id) const;
    // Of overlapping rows the one with the largest id.
    const LotteryWheelV2Schedule* GetCurrentSchedule(std::int64_t now) const;
    const LotteryWheelV2Schedule* GetPreviewSchedule(std::int64_t now) const;
};
