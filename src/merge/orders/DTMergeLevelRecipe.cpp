/*
 * Looks up a recipe by its ID through an index; a missing ID is logged and gives null.
 */
#include "merge/orders/DTMergeLevelRecipe.h"

#include "framework/core/Log.h"

const MergeLevelRecipeData* DTMergeLevelRecipe::GetDataRow(int id) const {
    const auto* row = index.Find(mergeLevelRecipeData, id,
                                 [](const MergeLevelRecipeData& each) { return each.ID; });
    if (!row) Log::Error("Recipe Not Found inputID = {0}", id);
    return row;
}
