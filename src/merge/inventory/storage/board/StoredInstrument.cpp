/*
 * Reads what a stored instrument is doing from its table row and its save: the materials find the
 * recipe, and the recipe with the saved start time gives the state, worked out afresh at each
 * call.
 */
#include "merge/inventory/storage/board/StoredInstrument.h"

#include "framework/core/TimeUtil.h"
#include "merge/board/PropKeys.h"
#include "merge/board/SavedData.h"
#include "merge/fronts/FeverMode.h"
#include "merge/props/cooking/RecipeChoice.h"
#include "tables/DataTableComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/cooking/DTMergeLevelInstrumentMaking.h"
#include "tables/props/DTMergePropData.h"

namespace {
bool IsDone(int instrumentId, int dishId, std::int64_t since) {
    constexpr int UsualSeconds = 60;
    const int needed = TableOf<DTMergeLevelInstrumentMaking>()->GetNeedCookingTime(
        instrumentId, dishId, UsualSeconds);
    // The passed time comes from FeverMode, not from a plain difference of clocks. Reaching the
    // needed time exactly counts as done.
    return FeverMode::Get().GetPassedCookingTimeApplyingFeverMode(
               since, TimeUtil::GetRecentTimeStampInSeconds(), instrumentId) >= needed;
}
}  // namespace

StoredInstrument StoredInstrument::Read(const MergePropData& row, const PropSavedData& saved) {
    StoredInstrument read;
    if (!row.IsCookingInstrument()) return read;
    for (auto& material : saved.ContainingMaterials()) read.materials.push_back(material.propID);
    if (read.materials.empty()) return read;

    const auto& recipes =
        TableOf<DTMergeLevelGoodsCooking>()->GetDataRowFromInstrumentType(row.Series);
    read.recipe = RecipeChoice(recipes, read.materials).complete;
    std::int64_t since = 0;
    saved.Read(PropKeys::CookingStart, since);
    // The missing recipe is tested first, as the next branch reads its dish. Materials without a
    // start time, or that make nothing, just lie there as Occupied.
    read.state = since < 1 || !read.recipe                     ? State::Occupied
                 : IsDone(row.ID, read.recipe->goodsID, since) ? State::Finished
                                                               : State::Cooking;
    return read;
}
