// How a dish is made: its ingredients, the instrument and the time; and how far the player is.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class GridGroup;
class MergeRouteSlot;
class Text;
struct DTMergeLevelGoodsCookingData;
struct MergePropData;

class RecipeArea : public Component {
public:
    Ref<Transform> ingredientBubble;
    Ref<GridGroup> ingredientRoot;
    Ref<MergeRouteSlot> ingredientTemplate;
    Ref<MergeRouteSlot> cookingInstrumentSlot, productSlot;
    Ref<Transform> operatingMarkOnInstrumentSlot, finishedMarkOnInstrumentSlot;
    Ref<SceneObject> finishedSlotBg;
    Ref<Text> cookingTimeText;
    HAS_FIELDS

    // Hidden for what is not cooked. Only who comes from an order is told that the dish is ready.
    void Show(const MergePropData& prop, bool isReachedFromOrder);
    void OnRelease() { StopMarks(); }

    const std::vector<Ref<MergeRouteSlot>>& GetIngredientSlots() const { return ingredientSlots; }
    bool ShowsFinishedDish() const;

private:
    void ShowIngredients(const DTMergeLevelGoodsCookingData& recipe);
    void ShowMarks(bool isCooked, bool isCooking);
    void StopMarks();

    std::vector<Ref<MergeRouteSlot>> ingredientSlots;
};
