// Putting props in order, and what hints and event boards look for.
#include "merge/board/MergeComponent.h"
#include "merge/board/PropSortingManager.h"
#include "merge/board/model/MergeModel.h"
#include "merge/board/queries/BoardQueries.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "tables/props/DTMergePropData.h"

using BoardQueries::FindFirst;
using BoardQueries::IsFree;

namespace {
// The weak hint below never suggests these types for storage, however full the board is.
bool StaysOnBoard(PropType type) {
    switch (type) {
        case PropType::Generator_2:
        case PropType::AutoGenerator_5:
        case PropType::CookingInstrument_8:
        case PropType::CollectaleProp_9:
        case PropType::OneTimeCookingInstrument_13:
            return true;
        default:
            return false;
    }
}
}  // namespace

// Takes the free props off, sorts them and deals them out over the squares that were empty or held
// them. A prop that is not free keeps its square, which is left out of places, so there are never
// more props than places, and the gaps gather at the end.
void MergeComponent::SortProp(bool useTypeSeriesLevel) {
    std::vector<Square*> places;
    PropList props;
    for (Square* square : GetSquares().All()) {
        PropLogic* prop = square->GetFilledProp();
        if (prop && !IsFree(*prop)) continue;
        places.push_back(square);
        if (prop) props.push_back(prop);
    }
    // Both branches must give one tuple type, so the ID is padded with zeros. By type, series and
    // level, (2, 5, 3) goes before (8, 1, 1).
    std::ranges::sort(props, {}, [=](const Ref<PropLogic>& prop) {
        const MergePropData& row = *prop->propData;
        return useTypeSeriesLevel
                   ? std::tuple(static_cast<int>(row.propType), row.Series, row.Level)
                   : std::tuple(row.ID, 0, 0);
    });
    // Every prop leaves its old square before the first is placed, since a target may still be the
    // old square of a prop later in the order.
    for (auto& prop : props) {
        if (Prop* view = prop->GetProp()) view->ClearAnim();
        prop->ClearFilledSquare();
    }
    for (std::size_t i = 0; i < places.size(); ++i) {
        places[i]->Initialize();
        if (i >= props.size()) continue;
        props[i]->SetNewSqaure(*places[i], PropMovementState::Moveing);
        props[i]->RefreshSquareState();
    }
}

// Returns false and writes nothing when no ID is positive; otherwise it rewrites the storage and
// returns true, even if the order was right already.
bool MergeComponent::SortStorageProp() {
    MergeModel& model = MergeModel::Instance();
    const std::vector<int> ids = model.GetStorageIDList();
    if (std::ranges::none_of(ids, [](int id) { return id > 0; })) return false;
    const std::vector<PropSavedData> slots = model.GetPropsInBoxList();
    std::vector<InfoForSortStorage> sorted;
    for (std::size_t i = 0; i < ids.size(); ++i) {
        // Empty slots get the greatest int, so they go behind the props instead of being dropped.
        // The saved data may be the shorter list; a default record fills in.
        const int value = ids[i] > 0 ? PropSortingManager::Instance().CalculateSortValue(ids[i])
                                     : std::numeric_limits<int>::max();
        sorted.push_back({ids[i], value, i < slots.size() ? slots[i] : PropSavedData()});
    }
    // Scissors, potions and wild cards have no series, hence one sort value.
    std::ranges::stable_sort(sorted, {},
                             [](auto& slot) { return std::pair(slot.sortValue, slot.propID); });
    model.SetAllStorageData(sorted);
    return true;
}

PropLogic* MergeComponent::GetWeakHintPutIntoStoragePropLogicIfFull(
    const SlotMap<int, int>& taskNeededSeriesIDToHighestLevelDic) const {
    PropLogic* highest = nullptr;
    for (const Square* square : GetSquares().All()) {
        PropLogic* prop = square->GetFilledProp();
        // One empty square means no hint at all, even if a candidate was found before it.
        if (!prop) return nullptr;
        const MergePropData& row = *prop->propData;
        if (prop->IsPetrified() || prop->IsImmovable() || prop->IsLevelRestricted() ||
            !prop->CanDropIntoStorage() || StaysOnBoard(row.propType))
            continue;
        // If series 7 is needed up to level 4, its level 3 prop is spared, while one of level 5
        // can be suggested. A series that is not in the map is never spared.
        const int* const needed = taskNeededSeriesIDToHighestLevelDic.Find(row.Series);
        const bool isUseful = needed && row.Level <= *needed;
        // Of equal levels the first one found stays; starting from -1 lets a level 0 prop qualify.
        if (!isUseful && row.Level > (highest ? highest->propData->Level : -1)) highest = prop;
    }
    return highest;
}

// Minerals are passed over even at their highest level with rewards waiting. Unless
// ignoreAttachment is set, so is a prop whose attachmentId is not 0.
PropLogic* MergeComponent::GetFirstNotYetGetRewardMaxLevelProp(bool ignoreAttachment) const {
    return FindFirst(GetSquares(), [=](const PropLogic& prop) {
        return (ignoreAttachment || prop.attachmentId == 0) && !prop.notYetGetRewardList.empty() &&
               prop.isMaxLevel && prop.propData->propType != PropType::Mineral_27;
    });
}
PropLogic* MergeComponent::GetFirstActivityBoardBubble(bool ignoreAttachment) const {
    return FindFirst(GetSquares(), [=](const PropLogic& prop) {
        return (ignoreAttachment || prop.attachmentId == 0) && prop.isSmallBoardBubble;
    });
}
PropLogic* MergeComponent::GetFirstLevelMaxCollectableProp(bool ignoreAttachment) const {
    return FindFirst(GetSquares(), [=](const PropLogic& prop) {
        return (ignoreAttachment || prop.attachmentId == 0) && prop.isMaxLevel &&
               prop.propData->propType == PropType::CollectaleProp_9;
    });
}
// Waiting rewards decide here, and isMaxLevel is not asked for.
PropLogic* MergeComponent::GetFirstOpenedChestOrType121(bool ignoreAttachment) const {
    return FindFirst(GetSquares(), [=](const PropLogic& prop) {
        return (ignoreAttachment || prop.attachmentId == 0) && !prop.notYetGetRewardList.empty() &&
               (prop.propData->propType == PropType::LockedChest_28 ||
                prop.propData->propType == PropType::BattleBoardRewardProp_121);
    });
}
PropLogic* MergeComponent::GetFirstCloverProp(bool ignoreAttachment) const {
    return FindFirst(GetSquares(), [=](const PropLogic& prop) {
        return (ignoreAttachment || prop.attachmentId == 0) &&
               prop.propData->propType == PropType::Clover_31;
    });
}

PropLogic* MergeComponent::FindGatePropOnBoard() const {
    for (auto& prop : GetAllProps())
        if (prop->propData->propType == PropType::Gate_26) return prop.Get();
    return nullptr;
}
