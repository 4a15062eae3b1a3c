/*
 * Ends a queued step at most once: the weak reference is emptied first, so a step that is already
 * gone is left alone and an empty lease never touches its null queue.
 */
#include "framework/steps/StepLease.h"

#include "framework/steps/HandOver.h"
#include "framework/steps/ProcessManager.h"

StepLease::StepLease(ProcessManager& queue, std::weak_ptr<QueuedProcess> step)
    : queue(&queue), step(std::move(step)) {}

StepLease& StepLease::operator=(StepLease&& other) {
    End();
    queue = other.queue;
    step = std::move(other.step);
    return *this;
}

void StepLease::End() {
    if (auto held = std::exchange(step, {}).lock()) queue->EndProcess(held);
}

Action<> StepLease::WhenHidden() && {
    return Always([lease = std::move(*this)]() mutable { lease.End(); });
}
