// Which props help with the orders.
#include "engine/base/SlotSet.h"
#include "merge/inventory/Production.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/orders/MergeTaskData.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTMergePropData.h"

namespace {
// Finds the props of a pool from which an ordered one is merged or cooked.
struct UsefulPropWalk {
    // Held by reference, so the set handed to PickTaskUsefulPropID has to outlive the walk.
    const SlotSet<int>& pool;
    SlotSet<int> useful;
    std::vector<int> path;

    // A cooked prop leads on to its materials, another one to its first source. IDs are added only
    // where that source is a generator; a source of a type other than the two tested below ends
    // the branch with nothing.
    void Visit(int propID) {
        const MergePropData* prop = Production::FindProp(propID);
        const Descent step(path, propID);
        if (!prop || !step) return;
        if (Production::IsCooked(*prop)) {
            for (int material : Production::MaterialsOf(propID)) Visit(material);
            return;
        }
        const MergePropData* source = Production::FindFirstSource(*prop);
        if (!source) return;
        // What turns into this prop is looked up as if it had been ordered itself.
        if (source->propType == PropType::ChangeToOtherProp_3) {
            Visit(source->ID);
        } else if (source->propType == PropType::Generator_2) {
            for (int each : Production::RouteUpTo(*prop))
                if (pool.contains(each)) useful.insert(each);
        }
    }
};

// A generator ends the branch and is not stored. The insert stands last in the test because it
// also marks the prop as seen: a second arrival, from another order or round a ring of sources,
// gets false and stops the recursion.
void AddPropToPropsAssociateWithTask(SlotSet<int>& associated, int propID) {
    const MergePropData* prop = Production::FindProp(propID);
    if (!prop || prop->propType == PropType::Generator_2 || !associated.insert(propID)) return;
    if (!Production::IsCooked(*prop)) {
        if (const MergePropData* source = Production::FindFirstSource(*prop))
            AddPropToPropsAssociateWithTask(associated, source->ID);
    } else if (const auto* recipe = Production::FindRecipe(propID)) {
        for (int material : recipe->MaterialIDList())
            AddPropToPropsAssociateWithTask(associated, material);
    }
}
}  // namespace

SlotSet<int> PropsIngrediantManager::PickTaskUsefulPropID(const SlotSet<int>& pool) const {
    UsefulPropWalk walk{pool, {}, {}};
    for (const MergeTaskData* order : GetAllTasks())
        for (auto& item : order->RecipeItemDataList()) walk.Visit(item.itemID);
    // A plain return does not move a member of a local; without std::move the set would be copied.
    return std::move(walk.useful);
}

SlotSet<int> PropsIngrediantManager::GetAllPropsAssociateWithTask() const {
    SlotSet<int> associated;
    for (const MergeTaskData* order : GetAllTasks())
        for (auto& item : order->RecipeItemDataList())
            AddPropToPropsAssociateWithTask(associated, item.itemID);
    return associated;
}
