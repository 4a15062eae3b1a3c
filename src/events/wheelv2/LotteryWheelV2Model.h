// The carousel: orders pay tokens, tokens turn a wheel, and its tickets buy goods in a shop. This
// is the saved state and the one way to change it; each change is saved and announced by a
// LotteryWheelV2ChangedEventArgs.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "events/wheelv2/DTLotteryWheelV2.h"
#include "events/wheelv2/LotteryWheelV2Logic.h"
#include "events/wheelv2/LotteryWheelV2Pool.h"
#include "player/saves/BaseModel.h"
#include "player/saves/SeasonDays.h"
#include "tables/items/MergeItemData.h"

struct LotteryWheelV2ModelData : BaseModelData {
    int scheduleID = 0;  // of the period last started
    int configID = 0;
    std::int64_t startTimestamp = 0, endTimestamp = 0, lastChanceEndTimestamp = 0;
    int level = 0;        // critical slots hit in this period
    int claimedMask = 0;  // slots hit since the last of them
    int tokenNum = 0, ticketNum = 0;
    bool ended = false;
    bool purchased = false;
    std::vector<MergeItemData> paidPool;  // waits for the paid offer
    std::vector<int> exchangedRewardIDs;
    bool finalRewardClaimed = false;
    bool startPopupShown = false, endPopupShown = false, lastChancePopupShown = false;
    bool lastChanceExpired = false;
    bool shopLastChancePopupShown = false;
    int previewPopupScheduleID = 0;
    FIELDS(LotteryWheelV2ModelData, scheduleID, configID, startTimestamp, endTimestamp,
           lastChanceEndTimestamp, level, claimedMask, tokenNum, ticketNum, ended, purchased,
           paidPool, exchangedRewardIDs, finalRewardClaimed, startPopupShown, endPopupShown,
           lastChancePopupShown, lastChanceExpired, shopLastChancePopupShown,
           previewPopupScheduleID)
};

class LotteryWheelV2Model : public BaseModel<LotteryWheelV2Model, LotteryWheelV2ModelData> {
public:
    enum class OncePopup { Start, End, LastChance, ShopLastChance };

    // ---- Periods. Rows are null when there is none.
    static std::int64_t Now();
    bool HasCurrent() const { return Data.scheduleID > 0; }
    bool InSchedule(std::int64_t now) const;
    bool Active() const { return InSchedule(Now()); }
    const LotteryWheelV2Schedule* Schedule() const;
    const LotteryWheelV2Schedule* PreviewSchedule() const;
    const LotteryWheelV2Config* Config() const;
    std::string GetDynamicAtlasName() const;
    void TryStartActivity();
    void SettleActivity();
    // After the end: what the tokens that are left become.
    std::vector<MergeItemData> GetLeftoverRewards() const { return logic.LeftoverRewards(); }
    void ConvertRemainingCurrency();
    void EndPeriodOfAWrongClock();
    // Goes on with today's period where only a wrong date had ended it.
    void ResumePeriod();
    // Before another one begins: stores this one, which ResumePeriod may need.
    void KeepPeriod() const;

    // ---- The wheel
    int SpinCost() const;  // 0 without a config
    int AffordableSpins() const;
    bool CanSpin() const { return AffordableSpins() > 0; }
    bool IsClaimed(int slot) const { return (Data.claimedMask >> slot & 1) != 0; }
    const LotteryWheelV2Pool* GetPool() const;
    // The chance of each slot at the next spin. Together they are 1.
    LotteryWheelV2Pool::Chances GetProbabilities() const;
    // What an order with this second score pays.
    int TokensFor(int score) const;
    LotteryWheelV2Result TrySpin(LotteryWheelV2SpinResult& spin);
    LotteryWheelV2Result AddCurrency(int itemID, int count, int scheduleID = 0);
    LotteryWheelV2Result OnPaidKeyGranted();

    // ---- The shop
    const LotteryWheelV2Shop* GetShop() const;
    // The first stage with a good left, else the last; -1 without stages.
    int GetShopStage() const;
    bool IsExchanged(int goodID) const;
    bool AllFiniteClaimed() const;
    // What can be exchanged now, given enough tickets.
    std::vector<int> GetOpenGoods() const;
    bool HasExchangeableGoods() const;
    LotteryWheelV2Result TryExchange(int goodID);

    // ---- Popups that come once
    bool IsLastChance(std::int64_t now) const;  // to take the paid pool
    bool HasLastChance() const { return IsLastChance(Now()); }
    bool IsShopLastChance(std::int64_t now) const;
    bool HasPendingEndPopup() const { return HasCurrent() && Data.ended && !Data.endPopupShown; }
    bool HasPendingShopLastChancePopup() const;
    bool PreviewPopupShown() const;
    void RecordPopup(OncePopup popup);
    void RecordPreviewPopup(int scheduleID);

protected:
    void Repair(LotteryWheelV2ModelData& data) const override;

private:
    SeasonDays DaysOnRecord() const;
    LotteryWheelV2Result Announced(LotteryWheelV2Result result);
    void Notify();

    LotteryWheelV2Logic logic{*this};
};
