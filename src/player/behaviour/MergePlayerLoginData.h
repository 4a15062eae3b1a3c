// The player's days in the game: daily sign-ins, a return after a long absence, and what was shown
// and sold of the offers for new players and for holidays. Times are Unix seconds.
//
// In the names "NoDia" means: the variant for players who bought nothing yet.
#pragma once

#include "player/behaviour/PlayerDataBase.h"
#include "tables/ProductNameType.h"

struct MergePlayerLoginData : PlayerDataBase {
    // Sign-ins that were claimed: toward the rewards for 30 days, and the place among seven days.
    int accumulatedLoginDays = 0;
    int continuousLoginDays = 0;
    std::int64_t lastLoginTimeStamp = 0;
    bool havePopDailySignIn = false;         // claimed today
    bool todayHavePopedDailySignIn = false;  // shown today; a restart may show it again
    bool PLACEHOLDER = false;

    std::int64_t playerReachLv5TimeStamp = 0;  // the welcome packs begin then
    bool welcomePackHaveEverPopUp = false;
    bool welcomePackHaveEverPopUp_NoDia = false;
    bool welcomPackEverBought = false;
    bool welcomePack2EverBought = false;
    ProductNameType recentPart2PackType = ProductNameType::None;
    std::int64_t recentPart2PackStartTime = 0;
    bool part2PackEverPopUp = false;
    bool part2PackEverPopUp_NoDia = false;

    // Energy since the first day, by what became of it and where it came from.
    int accumulatedStaminaConsumed = 0;
    int naturalStaminaRecover = 0;
    int rewardStamina = 0;
    int collectableStamina = 0;

    ProductNameType recentSeasonalPackType = ProductNameType::None;
    std::int64_t recentSeasonalPackStartTime = 0;
    bool recentSeasonalPackEverPopUp = false;
    bool recentSeasonalPackEverPopUp_NoDia = false;
    int seasonalPackRotateBase = 0;
    int seasonalPackRotateOffset = 0;
    std::int64_t seasonalLongTimeNoBuyTimeStamp = 0;

    int blackFridayPackEverBought = 0;
    bool havePopBlackFridayPack = false;
    std::int64_t christmasOptionalGiftStrikeTimeStamp = 0;
    std::vector<int> christmasOptionalGiftRewardPool = std::vector<int>(3);
    std::vector<int> christmasOptionalGiftPool = std::vector<int>(3);
    int christmasOptionalGiftLevel = 0;
    bool shoppingPackPoped = false;
    bool midsummerChainPackPoped = false;
    int midsummerChainPackStatus = 0;

    // Three gift boxes, of which one is free: what is in each, and its GiftBox state.
    enum GiftBox { CanBeOpened = 0, Opened = 1, Locked = 2 };
    std::int64_t easterEggOptionalGiftStrikeTimeStamp = 0;  // when they were last offered
    std::vector<int> easterEggOptionalGiftRewardPool = std::vector<int>(3);
    std::vector<int> easterEggOptionalGiftPool = std::vector<int>(3);
    int easterEggOptionalGiftLevel = 0;  // 1 for players without ads
    bool easterEggFirstPartIsFinished = false;

    bool diamondExtraCardPackPoped = false;  // today
    bool claimedAnniversaryReward = false;
    int todayEnterMainMenuTimes = 0;
    int bubbleBreakStamina = 0;  // energy out of bubbles
    int returnPlayerFlag = 0;    // 1: back after more than six days
    HAS_FIELDS

    void IsRefreshDataByNewDay() override;
    void Repair() override;
};
