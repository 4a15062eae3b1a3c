/*
 * Counts participants up as they join and down as they signal, then ends once, by completion or by
 * cancellation. Signals and Seal both lead to TryComplete, so the last to arrive completes the
 * barrier; sealing with nobody pending completes it at once. ForceComplete and Cancel ignore the
 * count, and the first ending wins.
 */
#include "framework/util/CompletionBarrier.h"

#include <stdexcept>

CompletionBarrier::CompletionBarrier(Action<> completed, Action<> cancelled)
    : onCompleted(std::move(completed)), onCancelled(std::move(cancelled)) {
    if (!onCompleted) throw std::invalid_argument("onCompleted");
}

Action<> CompletionBarrier::AddParticipant() {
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

void CompletionBarrier::Seal() {
    if (state != State::Open) return;
    state = State::Sealed;
    TryComplete();
}

void CompletionBarrier::TryComplete() {
    if (state == State::Sealed && pendingParticipantCount == 0) ForceComplete();
}

void CompletionBarrier::ForceComplete() {
    End(State::Completed, onCompleted);
}

void CompletionBarrier::Cancel() {
    End(State::Cancelled, onCancelled);
}

void CompletionBarrier::End(State as, Action<> told) {
    if (IsTerminal()) return;
    // Set before the action runs, so a call back into the barrier finds it ended. `told` is a
    // copy, as the action may destroy the barrier.
    state = as;
    told();
}
