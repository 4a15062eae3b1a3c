/*
 * Looks a prop's row up by goodsID through the lazy index; an unknown prop is logged and gives
 * null, which callers must expect.
 */
#include "tables/props/DTMergeLevelGoodsCollect.h"

#include "framework/core/Log.h"

const LevelGoodsCollectData* DTMergeLevelGoodsCollect::GetDataRow(int propID) const {
    const auto* row = index.Find(levelGoodsCollectData, propID,
                                 [](const LevelGoodsCollectData& each) { return each.goodsID; });
    if (!row) Log::Error("{0} Not Found In DTMergeLevelGoodsCollect", propID);
    return row;
}
