/*
 * Takes stock of the generators and instruments the player owns, whole or in parts, and adds
 * missing ones to the waiting props. The Workshop counts everything once when it is built; its
 * passes then compare the known props and the open orders with that count. Whatever a pass brings
 * back is entered in the count at once, so later steps see it. The event that tells of it is fired
 * once, after all passes.
 */
#include "merge/board/LostGenerators.h"

#include <map>
#include <set>

#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/fronts/CurrentOrders.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/props/PropLogic.h"
#include "tables/DataTableComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/cooking/DTMergeLevelInstrumentMaking.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

namespace {
const MergePropData* RowOf(int propId) {
    const auto* props = TableOf<DTMergePropData>();
    return props && propId > 0 ? props->GetDataRow(propId, true) : nullptr;
}

// Chests, seeds and some instruments are used up. The series of the first two are no generator
// routes.
bool IsLastingGenerator(const MergePropData& prop) {
    // Cooking instruments count whatever their route; anything else must be a generator on a route
    // marked as a generator route.
    if (prop.propType == PropType::CookingInstrument_8) return true;
    if (!prop.IsGenerator()) return false;
    auto* routes = TableOf<DTMergePropMergeData>();
    const PropMergeData* route =
        routes ? routes->GetDataRowContainingTargetPropID(prop.ID) : nullptr;
    return route && route->IsGeneratorRoute;
}

// Two of a level make one of the next.
std::int64_t PartsOf(const MergePropData& prop) {
    // Level 1 counts 1, level 2 counts 2, level 4 counts 8. The clamp keeps the shift within 0 to
    // 30, so a level below 1 counts as 1.
    return std::int64_t{1} << std::clamp(prop.Level - 1, 0, 30);
}

class Workshop {
public:
    Workshop() {
        MergeModel& model = MergeModel::Instance();
        for (const int id : model.GetStorageIDList()) Add(id);
        for (const int id : model.GetStorageSpecialPagePropIDSet()) Add(id);
        for (const int id : model.GetAllAdditionalPropIds()) Add(id);
        // Props in bubbles are not counted at all. Those with an attachment or a level restriction
        // count as parts, but do not make their series a working one.
        for (const auto& prop : GameManager::Merge->GetAllProps())
            if (!prop->isInBubble)
                Add(prop->propId, prop->attachmentId == 0 && !prop->IsLevelRestricted());
        // Counted in props of level 1: one, two and one of the levels 1 to 3 give 1 + 4 + 4 = 9,
        // and lv4Score is added as it stands. These too are only parts.
        for (const MergeGeneratorStorageData& stored : model.Data.generatorStorageDataList)
            parts[stored.seriesID] +=
                stored.lv1Num + 2 * stored.lv2Num + 4 * stored.lv3Num + stored.lv4Score;
    }

    void ReplaceKnown() {
        std::map<int, const MergePropData*> bestKnown;  // by series
        for (const MergePropData& prop : TableOf<DTMergePropData>()->mergePropData) {
            if (!MergeModel::Instance().CheckPropHasGenerated(prop.ID) || !IsLastingGenerator(prop))
                continue;
            const MergePropData*& best = bestKnown[prop.Series];
            if (!best || best->Level < prop.Level) best = &prop;
        }
        // A working generator of any level spares its series. Otherwise the parts must suffice for
        // the best known one: level 4 needs 8, which two of level 3 (4 + 4) provide.
        for (const auto& [series, prop] : bestKnown)
            if (!working.contains(series) && !CanBeMade(*prop)) Replace(*prop);
    }

    // Whatever makes the prop is there afterwards: its generator, or instrument and materials.
    void ProvideFor(int propId) {
        // Marked before its makers are followed, so props that need each other cannot recurse
        // forever, and a shared material is handled once.
        if (!provided.insert(propId).second) return;
        if (const auto* dish =
                TableOf<DTMergeLevelGoodsCooking>()->GetDataRowFromProductID(propId)) {
            const auto* making =
                TableOf<DTMergeLevelInstrumentMaking>()->GetDataRowByProductId(propId);
            if (making) ProvideOne(making->InstrumentLevelList());
            for (const int material : dish->MaterialIDList()) ProvideFor(material);
        } else {
            ProvideOne(GameManager::Merge->GetLowestPropGenerator(propId));
        }
    }

    void ProvideForOrders() {
        for (const MergeTaskData* order : CurrentOrders::Get().GetRows())
            for (const MergeItemData& item : order->RecipeItemDataList()) ProvideFor(item.itemID);
    }

    void TellWhatCameBack() const {
        if (hasReplaced) GameManager::Event->Fire(AdditionalPropAddEventArgs{});
    }

private:
    void Add(int propId, bool works = true) {
        const MergePropData* prop = RowOf(propId);
        if (!prop) return;
        parts[prop->Series] += PartsOf(*prop);
        if (works && IsLastingGenerator(*prop)) working.insert(prop->Series);
    }

    // A series not met before starts at 0 and so never suffices, as each prop needs at least 1. A
    // higher level covers a lower one: 16 parts of a level 5 prop meet the 4 of level 3.
    bool CanBeMade(const MergePropData& prop) { return parts[prop.Series] >= PartsOf(prop); }

    // One of them is enough. What is no generator itself, such as a hen, comes from another one.
    void ProvideOne(const std::vector<int>& makers) {
        const MergePropData* missing = nullptr;
        for (const int maker : makers) {
            const MergePropData* prop = RowOf(maker);
            if (!prop) continue;
            // The search ends here: this maker's own makers are provided for, and the rest of the
            // list is not looked at.
            if (!IsLastingGenerator(*prop)) return ProvideFor(maker);
            if (CanBeMade(*prop)) return;
            // If none can be made, the first lasting one in the list comes back.
            if (!missing) missing = prop;
        }
        if (missing) Replace(*missing);
    }

    void Replace(const MergePropData& prop) {
        Log::Warning("The lost generator {0} comes back", prop.ID);
        MergeModel::Instance().AddAdditionalPropIdFirst(prop.ID);
        // Without this, another order for the same series would bring a second one.
        Add(prop.ID);
        hasReplaced = true;
    }

    std::map<int, std::int64_t> parts;  // by series, in props of level 1
    std::set<int> working, provided;
    bool hasReplaced = false;
};

bool HasTables() {
    // The Workshop uses these tables without checking them. The table of merge routes is checked
    // where it is read.
    return TableOf<DTMergePropData>() && TableOf<DTMergeLevelGoodsCooking>() &&
           TableOf<DTMergeLevelInstrumentMaking>();
}
}  // namespace

void ReplaceLostGenerators() {
    if (!HasTables()) return;
    Workshop workshop;
    // Must come before the orders: a low generator brought back for an order would make its series
    // a working one, and the best known one would then be skipped.
    workshop.ReplaceKnown();
    workshop.ProvideForOrders();
    workshop.TellWhatCameBack();
}

void ReplaceGeneratorsOfOrders() {
    if (!HasTables() || !MergeModel::Instance().WasEverDamaged()) return;
    Workshop workshop;
    workshop.ProvideForOrders();
    workshop.TellWhatCameBack();
}
