// What a prop stands for: what collecting it brings, or how strong a tool is.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "tables/reading/LazyIndex.h"

struct LevelGoodsCollectData {
    int goodsID = 0;  // the prop
    int itemId = 0;   // the item that it brings; for cards with more taps: the series, or 0 for any
    int amount = 0;   // how many; for cards taps, for an hourglass and accelerators seconds
    FIELDS(LevelGoodsCollectData, goodsID, itemId, amount)
};

struct DTMergeLevelGoodsCollect {
    std::vector<LevelGoodsCollectData> levelGoodsCollectData;
    FIELDS(DTMergeLevelGoodsCollect, levelGoodsCollectData)

    // None, with a line in the log, for props that stand for nothing.
    const LevelGoodsCollectData* GetDataRow(int propID) const;

private:
    mutable LazyIndex<int> index{"DTMergeLevelGoodsCollect"};
};
