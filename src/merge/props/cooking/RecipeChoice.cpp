/*
 * Goes once through the recipes and keeps those that use everything inside, collecting what they
 * still lack. A recipe is complete when its materials and the contents cover each other.
 */
#include "merge/props/cooking/RecipeChoice.h"

#include "engine/base/Lists.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"

RecipeChoice::RecipeChoice(const std::vector<const Recipe*>& recipes,
                           const std::vector<int>& inside) {
    for (const Recipe* recipe : recipes) {
        const std::vector<int>& materials = recipe->MaterialIDList();
        if (!ContainsAll(materials, inside)) continue;
        // Comes before the test for an empty instrument, so that the first materials are collected
        // too.
        for (int material : materials)
            if (!Contains(inside, material)) AddOnce(missingMaterials, material);
        if (inside.empty() || materials.size() < inside.size()) continue;
        // Equal size is not enough when a material is listed twice: A+A contains all of A+B's A
        // but not B, so both directions are checked.
        if (materials.size() == inside.size()) {
            if (!ContainsAll(inside, materials)) continue;
            complete = recipe;
        }
        possible.push_back(recipe);
    }
}
