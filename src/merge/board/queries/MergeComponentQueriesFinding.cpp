// Finding props on the board.
#include "engine/base/Lists.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/queries/BoardQueries.h"
#include "merge/props/PropLogic.h"
#include "tables/props/DTMergePropData.h"

using BoardQueries::IsFree;
using BoardQueries::PropsByRow;

PropLogic* MergeComponent::GetPropOnChessboard(int propId, bool isAvailable) const {
    return BoardQueries::FindFirst(GetSquares(), [&](const PropLogic& prop) {
        // With isAvailable false, any prop of this id will do, even one under a web or in a
        // bubble.
        return prop.propId == propId && (!isAvailable || IsFree(prop));
    });
}

PropList MergeComponent::GetPropListOnChessboard(int propId, bool isAvailable) const {
    PropList found = GetAllPropOnChessboard(isAvailable);
    std::erase_if(found, [propId](auto& prop) { return prop->propId != propId; });
    return found;
}

PropList MergeComponent::GetPropListOnChessboardForMergeTask(int propId) const {
    PropList found = GetPropListOnChessboard(propId, true);
    // Being free isn't enough for an order: this also drops materials of the generator storage and
    // instruments that hold something.
    std::erase_if(found, [](auto& prop) { return !CanSubmitPropForMergeTask(prop.Get()); });
    return found;
}

PropList MergeComponent::GetAllPropOnChessboard(bool isAvailable) const {
    PropList found;
    for (PropLogic* prop : PropsByRow(GetSquares()))
        if (!isAvailable || IsFree(*prop)) found.push_back(prop);
    return found;
}

PropList MergeComponent::GetPropsOfBoard(MergeComponentType type, int propId) const {
    PropList found;
    // Asks for a board by its type, not the current one, and that board may have no props loaded;
    // the result is then empty.
    if (!Of(type).props) return found;
    for (auto& prop : Of(type).props->All())
        if (prop->propId == propId && IsFree(*prop) && prop->GetProp()) found.push_back(prop);
    return found;
}

// Searches the list of props rather than the squares, so the order is that of the list, and a prop
// that has no square at the moment can be found too.
PropLogic* MergeComponent::FindFirstPropByPropID(int propId) const {
    for (auto& prop : GetAllProps())
        if (prop->propId == propId && IsFree(*prop)) return prop.Get();
    return nullptr;
}

PropLogic* MergeComponent::FindFirstPropByPropID_CookFinished(int propId) const {
    // CookingIsFinished concerns the instrument: propId here is the id of the instrument, not of
    // its dish.
    for (auto& prop : GetAllProps())
        if (prop->propId == propId && IsFree(*prop) && prop->CookingIsFinished()) return prop.Get();
    return nullptr;
}

MergeComponent::PropGroups MergeComponent::GetPropDicOnChessboard(
    bool ignoreOccupiedMaker, bool igonreNotFullBox, bool excludeGeneratorStorageMaterials) const {
    // Decides what may be grouped. Immovable props pass, unlike in IsFree, so a group can contain
    // props that cannot be moved.
    const auto counts = [&](const PropLogic& prop) {
        const PropType type = prop.propData->propType;
        const bool isBox = type == PropType::Box_10 || type == PropType::DynamicBox_14;
        if (!prop.GetSquare()) return false;  // it flies to an order
        if (excludeGeneratorStorageMaterials && prop.isGeneratorStorageMaterial) return false;
        if (ignoreOccupiedMaker && !prop.ContainingMaterialIsEmpty()) return false;
        // A box that has been partly used is left out: 3 of 5 fails, 5 of 5 passes.
        if (igonreNotFullBox && isBox && prop.curManualCapacity < prop.GetMaxManualCapacity())
            return false;
        // Props at rest or bouncing in as new ones count. A new movement state is refused until it
        // is listed here.
        switch (prop.GetMovementState()) {
            case PropMovementState::Static:
            case PropMovementState::NewBouncing:
            case PropMovementState::NewBouncingLanding:
            case PropMovementState::NewBouncingWithNoScale:
                break;
            default:
                return false;
        }
        return !prop.IsPetrified() && !prop.IsLevelRestricted() && !prop.isInBubble &&
               !prop.IsFrozenProp();
    };
    PropGroups groups;
    // Starts at 1, so a board without any fitting prop also reports 1; callers cannot tell from
    // this number that the groups are empty.
    groups.maxSamePropCount = 1;
    for (auto& prop : GetAllProps()) {
        if (!counts(*prop)) continue;
        PropList& group = groups.byPropId[prop->propId];
        group.push_back(prop);
        // Kept up as the groups grow: ids 7, 9, 7 give 1, 1, 2.
        groups.maxSamePropCount = std::max(groups.maxSamePropCount, static_cast<int>(group.size()));
    }
    return groups;
}

// Searches outwards from the start square, so a pair near it is found before one further away.
// Returns two props of the same id, or an empty list.
PropList MergeComponent::GetCanMergePropsOnChessboard(const Square* startSquare) const {
    if (!startSquare) return {};
    SlotMap<int, PropLogic*> firstOfKind;
    // Serves as both the queue and the record of visited squares; AddOnce keeps squares from
    // coming back, which is what ends the search.
    std::vector<const Square*> seen{startSquare};
    // Goes by index because the list grows inside the loop, which could invalidate iterators.
    for (std::size_t next = 0; next < seen.size(); ++next) {
        const Square& square = *seen[next];
        PropLogic* prop = square.GetFilledProp();
        if (prop && !prop->isGeneratorStorageMaterial && !prop->IsPetrified() &&
            prop->GetMovementState() == PropMovementState::Static) {
            // A reference into the map, so that the assignment below stores the first prop of this
            // id.
            PropLogic*& first = firstOfKind[prop->propId];
            if (!first) {
                // If two immovable props meet, the first stays noted, and a movable one found
                // later can still pair with it. A prop without a next rank makes no pair.
                first = prop;
            } else if (!(first->IsImmovable() && prop->IsImmovable()) &&
                       GetNextRankPropID(first->propId) > 0) {
                return {prop, first};
            }
        }
        for (const Square* neighbour : GetSquaresWithinRadius(square, false))
            AddOnce(seen, neighbour);
    }
    return {};
}
