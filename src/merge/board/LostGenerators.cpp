#include "merge/board/LostGenerators.h"

#include <map>

#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/props/PropLogic.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

namespace {
// Chests and seeds give props too, but are used up; their series are no generator routes.
bool IsLastingGenerator(const MergePropData& prop) {
    if (prop.IsCookingInstrument()) return true;
    if (!prop.IsGenerator()) return false;
    auto* routes = TableOf<DTMergePropMergeData>();
    const PropMergeData* route =
        routes ? routes->GetDataRowContainingTargetPropID(prop.ID) : nullptr;
    return route && route->IsGeneratorRoute;
}

std::vector<int> OwnedPropIds(MergeModel& model) {
    std::vector<int> ids = model.GetStorageIDList();
    for (const int id : model.GetStorageSpecialPagePropIDSet()) ids.push_back(id);
    for (const int id : model.GetAllAdditionalPropIds()) ids.push_back(id);
    for (const auto& prop : GameManager::Merge->GetAllProps())
        if (prop->attachmentId == 0 && !prop->IsLevelRestricted()) ids.push_back(prop->propId);
    return ids;
}
}  // namespace

void ReplaceLostGenerators() {
    const auto* props = TableOf<DTMergePropData>();
    if (!props) return;
    MergeModel& model = MergeModel::Instance();

    std::map<int, const MergePropData*> bestKnown;  // by series
    for (const MergePropData& prop : props->mergePropData) {
        if (!model.CheckPropHasGenerated(prop.ID) || !IsLastingGenerator(prop)) continue;
        const MergePropData*& best = bestKnown[prop.Series];
        if (!best || best->Level < prop.Level) best = &prop;
    }
    for (const int id : OwnedPropIds(model)) {
        const MergePropData* prop = id > 0 ? props->GetDataRow(id, true) : nullptr;
        if (prop && IsLastingGenerator(*prop)) bestKnown.erase(prop->Series);
    }

    for (const auto& [series, prop] : bestKnown) model.AddAdditionalPropIdFirst(prop->ID);
    if (!bestKnown.empty()) GameManager::Event->Fire(AdditionalPropAddEventArgs{});
}
