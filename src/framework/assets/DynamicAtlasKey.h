// Placeholder atlases, for which a running event supplies the real one.
#pragma once

#include "engine/base/Names.h"

#define DYNAMIC_ATLAS_KEYS(X) \
    X(Unknown, 0)             \
    X(None, 1)                \
    X(CBAtlas, 2)             \
    X(WBAtlas, 3)             \
    X(FBAtlas, 4)             \
    X(EXCVBAtlas, 5)          \
    X(RBAtlas, 6)             \
    X(LotteryWheelV2Atlas, 7) \
    X(CoBAtlas, 8)

NAMED_ENUM(DynamicAtlasKey, DYNAMIC_ATLAS_KEYS)
