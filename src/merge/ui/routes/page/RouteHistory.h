// Which prop the route page shows, and the few steps that its close button takes back.
#pragma once

#include <vector>

class RouteHistory {
public:
    static constexpr int HistoryPropIDNum = 3;

    // Forgets all of an earlier opening.
    void Open(int propId, bool fromTaskUnit);
    // To a prop of another chain; the step is remembered.
    void StepInto(int propId);
    // To another of the same chain, without a trace. False on the order's own page, which stays.
    bool Browse(int propId);
    // False when there is nothing to go back to.
    bool StepBack();

    int GetPropId() const { return shown; }
    int GetOrderedProp() const { return firstObject; }  // 0 unless an order's card opened the page
    bool IsOnOrderedProp() const { return isOnOrderedProp; }
    bool IsReachedFromOrder() const { return firstObject > 0; }

private:
    int shown = 0;
    int firstObject = 0;
    bool isOnOrderedProp = false;
    std::vector<int> visited;  // the oldest first; never the order's own page
};
