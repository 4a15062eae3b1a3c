#include "merge/ui/orderbar/MergeTopBarClaim.h"

#include <stdexcept>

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

MergeTopBarCompletionBarrier::MergeTopBarCompletionBarrier(Action<> completed, Action<> cancelled)
    : onCompleted(std::move(completed)), onCancelled(std::move(cancelled)) {
    if (!onCompleted) throw std::invalid_argument("onCompleted");
}

Action<> MergeTopBarCompletionBarrier::AddParticipant() {
    if (state == State::Sealed)
        throw std::logic_error("Cannot add a participant after the barrier is sealed.");
    if (IsTerminal()) throw std::logic_error("Cannot add a participant to a terminal barrier.");
    ++pendingParticipantCount;
    return On(this, [this, hasSignalled = false]() mutable {
        if (std::exchange(hasSignalled, true)) return;
        --pendingParticipantCount;
        TryComplete();
    });
}

void MergeTopBarCompletionBarrier::Seal() {
    if (state != State::Open) return;
    state = State::Sealed;
    TryComplete();
}

void MergeTopBarCompletionBarrier::TryComplete() {
    if (state == State::Sealed && pendingParticipantCount == 0) ForceComplete();
}

void MergeTopBarCompletionBarrier::ForceComplete() {
    End(State::Completed, onCompleted);
}

void MergeTopBarCompletionBarrier::Cancel() {
    End(State::Cancelled, onCancelled);
}

void MergeTopBarCompletionBarrier::End(State as, Action<> told) {
    if (IsTerminal()) return;
    state = as;
    told();
}
