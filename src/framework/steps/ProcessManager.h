// The queue of popups and scripted steps, which run one at a time:
//
//   GameManager::Process->Register(ProcessType::DailySignIn, 900, On(this, &DailySignIn::Show));
//   GameManager::Process->ExecuteProcess();
//   ...
//   GameManager::Process->EndProcess(ProcessType::DailySignIn);    starts the next one
//
// Larger priorities run first, equal ones in the order of registration. A step plays until it is
// ended by name; better let a StepLease do that.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "framework/core/GameFrameworkEntry.h"
#include "framework/steps/ProcessType.h"
#include "framework/steps/StepLease.h"

#define PROCESS_STATUSES(X) X(None, 0) X(Wait, 1) X(Playing, 2) X(End, 3)
NAMED_ENUM(ProcessStatus, PROCESS_STATUSES)

// Steps are told apart by name; that of a ProcessType is its member's.
class ProcessName {
public:
    ProcessName(ProcessType type) : text(EnumName(type)) {}
    ProcessName(std::string name) : text(std::move(name)) {}
    ProcessName(const char* name) : text(name) {}
    operator const std::string&() const { return text; }

private:
    std::string text;
};

struct ProcessInfo {
    std::string processName;
    std::int32_t priority = 0;
    ProcessStatus processStatus = ProcessStatus::None;
    bool isLock = false;
};

// Sets its argument while the step wants all input blocked.
using LockCheck = Action<bool&>;

// A step as the queue keeps it.
struct QueuedProcess {
    std::string name;
    std::int32_t priority = 0;
    Action<> start;
    Action<> finish;
    LockCheck lockCheck;
    ProcessStatus status = ProcessStatus::Wait;

    bool IsLock() const;
    ProcessInfo Info() const { return {name, priority, status, IsLock()}; }
};

class ProcessManager : public GameFrameworkModule {
public:
    // Queues a step; starts nothing, and never goes ahead of a step that plays.
    void Register(ProcessName name, std::int32_t priority, Action<> start, LockCheck isLock = {});
    void Register(ProcessName name, std::int32_t priority, Action<> start, Action<> finish,
                  LockCheck isLock);
    // Queues a step right behind another and with its priority, else at the end.
    void RegisterAfter(ProcessName other, ProcessName name, Action<> start, LockCheck isLock = {});
    void RegisterAfter(ProcessName other, ProcessName name, Action<> start, Action<> finish,
                       LockCheck isLock);
    // Cancels the first step of that name that does not play; its finish action does not run.
    bool Unregister(ProcessName name);
    // Empties the queue and tells how many steps it held.
    int UnregisterAll();
    // Cancels what neither plays nor blocks input; tells whether a blocking step was left.
    bool UnregisterAllUnlock();

    // Starts the first waiting step, unless one plays.
    void ExecuteProcess();
    // Holds the first step of that name.
    StepLease Lease(ProcessName name);
    // Ends the first step of that name. If it plays, the next one starts; if it still waits, it is
    // skipped when its turn comes, and its finish action runs then.
    bool EndProcess(ProcessName name);

    std::optional<ProcessInfo> GetProcessInfo(ProcessName name) const;
    std::optional<ProcessInfo> GetLockProcessInfo() const;
    int Count() const { return static_cast<int>(processes.size()); }
    // Name of the step started last and not yet ended; else empty.
    const std::string& CurrentProcessName() const { return currentProcessName; }
    // Whether the last execution found the queue empty.
    bool ProcessEnd() const { return processEnd; }
    // While paused nothing starts; it goes on at the update after the pause.
    bool IsPaused() const { return pause; }
    void SetPause(bool on) { pause = on; }
    // What blocks the player's input while a step wants it, and lets it go again.
    void SetProcessCallBack(Action<> lock, Action<> unlock);
    void Clear();

    void Update(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override { Clear(); }

private:
    friend class StepLease;
    // Shared, since an action may empty the queue while its own step runs.
    using ProcessRef = std::shared_ptr<QueuedProcess>;
    using Place = std::vector<ProcessRef>::const_iterator;

    Place Find(const std::string& name) const;
    bool AnyLocked() const;
    void Start(const ProcessRef& process);
    void End(const ProcessRef& process);
    bool EndProcess(const ProcessRef& process);
    void Remove(const ProcessRef& process);

    std::vector<ProcessRef> processes;
    std::string currentProcessName;
    bool pause = false;
    bool processPaused = false;
    bool startFailed = false;  // the first step ended in its start action: go on at the next update
    bool processEnd = true;
    Action<> lockAction;
    Action<> unlockAction;
};
