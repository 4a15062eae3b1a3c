// The boards: the main one and those of the events.
#pragma once

#include "engine/base/Names.h"

// The board names end in their own number, and BoardTypeUpperBound is one past the last: a board
// that takes 11 moves the bound on to 12.
#define MERGE_COMPONENT_TYPES(X) \
    X(None, 0)                   \
    X(MainBoard_1, 1)            \
    X(SmallBoard_2, 2)           \
    X(BattleBoard_3, 3)          \
    X(ExcavationBoard_4, 4)      \
    X(GateBoard_5, 5)            \
    X(WishBoard_6, 6)            \
    X(CakeBoard_7, 7)            \
    X(FarmBoard_8, 8)            \
    X(RebateBoard_9, 9)          \
    X(ColossalBoard_10, 10)      \
    X(BoardTypeUpperBound, 11)

NAMED_ENUM(MergeComponentType, MERGE_COMPONENT_TYPES)
