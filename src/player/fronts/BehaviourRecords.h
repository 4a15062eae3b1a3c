// The player's daily and lifetime records, as far as the purse and the day test feed them.
#pragma once

#include <cstdint>
#include <limits>
#include <string>

#include "framework/core/Front.h"

class BehaviourRecords : public Front<BehaviourRecords> {
public:
    // Begins the records of a new game day and of a new version of the game.
    virtual void Refresh() {}
    // The player came on several game days since the clock last went back by over a week.
    virtual bool IsDateTrusted() const { return true; }
    virtual void SetReturnPlayerFlag(bool) {}
    virtual void RecordEffectiveRate() {}  // the player gave five stars
    // The way to the map. Whether the player should update the game (1), has to (2) or neither (0).
    virtual int GetForceUpdateState() const { return 0; }
    virtual void TryUpdateRemoteVersionInfo() {}
    virtual bool GetEverWatchedIntroMovie() const { return true; }
    virtual void RecordEverWatchedIntroMovie(bool) {}
    virtual void AddTodayEnterMainMenuTimes() {}
    virtual bool GetRemoteAddressableCacheCleaned() const { return true; }
    virtual void SetRemoteAddressableCacheCleaned() {}
    // Energy, by where it came from, and what was spent.
    virtual void RecordNaturalStaminaRecover(int) {}
    virtual void RecordRewardStamina(int) {}
    virtual void RecordCollectableStamina(int) {}
    virtual void RecordBubbleBreakStamina(int) {}
    virtual void RecordAccumulatedStaminaConsumed(int) {}
    // When the offers made on leaving an energy offer had all had their turn; Unix seconds.
    virtual std::int64_t GetLastTimeUseUpAllBehaviourList() const { return 0; }
    virtual void SetLastTimeUseUpAllBehaviourList(std::int64_t) {}
    // What was done today about a lack of energy.
    virtual int GetTodayBuyEnergyTimes() const { return 0; }
    virtual void AddTodayBuyEnergyTimes() {}
    // The free prop of the board's shop was not taken today; a lack of energy has led there.
    virtual bool FreeDailyPropAvailable() { return false; }
    virtual bool GetTodayHaveJumpToShopFreePack() const { return false; }
    virtual void SetTodayHaveJumpToShopFreePack(bool) {}
    // The offer for players without energy: made within the last half hour; Unix seconds.
    virtual bool RecentHasPopEnergyEmptyPack(std::int64_t /*now*/) const { return false; }
    virtual void SetPopEnergyEmptyPackTimeStamp(std::int64_t) {}
    virtual void SetEnergyEmptyPackPopupCoolDownOverTimeStamp(std::int64_t) {}
    virtual bool GetTodayHaveTriggerMoreEnergyPack() const { return false; }
    virtual void TriggerMoreEnergyPack(std::int64_t /*timeStamp*/) {}
    virtual bool GetTodayUseEndlessRewardPanel() const { return false; }
    virtual int GetTodayEndlessEnergyRewardIndex() const { return 0; }
    // Bubbles on the board: those of the present half hour, coins that burst ones left in the
    // present hour, and those had for an ad today.
    virtual int GetBubbleCountSinceFirstBubbleSpawn() { return 0; }
    virtual void RecordBubbleGenerated() {}
    virtual int GetCoinCountSinceFirstCoin() { return 0; }
    virtual void RecordCoinCreatedFromBubble() {}
    virtual int GetTodayBubbleAdsBuyNum() const { return 0; }
    virtual void RecordBubbleTodayAdsBuy() {}
    // The last bubble with the ad box, in Unix seconds, and the merges counted toward the next one.
    virtual std::int64_t GetLastAdsBoxBubbleSpawnTimeStamp() const { return 0; }
    virtual void SetLastAdsBoxBubbleSpawnTimeStamp(std::int64_t) {}
    virtual int GetAccumulatedBoxBubbleMergeTimes() const { return 0; }
    virtual void SetAccumulatedBoxBubbleMergeTimes(int) {}
};
