/*
 * Keeps one claim as a small state machine: Begin cancels a running claim and installs a new one,
 * TryAdvance moves its stage a step forward, and Complete or CancelActive finish it through End.
 * Callers hold only a reference, so one left over from an earlier claim fails IsCurrent and
 * changes nothing.
 */
#include "merge/ui/orderbar/MergeTopBarClaim.h"

#include <stdexcept>

#include "engine/base/Format.h"

using Stage = MergeTopBarClaimStage;

TaskClaim MergeTopBarClaimCoordinator::Begin(int taskId) {
    CancelActive();
    if (active)
        throw std::logic_error(
            Format("Claim {0} started from the terminal callback while beginning {1}.",
                   active->taskId, taskId));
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
    return End(Stage::Completed);
}

bool MergeTopBarClaimCoordinator::CancelActive() {
    return End(Stage::Cancelled);
}

bool MergeTopBarClaimCoordinator::End(Stage how) {
    // The transaction is destroyed before onTerminal runs, so the callback finds no active claim
    // and can begin another.
    if (!std::exchange(active, nullptr)) return false;
    onTerminal(how);
    return true;
}
