// What a quest counts. Task pass, seven-day challenge, energy challenge and prize wheel share it.
#pragma once

#include "engine/base/Names.h"

// Each name ends in its own number, so the two have to be kept equal when an entry is added. The
// numbers need not be consecutive: they run from 0 to 17 and then leap to 101.
#define TASK_PASS_TASK_TYPES(X)   \
    X(None_0, 0)                  \
    X(FinishOrder_1, 1)           \
    X(Merge_2, 2)                 \
    X(SpendDiamond_3, 3)          \
    X(WatchVideo_4, 4)            \
    X(SpendEnergy_5, 5)           \
    X(GetGold_6, 6)               \
    X(UseSpeedCard_7, 7)          \
    X(UseAddTimesCard_8, 8)       \
    X(InstrumentMaking_9, 9)      \
    X(GeneratorSpeedUp_10, 10)    \
    X(BubbleSpawn_11, 11)         \
    X(Login_12, 12)               \
    X(CollectCardNum_13, 13)      \
    X(CollectStar3CardNum_14, 14) \
    X(CollectStar4CardNum_15, 15) \
    X(CollectStar5CardNum_16, 16) \
    X(TopUp_17, 17)               \
    X(MergeToCreate_101, 101)

// The number behind a member is the one in the list, not its position: MergeToCreate_101 is 101,
// though it stands nineteenth.
NAMED_ENUM(TaskPassTaskType, TASK_PASS_TASK_TYPES)
