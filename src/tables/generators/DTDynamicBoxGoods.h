// What comes out of dynamic boxes. A box's taps name drop types, each a group of these rows; only
// what the player knows already can come out.
#pragma once

#include <vector>

#include "engine/data/Fields.h"

struct DynamicBoxGoods {
    int id = 0;
    int type = 0;     // kind of item; only 2, props, is offered
    int goodsID = 0;  // the prop
    int dropType = 0;
    int weight = 0;
    int propType = 0;  // counts only for goods that the prop table lacks
    FIELDS(DynamicBoxGoods, id, type, goodsID, dropType, weight, propType)
};

struct DTDynamicBoxGoods {
    // Whose route must be known, not the prop itself.
    static constexpr int ROUTE_DROP_TYPE = 2;
    // Stands in for groups that have nothing to offer.
    static constexpr int FALLBACK_DROP_TYPE = 3;

    std::vector<DynamicBoxGoods> dynamicBoxGoods;
    FIELDS(DTDynamicBoxGoods, dynamicBoxGoods)

    // The rows of a group that may come out now.
    std::vector<const DynamicBoxGoods*> GetRowFromDropType(int dropType) const;
};
