// The registry of the console's windows, and whether the console is active. DebuggerWindowGroup
// tells how paths are read.
#pragma once

#include "debug/frame/DebuggerWindowGroup.h"
#include "framework/core/GameFrameworkEntry.h"

// Keeps the root group together with the active flag and hands every path to the root. The flag
// holds back only the updates here; windows can be registered, found and selected while the
// console is inactive. The root owns the windows, so a pointer from GetDebuggerWindow is good only
// until that window is unregistered or Shutdown runs.
class DebuggerManager : public GameFrameworkModule {
public:
    bool ActiveWindow() const { return activeWindow; }
    virtual void SetActiveWindow(bool on) { activeWindow = on; }
    DebuggerWindowGroup& DebuggerWindowRoot() { return root; }

    void RegisterDebuggerWindow(const std::string& path, std::unique_ptr<IDebuggerWindow> window);
    bool UnregisterDebuggerWindow(const std::string& path) {
        return root.UnregisterDebuggerWindow(path);
    }
    IDebuggerWindow* GetDebuggerWindow(const std::string& path) const {
        return root.GetDebuggerWindow(path);
    }
    bool SelectDebuggerWindow(const std::string& path) { return root.SelectDebuggerWindow(path); }

    void Update(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override;

private:
    DebuggerWindowGroup root;
    bool activeWindow = false;
};
