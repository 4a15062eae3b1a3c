// The kinds of item that the game grants, prices or counts.
#pragma once

#include "engine/base/Names.h"

// These numbers stand in table cells and saved strings as the type of an item. Changing one gives
// existing text another meaning, so a new kind needs a number that is not taken.
#define MERGE_ITEM_DATA_TYPES(X) \
    X(None, 0)                   \
    X(Item, 1)                   \
    X(MergeProp, 2)              \
    X(StorageUnlock, 3)          \
    X(HeadPortraitOrFrame, 4)    \
    X(IAPUnlockKey, 5)           \
    X(SmallBoardProp, 11)        \
    X(GateBoardProp, 14)         \
    X(WishBoardProp, 15)         \
    X(CakeBoardProp, 16)         \
    X(FarmBoardProp, 17)         \
    X(RebateBoardProp, 18)       \
    X(ColossalBoardProp, 19)     \
    X(CardPack_20, 20)           \
    X(JokerCard, 21)

NAMED_ENUM(MergeItemDataType, MERGE_ITEM_DATA_TYPES)
