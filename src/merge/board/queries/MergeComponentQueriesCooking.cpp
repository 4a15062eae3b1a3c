// Cooking instruments: which of them makes what, and how far they are.
#include "engine/base/Lists.h"
#include "framework/core/TimeUtil.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/PropKeys.h"
#include "merge/board/model/MergeModel.h"
#include "merge/board/queries/BoardQueries.h"
#include "merge/fronts/FeverMode.h"
#include "merge/inventory/Production.h"
#include "merge/inventory/storage/board/MergeStoragePropsManager.h"
#include "merge/props/PropLogic.h"
#include "tables/DataTableComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/cooking/DTMergeLevelInstrumentMaking.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

using BoardQueries::FindFirst;
using BoardQueries::IsFree;
using BoardQueries::PropsByRow;

namespace {
// The recipe alone doesn't tell whether cooking has begun; callers that care ask for that
// separately.
bool Makes(const PropLogic& prop, int dishID) {
    return prop.recentEffectiveRecipe && prop.recentEffectiveRecipe->goodsID == dishID;
}
bool IsCookingOrCooked(const PropLogic& prop, int dishID) {
    return Makes(prop, dishID) && prop.IsCookingOrCookingFinished();
}

int ReadNumber(const PropSavedData& saved, std::string_view key) {
    int number = 0;
    saved.Read(key, number);
    return number;
}

// Which recipe a stored instrument follows: by which materials it holds, and how many.
bool Follows(const PropSavedData& instrument, const DTMergeLevelGoodsCookingData& recipe) {
    const auto held = instrument.ContainingMaterials();
    // The order of the materials doesn't matter. An empty instrument follows no recipe, since it
    // would otherwise pass the check of its materials without any.
    return !held.empty() && held.size() == recipe.MaterialIDList().size() &&
           std::ranges::all_of(held, [&](auto& material) {
               return Contains(recipe.MaterialIDList(), material.propID);
           });
}

// In the fever an instrument cooks ten times as fast. At its end the start moves back by what was
// gained, so that the dish is as far as it was.
struct FeverGain {
    std::int64_t start, end;
    // Refers to the caller's list, so a gain must not outlive it.
    const std::vector<int>& instrumentIDs;
    // Ten times the fraction of the current second, cut to a whole number: 0.75 gives 7. It is
    // read once, when the gain is made, so that all instruments shift by the same amount.
    std::int64_t partOfSecond =
        static_cast<std::int64_t>(10 * TimeUtil::GetRecentTimeStamp_FractionalPart());

    bool AppliesTo(int propId, std::int64_t cookingSince) const {
        // A start below 1 means that nothing cooks. A start at or after the end of the fever
        // gained nothing from it.
        return cookingSince >= 1 && cookingSince < end && Contains(instrumentIDs, propId);
    }
    std::int64_t Shift(std::int64_t cookingSince) const {
        // Of the ten seconds gained in a fever second, one passes by itself, so nine are added.
        // With a fever from 1000 to 1100, a start at 1040 and a part of 3, the result is 1040 -
        // 540 - 3 = 497: at 1100 that makes 603 seconds, ten times 60 and the 3. A start before
        // the fever gains from the fever's start on.
        return cookingSince - 9 * (end - std::max(cookingSince, start)) - partOfSecond;
    }
    // False when nothing cooks in it that gained.
    bool ShiftStored(PropSavedData& instrument) const {
        std::int64_t since = 0;
        instrument.Read(PropKeys::CookingStart, since);
        // An instrument without a start keeps the 0 from above and is refused here, before
        // anything is written.
        if (!AppliesTo(ReadNumber(instrument, PropKeys::PropId), since)) return false;
        instrument.SetData(PropKeys::CookingStart, Shift(since));
        return true;
    }
};

void ShiftStoredInstruments(const FeverGain& gain) {
    MergeModel& model = MergeModel::Instance();
    // The loop changes data within the slots but not their number, so the size is read once.
    const int slots = static_cast<int>(model.GetPropsInBoxList().size());
    // Changing the slot's data isn't enough: the string form has to be written again too, which is
    // done just for the slots that shifted.
    for (int slot = 0; slot < slots; ++slot)
        if (gain.ShiftStored(model.GetPropInBox(slot)))
            model.SavePropSaveDataOfTargetIndexBackToString(slot);
    // The storage page works on copies of its own. If it exists, they need the same shift, or they
    // would keep the old start.
    if (const Ref<MergeStoragePropsManager> page = MergeStoragePropsManager::Instance)
        page->ChangeSavedData(Always([&](PropSavedData& copy) { gain.ShiftStored(copy); }));
}
}  // namespace

// ---- Instruments that make a dish

PropLogic* MergeComponent::GetPropLogicAlreadyCookingTarget(int propId) const {
    // This and the next two split the instruments of a dish by stage: still cooking, finished, and
    // recipe complete but not started. An instrument is in one stage at a time, and each of the
    // three gives the first match in the order of the squares, or null.
    return FindFirst(GetSquares(), [=](const PropLogic& prop) {
        return IsCookingOrCooked(prop, propId) && !prop.CookingIsFinished();
    });
}
PropLogic* MergeComponent::GetPropLogicAlreadyCookedTarget(int propId) const {
    return FindFirst(GetSquares(), [=](const PropLogic& prop) {
        return Makes(prop, propId) && prop.CookingIsFinished();
    });
}
PropLogic* MergeComponent::GetPropLogicReadyToCookTarget(int propId) const {
    return FindFirst(GetSquares(), [=](const PropLogic& prop) {
        return Makes(prop, propId) && !prop.IsCookingOrCookingFinished();
    });
}
PropLogic* MergeComponent::GetFirstPropLogicInSeriesIDContainingTargetProp(int instrumentSeries,
                                                                           int propID) const {
    return FindFirst(GetSquares(), [=](const PropLogic& prop) {
        // Once cooking starts, the materials belong to the dish, so instruments that are cooking
        // or finished are passed over.
        return !prop.IsCookingOrCookingFinished() && prop.propData->Series == instrumentSeries &&
               Contains(prop.containingMaterialList, propID);
    });
}

bool MergeComponent::StorageAlreadyCookedOrCookingTarget(const DTMergeLevelGoodsCookingData& recipe,
                                                         bool toFindCookedTarget) const {
    // Stands in when there is no table of cooking times, and is handed to the table as the
    // fallback for a pair it doesn't list.
    constexpr int UsualSeconds = 60;
    const auto* times = TableOf<DTMergeLevelInstrumentMaking>();
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    return std::ranges::any_of(
        MergeModel::Instance().GetPropsInBoxList(), [&](const PropSavedData& saved) {
            std::int64_t since = 0;
            saved.Read(PropKeys::CookingStart, since);
            // A stored instrument has no recipe object, so the dish is worked out from its
            // materials; one that hasn't started is neither cooked nor cooking.
            if (since < 1 || !Follows(saved, recipe)) return false;
            const int instrumentID = ReadNumber(saved, PropKeys::PropId);
            const int needed =
                times ? times->GetNeedCookingTime(instrumentID, recipe.goodsID, UsualSeconds)
                      : UsualSeconds;
            // The time passed is not simply now - since: seconds in the fever count for more,
            // depending on the instrument.
            const std::int64_t cooked =
                FeverMode::Get().GetPassedCookingTimeApplyingFeverMode(since, now, instrumentID);
            // One comparison serves both questions. With 60 seconds needed and 75 passed, it
            // matches a search for a cooked dish and fails one for a dish still cooking.
            return (cooked >= needed) == toFindCookedTarget;
        });
}

int MergeComponent::GetCookingOrCookingFinishedPropOnChessboard(int propId,
                                                                PropList& finished) const {
    // The result covers both stages, while finished takes just the ready ones. They are added to
    // what the list already holds, so the caller passes an empty list if it wants these alone.
    int count = 0;
    for (PropLogic* prop : PropsByRow(GetSquares())) {
        if (!IsCookingOrCooked(*prop, propId)) continue;
        ++count;
        if (prop->CookingIsFinished()) finished.push_back(prop);
    }
    return count;
}
int MergeComponent::GetCookingOrCookingFinishedTargetPropNum(int propId) const {
    // The list is needed for the call alone; the count already includes the finished ones.
    PropList finished;
    return GetCookingOrCookingFinishedPropOnChessboard(propId, finished);
}

MergeComponent::InstrumentCounts
MergeComponent::GetAllCookingOrCookingFinishedPropNumAndReadyToCookPropNumOnChessboard() const {
    InstrumentCounts counts;
    for (const PropLogic* prop : PropsByRow(GetSquares())) {
        const auto* recipe = prop->recentEffectiveRecipe;
        if (!prop->IsCookingOrCookingFinished()) {
            // A recipe that is set before cooking means ready to cook. Its materials are still
            // listed below, so the same instrument shows up in both readyToCook and materials.
            if (recipe) ++counts.readyToCook[recipe->goodsID];
            // The series is kept with the material, as the same material may lie in instruments of
            // different kinds.
            for (int material : prop->containingMaterialList)
                counts.materials.emplace_back(prop->propData->Series, material);
        } else if (recipe) {
            ++counts.cookingOrFinished[recipe->goodsID];
            // A finished dish is in both counts: with one cooking and one finished,
            // cookingOrFinished is 2 and finishedOnly is 1.
            if (prop->CookingIsFinished()) ++counts.finishedOnly[recipe->goodsID];
        }
    }
    return counts;
}

// ---- Instruments for a material

PropLogic* MergeComponent::GetHighestCanUseToCookTargetReceipeInstrument(int materialID,
                                                                         int instrumentSeries,
                                                                         int receipeID) const {
    const auto* recipe = Production::FindRecipe(receipeID);
    // A material that the recipe doesn't use can have no instrument, so the board isn't searched.
    if (!recipe || !Contains(recipe->MaterialIDList(), materialID)) return nullptr;
    PropLogic* chosen = nullptr;
    std::size_t mostHeld = 0;
    int highest = 0;
    for (PropLogic* prop : PropsByRow(GetSquares())) {
        const auto& held = prop->containingMaterialList;
        const MergePropData& row = *prop->propData;
        // An instrument that already holds the material is passed over, as are those that have
        // started.
        if (!IsFree(*prop) || !row.IsCookingInstrument() || row.Series != instrumentSeries ||
            prop->IsCookingOrCookingFinished() || Contains(held, materialID))
            continue;
        if (held.size() < mostHeld || row.Level <= highest) continue;
        chosen = prop;
        mostHeld = held.size();
        highest = row.Level;
    }
    return chosen;
}

MergeComponent::InstrumentChoice MergeComponent::GetCookingInstrumentsOfTargetType(
    const DTMergeLevelGoodsCookingData& recipe, int materialPropID) const {
    // Sorts the usable instruments of the recipe's series into those that can take the material
    // and the best of those that can't, then looks at the storage separately.
    InstrumentChoice choice;
    std::size_t mostHeld = 0;
    for (PropLogic* prop : PropsByRow(GetSquares())) {
        const MergePropData& row = *prop->propData;
        if (!IsFree(*prop) || !row.IsCookingInstrument() || row.Series != recipe.instrumentType)
            continue;
        // One whose dish is ready will be empty in a moment.
        const std::size_t held =
            prop->CookingIsFinished() ? 0 : prop->containingMaterialList.size();
        // Recipes are compared by address, so the caller must pass the table's own row; a copy
        // with the same contents would not be found.
        const bool takesIt = Contains(prop->allPossibleRecipeList, &recipe) &&
                             !Contains(prop->containingMaterialList, materialPropID);
        // An empty instrument is accepted without asking takesIt; one with contents must still be
        // able to become this recipe and must lack the material.
        if (held > 0 && !takesIt) {
            const PropLogic* best = choice.notAvailableHighestLevel.Get();
            // At equal levels the later one on the board wins.
            if (!best || row.Level >= best->propData->Level) choice.notAvailableHighestLevel = prop;
            continue;
        }
        // The available list holds just the fullest instruments. With 0, 1, 1 and 0 materials
        // held, the first is dropped when the second comes, the third joins it, and the last is
        // left out.
        if (held > mostHeld) choice.available.clear();
        mostHeld = std::max(mostHeld, held);
        if (held == mostHeld) choice.available.push_back(prop);
    }
    // Stays -1 when the storage has no instrument of the series. Otherwise it is a prop id, not a
    // level: the largest id stands for the highest level.
    choice.inStorageHighestLevel = -1;
    for (int propId : MergeModel::Instance().GetStorageIDList()) {
        const MergePropData* row = propId > 0 ? Production::FindProp(propId) : nullptr;
        if (row && row->IsCookingInstrument() && row->Series == recipe.instrumentType)
            choice.inStorageHighestLevel = std::max(choice.inStorageHighestLevel, propId);
    }
    return choice;
}

// ---- The end of the fever

void MergeComponent::ManipulateStartCookingTime_WhenExitFeverMode(
    std::int64_t feverStart, std::int64_t feverEnd, const std::vector<int>& instrumentIDs) {
    // Must run once for each fever. A shifted start still lies before the fever's end, so a second
    // run would shift it again.
    constexpr auto MainBoard = MergeComponentType::MainBoard_1;
    // Without live props on the main board there is nothing to shift yet, so the fever's data is
    // left with the model, storage included.
    if (!Of(MainBoard).props) {
        MergeModel::Instance().CacheFeverModeSpeedUp({feverStart, feverEnd, instrumentIDs});
        return;
    }
    const FeverGain gain{feverStart, feverEnd, instrumentIDs};
    for (auto& prop : Of(MainBoard).props->All()) {
        // A reference, so that the new start lands in the prop itself.
        std::int64_t& since = prop->startCookingTimeStampInSeconds;
        if (gain.AppliesTo(prop->propId, since)) since = gain.Shift(since);
    }
    ShiftStoredInstruments(gain);
    // Comes after both shifts, so that the save holds the new starts.
    Save(MainBoard, true);
}
