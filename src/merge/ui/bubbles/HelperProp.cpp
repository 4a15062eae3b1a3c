/*
 * Finds the best tool that the player has for an empty generator, and uses it up. FindPreferred
 * gathers the props from the board, the additional props and the storage, and ranks those that
 * KindOfTool accepts. UseOn looks whether the chosen tool is still in its place, applies it, and
 * takes it away only if the generator accepted it. A HelperProp merely notes where a tool lay and
 * does not reserve it, so it can go stale between the two calls.
 */
#include "merge/ui/bubbles/HelperProp.h"

#include "engine/base/Lists.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"

namespace {
using Kind = HelperProp::Kind;
using Source = HelperProp::Source;

constexpr int HourglassSeries = 1183;

// Two kinds are told by the prop type, the hourglass by its series. Anything else is no tool.
std::optional<Kind> KindOfTool(const MergePropData& row) {
    if (row.propType == PropType::AddTimesProp_15) return Kind::AddTimes;
    if (row.propType == PropType::SingleAccelerator_24) return Kind::SingleAccelerator;
    if (row.Series == HourglassSeries) return Kind::Hourglass;
    return std::nullopt;
}

// What lies in a box or a bubble is not the player's yet.
std::vector<HelperProp> AllProps() {
    // The kind stays unset here; FindPreferred fills it in from the table row.
    std::vector<HelperProp> all;
    for (auto& prop : GameManager::Merge->GetAllProps())
        if (prop->IsUsable()) all.push_back({{}, Source::Board, prop->propId, prop});
    for (int id : GameManager::PlayerData->GetAllAdditionalPropIds())
        all.push_back({{}, Source::Additional, id});
    // Counts every stored prop, tool or not, so that it matches the positions in GetStorageIDList.
    int index = 0;
    for (int id : GameManager::PlayerData->GetStorageIDList())
        all.push_back({{}, Source::Storage, id, {}, index++});
    return all;
}

bool IsStillThere(const HelperProp& tool) {
    if (tool.source == Source::Board) return static_cast<bool>(tool.onBoard);
    // Additional props have no position, so any one with the same id will do.
    if (tool.source == Source::Additional)
        return Contains(GameManager::PlayerData->GetAllAdditionalPropIds(), tool.propId);
    const std::vector<int> stored = GameManager::PlayerData->GetStorageIDList();
    // An index of -1 becomes a huge number in the cast and fails the size test below.
    const auto index = static_cast<std::size_t>(tool.storageIndex);
    // The id is compared too, because the list may have shifted. With 5, 7, 9 stored, index 1
    // means 7; once the 5 is gone, index 1 holds 9 and the tool counts as lost.
    return index < stored.size() && stored[index] == tool.propId;
}

bool Apply(const HelperProp& tool, PropLogic& generator) {
    switch (tool.kind) {
        case Kind::AddTimes:
            return tool.onBoard ? generator.TryAddGeneratorTimes(*tool.onBoard)
                                : generator.ApplyAddTimesFromOffBoard(tool.propId);
        case Kind::SingleAccelerator:
            return tool.onBoard ? generator.TryUseSingleAcceleratorProp(*tool.onBoard)
                                : generator.ApplySingleAcceleratorFromOffBoard(tool.propId);
        case Kind::Hourglass:
            // Only the id is passed, even for an hourglass on the board, so Take still has to
            // remove that one.
            return generator.ApplyHourglassFromOffBoard(tool.propId);
    }
    return false;
}

void Take(const HelperProp& tool) {
    if (tool.source == Source::Storage) {
        GameManager::PlayerData->RemovePropFromStorage(tool.storageIndex);
    } else if (tool.source == Source::Additional) {
        GameManager::PlayerData->RemoveFirstPropWithID(tool.propId);
        const MergeTopBar* bar = MergeTopBar::Find();
        if (bar && bar->GetAdditionalPropUnit()) bar->GetAdditionalPropUnit()->Refresh();
    } else if (tool.onBoard) {  // the others have left the board by being used
        GameManager::Merge->ReleaseProp(tool.onBoard.Get(), true);
        GameManager::Merge->SavePropDistributedMap();
    }
}
}  // namespace

std::optional<HelperProp> HelperProp::FindPreferred() {
    std::optional<HelperProp> best;
    std::tuple<Kind, Source, int> bestRank;
    for (HelperProp& prop : AllProps()) {
        // A prop without a table row is passed over.
        const MergePropData* row = TableOf<DTMergePropData>()->GetDataRow(prop.propId, true);
        const std::optional<Kind> found = row ? KindOfTool(*row) : std::nullopt;
        if (!found) continue;
        prop.kind = *found;
        // Compared from left to right, smaller is better: kind, then place, then level. An
        // AddTimes from the storage at level 3 ranks (1, 3, 3) and beats a SingleAccelerator on
        // the board at level 1 with (2, 1, 1). On a tie the one found first stays.
        const std::tuple rank{prop.kind, prop.source, row->Level};
        if (best && rank >= bestRank) continue;
        best = prop;
        bestRank = rank;
    }
    return best;
}

bool HelperProp::UseOn(PropLogic& generator) const {
    // Read before the tool acts, so it tells what the generator was beforehand.
    const bool startsByItself = generator.propData->propType == PropType::AutoGenerator_5;
    // The order matters: a tool that is gone must not take effect, and one that was refused must
    // not be used up.
    if (!IsStillThere(*this) || !Apply(*this, generator)) return false;
    Take(*this);
    if (kind == Kind::AddTimes && startsByItself)
        GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});
    return true;
}
