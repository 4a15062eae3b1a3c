// Which props a chain of frozen ones may lead to, and when the next chain begins.
#include "engine/base/SlotSet.h"
#include "framework/core/Log.h"
#include "merge/fronts/FrozenProps.h"
#include "merge/inventory/Production.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/orders/MergeTaskData.h"
#include "player/PlayerDataComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTMergePropData.h"

namespace {
using PropCounts = PropsIngrediantManager::PropCounts;

// Finds what orders need and the player does not hold.
struct TargetWalk {
    // A copy, because Visit uses up pieces while it walks.
    PropCounts held;
    SlotSet<int> targets;
    std::vector<int> path;

    // A held piece is spent and ends the branch, so what it is made from is not looked at. With
    // one piece held and two orders for it, the first takes the piece and the second goes on to
    // the prop itself and its sources or materials. Generators end a branch too.
    void Visit(int propID) {
        const MergePropData* prop = Production::FindProp(propID);
        const Descent step(path, propID);
        if (!prop || prop->propType == PropType::Generator_2 || !step) return;
        if (int* pieces = held.Find(propID)) {
            if (--*pieces < 1) held.erase(propID);
            return;
        }
        // The walk goes on below a target, so one order can yield several targets along the same
        // branch.
        if (FrozenProps::Get().IsFrozenPropTarget(propID)) targets.insert(propID);
        if (!Production::IsCooked(*prop)) {
            if (const auto* source = Production::FindFirstSource(*prop)) Visit(source->ID);
        } else if (const auto* recipe = Production::FindRecipe(propID)) {
            for (int material : recipe->MaterialIDList()) Visit(material);
        }
    }
};

// Measures what is held as a share of one piece. Nothing is used up here, so the same pieces can
// count for several materials of a dish.
struct Potential {
    const PropCounts& held;
    std::vector<int> path;

    // Counts everything along the merge route in pieces of the lowest level, then divides by the
    // number that one piece of this level takes. For level 3 with one piece of level 1 and one of
    // level 2 that is 1 + 2 = 3 out of 4, so 0.75. More than one piece's worth gives more than 1.
    float Of(int propID) {
        const MergePropData* prop = Production::FindProp(propID);
        const Descent step(path, propID);
        if (!prop || !step) return 0;
        if (Production::IsCooked(*prop)) return OfDish(propID);
        const MergePropData* source = Production::FindFirstSource(*prop);
        const std::vector<int> route = Production::RouteUpTo(*prop);
        if (!source || route.empty()) return 0;
        const bool isConverted = source->propType == PropType::ChangeToOtherProp_3;
        if (!isConverted && source->propType != PropType::Generator_2) return 0;
        // What a converted prop comes from can be merged up as well, so its own potential counts
        // like pieces of level 1. A generator adds nothing.
        float sum = isConverted ? Of(source->ID) : 0;
        float worth = 1;
        for (int each : route) {
            if (const int* pieces = held.Find(each)) sum += static_cast<float>(*pieces) * worth;
            worth *= 2;
        }
        return std::ldexp(sum, 1 - prop->Level);
    }
    // A dish is only as near as its scarcest material: 0.5 and 0.2 give 0.2. Without the check for
    // an empty list, a dish with no materials would return the largest float and seem to be
    // plentiful.
    float OfDish(int dishID) {
        const auto* recipe = Production::FindRecipe(dishID);
        if (!recipe || recipe->MaterialIDList().empty()) return 0;
        float least = std::numeric_limits<float>::max();
        for (int material : recipe->MaterialIDList()) least = std::min(least, Of(material));
        return least;
    }
};

// Either both are in one series, or the target comes out of the merging prop's series at its level
// or higher. With a source of level 5, a merge at level 3 can still get there, but one at level 6
// is past it.
bool LeadsTo(const MergePropData& merging, const MergePropData& target) {
    if (target.Series == merging.Series) return true;
    const MergePropData* source = Production::FindFirstSource(target);
    return source && source->Series == merging.Series && source->Level >= merging.Level;
}

template <class... Args>
void Print(const char* pattern, const Args&... arguments) {
    Log::Write(GameFrameworkLogLevel::Info, pattern, arguments...);
}

void PrintTargets(const char* when, const SlotSet<int>& targets) {
    std::string ids;
    for (int id : targets) ids += (ids.empty() ? "" : ", ") + std::to_string(id);
    Print("GetAllFrozenPropTargets {0} Potential Check: {1} {2}", when,
          static_cast<int>(targets.size()), ids);
}
}  // namespace

SlotSet<int> PropsIngrediantManager::GetAllFrozenPropTargets(const PropCounts& counts,
                                                             bool debugLog) const {
    // One walk for all orders, so a piece that served one item is gone for the next. The caller's
    // counts stay as they are.
    TargetWalk walk{counts, {}, {}};
    for (const MergeTaskData* order : GetAllTasks())
        for (auto& item : order->RecipeItemDataList()) walk.Visit(item.itemID);
    if (debugLog) PrintTargets("Before", walk.targets);
    // A member of a local is not moved by a plain return, hence the explicit move.
    return std::move(walk.targets);
}

SlotMap<int, float> PropsIngrediantManager::GetBestTargets(int mergingPropID,
                                                           const PropCounts& counts,
                                                           bool debugLog) const {
    SlotMap<int, float> best;
    const MergePropData* merging = Production::FindProp(mergingPropID);
    if (!merging) return best;
    // Of each series only the highest target is judged. If that one turns out to be near enough,
    // no lower one takes its place.
    SlotMap<int, const MergePropData*> highestOfSeries;
    for (int propID : GetAllFrozenPropTargets(counts, debugLog)) {
        // Needs no null check, since Visit adds only props that it has found.
        const MergePropData* target = Production::FindProp(propID);
        if (!LeadsTo(*merging, *target)) continue;
        const MergePropData*& highest = highestOfSeries[target->Series];
        if (!highest || target->Level > highest->Level) highest = target;
    }
    SlotSet<int> far;
    for (auto& [series, target] : highestOfSeries) {
        // Measured against the full counts, not against what the walk over the orders left.
        const float potential = GetPropPotential(target->ID, counts);
        if (debugLog)
            Print("Check Item {0} Potential: {1}", Format("[{0}, {1}]", series, target->ID),
                  potential);
        // Exactly the threshold still counts as far. A level 3 prop from a generator with a single
        // level 1 piece held stands at 0.25 and stays; with a single level 2 piece it stands at
        // 0.5 and drops out.
        if (potential > FROZEN_PROP_GENERATE_THRESHOLD) continue;
        best[target->ID] = potential;
        far.insert(target->ID);
    }
    if (debugLog) PrintTargets("After", far);
    return best;
}

float PropsIngrediantManager::GetPropPotential(int propID, const PropCounts& counts) const {
    return Potential{counts, {}}.Of(propID);
}

int PropsIngrediantManager::GetFrozenPropEnergyThreshold() const {
    struct EnergyProp {
        int id, energy;
    };
    constexpr EnergyProp EnergyProps[] = {
        {100510, 1}, {100511, 5}, {100512, 15}, {100513, 40}, {100514, 100}};
    constexpr int Least = 250;
    const PropCounts held = GetPropDicForFrozenProp();
    int energy = GameManager::PlayerData->GetEnergy();
    // Energy props count with the energy listed for each, so hoarding them raises the threshold
    // just as energy itself does.
    for (auto& each : EnergyProps)
        if (const int* pieces = held.Find(each.id)) energy += *pieces * each.energy;
    // Half of the energy goes on top of the base, up to as much again. Energy 100 with two of
    // 100512 makes 130, so 250 + 65 = 315; from 500 energy on the result stays at 500.
    return Least + std::min(energy / 2, Least);
}
