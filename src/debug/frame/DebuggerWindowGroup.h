// A row of tabs: windows by name, of which one is selected. A member may be a group itself, and is
// then reached by a path: "Information/System". A path that leads through a plain window fails with
// FrameworkError.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "debug/frame/IDebuggerWindow.h"

class DebuggerWindowGroup : public IDebuggerWindow {
public:
    int DebuggerWindowCount() const { return static_cast<int>(members.size()); }
    int SelectedIndex() const { return selectedIndex; }
    IDebuggerWindow* SelectedWindow() const;  // or null
    std::vector<std::string> GetDebuggerWindowNames() const;

    // Makes the groups on the way. Fails with FrameworkError when the name is taken.
    void RegisterDebuggerWindow(const std::string& path, std::unique_ptr<IDebuggerWindow> window);
    bool UnregisterDebuggerWindow(const std::string& path);
    IDebuggerWindow* GetDebuggerWindow(const std::string& path) const;  // or null
    // Calls neither OnEnter nor OnLeave. A path with a wrong end leaves its beginning selected.
    bool SelectDebuggerWindow(const std::string& path);
    // As a tab does: the selected member is left and the other one entered.
    void SwitchTo(int index);

    void Shutdown() override;
    void OnEnter() override;
    void OnLeave() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnDraw(DebugPage& page) override;  // its tabs, and the selected member below them

private:
    struct Member {
        std::string name;
        std::unique_ptr<IDebuggerWindow> window;
    };
    int IndexOf(const std::string& name) const;  // or -1
    DebuggerWindowGroup& GroupAt(int index) const;

    std::vector<Member> members;
    int selectedIndex = 0;
};
