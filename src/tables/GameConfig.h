// The fixed numbers of the game that stand in no table. Most say from where on a feature is open:
// names that end in Level compare with the level that the player was shown, those that end in
// SingleWave or SingleWaveIndex with the order wave that the player has reached. Each feature
// states its own comparison.
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "engine/base/DateTime.h"

namespace GameConfig {
// Map and stories
inline constexpr int MaxDecorationArea = 34;
inline constexpr int MaxMurmelDressUpArea = 2;
inline constexpr int UnlockMurmelLevel = 8;

// Board and orders
inline constexpr int MaxRestoreEnergyNum = 100;  // energy comes back by itself up to here
inline constexpr int WeakHintLevelCap = 5;       // below it hints point at useful actions
inline constexpr int UnlockAutoMergeLevel = 8;   // in the storage
inline constexpr int UnlockAdditionalPropDetailAreaLevel = 15;
inline constexpr int OpenChestFlyToAdditionalAreaLevel = 28;
inline constexpr int ShowPreviewUnitSingleWaveIndex = 4;
inline constexpr int UnlockLimitedStageRewardSingleWave = 40;
// From here on the order bar stays where the player scrolled it.
inline constexpr int NeedNotToScrollToLeftMostWhenReceiveAdditionalPropSingleWaveIndex = 6;
inline constexpr int NeedNotToScrollToFirstTaskUnit_IfCoinEnoughToDecorate_AnimLevel = 5;
// A discounted bubble costs this share of the prop's price in diamonds, rounded up.
inline constexpr float FixedBubbleDiscount = 0.3f;
// Energy spent fourfold, by experiment.
inline constexpr int UnlockMultiplier4Level_1 = 34;
inline constexpr int UnlockMultiplier4Level_3 = 28;

// Live events: shown before they open, open
inline constexpr int UnlockAmusementParkPreviewLevel = 5;
inline constexpr int UnlockAmusementParkLevel = 7;
inline constexpr int UnlockSevenDayChallengeActivityLevel = 7;
inline constexpr int UnlockWC26ActivityLevel = 7;
inline constexpr int UnlockRaceActivityLevel = 7;
inline constexpr int RaceActivityMaxRound = 13;
inline constexpr int RaceActivityCompetitorNum = 4;
inline constexpr int UnlockStreakContestActivityLevel = 7;
inline constexpr int UnlockPenguinContestActivityLevel = 7;
inline constexpr int UnlockStageCompSingleWave = 14;
inline constexpr int StageCompCompetitorNum = 4;
inline constexpr int UnlockEnergyChallengeLevel = 6;
// Some events also run on a schedule of the player's own; it has this id.
inline constexpr int DynamicActivityScheduleID = 100001;

inline constexpr int UnlockAirDropActivityLevel = 7;
inline constexpr int AirDropActivityDurationHours = 6;
inline constexpr int AirDropCooldownHours = 12;
inline constexpr int AirDropEndPopupSilentGraceAfterScheduledEndHours = 6;
inline constexpr int AirDropActivityDurationSeconds = AirDropActivityDurationHours * 3600;
inline constexpr int AirDropCooldownDurationSeconds = AirDropCooldownHours * 3600;

// Cards
inline constexpr int UnlockCardCollectionActivityPreviewLevel = 5;
inline constexpr int UnlockCardCollectionActivityLevel = 7;
inline constexpr int UnlockDiamondExtraCardLevel = 9;

// The puzzle
inline constexpr int UnlockRazizudiActivityLevel = 1;
// Players above this level at the first start played before there was a puzzle.
inline constexpr int RazizudiLegacyPlayerMaxAnimLevelAtInit = 1;
inline constexpr int RazizudiInTutorialCampaignLevels = 5;
inline constexpr int RazizudiDefaultToolCount = 5;  // of each tool
inline constexpr int RazizudiAdToolGrantCount = 1;

// Offers
inline constexpr int UnlockPiggyBankLevel = 8;
inline constexpr int UnlockClimbingPackLevel = 6;
inline constexpr int UnlockBlackFriday2025Level = 7;
inline constexpr int EasterEggPackLevel = 6;
inline constexpr int UnlockPackChallengeLevelAfterSpecificTime = 9;
inline constexpr int UnlockRockPartyLevelAfterSpecificTime = 9;
inline constexpr int UnlockReturningPlayerLevel = 7;  // the welcome-back gift
// So many seconds an offer counts as just shown, and does not pop up again.
inline constexpr std::int64_t ENERGY_EMPTY_PACK_DURATION = 1800;
inline constexpr std::int64_t ENERGY_EMPTY_PACK_POPUP_COOLDOWN = 60;
inline constexpr std::int64_t ACTIVITY_PACK_POP_INTERVAL = 7200;

// Merge series from which the choose-one-of-three pack offers props.
inline constexpr std::array basicSeriesIDList = {1150, 1151, 1003, 1005, 1002, 1015, 1013};
// Props whose first appearance explains the restoration potion.
inline constexpr std::array specialType3PropToTriggerRestorePotion = {100127, 100152, 100981};

// Saves
inline constexpr DateTime DateTimeMin{630'822'816'000'000'000};  // 2000-01-01: "never"
// The password of exported and uploaded saves. It is a setting, since whoever reads a save from
// another installation needs the same one.
std::string EncryptPW();
}  // namespace GameConfig
