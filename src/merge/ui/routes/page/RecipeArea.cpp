/*
 * Shows how a cooked prop is made and how far the player has come with it. Show resets the area
 * first and reveals it only once a recipe and a known instrument are found, then fills the
 * ingredients, the two slots, the time and the marks. Ingredients are coloured for a dish that a
 * current task needs: yellow for what lies in the instrument, blue for what the player has
 * elsewhere. The marks are animated, so both Show and OnRelease go through StopMarks.
 */
#include "merge/ui/routes/page/RecipeArea.h"

#include "engine/draw/Text.h"
#include "engine/ui/LayoutGroups.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/util/Children.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/book/MergePropIllustrationMenu.h"
#include "merge/ui/routes/MergeRouteSlot.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/cooking/DTMergeLevelInstrumentMaking.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"
#include "ui/widgets/Throb.h"

FIELDS_OF(RecipeArea, ingredientBubble, ingredientRoot, ingredientTemplate, cookingInstrumentSlot,
          productSlot, operatingMarkOnInstrumentSlot, finishedMarkOnInstrumentSlot, finishedSlotBg,
          cookingTimeText)

namespace {
using Recipe = DTMergeLevelGoodsCookingData;

// Without a manager, or before it is initialized, no dish counts as ordered and the ingredients
// stay without colour. The list of needed props is prepared right before it is searched.
bool IsOrdered(int dishId) {
    PropsManager* input = PropsManager::Instance.Get();
    if (!input) return false;
    if (!input->IsInitialized()) {  // the page was opened over the map
        Log::Warning("InitProductionMethodArea Error Caught safe");
        return false;
    }
    input->PrepareMergeTaskNeedPropInfo();
    return input->ContainsInMergeTaskNeedPropsIdList(dishId);
}

// Accepts an instrument that the player has already generated, or any of the type while the full
// illustration is switched on. Show gives up when none passes.
const MergePropData* BestKnownInstrument(const Recipe& recipe) {
    return TableOf<DTMergePropData>()->GetFirstDataOfInstrmentTypeMeetingCondition(
        recipe.instrumentType, [](int id) {
            return MergePropIllustrationMenu::ShowFullIllustration ||
                   GameManager::PlayerData->CheckPropHasGenerated(id);
        });
}

// What lies in the instrument in which the player has begun this dish.
std::vector<int> IngredientsPutIn(const Recipe& recipe) {
    if (!GameManager::UI->IsInMainBoard()) return {};
    const MergeComponent& board = *GameManager::Merge;
    // An instrument that is ready to cook the dish comes first. Failing that, the materials are
    // tried in recipe order until one is found in an instrument: if only the second material lies
    // in one, the first finds nothing, the second decides and the third is not searched for.
    const PropLogic* instrument = board.GetPropLogicReadyToCookTarget(recipe.goodsID);
    for (const int material : recipe.MaterialIDList())
        if (!instrument)
            instrument = board.GetFirstPropLogicInSeriesIDContainingTargetProp(
                recipe.instrumentType, material);
    return instrument ? instrument->containingMaterialList : std::vector<int>();
}

void Highlight(MergeRouteSlot& slot, const std::vector<int>& putIn) {
    const int id = slot.GetPropId();
    // Yellow wins over blue, so a material that is already in the instrument is not counted
    // elsewhere.
    if (std::ranges::count(putIn, id)) return slot.SetHighlightToYellow();
    int atHand = 0;
    // The call returns the total and fills atHand. A total of 2 with atHand 0 gives blue with the
    // storage mark; with atHand 1 it gives blue without it.
    if (GameManager::Merge->GetPropNumOnChessboardAndStorageOrInInstrument(id, atHand) < 1) return;
    slot.SetHighlightToBlue();
    slot.SetInStorageMarkVisibility(atHand < 1);
}
}  // namespace

void RecipeArea::Show(const MergePropData& prop, bool isReachedFromOrder) {
    constexpr int UsualSeconds = 60;
    // The reset comes before the early returns, so a prop that is not cooked leaves no animation
    // running and no slots of the previous dish in the list.
    StopMarks();
    ingredientSlots.clear();
    GetObject().SetActive(false);
    // Other production types leave quietly. From here on a missing recipe or instrument is an
    // error, and the area stays hidden.
    if (prop.ProductionType != 1) return;
    const Recipe* recipe = TableOf<DTMergeLevelGoodsCooking>()->GetDataRowFromProductID(prop.ID);
    const MergePropData* instrument = recipe ? BestKnownInstrument(*recipe) : nullptr;
    if (!instrument) return Log::Error("Unexpected {0}", prop.ID);

    GetObject().SetActive(true);
    ShowIngredients(*recipe);
    cookingInstrumentSlot->OnSpawn(instrument->ID, {.showInfoImage = true});
    productSlot->OnSpawn(prop.ID, {.isSelected = true});
    const int seconds = TableOf<DTMergeLevelInstrumentMaking>()->GetNeedCookingTime(
        instrument->ID, prop.ID, UsualSeconds);
    cookingTimeText->SetText(TimeUtil::TranslateDeltaTimeToStringWithHour(seconds));

    const MergeComponent& board = *GameManager::Merge;
    const bool isOnBoard = GameManager::UI->IsInMainBoard();
    ShowMarks(isOnBoard && isReachedFromOrder && board.GetPropLogicAlreadyCookedTarget(prop.ID),
              isOnBoard && board.GetPropLogicAlreadyCookingTarget(prop.ID));
}

void RecipeArea::ShowIngredients(const Recipe& recipe) {
    constexpr int InALine = 3;
    const std::vector<int>& materials = recipe.MaterialIDList();
    const int count = static_cast<int>(materials.size());
    const auto slots =
        GameUtility::AddChild(ingredientRoot->GetObject(), *ingredientTemplate, count);
    ingredientSlots.assign(slots.begin(), slots.end());
    for (int i = 0; i < count; ++i) slots[i]->OnSpawn(materials[i], {.showInfoImage = true});
    // Highlight asks each slot for its prop id, so the slots must have been spawned with their
    // materials before this.
    if (IsOrdered(recipe.goodsID)) {
        const std::vector<int> putIn = IngredientsPutIn(recipe);
        for (MergeRouteSlot* slot : slots) Highlight(*slot, putIn);
    }

    // At least one column is kept even for an empty list. Two materials give two columns and the
    // low sizes; four give three columns, a second row and 220 more height for both the area and
    // the bubble.
    ingredientRoot->columns = std::clamp(count, 1, InALine);
    ingredientRoot->MarkForRebuild();
    GetTransform().SetHeight(count > InALine ? 810 : 590);
    ingredientBubble->SetHeight(count > InALine ? 565 : 345);
}

// The area is checked too, because finishedSlotBg can still be active from an earlier dish while
// Show has hidden the area around it.
bool RecipeArea::ShowsFinishedDish() const {
    return GetObject().IsActiveSelf() && finishedSlotBg->IsActiveSelf();
}

// A cooked dish wins when both flags are true: the check replaces the gear and no rotation starts.
// When neither is true the gear is visible but stands still.
void RecipeArea::ShowMarks(bool isCooked, bool isCooking) {
    Transform& gear = *operatingMarkOnInstrumentSlot;
    Transform& check = *finishedMarkOnInstrumentSlot;
    gear.GetObject().SetActive(!isCooked);
    check.GetObject().SetActive(isCooked);
    finishedSlotBg->SetActive(isCooked);
    if (isCooked) {
        Throb(check);
    } else if (isCooking) {
        // Linear easing joins one turn to the next without slowing down. The loop has no end of
        // its own and runs until StopMarks.
        Motion::Rotate(gear, 360, 1, Turn::Full).Ease(Ease::Linear).Loops(-1);
    }
}

// Each motion is killed before its pose is reset, since a running one could overwrite the reset
// value.
void RecipeArea::StopMarks() {
    Motion::Kill(*operatingMarkOnInstrumentSlot);
    operatingMarkOnInstrumentSlot->SetRotation(0);
    Motion::Kill(*finishedMarkOnInstrumentSlot);
    finishedMarkOnInstrumentSlot->SetScale(1);
}
