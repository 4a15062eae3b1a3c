// The panels that present rewards. A panel's asset is named like its member.
#pragma once

#include "engine/base/Names.h"

// Each entry pairs a member with a fixed number. Since the asset goes by the member's name,
// renaming an entry also changes which asset belongs to it, and the spelling has to match to the
// letter, down to the small v in CardAllFinishRewardPanelv2 and the large one in
// TaskPassDailyProgressChestRewardPanelV2. The numbers run from 0 to 49 without a gap, so a new
// panel takes 50 at the end, and the line before it then needs a backslash.
#define REWARD_PANEL_TYPES(X)                      \
    X(None, 0)                                     \
    X(DefaultRewardPanel, 1)                       \
    X(ChestRewardPanel, 2)                         \
    X(JackpotRewardPanel, 3)                       \
    X(MapTaskChestRewardPanel, 4)                  \
    X(NewPlayerPackageRewardPanel, 5)              \
    X(MergeDecorationChestRewardPanel, 6)          \
    X(ShopRewardPanel, 7)                          \
    X(ShopRewardPanel_IAP, 8)                      \
    X(ShopRewardPanel_IAPDiamond, 9)               \
    X(SilverDishRewardPanel, 10)                   \
    X(GoldDishRewardPanel, 11)                     \
    X(DailySignInRewardPanel, 12)                  \
    X(DefaultRewardPanelWithBtn, 13)               \
    X(MergeAreaChestRewardPanel, 14)               \
    X(OpenShellActivityFinalChestRewardPanel, 15)  \
    X(ChristmasOptionalGiftPackRewardPanel, 16)    \
    X(TaskPassTaskRewardPanel, 17)                 \
    X(CardCollectionChestRewardPanel, 18)          \
    X(CardSetFinishRewardPanel, 19)                \
    X(CardAllFinishRewardPanel, 20)                \
    X(RockPartyFinalChestRewardPanel, 21)          \
    X(EasterEggPackRewardPanel, 22)                \
    X(MergeMastersRewardPanel, 23)                 \
    X(TaskPassEndlessChestRewardPanel, 24)         \
    X(RaceActivityChestRewardPanel, 25)            \
    X(CardAllFinishRewardPanelv2, 26)              \
    X(CardAlbumUpgradeRewardPanel, 27)             \
    X(ExcavationActivityChestRewardPanel, 28)      \
    X(TaskPassDailyProgressChestRewardPanel, 29)   \
    X(MurmelDressUpChestRewardPanel, 30)           \
    X(WishActivityChestRewardPanel, 31)            \
    X(PiggyBankRewardPanel, 32)                    \
    X(SDCWinningStreakBoxRewardPanel, 33)          \
    X(CakeActivityChestRewardPanel, 34)            \
    X(RaceActivityV2ChestRewardPanel, 35)          \
    X(RaceActivityV2OverallChestRewardPanel, 36)   \
    X(DefaultRewardPanelWithEffect, 37)            \
    X(JigsawActivityRewardPanel, 38)               \
    X(AmusementParkFinalRewardPanel, 39)           \
    X(StageCompChestRewardPanel, 40)               \
    X(WishActivityBoostRewardPanel, 41)            \
    X(FarmActivityChestRewardPanel, 42)            \
    X(FarmActivityBoostRewardPanel, 43)            \
    X(WC26FlipBingoChestRewardPanel, 44)           \
    X(WC26RankRewardPanel, 45)                     \
    X(TaskPassDailyProgressChestRewardPanelV2, 46) \
    X(CakeActivityBoostRewardPanel, 47)            \
    X(LotteryWheelV2FinalRewardPanel, 48)          \
    X(SmallBoardBoostV2RewardPanel, 49)

// Turns the list into the enum, so a new panel is added in the list and not here. Code elsewhere
// picks panels by member: the star boxes of the decoration, for one, ask for
// MergeDecorationChestRewardPanel.
NAMED_ENUM(RewardPanelType, REWARD_PANEL_TYPES)
