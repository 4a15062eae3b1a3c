// Every rule that changes the carousel's record. An operation checks all before it changes
// anything, so a refusal leaves the record as it was. Saving and announcing are the model's.
#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Names.h"
#include "tables/items/MergeItemData.h"

class LotteryWheelV2Model;
struct LotteryWheelV2Schedule;
struct LotteryWheelV2Shop;

#define LOTTERY_WHEEL_V2_RESULTS(X) \
    X(Success, 0)                   \
    X(Inactive, 1)                  \
    X(InvalidConfig, 2)             \
    X(InsufficientTokens, 3)        \
    X(InsufficientTickets, 4)       \
    X(Locked, 5) X(AlreadyClaimed, 6) X(Unavailable, 7) X(Overflow, 8) X(NoReward, 9)
NAMED_ENUM(LotteryWheelV2Result, LOTTERY_WHEEL_V2_RESULTS)

struct LotteryWheelV2SpinResult {
    int scheduleID = 0;
    int slot = 0;
    int previousLevel = 0, level = 0;
    int cost = 0;
    bool critical = false;
    bool paidRewardDelivered = false;  // otherwise it went into the paid pool
    MergeItemData reward, paidReward;
};

class LotteryWheelV2Logic {
public:
    using Result = LotteryWheelV2Result;
    using Rewards = std::vector<MergeItemData>;

    static constexpr int TokenID = MergeItemData::LOTTERY_WHEEL_V2_ACTIVITY_TOKEN;
    static constexpr int TicketID = MergeItemData::LOTTERY_WHEEL_V2_TICKET;
    static constexpr int OpenLevel = 7;
    static constexpr int TopLevel = 7;  // higher wheel levels use its pool and cost
    static constexpr std::int64_t LastChanceSeconds = 604800;

    explicit LotteryWheelV2Logic(LotteryWheelV2Model& model) : model(model) {}

    static int ConfigLevel(int level) { return std::clamp(level, 0, TopLevel); }
    static bool IsCurrency(const MergeItemData& item);
    static bool ValidReward(const MergeItemData& item);
    // What the tokens become when their period is over.
    Rewards LeftoverRewards() const;

    // The last period is settled, and each of its last chances was offered.
    bool CanStartNextPeriod(std::int64_t now) const;
    bool Start(const LotteryWheelV2Schedule& schedule, int configID, std::int64_t now,
               int playerLevel);
    // Notes that the period, or its last chance, is over. Returns whether that is news.
    bool Expire(std::int64_t now);

    Result Credit(int itemID, int count, int scheduleID);
    // `drawn` runs from 0 up to, not including, 1. The rewards are credited without a showing.
    Result Spin(double drawn, LotteryWheelV2SpinResult& spin);
    // Queues the good to be shown; the shop's final rewards are only credited.
    Result Exchange(int goodID);
    // Pays the paid pool and queues it to be shown; later spins pay both rewards of a slot.
    Result OnPaidKeyGranted();
    Result ConvertCurrency();

private:
    bool CanReceive(const Rewards& rewards, int tokenCost, int ticketCost) const;
    void GrantRewards(const Rewards& rewards, const std::string& source, bool queuePresentation);
    bool CompletesFinalGoods(const LotteryWheelV2Shop& shop, int goodID) const;

    LotteryWheelV2Model& model;
};
