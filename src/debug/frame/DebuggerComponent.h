// The developer console: a small window with the frame rate and the clock, which opens into a large
// one with tabs. It is active from the start with "console.open = true" in the settings; otherwise
// DebuggerTrigger activates it. A release build never makes this component.
#pragma once

#include "debug/frame/DebuggerManager.h"
#include "debug/frame/FpsCounter.h"
#include "framework/core/GameFrameworkComponent.h"

class DeveloperWindows;

// Asked with `if constexpr`, so that the linker leaves the console out of a release.
#ifdef NDEBUG
inline constexpr bool IsDeveloperBuild = false;
#else
inline constexpr bool IsDeveloperBuild = true;
#endif

class DebuggerComponent : public ModuleComponent<DebuggerManager> {
public:
    void SetActiveWindow(bool on) override;
    bool ShowsFullWindow() const { return showFullWindow; }
    void ResetLayout() { needsLayout = true; }  // both windows return to their first places

    void WhenCreated() override;
    void EachFrame() override;

private:
    void RegisterWindows();
    void Draw();
    void DrawIconWindow();
    void DrawFullWindow();
    void DrawRootTabs(DebugPage& page);

    Ref<DeveloperWindows> windows;  // made at the first activation
    FpsCounter fpsCounter{0.5f};
    bool showFullWindow = false;
    bool needsLayout = false;
};
