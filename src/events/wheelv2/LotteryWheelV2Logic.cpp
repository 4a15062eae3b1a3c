/*
 * Holds the rules that change the carousel's saved data: starting and ending periods, spinning,
 * paying out the paid pool and exchanging tickets. The operations share the model's Data and
 * follow one pattern: they check everything first and return a Result without touching the data,
 * then take the cost, record the progress, grant the rewards and report. CanReceive is the check
 * that has to come before GrantRewards, because granting does not pass on a refused credit. Tokens
 * and tickets stay in Data, and other rewards go to the RewardManager.
 */
#include "events/wheelv2/LotteryWheelV2Logic.h"

#include <limits>

#include "engine/base/Lists.h"
#include "engine/data/Json.h"
#include "events/kit/ProgressReport.h"
#include "events/kit/draws/Odds.h"
#include "events/wheelv2/DTLotteryWheelV2.h"
#include "events/wheelv2/LotteryWheelV2Integration.h"
#include "events/wheelv2/LotteryWheelV2Model.h"
#include "events/wheelv2/LotteryWheelV2Pool.h"
#include "framework/core/Log.h"
#include "rewards/RewardManager.h"
#include "tables/items/MergeItemDataType.h"

namespace {
using Result = LotteryWheelV2Result;
using Type = MergeItemDataType;

// The limit of the int counters, held in 64 bits so that sums compared with it cannot overflow
// themselves.
constexpr std::int64_t MostHeld = std::numeric_limits<int>::max();
constexpr Type SupportedRewardTypes[] = {
    Type::Item,           Type::MergeProp,     Type::StorageUnlock, Type::HeadPortraitOrFrame,
    Type::SmallBoardProp, Type::GateBoardProp, Type::WishBoardProp, Type::CakeBoardProp,
    Type::FarmBoardProp,  Type::CardPack_20,   Type::JokerCard};

void Report(const char* event, const Json::Object& more = {}) {
    ReportWithWave(event, "Singlewave", more);
}
}  // namespace

bool LotteryWheelV2Logic::IsCurrency(const MergeItemData& item) {
    return item.IsLotteryWheelV2Token() || item.IsLotteryWheelV2Ticket();
}

bool LotteryWheelV2Logic::ValidReward(const MergeItemData& item) {
    return Contains(SupportedRewardTypes, static_cast<Type>(item.itemType)) && item.itemID >= 1 &&
           item.itemNum >= 1;
}

LotteryWheelV2Logic::Rewards LotteryWheelV2Logic::LeftoverRewards() const {
    const int tokens = model.Data.tokenNum;
    // An empty answer means either that no tokens are left or that the converter wants them to
    // stay. Tickets are not converted.
    if (tokens < 1) return {};
    return LotteryWheelV2Integration::CurrencyConverter->TryConvert(model.Data.scheduleID, TokenID,
                                                                    tokens);
}

// ---- Periods

bool LotteryWheelV2Logic::CanStartNextPeriod(std::int64_t now) const {
    if (!model.HasCurrent()) return true;
    // The last chance blocks the next period for its whole length. The shop's last chance blocks
    // it only while its popup has not been shown and there are still goods to exchange.
    if (!model.Data.ended || model.IsLastChance(now)) return false;
    return !model.IsShopLastChance(now) || model.Data.shopLastChancePopupShown ||
           !model.HasExchangeableGoods();
}

bool LotteryWheelV2Logic::Start(const LotteryWheelV2Schedule& schedule, int configID,
                                std::int64_t now, int playerLevel) {
    // Ids must rise from period to period: after period 7, a row with id 7 or lower cannot start,
    // so a played period does not begin again.
    if (schedule.scheduleID <= model.Data.scheduleID || playerLevel < OpenLevel) return false;
    if (now < schedule.StartTimestamp() || now >= schedule.EndTimestamp()) return false;
    if (!CanStartNextPeriod(now) || !DTLotteryWheelV2::Get().GetConfig(configID)) return false;

    // Must run before Data is replaced, as it reads the old period's token count and id. On the
    // very first period it simply answers Inactive.
    ConvertCurrency();  // where the farewell had no room among the map's popups
    model.KeepPeriod();
    LotteryWheelV2ModelData fresh;
    fresh.scheduleID = schedule.scheduleID;
    fresh.configID = configID;
    fresh.startTimestamp = schedule.StartTimestamp();
    fresh.endTimestamp = schedule.EndTimestamp();
    fresh.lastChanceEndTimestamp = fresh.endTimestamp + LastChanceSeconds;
    // The one value carried over from the old data; tokens, tickets, level and claimed slots begin
    // at their defaults.
    fresh.previewPopupScheduleID = model.Data.previewPopupScheduleID;
    model.Data = fresh;
    Report("WheelV2_Open");
    return true;
}

// True only when a flag changes in this call, so repeated calls report each change once. After a
// long absence both flags can change together.
bool LotteryWheelV2Logic::Expire(std::int64_t now) {
    if (!model.HasCurrent()) return false;
    auto& data = model.Data;
    const bool expires = !data.lastChanceExpired && now >= data.lastChanceEndTimestamp;
    const bool ends = !data.ended && now >= data.endTimestamp;
    data.lastChanceExpired |= expires;
    data.ended |= ends;
    return expires || ends;
}

// ---- Tokens, tickets and rewards

Result LotteryWheelV2Logic::Credit(int itemID, int count, int scheduleID) {
    if ((itemID != TokenID && itemID != TicketID) || count < 1) return Result::InvalidConfig;
    // A scheduleID of 0 means whichever period is current. Any other id must match, so a late
    // reward from an earlier period is not credited to this one.
    if (!model.HasCurrent() || (scheduleID != 0 && scheduleID != model.Data.scheduleID))
        return Result::Inactive;
    int& held = itemID == TokenID ? model.Data.tokenNum : model.Data.ticketNum;
    // A credit that does not fit is refused as a whole, not cut down to the limit.
    if (std::int64_t{held} + count > MostHeld) return Result::Overflow;
    held += count;
    return Result::Success;
}

bool LotteryWheelV2Logic::CanReceive(const Rewards& rewards, int tokenCost, int ticketCost) const {
    // The cost is taken off first, as it frees room: at the limit, a spin that costs 5 and pays 5
    // tokens still fits. The sums run over the whole list, so rewards that fit singly can still
    // fail together.
    std::int64_t tokens = std::int64_t{model.Data.tokenNum} - tokenCost;
    std::int64_t tickets = std::int64_t{model.Data.ticketNum} - ticketCost;
    for (const MergeItemData& reward : rewards) {
        if (!ValidReward(reward)) return false;
        if (reward.IsLotteryWheelV2Token()) tokens += reward.itemNum;
        if (reward.IsLotteryWheelV2Ticket()) tickets += reward.itemNum;
    }
    return tokens <= MostHeld && tickets <= MostHeld;
}

void LotteryWheelV2Logic::GrantRewards(const Rewards& rewards, const std::string& source,
                                       bool queuePresentation) {
    RewardManager& manager = RewardManager::Instance();
    for (const MergeItemData& reward : rewards) {
        // Credited under the current period's id, so that the credit is not refused for a foreign
        // period.
        if (IsCurrency(reward))
            Credit(reward.itemID, reward.itemNum, model.Data.scheduleID);
        else
            manager.AddRewardsWithoutAnim({reward}, source);
        if (queuePresentation) manager.AddAlreadyGrantedRewardPresentation(reward);
    }
}

Result LotteryWheelV2Logic::ConvertCurrency() {
    if (!model.HasCurrent() || !model.Data.ended) return Result::Inactive;
    const Rewards rewards = LeftoverRewards();
    if (rewards.empty()) return Result::InvalidConfig;
    // The whole list is checked before the tokens are taken, so a bad conversion costs the player
    // nothing. Currency is no valid result, since it would belong to the very period that is over.
    if (!std::ranges::all_of(rewards, ValidReward) || std::ranges::any_of(rewards, IsCurrency)) {
        Log::Error("Invalid currency conversion: {0}", EnumName(Result::InvalidConfig));
        return Result::InvalidConfig;
    }
    // Cleared before the payment, so a second call finds nothing to convert.
    model.Data.tokenNum = 0;
    for (const MergeItemData& reward : rewards)
        RewardManager::Instance().AddRewardWithoutAnim(reward, "LotteryWheelV2 Expired Currency",
                                                       true);
    return Result::Success;
}

// ---- The wheel

Result LotteryWheelV2Logic::Spin(double drawn, LotteryWheelV2SpinResult& spin) {
    auto& data = model.Data;
    if (!model.HasCurrent()) return Result::Inactive;
    const int cost = model.SpinCost();
    // Written as a negated range so that NaN is refused too. The check on the level keeps the
    // later level + 1 from overflowing.
    if (cost < 1 || data.level == MostHeld || !(drawn >= 0 && drawn < 1))
        return Result::InvalidConfig;
    if (data.tokenNum < cost) return Result::InsufficientTokens;
    const LotteryWheelV2Pool* pool = model.GetPool();
    if (!pool) return Result::InvalidConfig;
    const int slot = Odds::Pick(pool->Probabilities(data.claimedMask), drawn);
    // No slot could be drawn, and no tokens have been taken yet.
    if (slot == Odds::Nothing) return Result::NoReward;
    Rewards rewards{pool->rewards[slot]};
    // After the purchase a spin pays both rewards at once, and both must fit before anything is
    // charged. Before it, the paid reward is put aside in paidPool below.
    if (data.purchased) rewards.push_back(pool->paidRewards[slot]);
    if (!CanReceive(rewards, cost, 0)) return Result::Overflow;

    const bool critical = pool->IsCritical(slot);
    // Filled before the data changes, so previousLevel is the level on which the spin was made.
    spin = {.scheduleID = data.scheduleID,
            .slot = slot,
            .previousLevel = data.level,
            .level = critical ? data.level + 1 : data.level,
            .cost = cost,
            .critical = critical,
            .paidRewardDelivered = data.purchased,
            .reward = pool->rewards[slot],
            .paidReward = pool->paidRewards[slot]};
    data.tokenNum -= cost;
    data.level = spin.level;
    // Each slot has its own bit: with slots 0 and 2 claimed the mask is 5, and drawing slot 3
    // makes it 5 | 8 = 13. A critical slot moves to the next level, where the mask starts again at
    // 0.
    data.claimedMask = critical ? 0 : data.claimedMask | 1 << slot;
    if (!data.purchased) data.paidPool.push_back(spin.paidReward);
    GrantRewards(rewards, "LotteryWheelV2 Spin", false);

    Report("WheelV2_Draw",
           {{"StageNum", spin.previousLevel}, {"RewardPropID", spin.reward.itemID}});
    if (critical) Report("WheelV2_StageCompleted", {{"StageNum", spin.previousLevel}});
    return Result::Success;
}

Result LotteryWheelV2Logic::OnPaidKeyGranted() {
    if (!model.HasCurrent()) return Result::Inactive;
    if (model.Data.purchased) return Result::AlreadyClaimed;
    // From here on spins pay the paid reward directly, and a repeated call stops at the check
    // above, so the saved pool is paid once.
    model.Data.purchased = true;
    // The offer is taken by now, so one bad item must not cost the player the others.
    for (const MergeItemData& reward : std::exchange(model.Data.paidPool, {})) {
        // Checked one at a time, so each check already counts the tokens and tickets credited by
        // the rewards before it.
        if (CanReceive({reward}, 0, 0))
            GrantRewards({reward}, "LotteryWheelV2 Paid Pool", true);
        else
            Log::Error("The paid pool of the wheel cannot pay {0}", reward.ToString());
    }
    Report("WheelV2_Purchase", {{"StageNum", model.Data.level}});
    return Result::Success;
}

// ---- The shop

bool LotteryWheelV2Logic::CompletesFinalGoods(const LotteryWheelV2Shop& shop, int goodID) const {
    // The good being exchanged counts as if it were already recorded: with 1, 2 and 3 needed and 1
    // and 2 exchanged, good 3 completes the set. The list is empty for a shop with a single stage,
    // which therefore pays no final rewards.
    const std::vector<int> needed = shop.FinalRewardGoodIDs();
    return !model.Data.finalRewardClaimed && !needed.empty() &&
           std::ranges::all_of(needed,
                               [&](int id) { return id == goodID || model.IsExchanged(id); });
}

Result LotteryWheelV2Logic::Exchange(int goodID) {
    auto& data = model.Data;
    if (!model.HasCurrent()) return Result::Inactive;
    const int stage = model.GetShopStage();
    if (stage < 0) return Result::InvalidConfig;
    // Asked before the open goods, so that a good already taken answers AlreadyClaimed and not
    // Locked.
    if (model.IsExchanged(goodID)) return Result::AlreadyClaimed;
    if (!Contains(model.GetOpenGoods(), goodID)) return Result::Locked;
    const LotteryWheelV2SingleGood* good = DTLotteryWheelV2::Get().GetSingleGood(goodID);
    if (!good) return Result::InvalidConfig;
    if (data.ticketNum < good->ticketCost) return Result::InsufficientTickets;

    const LotteryWheelV2Shop& shop = *model.GetShop();
    const std::vector<int> stageGoods = shop.Groups()[stage];
    // Only goods of the stage are recorded as exchanged. An infinite good leaves no trace, so it
    // can be exchanged again.
    const bool isFinite = Contains(stageGoods, goodID);
    const bool paysFinal = isFinite && CompletesFinalGoods(shop, goodID);
    const Rewards finals = paysFinal ? shop.FinalRewards() : Rewards{};
    // The good and the final rewards are checked as one list, so the last exchange either pays
    // everything or takes no tickets.
    Rewards all = finals;
    all.push_back(good->Reward());
    if (!CanReceive(all, 0, good->ticketCost)) return Result::Overflow;

    data.ticketNum -= good->ticketCost;
    if (isFinite) data.exchangedRewardIDs.push_back(goodID);
    data.finalRewardClaimed |= paysFinal;
    GrantRewards({good->Reward()}, "LotteryWheelV2 Exchange", true);
    GrantRewards(finals, "LotteryWheelV2 Exchange", false);

    Report("WheelV2_StoreExchange",
           {{"StorePropID", good->Reward().itemID}, {"StoreStageNum", stage}});
    // Runs after the good was recorded, so the exchange that completes the stage is the one that
    // reports it.
    if (isFinite && ContainsAll(data.exchangedRewardIDs, stageGoods))
        Report("WheelV2_StoreStageCompleted", {{"StoreStageNum", stage}});
    return Result::Success;
}
