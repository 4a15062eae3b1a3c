/*
 * Resolves a path one name at a time: SplitPath cuts off the head, IndexOf finds it among the
 * members, and the rest goes to that member, which must be a group and does the same. Enter,
 * leave, update and draw calls go to the selected member, and nested groups pass them further
 * down. Each group owns its members.
 */
#include "debug/frame/DebuggerWindowGroup.h"

#include "framework/core/FrameworkError.h"

namespace {
struct PathParts {
    std::string head, rest;  // without a rest, the head names a member of this group
};

// Cuts at the first slash only: "A/B/C" gives "A" and "B/C". A slash at the very end does not cut,
// so "A/" is a plain name that includes the slash.
PathParts SplitPath(const std::string& path) {
    const auto slash = path.find('/');
    if (slash == std::string::npos || slash + 1 == path.size()) return {path, ""};
    return {path.substr(0, slash), path.substr(slash + 1)};
}
}  // namespace

// Null when the index lies past the end, as it does in an empty group; callers have to check.
IDebuggerWindow* DebuggerWindowGroup::SelectedWindow() const {
    return selectedIndex < DebuggerWindowCount() ? members[selectedIndex].window.get() : nullptr;
}

std::vector<std::string> DebuggerWindowGroup::GetDebuggerWindowNames() const {
    std::vector<std::string> names;
    for (const Member& member : members) names.push_back(member.name);
    return names;
}

int DebuggerWindowGroup::IndexOf(const std::string& name) const {
    for (int i = 0; i < DebuggerWindowCount(); ++i)
        if (members[i].name == name) return i;
    return -1;
}

// The index must be valid, so callers look the name up first. The cast tells a group from a plain
// window.
DebuggerWindowGroup& DebuggerWindowGroup::GroupAt(int index) const {
    auto* group = dynamic_cast<DebuggerWindowGroup*>(members[index].window.get());
    if (!group) {
        throw FrameworkError(
            "Debugger window has been registered, can not create debugger window group.");
    }
    return *group;
}

void DebuggerWindowGroup::RegisterDebuggerWindow(const std::string& path,
                                                 std::unique_ptr<IDebuggerWindow> window) {
    if (path.empty()) throw FrameworkError("Path is invalid.");
    const auto [head, rest] = SplitPath(path);
    const bool isTaken = IndexOf(head) >= 0;
    if (rest.empty()) {
        if (isTaken) throw FrameworkError("Debugger window has been registered.");
        return members.push_back({head, std::move(window)});
    }
    // The group has to be in the list before the descent. The first "Information/System" adds
    // "Information" and registers "System" in it; "Information/Environment" then finds the group
    // and only descends.
    if (!isTaken) members.push_back({head, std::make_unique<DebuggerWindowGroup>()});
    GroupAt(IndexOf(head)).RegisterDebuggerWindow(rest, std::move(window));
}

bool DebuggerWindowGroup::UnregisterDebuggerWindow(const std::string& path) {
    const auto [head, rest] = SplitPath(path);
    const int index = IndexOf(head);
    if (path.empty() || index < 0) return false;
    if (!rest.empty()) return GroupAt(index).UnregisterDebuggerWindow(rest);
    // The window leaves the list before its Shutdown runs, so a lookup from there no longer meets
    // the emptied member. It is destroyed on return.
    const auto window = std::move(members[index].window);
    members.erase(members.begin() + index);
    window->Shutdown();
    return true;
}

IDebuggerWindow* DebuggerWindowGroup::GetDebuggerWindow(const std::string& path) const {
    const auto [head, rest] = SplitPath(path);
    const int index = IndexOf(head);
    if (path.empty() || index < 0) return nullptr;
    return rest.empty() ? members[index].window.get() : GroupAt(index).GetDebuggerWindow(rest);
}

bool DebuggerWindowGroup::SelectDebuggerWindow(const std::string& path) {
    const auto [head, rest] = SplitPath(path);
    const int index = IndexOf(head);
    if (path.empty() || index < 0) return false;
    selectedIndex = index;
    return rest.empty() || GroupAt(index).SelectDebuggerWindow(rest);
}

void DebuggerWindowGroup::SwitchTo(int index) {
    // A tab row returns the selected index in each pass without a press. Without this check the
    // window would be left and entered again every time.
    if (index == selectedIndex) return;
    OnLeave();
    // Stands between the two calls because both go to SelectedWindow: OnLeave needs the old index,
    // OnEnter the new one.
    selectedIndex = index;
    OnEnter();
}

void DebuggerWindowGroup::Shutdown() {
    // All members are shut down while all of them still exist; only then are they destroyed.
    for (const Member& member : members) member.window->Shutdown();
    members.clear();
}

void DebuggerWindowGroup::OnEnter() {
    if (auto* window = SelectedWindow()) window->OnEnter();
}

void DebuggerWindowGroup::OnLeave() {
    if (auto* window = SelectedWindow()) window->OnLeave();
}

void DebuggerWindowGroup::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    if (auto* window = SelectedWindow()) window->OnUpdate(elapseSeconds, realElapseSeconds);
}

void DebuggerWindowGroup::OnDraw(DebugPage& page) {
    // A row without tabs would make ImGuiPage divide the width by zero.
    if (members.empty()) return;
    // The switch comes before the drawing, so a newly chosen member is drawn in the same pass.
    SwitchTo(page.Tabs(GetDebuggerWindowNames(), selectedIndex));
    if (auto* window = SelectedWindow()) window->OnDraw(page);
}
