#include "merge/ui/orderbar/MergeTopBarClaim.h"

using Stage = MergeTopBarClaimStage;

TaskClaim MergeTopBarClaimCoordinator::Begin(int taskId) {
    active = std::make_unique<MergeTopBarClaimTransaction>();
    active->taskId = taskId;
    return active.get();
}

bool MergeTopBarClaimCoordinator::TryAdvance(const TaskClaim& claim, Stage nextStage) {
    if (!IsCurrent(claim) || nextStage > Stage::Scrolling) return false;
    if (static_cast<int>(nextStage) != static_cast<int>(active->stage) + 1) return false;
    active->stage = nextStage;
    return true;
}

bool MergeTopBarClaimCoordinator::Complete(const TaskClaim& claim) {
    if (!IsCurrent(claim)) return false;
    if (active->stage != Stage::LeavingOldContent && active->stage != Stage::Scrolling)
        return false;
    active.reset();
    return true;
}

bool MergeTopBarClaimCoordinator::CancelActive() {
    return std::exchange(active, nullptr) != nullptr;
}
