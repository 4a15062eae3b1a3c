// In which order the cards of orders stand in the bar.
#pragma once

#include <vector>

struct MergeTopBarTaskOrderEntry {
    int taskId = 0;
    bool isTimeLimited = false;
    bool isStackedPack = false;
    bool canFinish = false;
    float sortValue = 0;
};

namespace MergeTopBarTaskOrderPolicy {
// The time-limited order, that of a stacked pack, those that can be served, the rest. Within the
// last two groups the highest value comes first; equals keep their order.
std::vector<MergeTopBarTaskOrderEntry> Sort(std::vector<MergeTopBarTaskOrderEntry> entries);

// How near one of the things that an order asks for looks to being there.
constexpr float GetVisibleTargetProgress(bool isEnough, bool isFinishedShown, bool isCookingShown) {
    return isEnough ? 1 : isFinishedShown ? 0.9f : isCookingShown ? 0.8f : 0;
}
}  // namespace MergeTopBarTaskOrderPolicy
