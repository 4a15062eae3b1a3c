// A step of the queue that is left open makes the map dead to touch. Whoever opens a popup for a
// step therefore holds its lease: the step ends when the lease is ended or dropped, whatever became
// of the popup.
//
//   form.onHideCompleteAction.Append(GameManager::Process->Lease(Type).WhenHidden());
#pragma once

#include <memory>

#include "engine/base/Action.h"

class ProcessManager;
struct QueuedProcess;

class StepLease {
public:
    StepLease() = default;
    StepLease(StepLease&&) = default;
    StepLease& operator=(StepLease&& other);
    ~StepLease() { End(); }

    // Ends the step, unless it ended already.
    void End();
    // An action that ends the step when it runs, or when it is dropped without having run.
    Action<> WhenHidden() &&;

private:
    friend class ProcessManager;
    StepLease(ProcessManager& queue, std::weak_ptr<QueuedProcess> step);
    ProcessManager* queue = nullptr;  // lives as long as the step
    std::weak_ptr<QueuedProcess> step;
};
