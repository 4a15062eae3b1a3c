// The kinds of prop, as the prop table stores them.
#pragma once

#include "engine/base/Names.h"

// Names each kind of prop once, with its number, in a list from which NAMED_ENUM makes the enum.
// The numbers are what table rows hold, and code compares them after a cast, so a kind must keep
// its number. They have gaps, 3 is followed by 5 and 36 by 121, so a number is no position in the
// list.
#define PROP_TYPES(X)                  \
    X(None, 0)                         \
    X(DefaultProp_1, 1)                \
    X(Generator_2, 2)                  \
    X(ChangeToOtherProp_3, 3)          \
    X(AutoGenerator_5, 5)              \
    X(CookingInstrument_8, 8)          \
    X(CollectaleProp_9, 9)             \
    X(Box_10, 10)                      \
    X(OneTimeCookingInstrument_13, 13) \
    X(DynamicBox_14, 14)               \
    X(AddTimesProp_15, 15)             \
    X(Scissors_16, 16)                 \
    X(ChooseOnFromThreePack_18, 18)    \
    X(Duiplicate_23, 23)               \
    X(SingleAccelerator_24, 24)        \
    X(Battery_25, 25)                  \
    X(Gate_26, 26)                     \
    X(Mineral_27, 27)                  \
    X(LockedChest_28, 28)              \
    X(Key_29, 29)                      \
    X(WildCard_30, 30)                 \
    X(Clover_31, 31)                   \
    X(Converter_32, 32)                \
    X(Convertable_33, 33)              \
    X(RestorationPotion_34, 34)        \
    X(CakeBoardDog_35, 35)             \
    X(MultiUseKey_36, 36)              \
    X(BattleBoardRewardProp_121, 121)

NAMED_ENUM(PropType, PROP_TYPES)
