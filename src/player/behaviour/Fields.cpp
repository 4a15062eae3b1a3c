// The members of the behaviour record in their stored order. An empty text is stored as none.
#include "player/behaviour/PlayerBehaviorModelData.h"

// Each record has its own list, and the nested ones such as LevelData and ShopData have theirs
// below. A member added to a struct has to be added to its list as well, or it is left out of what
// is stored. Named gives a stored name that differs from the member's: activityPackData is kept
// with a capital A, while diaPassData goes by its own spelling. Odd spellings further down, such
// as todyaBuyEnergyTimes, are therefore part of the format; a member that is renamed needs Named
// with its former name to match existing records.
FIELDS_OF(PlayerBehaviorModelData, AppVersion | NullWhenEmpty, RecordDateByDay,
          RecordedPlayableVersion | NullWhenEmpty, RecordedWarningVersion | NullWhenEmpty,
          LevelData, RateData, activityPackData | Named("ActivityPackData"), ShopData, TaskPassData,
          BubbleData, LoginData, RVData, DailyChallengeData, diaPassData,
          remoteAddressableCacheCleaned, daysSinceClockWentBack)

FIELDS_OF(PlayerLevelData, everWatchedIntroMovie, GameToMapCountByDay)

FIELDS_OF(PlayerRateData, OpenRateLevels, RecordOpenRateCount, IfHaveEffectiveRate,
          TodayOpenRateCount)

FIELDS_OF(ActivityPackData, TodayActivityPackShowTimes, everBoughtSpecialOfferPack,
          everFocusedOnEventBGItemInChangeImagePanel, everFocusedOnFirstTileItemInChangeImagePanel,
          everJumpToShopFromEnergyEmptyPack, lastTimeUseUpAllBehaviourListTimeStamp)

FIELDS_OF(PlayerShopData, dailyPackAreaBuyTimesArray, dailyPropArea1BuyTimesArray,
          dailyPropArea2BuyTimesArray, area1PropIDArray, area2PropIDArray, normalBarBuyTimesDic,
          manualRefreshArea2Times, todyaBuyEnergyTimes, todayEndlessEnergyRewardIndex,
          todayUseEndlessRewardPanel, refreshTimeStamp, nextArea2RefreshTimeStamp,
          lastPopEnergyEmptyPackPopupTimeStamp, energyEmptyPackPopupCoolDownOverTimeStamp,
          lastPopActivityPackTimeStamp, todayHaveJumpToShopFreePack, todayHaveTriggerMoreEnergyPack,
          moreEnergyPackEndTimeStamp, energyPackBoughtInThisPeriod, moreEnergyPackBuyCondition,
          turboPackEndTimeStamp)

FIELDS_OF(PlayerTaskPassData, taskPassPeriodID, taskPassRewardGroupID, taskPassPopPurchaseLevel,
          taskPassAnimLevel, taskPassLevel, taskPassPoint, newTaskPassPoint, taskPassPointSync,
          hasPurchaseBP, hasPurchaseSuperBP, claimedTPLevelRewardList, claimedTPPremiumRewardList,
          recentTaskIDList, taskIDProgressDic, taskIDTypeDic, claimedTaskIDList,
          todayFinishedTaskNum, todayClaimedTaskChest, recentRecurringTaskID, recurringTaskProgress,
          finishedRecurringTaskIDList, refreshTimeStamp, isOpen, startTimeStampInSecond,
          endTimeStampInSecond, recentTaskPassIndex, isTaskPassOpenMenuShown,
          isTaskPassEveryDayTaskShown, First_Recurring_Task_ID, taskBonusPointV2,
          todayClaimedBonusPointChestV2)

FIELDS_OF(PlayerBubbleData, todayBubbleAdsBuyNum, firstBubbleSpawnTimeStamp,
          bubbleCountSinceFirstBubbleSpawn, lastAdsBoxBubbleSpawnTimeStamp,
          accumulatedBoxBubbleMergeTimes, totalDiaSpentToBuyBubble, totalRVWatchedToBuyBubble,
          totalDiaSpentToBuyAdsBoxBubble, totalRVWatchedToBuyAdsBoxBubble, firstCoinTimeStamp,
          coinCountSinceFirstCoin)

FIELDS_OF(MergePlayerLoginData, accumulatedLoginDays, continuousLoginDays, lastLoginTimeStamp,
          havePopDailySignIn, PLACEHOLDER, playerReachLv5TimeStamp, welcomePackHaveEverPopUp,
          welcomePackHaveEverPopUp_NoDia, welcomPackEverBought, welcomePack2EverBought,
          recentPart2PackType, recentPart2PackStartTime, part2PackEverPopUp,
          part2PackEverPopUp_NoDia, accumulatedStaminaConsumed, naturalStaminaRecover,
          rewardStamina, collectableStamina, recentSeasonalPackType, recentSeasonalPackStartTime,
          recentSeasonalPackEverPopUp, recentSeasonalPackEverPopUp_NoDia, seasonalPackRotateBase,
          seasonalPackRotateOffset, seasonalLongTimeNoBuyTimeStamp, blackFridayPackEverBought,
          havePopBlackFridayPack, christmasOptionalGiftStrikeTimeStamp,
          christmasOptionalGiftRewardPool, christmasOptionalGiftPool, christmasOptionalGiftLevel,
          shoppingPackPoped, midsummerChainPackPoped, midsummerChainPackStatus,
          easterEggOptionalGiftStrikeTimeStamp, easterEggOptionalGiftRewardPool,
          easterEggOptionalGiftPool, easterEggOptionalGiftLevel, easterEggFirstPartIsFinished,
          diamondExtraCardPackPoped, claimedAnniversaryReward, todayEnterMainMenuTimes,
          bubbleBreakStamina, returnPlayerFlag)

FIELDS_OF(PlayerRVData, RVWatchTimesDic, lastAdsActivityTimeStamp, adsActivityClaimedIndex,
          lastAdsActivityAutoPopTimeStamp, getEnergyTypeRV_FirstRecordTimeStamp,
          getEnergyTypeRV_Num, getEnergyTypeRV_TodayNum, generalTypeRV_FirstRecordTimeStamp,
          generalTypeRV_Num, generalTypeRV_TodayNum, bubbleTypeRV_FirstRecordTimeStamp,
          bubbleTypeRV_Num, bubbleTypeRV_TodayNum, refreshHotSaleTypeRV_Num,
          adsActivityClaimChance | KeepsDefault, playerFirstTopUpTimeStamp | KeepsDefault,
          buyAdsBoxTypeRV_FirstRecordTimeStamp, buyAdsBoxTypeRV_Num, buyAdsBoxTypeRV_TodayNum,
          playerFirstMidRTopUpTimeStamp | KeepsDefault,
          hasSentRVLimitPaidTierSmallREvent | KeepsDefault)

FIELDS_OF(DailyChallengeSimpleTaskData, ID, taskType, condition, progress, useAlternativeCondition)

FIELDS_OF(PlayerDailyChallengeTaskData, scheduleID, totaltaskID, totalTaskRewardHasCliamed,
          hasPopUp, taskDatalist, recentFinishedScheduleID, todayHasCheckActivity)

FIELDS_OF(PlayerDiaPassData, getDiaProgress, rewardLevelClaimFlag, BPRewardLevelClaimFlag,
          hasBought, boughtTimes, pendingRewardList, pendingNewDayEvent,
          needToPopPassInActivityForm, needToPopActivityForm, remoteConfig_DisableDiaPass20250624,
          todayIsOpen, diaPassNotOpenUtilTimeStamp, continuousNotBuyDiaPassNum)
