/*
 * Keeps the trail of props behind the route page. An order's own prop is held in firstObject and
 * not in visited, so dropping the oldest step cannot lose the way back to it.
 */
#include "merge/ui/routes/page/RouteHistory.h"

void RouteHistory::Open(int propId, bool fromTaskUnit) {
    shown = propId;
    firstObject = fromTaskUnit ? propId : 0;
    isOnOrderedProp = fromTaskUnit;
    visited.assign(fromTaskUnit ? 0 : 1, propId);
}

void RouteHistory::StepInto(int propId) {
    // With three props remembered, a fourth pushes out the oldest.
    if (std::ssize(visited) == HistoryPropIDNum) visited.erase(visited.begin());
    visited.push_back(propId);
    shown = propId;
    isOnOrderedProp = false;
}

bool RouteHistory::Browse(int propId) {
    if (!isOnOrderedProp) shown = propId;
    return !isOnOrderedProp;
}

bool RouteHistory::StepBack() {
    if (visited.empty()) return false;
    visited.pop_back();
    // Without an order, taking back the last entry ends the history and leaves the shown prop as
    // it was.
    if (visited.empty() && !IsReachedFromOrder()) return false;
    isOnOrderedProp = visited.empty();
    shown = isOnOrderedProp ? firstObject : visited.back();
    return true;
}
