// Which arm of each experiment the player is in: -1 until it is drawn, and then for ever.
#pragma once

#include "player/saves/BaseModel.h"

struct ABTestModelData : BaseModelData {
    // The order is the stored one: new experiments are appended. Most of the older ones are over;
    // their arms stay, so that records keep their shape.
    int remoteConfig_EnergyNotEnoughBehaviour20250718 = -1;
    int remoteConfig_DiaPassBehaviour20250728 = -1;
    int remoteConfig_AdsActivityDisable20250805 = -1;
    int remoteConfig_UseShopPackageV2_20250815 = -1;  // offer tables: 1 the first, 2, 3
    int multiEnergyx2ToLv12_250815 = -1;              // double energy from level 12: 2
    int disableAdsBoxBubble_250815 = -1;
    int packRefreshIntervalExtend_20250820 = -1;
    int energyEmptyBehaviour20251010 = -1;
    int reduceReward20251010 = -1;  // smaller rewards: 2
    int bubbleNumLimitInterval20251029 = -1;
    int simplifyActivityPopUp20251029 = -1;
    int triggerEndlessGenerator20251030 = -1;
    int adsActivityCannotWatchAds20251110 = -1;
    int adBuyConifg20251111 = -1;
    int endlessGeneratorStyle20251111 = -1;  // scheduled 1, every 12 hours 2, every 48 hours 3
    int adBuyConifgForOldPlayer20251127 = -1;
    int taskRewardUse251208Version = -1;  // order rewards: earlier 1, new 2
    int levelControledAdBuy20251209 = -1;
    int newPlayerUseFeverMode251210 = -1;
    int useWaterfallAdsIdModel = -1;
    int packSchedule20251225 = -1;
    int multiEnergyx4ToLowerLevel_251223 = -1;  // four-fold energy from level 34: 2, 28: 3
    int allIOSPlayerUseFeverMode_20260107 = -1;
    int bubbleSaleSchedule_20260121 = -1;
    int endlessEnergySchedule_20260305 = -1;  // unchanged 0, more 1, fewer 2
    int playerIsIAPScheme = -1;               // 1 and 2: the paying players' rules
    int IAPUseFeverMode_20260317 = -1;
    int lowerEnergyDiaPrice_20260409 = -1;  // up to 160 diamonds 1, up to 40: 2
    int diaBuyPropPrice_20260416 = -1;
    int activityScheduleABTest_20260506 = -1;
    int taskPassReward_20260518 = -1;
    int diaBuyPropPrice_IOS_20260519 = -1;
    int activityScheduleABTest_20260520 = -1;
    int adsNum_20260615 = -1;
    int multiEnergyBehaviourABTest_20260616 = -1;
    int activityReward_20260630 = -1;         // the second set of event rewards: 2
    int diaBuyPropPriceABTest_20260701 = -1;  // the second column of prices: 2
    int rvLimitPaidTier_20260721 = -1;
    int feverModeAndGeneratorCD_20260803 = -1;
    int oneClickDecorationABTest_260805 = -1;
    int frozenPropLastSeconds_20260817 = -1;
    int feverModeAndGeneratorCDV2_20260903 = -1;
    int mergeTask_20261019 = -1;              // the second table of orders: 2
    int streakContestFailDrop_20261027 = -1;  // a loss costs one step, not all: 2
    int recycleTaskV2Reward_20261028 = -1;    // energy for recycling: 2
    int matrixPack_20261125 = -1;
    FIELDS(ABTestModelData, remoteConfig_EnergyNotEnoughBehaviour20250718,
           remoteConfig_DiaPassBehaviour20250728, remoteConfig_AdsActivityDisable20250805,
           remoteConfig_UseShopPackageV2_20250815, multiEnergyx2ToLv12_250815,
           disableAdsBoxBubble_250815, packRefreshIntervalExtend_20250820,
           energyEmptyBehaviour20251010, reduceReward20251010, bubbleNumLimitInterval20251029,
           simplifyActivityPopUp20251029, triggerEndlessGenerator20251030,
           adsActivityCannotWatchAds20251110, adBuyConifg20251111, endlessGeneratorStyle20251111,
           adBuyConifgForOldPlayer20251127, taskRewardUse251208Version, levelControledAdBuy20251209,
           newPlayerUseFeverMode251210, useWaterfallAdsIdModel, packSchedule20251225,
           multiEnergyx4ToLowerLevel_251223, allIOSPlayerUseFeverMode_20260107,
           bubbleSaleSchedule_20260121, endlessEnergySchedule_20260305, playerIsIAPScheme,
           IAPUseFeverMode_20260317, lowerEnergyDiaPrice_20260409, diaBuyPropPrice_20260416,
           activityScheduleABTest_20260506, taskPassReward_20260518, diaBuyPropPrice_IOS_20260519,
           activityScheduleABTest_20260520, adsNum_20260615, multiEnergyBehaviourABTest_20260616,
           activityReward_20260630, diaBuyPropPriceABTest_20260701, rvLimitPaidTier_20260721,
           feverModeAndGeneratorCD_20260803, oneClickDecorationABTest_260805,
           frozenPropLastSeconds_20260817, feverModeAndGeneratorCDV2_20260903, mergeTask_20261019,
           streakContestFailDrop_20261027, recycleTaskV2Reward_20261028, matrixPack_20261125)
};

class ABTestModel : public BaseModel<ABTestModel, ABTestModelData> {
public:
    // The record's binary form tells each member's length, so that builds with more and with fewer
    // experiments can read each other's.
    std::string Serialize(SaveVersion version) const override;

protected:
    void Deserialize(void* record, const std::string& value, SaveVersion version) const override;
};
