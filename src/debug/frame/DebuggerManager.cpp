/*
 * Checks and registers windows, and passes frames and the shutdown on to the root group.
 */
#include "debug/frame/DebuggerManager.h"

#include "framework/core/FrameworkError.h"

void DebuggerManager::RegisterDebuggerWindow(const std::string& path,
                                             std::unique_ptr<IDebuggerWindow> window) {
    if (path.empty()) throw FrameworkError("Path is invalid.");
    if (!window) throw FrameworkError("Debugger window is invalid.");
    // Taken before the move empties the pointer. Initialize comes last, so a window whose path is
    // refused is not initialized.
    IDebuggerWindow& added = *window;
    root.RegisterDebuggerWindow(path, std::move(window));
    added.Initialize();
}

void DebuggerManager::Update(float elapseSeconds, float realElapseSeconds) {
    if (activeWindow) root.OnUpdate(elapseSeconds, realElapseSeconds);
}

void DebuggerManager::Shutdown() {
    activeWindow = false;
    root.Shutdown();
}
