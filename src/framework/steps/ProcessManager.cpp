/*
 * Runs registered steps one at a time from a single list. Registering only queues a step;
 * ExecuteProcess starts the one at the front, which stays there as Playing until EndProcess
 * removes it, runs its finish action and turns to the next. While pause is set nothing new starts,
 * and Update takes the queue up again afterwards, or after a step that failed to start. The lock
 * and unlock actions tell the outside whether steps that lock are in the queue.
 */
#include "framework/steps/ProcessManager.h"

#include "engine/base/EngineLog.h"
#include "engine/base/Lists.h"
#include "framework/core/Log.h"

bool QueuedProcess::IsLock() const {
    bool locked = false;
    // The check answers through its argument; if it leaves that alone, the step doesn't lock.
    lockCheck(locked);
    return locked;
}

void ProcessManager::Register(ProcessName name, std::int32_t priority, Action<> start,
                              LockCheck isLock) {
    Register(std::move(name), priority, std::move(start), {}, std::move(isLock));
}

void ProcessManager::Register(ProcessName name, std::int32_t priority, Action<> start,
                              Action<> finish, LockCheck isLock) {
    // Walks forward from the end past steps of lower priority, but never past a playing one. With
    // 30 playing and 20 and 10 waiting, a new 20 goes between 20 and 10, and a new 50 goes right
    // behind the 30.
    auto place = processes.end();
    while (place != processes.begin() && place[-1]->priority < priority &&
           place[-1]->status != ProcessStatus::Playing) {
        --place;
    }
    processes.insert(place, std::make_shared<QueuedProcess>(QueuedProcess{
                                name, priority, std::move(start), std::move(finish), isLock}));
}

void ProcessManager::RegisterAfter(ProcessName other, ProcessName name, Action<> start,
                                   LockCheck isLock) {
    RegisterAfter(std::move(other), std::move(name), std::move(start), {}, std::move(isLock));
}

void ProcessManager::RegisterAfter(ProcessName other, ProcessName name, Action<> start,
                                   Action<> finish, LockCheck isLock) {
    auto process = std::make_shared<QueuedProcess>(
        QueuedProcess{name, 0, std::move(start), std::move(finish), std::move(isLock)});
    // Unregistered steps don't count. Without a match the new step goes to the end with priority
    // 0; with one it goes directly behind it, so of two steps added after the same one, the later
    // runs first.
    auto place = std::find_if(processes.begin(), processes.end(), [&](const ProcessRef& each) {
        return each->name == std::string(other) && each->status != ProcessStatus::None;
    });
    if (place != processes.end()) {
        process->priority = (*place)->priority;
        ++place;
    }
    processes.insert(place, std::move(process));
}

bool ProcessManager::Unregister(ProcessName name) {
    for (auto& process : processes) {
        if (process->name != std::string(name) || process->status == ProcessStatus::Playing)
            continue;
        // Only marked here: the step stays in the list until ExecuteProcess meets it at the front
        // and drops it.
        process->status = ProcessStatus::None;
        return true;
    }
    return false;
}

int ProcessManager::UnregisterAll() {
    const int count = Count();
    // Start may still hold a step whose action led here, and the mark keeps it from treating that
    // step as playing.
    for (auto& process : processes) process->status = ProcessStatus::None;
    processes.clear();
    unlockAction();
    return count;
}

bool ProcessManager::UnregisterAllUnlock() {
    bool oneIsLocked = false;
    for (auto& process : processes) {
        // Steps that lock stay as they are, and so does the playing one; the others are marked to
        // be dropped.
        if (process->IsLock()) {
            oneIsLocked = true;
        } else if (process->status != ProcessStatus::Playing) {
            process->status = ProcessStatus::None;
        }
    }
    unlockAction();
    return oneIsLocked;
}

void ProcessManager::ExecuteProcess() {
    // Steps that have ended or were unregistered are cleared away in turn, until one starts, one
    // is found playing, the queue is empty or it is paused.
    while (true) {
        if (pause) {
            if (!processes.empty()) processEnd = false;
            // Remembers that a call came during the pause, so that Update repeats it.
            processPaused = true;
            return;
        }
        processEnd = processes.empty();
        if (processEnd) return;

        // A copy of the pointer, which keeps the step alive after Remove has taken it off the
        // list.
        const ProcessRef first = processes.front();
        switch (first->status) {
            case ProcessStatus::Wait:
                currentProcessName = first->name;
                return Start(first);
            case ProcessStatus::Playing:
                return Log::Warning("Execute First Process {0} is Playing", first->name);
            case ProcessStatus::End:
                // Removed before its finish action runs, so that action finds a queue without this
                // step.
                Remove(first);
                End(first);
                if (!AnyLocked()) unlockAction();
                break;
            case ProcessStatus::None:
                Log::Warning("Current process status is none");
                Remove(first);
                unlockAction();
                break;
        }
        currentProcessName.clear();
    }
}

void ProcessManager::Start(const ProcessRef& process) {
    EngineLog::Info("Step {0} starts, priority {1}", process->name, process->priority);
    // Asks the whole queue, so a locking step further back already locks when this one starts.
    if (AnyLocked()) lockAction();
    // Set before the action runs, so that a step which ends itself inside it is handled as a
    // playing one by EndProcess.
    process->status = ProcessStatus::Playing;
    // A step without a start action simply stays Playing until EndProcess is called for it.
    if (!process->start) return;

    // Nobody is left who could end a step whose owner is gone, or which failed to begin.
    bool failed = !process->start.Alive();
    try {
        process->start();
    } catch (const std::exception& error) {
        failed = true;
        EngineLog::Warning("Start Process:{0} Exception:{1}", process->name, error.what());
    }
    // The step may have ended itself before the error, and then its status is no longer Playing.
    // Otherwise startFailed lets the next Update clear it away and go on.
    if (failed && process->status == ProcessStatus::Playing) {
        process->status = ProcessStatus::End;
        startFailed = true;
    }
}

void ProcessManager::End(const ProcessRef& process) {
    process->status = ProcessStatus::None;
    try {
        process->finish();
    } catch (const std::exception& error) {
        EngineLog::Warning("End Process Exception:{0}", error.what());
    }
}

StepLease ProcessManager::Lease(ProcessName name) {
    auto found = Find(name);
    return found == processes.end() ? StepLease() : StepLease(*this, *found);
}

bool ProcessManager::EndProcess(ProcessName name) {
    auto found = Find(name);
    // Passes a copy of the pointer, because Remove erases the list element that found points to
    // while the step is still in use.
    return found != processes.end() && EndProcess(ProcessRef(*found));
}

bool ProcessManager::EndProcess(const ProcessRef& process) {
    if (!Contains(processes, process)) return false;
    unlockAction();
    switch (process->status) {
        case ProcessStatus::None:
            Log::Warning("try end process status is none");
            [[fallthrough]];
        case ProcessStatus::Wait:
            // A step that is ended before its turn keeps its place. Its start action is skipped,
            // and its finish action runs when it reaches the front.
            process->status = ProcessStatus::End;
            break;
        case ProcessStatus::Playing:
            Remove(process);
            End(process);
            currentProcessName.clear();
            ExecuteProcess();
            break;
        case ProcessStatus::End:
            break;
    }
    return true;
}

void ProcessManager::Update(float, float) {
    const bool resumed = processPaused && !pause;
    if (!resumed && !startFailed) return;
    // Cleared before the call, since ExecuteProcess may set either of them again.
    processPaused = startFailed = false;
    ExecuteProcess();
}

std::optional<ProcessInfo> ProcessManager::GetProcessInfo(ProcessName name) const {
    auto found = Find(name);
    if (found == processes.end()) return std::nullopt;
    return (*found)->Info();
}

std::optional<ProcessInfo> ProcessManager::GetLockProcessInfo() const {
    for (auto& process : processes)
        if (process->IsLock()) return process->Info();
    return std::nullopt;
}

void ProcessManager::SetProcessCallBack(Action<> lock, Action<> unlock) {
    lockAction = std::move(lock);
    unlockAction = std::move(unlock);
}

void ProcessManager::Clear() {
    // Unlike UnregisterAll, this neither calls the unlock action nor marks the steps.
    pause = processPaused = startFailed = false;
    processEnd = true;
    processes.clear();
    currentProcessName.clear();
}

ProcessManager::Place ProcessManager::Find(const std::string& name) const {
    return std::find_if(processes.begin(), processes.end(),
                        [&](const ProcessRef& each) { return each->name == name; });
}

bool ProcessManager::AnyLocked() const {
    return GetLockProcessInfo().has_value();
}

void ProcessManager::Remove(const ProcessRef& process) {
    // Compares pointers, not names, so another step of the same name stays in the queue.
    std::erase(processes, process);
}
