/*
 * Gathers the places a prop can be taken from, in order of preference, and takes as many as an
 * order asks for. FindAll lists every candidate, Find cuts the list to the count, and TakeAll
 * removes each from the board or the player's data. Fly comes after that and only shows the way,
 * using the entry's source and the prop it still holds.
 */
#include "merge/orders/cards/HandIn.h"

#include "framework/core/Log.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/board/queries/BoardQueries.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/PlayerDataComponent.h"
#include "tables/props/DTMergePropData.h"

namespace {
using enum HandIn::From;

// The order of the four searches is the order of taking, because Find cuts from the end. Moving
// one changes what the player loses first.
std::vector<HandIn> FindAll(int propId) {
    const MergeComponent& board = *GameManager::Merge;
    std::vector<HandIn> found;
    for (const Ref<PropLogic>& prop : board.GetPropListOnChessboardForMergeTask(propId))
        found.push_back({Board, propId, prop});

    const std::vector<int> stored = MergeModel::Instance().GetStorageIDList();
    for (int slot = 0; slot < std::ssize(stored); ++slot)
        if (stored[slot] == propId && board.CanSubmitStoragePropForMergeTask(propId, slot))
            found.push_back({Storage, propId, nullptr, slot});

    // An instrument gives as many as it holds: so many were counted.
    for (PropLogic* prop : BoardQueries::PropsByRow(board.GetSquares())) {
        if (!prop->propData->IsCookingInstrument() || prop->IsCookingOrCookingFinished()) continue;
        // One entry for each piece: an instrument holding 5, 7 and 5 gives two entries for prop 5,
        // both pointing at the same instrument.
        for (const int material : prop->containingMaterialList)
            if (material == propId) found.push_back({Instrument, propId, prop});
    }
    const std::vector<PropSavedData>& slots = MergeModel::Instance().GetPropsInBoxList();
    for (int slot = 0; slot < std::ssize(slots); ++slot) {
        if (slots[slot].IsCookingOrCookingFinished()) continue;
        for (const auto& material : slots[slot].ContainingMaterials())
            if (material.propID == propId)
                found.push_back({StoredInstrument, propId, nullptr, slot});
    }
    return found;
}

void Deselect(const PropLogic& prop) {
    PropsManager* input = PropsManager::Instance.Get();
    if (!input || input->GetSelectedProp() != &prop) return;
    input->SetSelectedProp(nullptr);
    input->HideSelectedBox();
}
}  // namespace

std::vector<HandIn> HandIn::Find(int propId, int count) {
    std::vector<HandIn> found = FindAll(propId);
    // With 5 found and 2 asked, the first 2 stay. A negative count gives an empty list.
    if (std::ssize(found) > count) found.resize(std::max(count, 0));
    return found;
}

void HandIn::Take() const {
    switch (from) {
        case Board:
            prop->ClearFilledSquare();
            return GameManager::Merge->SavePropDistributedMap();
        case Storage:
            return GameManager::PlayerData->RemovePropFromStorage(slot);
        case Instrument:
            prop->RemoveFromCookingMaterialListWithoutInstantiateProp(propId);
            // The selection was made with the old contents, so it is dropped, but only if this
            // very instrument is the selected one.
            return Deselect(*prop);
        case StoredInstrument:
            // The model is changed first, since the next line writes this slot back to its saved
            // string.
            MergeModel::Instance().GetPropInBox(slot).RemoveTargetPropIDFromCMLList(propId);
            return GameManager::PlayerData->SavePropSaveDataOfTargetIndexBackToString(slot);
    }
}

std::vector<HandIn> HandIn::TakeAll(int propId, int count) {
    const std::vector<HandIn> props = Find(propId, count);
    if (std::ssize(props) < count) Log::Error("Unexpected");
    // Each prop is taken on its own, so one that fails does not keep the others back. The returned
    // list still names it, and it flies like the rest.
    for (const HandIn& prop : props) Safely("a prop for an order", [&] { prop.Take(); });
    return props;
}

void HandIn::Fly(MergeTopBar& bar, Vector2 to, Action<> arrived) const {
    if (from == Instrument)
        return bar.ShowAcquairedFromInstrument(*prop, propId, to, std::move(arrived));
    // Props from the storage and from stored instruments have no object on the board to start
    // from, so the bar shows both in the same way.
    if (from != Board) return bar.ShowAcquiredFromStorageAnim(propId, to, std::move(arrived));
    if (Prop* view = prop->GetProp()) PropsManager::Instance->SetPropToFrontLayer(*view);
    prop->ShowAcquiredByMergeTaskAnim(to, std::move(arrived));
}
