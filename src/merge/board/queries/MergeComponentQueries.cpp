// How many props the player has, and which of them can be handed in for an order.
#include "engine/base/Lists.h"
#include "merge/board/BoardText.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/PropKeys.h"
#include "merge/board/model/MergeModel.h"
#include "merge/board/queries/BoardQueries.h"
#include "merge/inventory/Production.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTMergePropData.h"

namespace {
using Counts = SlotMap<int, int>;

bool IsCookingInstrument(int propId) {
    const MergePropData* prop = Production::FindProp(propId);
    return prop && prop->IsCookingInstrument();
}

// A material held twice adds two. Entries already in counts are added to, not replaced, so the
// caller clears them beforehand.
void AddMaterials(const PropSavedData& saved, Counts& counts) {
    for (auto& material : saved.ContainingMaterials()) ++counts[material.propID];
}

int CountStored(int propId) {
    return static_cast<int>(std::ranges::count(MergeModel::Instance().GetStorageIDList(), propId));
}
}  // namespace

// The order is that of the squares, which is what makes FindFirst's choice depend on position.
// Squares without a filled prop are left out, so callers get no null pointers.
std::vector<PropLogic*> BoardQueries::PropsByRow(const SquareGrid& squares) {
    std::vector<PropLogic*> props;
    for (const Square* square : squares.All())
        if (PropLogic* prop = square->GetFilledProp()) props.push_back(prop);
    return props;
}

bool BoardQueries::IsFree(const PropLogic& prop) {
    return !prop.IsPetrified() && !prop.IsImmovable() && !prop.IsLevelRestricted() &&
           !prop.isInBubble && !prop.IsFrozenProp();
}

using BoardQueries::PropsByRow;

// ---- Which props count

// One that waits for the player's level counts as owned, though it cannot be handed in.
bool MergeComponent::CountsAsAvailableBoardProp(const PropLogic* prop) {
    return prop && !prop->isGeneratorStorageMaterial && !prop->IsPetrified() &&
           !prop->IsImmovable() && !prop->isInBubble && !prop->IsFrozenProp();
}

// The first test also turns away null, so propData is reached only for a real prop. A cooking
// instrument that holds materials is owned but cannot be handed in, as its contents would go with
// it.
bool MergeComponent::CanSubmitPropForMergeTask(const PropLogic* prop) {
    if (!CountsAsAvailableBoardProp(prop) || prop->IsLevelRestricted()) return false;
    return !prop->propData->IsCookingInstrument() || prop->ContainingMaterialIsEmpty();
}

bool MergeComponent::CanSubmitStoragePropForMergeTask(int propId, int storageIndex) const {
    if (propId < 1) return false;
    if (!IsCookingInstrument(propId)) return true;
    const auto& slots = MergeModel::Instance().GetPropsInBoxList();
    // An index outside the slots, such as -1 from a caller that knows no slot, means that nothing
    // is known to lie in the instrument, and it counts as empty.
    return storageIndex < 0 || storageIndex >= std::ssize(slots) ||
           !slots[static_cast<std::size_t>(storageIndex)].HasData(PropKeys::Materials);
}

// ---- How many there are

void MergeComponent::GetAllPropNumOnChessboardAndStorageAndInstrumentMaterial(
    Counts& resultDic, bool ignoreInstrumentIfCooking) const {
    resultDic.clear();
    for (const PropLogic* prop : PropsByRow(GetSquares())) {
        if (CountsAsAvailableBoardProp(prop)) ++resultDic[prop->propId];
        // The contents are counted even if the instrument itself was not counted above. An
        // instrument 7 that holds 3 and 3 and has not started gives one 7 and two 3.
        if (!prop->propData->IsCookingInstrument()) continue;
        if (!prop->IsCookingOrCookingFinished()) {
            for (int material : prop->containingMaterialList) ++resultDic[material];
        } else if (prop->recentEffectiveRecipe && !ignoreInstrumentIfCooking) {
            // Once cooking has begun, the materials are used up and the dish stands in their
            // place, unless the caller wants dishes in instruments left out.
            ++resultDic[prop->recentEffectiveRecipe->goodsID];
        }
    }
    for (int propId : MergeModel::Instance().GetStorageIDList())
        if (propId > 0) ++resultDic[propId];
    // A stored instrument that cooks or has finished adds neither its materials nor its dish; the
    // instrument itself was counted with the storage ids.
    for (auto& slot : MergeModel::Instance().GetPropsInBoxList())
        if (!slot.IsCookingOrCookingFinished()) AddMaterials(slot, resultDic);
}

void MergeComponent::ExternalGetAllPropNumOnChessboardAndStorageAndInstrumentMaterial(
    Counts& resultDic) const {
    // Works from the saved text instead of live props, so it needs no open board. Unlike the count
    // above, it doesn't ask whether an instrument is cooking: its materials are counted and its
    // dish is not.
    resultDic.clear();
    const std::string board = MergeModel::Instance().GetSavedPropDistributedMap();
    ForEachBoardEntry(board, true, [&](const BoardEntry& entry) {
        bool isInBubble = false;
        if (entry.savedData) entry.savedData->Read(PropKeys::IsInBubble, isInBubble);
        // Leaving here skips the contents too, so what lies in a covered or bubbled instrument
        // isn't counted.
        if (entry.propId < 1 || entry.attachmentId > 0 || isInBubble) return;
        ++resultDic[entry.propId];
        if (entry.savedData) AddMaterials(*entry.savedData, resultDic);
    });
    for (int propId : MergeModel::Instance().GetStorageIDList())
        if (propId > 0) ++resultDic[propId];
    for (auto& slot : MergeModel::Instance().GetPropsInBoxList()) AddMaterials(slot, resultDic);
}

void MergeComponent::GetAllPropNumForMergeTask(Counts& resultDic) const {
    // Starts from all that is owned, without dishes in instruments, and takes off what cannot be
    // handed in. With two instruments 7, one of them holding a material, the count goes from 2 to
    // 1.
    GetAllPropNumOnChessboardAndStorageAndInstrumentMaterial(resultDic, true);
    // The subtraction asks the same CountsAsAvailableBoardProp as the count did, so it takes off
    // no prop that wasn't added. Change both together, or counts may fall below zero.
    for (const PropLogic* prop : PropsByRow(GetSquares()))
        if (CountsAsAvailableBoardProp(prop) && !CanSubmitPropForMergeTask(prop))
            --resultDic[prop->propId];
    int slot = 0;
    for (int propId : MergeModel::Instance().GetStorageIDList()) {
        if (propId > 0 && !CanSubmitStoragePropForMergeTask(propId, slot)) --resultDic[propId];
        // Moves on for empty slots as well, because the number must stay the index into the list
        // of slots.
        ++slot;
    }
}

int MergeComponent::GetPropNumForMergeTask(int propId) const {
    PropsManager* input = PropsManager::Instance.Get();
    // Instruments go past the cached total, since whether one can be handed in depends on what it
    // holds at the moment.
    if (input && !IsCookingInstrument(propId)) return input->GetTotalPropNumFromCacheResult(propId);
    Counts counts;
    GetAllPropNumForMergeTask(counts);
    const int* const count = counts.Find(propId);
    return count ? *count : 0;
}

bool MergeComponent::CanSubmitMergeTaskTargets(const std::vector<MergeItemData>& targets) const {
    if (RecentType != MergeComponentType::MainBoard_1 || GetSquares().Empty()) return false;
    // The counts are used up target by target, so that two targets for the same prop cannot share
    // it. With 3 owned and two targets of 2, the first leaves 1 and the second fails.
    Counts counts;
    GetAllPropNumForMergeTask(counts);
    return std::ranges::all_of(targets, [&](const MergeItemData& target) {
        int* const count = counts.Find(target.itemID);
        if (!count || *count < target.itemNum) return false;
        *count -= target.itemNum;
        return true;
    });
}

// isAvailable filters the board alone; stored props are counted in either case.
int MergeComponent::GetPropNumOnChessboardAndStorage(int propId, bool isAvailable) const {
    const auto counts = [&](const PropLogic* prop) {
        return prop->propId == propId && (!isAvailable || CountsAsAvailableBoardProp(prop));
    };
    return static_cast<int>(std::ranges::count_if(PropsByRow(GetSquares()), counts)) +
           CountStored(propId);
}

int MergeComponent::GetPropNumOnChessboardAndStorageOrInInstrument(int propId,
                                                                   int& notInStorageNum) const {
    notInStorageNum = 0;
    // A board without squares gives 0 even if the storage holds the prop.
    if (GetSquares().Empty()) return 0;
    for (const PropLogic* prop : PropsByRow(GetSquares())) {
        const auto& materials = prop->containingMaterialList;
        // The prop itself has to be usable at the player's level, while as a material it counts
        // wherever the instrument hasn't started. An instrument that holds it twice still adds
        // one.
        const bool counts =
            prop->propId == propId
                ? CountsAsAvailableBoardProp(prop) && !prop->IsLevelRestricted()
                : !prop->IsCookingOrCookingFinished() && Contains(materials, propId);
        if (counts) ++notInStorageNum;
    }
    return notInStorageNum + CountStored(propId);
}
