// The experiments: players are split into arms, for each of which some rule of the game differs.
// Features ask here which rule is theirs.
#pragma once

#include <vector>

namespace ABTestManager {
// Drawing the arms, from values that are set from afar. At the launch, before orders are first
// made, and when the map is first entered.
void VeryFirstInit();
void InitABTestConfig_MergeTask_20261019();
void InitABTestConfigInProcedureMap();
// No start draws these. `lastLevel`: players above it take no part.
void InitABTestConfig_FrozenPropLastSeconds_20260817();
void InitABTestConfig_MultiEnergyBehaviourABTest_20260616(int lastLevel);
void ReportMultiEnergyBehaviourABTest_20260616();  // once, when the player meets the difference

// The player belongs to the paying players' scheme, which has rules of its own in many places.
bool PlayerIsIAPScheme();

// Offers and prices
int RemoteConfig_UseShopPackageV2OrV3();
int RemoteConfig_LowerEnergyDiaPrice_20260409();
int RemoteConfig_DiaBuyPropPriceABTest_20260701();
bool UseDiaBuyPropABTestColumns();
int RemoteConfig_BubbleSaleSchedule_20260121();
int RemoteConfig_EndlessEnergySchedule_20260305();

// Energy and board
int RemoteConfig_multiEnergyx2ToLv12_250815();
int RemoteConfig_multiEnergyx4ToLowerLevel_251223();
bool UseFeverModeAndGeneratorCDExperiment();
bool UseFeverModeAndGeneratorCDV2Experiment();  // goes by the first one's arm
bool UseFrozenPropLastSecondsExperiment();
bool RemoteConfig_EndlessGeneratorUseSchedule();

// Orders and rewards
int RemoteConfig_TaskRewardUse251208Version();
int RemoteConfig_ReduceReward20251010();
int RemoteConfig_MergeTask_20261019();
bool UseMergeTaskOverrider();
bool UseRecycleTaskV2EnergyReward();

// Live events
int GetEffectiveActivityScheduleABTestArm();
int RemoteConfig_ActivityReward_20260630();
int GetActivityRewardConfigDictionaryIndex();
// An event's reward set for the player's tier group, which counts from 1; -1 when there is none.
int ResolvePlayerActivityTierDictionaryEntry(const std::vector<int>& entries, int group,
                                             int rewardSet);
bool UseStreakContestFailDropOneLevel();

// Ads
bool UseMidRTierForPaidRVLimit();

// These are decided: all players have the same.
constexpr int RemoteConfig_SimplifyActivityPopUp20251029() {
    return 2;
}
constexpr bool RemoteConfig_AdsACtivityCanWatchAds() {
    return true;
}
}  // namespace ABTestManager
