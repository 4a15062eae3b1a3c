// The landing places of flying rewards.
#pragma once

#include "engine/base/Names.h"

// The list takes a macro X and applies it to each pair of name and number, so one list can serve
// for the members as well as for their names. The numbers are written out, so a new entry does not
// shift the others; they run from 0 to 36 without a gap, which makes 37 the next free one. Each
// line but the last needs its backslash, and a line comment inside would swallow all entries after
// it.
#define RECEIVER_TYPES(X)                      \
    X(None, 0)                                 \
    X(Common, 1)                               \
    X(Coin, 2)                                 \
    X(Star, 3)                                 \
    X(Exp, 4)                                  \
    X(Diamond, 5)                              \
    X(Energy, 6)                               \
    X(TaskPassScore, 7)                        \
    X(AccelerateItem, 8)                       \
    X(OpenShellActivityToken, 9)               \
    X(BattleBoardActivityToken, 10)            \
    X(BattleBoardGenerator, 11)                \
    X(BattleBoardMergeProp, 12)                \
    X(SmallBoardMergeProp, 13)                 \
    X(CardCollection, 14)                      \
    X(GateBoardMergeProp, 15)                  \
    X(ExcavationBoardMergeProp, 16)            \
    X(ExcavationBoardScore, 17)                \
    X(ExcavationBoardCollection, 18)           \
    X(MurmelCoin, 19)                          \
    X(WishActivityBoardMergeProp, 20)          \
    X(WishActivityBoardScore, 21)              \
    X(SevenDayChallengeToken, 22)              \
    X(SevenDayChallengeWinningStreakToken, 23) \
    X(CakeActivityBoardMergeProp, 24)          \
    X(CakeActivityBoardScore, 25)              \
    X(LotteryWheelToken, 26)                   \
    X(PetalActivityScore, 27)                  \
    X(FarmActivityBoardMergeProp, 28)          \
    X(FarmActivityBoardScore, 29)              \
    X(RecycleTaskV2Score, 30)                  \
    X(LotteryWheelV2Token, 31)                 \
    X(LotteryWheelV2Ticket, 32)                \
    X(RebateActivityBoardMergeProp, 33)        \
    X(SpirePackToken, 34)                      \
    X(GeneratorStorageItem, 35)                \
    X(ColossalActivityBoardMergeProp, 36)

// Has to stand below the list, and the list has to reach it whole: an entry left out there is no
// member of the enum.
NAMED_ENUM(ReceiverType, RECEIVER_TYPES)
