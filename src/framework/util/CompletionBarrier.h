// Joins works that run side by side: completes when it is sealed and each participant has given its
// signal. One that is destroyed before never completes; its own action may destroy it.
#pragma once

#include "engine/base/Action.h"

class CompletionBarrier : public Living {
public:
    explicit CompletionBarrier(Action<> onCompleted, Action<> onCancelled = {});

    // The participant's signal; only its first call counts.
    Action<> AddParticipant();
    void Seal();  // nobody else will join
    void Cancel();
    void ForceComplete();  // waits no longer
    bool IsCompleted() const { return state == State::Completed; }
    bool IsCancelled() const { return state == State::Cancelled; }

private:
    enum class State { Open, Sealed, Completed, Cancelled };
    bool IsTerminal() const { return IsCompleted() || IsCancelled(); }
    void End(State as, Action<> told);
    void TryComplete();

    Action<> onCompleted, onCancelled;
    int pendingParticipantCount = 0;
    State state = State::Open;
};
