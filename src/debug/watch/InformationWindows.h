// The console's read-only tabs: facts about the device, and the state of the framework.
#pragma once

#include "debug/frame/ScrollableDebuggerWindowBase.h"

class SystemInformationWindow : public ScrollableDebuggerWindowBase {
public:
    static std::string GetBatteryLevelString(float level);  // from 0 to 1; below 0: unknown

private:
    void OnDrawScrollableWindow(DebugPage& page) override;
};

class EnvironmentInformationWindow : public ScrollableDebuggerWindowBase {
    void OnDrawScrollableWindow(DebugPage& page) override;
};
