/*
 * Tells, without changing either prop, whether dropping the held one on the other would merge
 * them. WouldMerge tests the pair itself first, then the rule of the prop's type, and last the
 * merge route and the live event's refusal.
 */
#include "merge/props/views/PropHover.h"

#include <algorithm>

#include "merge/board/ActivityBoards.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

namespace {
bool IsUnopened(const PropLogic& box) {
    return box.curManualCapacity == box.GetMaxManualCapacity();
}

bool HasNext(int propId) {
    const PropMergeData* route = GameManager::Merge->GetMergeRouteData(propId);
    if (!route) return false;
    const auto& steps = route->MergeRoute();
    // An id that its own route lacks counts as having no next step, just like the last one. With a
    // route of 5, 6, 7 the answer is true for 6 and false for 7.
    const auto own = std::ranges::find(steps, propId);
    return own != steps.end() && own + 1 != steps.end();
}

bool IsRefusedByEvent(int propId) {
    const ActivityBoardKind* event = FindLiveActivityBoard();
    return event && event->refuseMerge && !event->refuseMerge(propId).empty();
}
}  // namespace

bool PropHover::WouldMerge(const PropLogic& underneath, const PropLogic& held) {
    if (&underneath == &held || underneath.propId != held.propId || underneath.isInBubble ||
        held.isInBubble)
        return false;
    switch (held.propData->propType) {
        // Scissors return before the checks below, so contained material, a missing next step or
        // an event's refusal does not stop them.
        case PropType::Scissors_16:
            return true;
        case PropType::Box_10:
        case PropType::DynamicBox_14:
            if (!IsUnopened(underneath) || !IsUnopened(held)) return false;
            break;
        default:
            break;
    }
    return underneath.ContainingMaterialIsEmpty() && held.ContainingMaterialIsEmpty() &&
           HasNext(held.propId) && !IsRefusedByEvent(held.propId);
}
