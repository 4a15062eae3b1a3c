// Recipes: what goes into an instrument, and which dish comes out.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/data/Fields.h"

struct DTMergeLevelGoodsCookingData {
    int goodsID = 0;          // the dish
    int instrumentType = 0;   // the series of the instruments that make it
    std::string materials;    // "101580|1;101632|1"; only which ones counts
    int accelerate = 0;       // diamonds that skip the whole time
    int revocationPrice = 0;  // diamonds that take everything out again
    FIELDS(DTMergeLevelGoodsCookingData, goodsID, instrumentType, materials, accelerate,
           revocationPrice)

    const std::vector<int>& MaterialIDList() const;
    mutable std::vector<int> materialIDList;  // filled when asked
};

// A dish that is made of itself in the end has no recipe.
struct DTMergeLevelGoodsCooking {
    std::vector<DTMergeLevelGoodsCookingData> mergeLevelGoodsCooking;
    FIELDS(DTMergeLevelGoodsCooking, mergeLevelGoodsCooking)

    // None for what is not cooked.
    const DTMergeLevelGoodsCookingData* GetDataRowFromProductID(int productID) const;
    // Everything that a series of instruments can make.
    const std::vector<const DTMergeLevelGoodsCookingData*>& GetDataRowFromInstrumentType(
        int instrumentType) const;

private:
    void Prepare() const;
    mutable bool isPrepared = false;
    mutable std::unordered_map<int, const DTMergeLevelGoodsCookingData*> recipeOf;
    mutable std::unordered_map<int, std::vector<const DTMergeLevelGoodsCookingData*>> ofInstrument;
};
