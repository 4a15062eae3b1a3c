/*
 * Registers the console's windows at creation and draws them inside one of two Dear ImGui windows.
 * The first activation opens the DeveloperWindows and adds Draw to its draw event; from then on
 * each pass goes to the small or the full window, as showFullWindow says. The full one hands an
 * ImGuiPage to the root group's tabs. A press that changes showFullWindow takes effect in the next
 * pass.
 */
#include "debug/frame/DebuggerComponent.h"

#include <imgui.h>

#include <algorithm>

#include "debug/cheats/OperationsWindow.h"
#include "debug/cheats/OperationsWindow2.h"
#include "debug/cheats/OperationsWindow3.h"
#include "debug/cheats/OperationsWindow4.h"
#include "debug/cheats/OperationsWindow5.h"
#include "debug/frame/ImGuiPage.h"
#include "debug/watch/ConsoleWindow.h"
#include "debug/watch/DateText.h"
#include "debug/watch/InformationWindows.h"
#include "debug/watch/ModelWindow.h"
#include "engine/base/Guard.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/DeveloperWindows.h"
#include "framework/core/TimeUtil.h"
#include "framework/util/Settings.h"

namespace {
// In the points of DeveloperWindows.
constexpr float IconX = 45, IconY = 90, Margin = 5, TouchScrollbarWidth = 30;
constexpr float HeightShare = 0.8f;
constexpr const char* IconTitle = "DEBUGGER";
constexpr const char* FullTitle = "GAME FRAMEWORK DEBUGGER";

// Acts on the current window, so it must be called between Begin and End. The inner max keeps the
// upper bound from falling below 0, since std::clamp needs ordered bounds: a window 900 wide on a
// screen of 800 goes to x = 0.
void KeepWindowOnScreen() {
    const ImVec2 screen = ImGui::GetIO().DisplaySize;
    const ImVec2 at = ImGui::GetWindowPos(), size = ImGui::GetWindowSize();
    ImGui::SetWindowPos({std::clamp(at.x, 0.0f, std::max(0.0f, screen.x - size.x)),
                         std::clamp(at.y, 0.0f, std::max(0.0f, screen.y - size.y))});
}
}  // namespace

void DebuggerComponent::WhenCreated() {
    ModuleComponent::WhenCreated();
    RegisterWindows();
    SetActiveWindow(Settings::Get("console.open") == "true");
}

// Tabs stand in the order of these calls, and a group takes the place of its first path: Console,
// Information, Other, Model.
void DebuggerComponent::RegisterWindows() {
    RegisterDebuggerWindow("Console", std::make_unique<ConsoleWindow>());
    RegisterDebuggerWindow("Information/System", std::make_unique<SystemInformationWindow>());
    RegisterDebuggerWindow("Information/Environment",
                           std::make_unique<EnvironmentInformationWindow>());
    RegisterDebuggerWindow("Other/Operations", std::make_unique<OperationsWindow>());
    RegisterDebuggerWindow("Other/ABTest", std::make_unique<OperationsWindow2>());
    RegisterDebuggerWindow("Other/CheatCode", std::make_unique<OperationsWindow3>());
    RegisterDebuggerWindow("Other/WC26", std::make_unique<OperationsWindow4>());
    RegisterDebuggerWindow("Other/BugRepro", std::make_unique<OperationsWindow5>());
    RegisterDebuggerWindow("Model", std::make_unique<ModelWindow>());
}

void DebuggerComponent::SetActiveWindow(bool on) {
    DebuggerManager::SetActiveWindow(on);
    // The handler is added only while there is no window yet, so that switching the console on and
    // off does not make Draw run several times a pass.
    if (on && !windows) {
        windows = &DeveloperWindows::Open();
        windows->draw.Add(On(this, &DebuggerComponent::Draw));
    }
    if (windows) windows->GetObject().SetActive(on);
}

void DebuggerComponent::EachFrame() {
    // Frames that pass while the console is inactive are left out of the rate.
    if (ActiveWindow()) fpsCounter.OnUpdate(static_cast<float>(Clock::UnscaledDelta()));
}

void DebuggerComponent::Draw() {
    if (!ActiveWindow()) return;
    // The request is cleared as it is read, so the windows are moved once and can be dragged again
    // afterwards.
    if (std::exchange(needsLayout, false)) {
        ImGui::SetWindowPos(IconTitle, {IconX, IconY});
        ImGui::SetWindowPos(FullTitle, {Margin, IconY});
    }
    ImGui::GetStyle().ScrollbarSize = TouchScrollbarWidth;
    if (showFullWindow) {
        DrawFullWindow();
    } else {
        DrawIconWindow();
    }
}

void DebuggerComponent::DrawIconWindow() {
    ImGui::SetNextWindowPos({IconX, IconY}, ImGuiCond_Once);
    ImGui::Begin(IconTitle, nullptr,
                 ImGuiWindowFlags_AlwaysAutoResize | ImGuiWindowFlags_NoCollapse);
    // Dear ImGui makes the id only from the part that begins with ###, so the button stays the
    // same control while the number before it changes.
    const std::string rate = Format("FPS: {0:F2}###rate", fpsCounter.CurrentFps());
    if (ImGui::Button(rate.c_str(), {120, 34})) showFullWindow = true;
    if (TimeUtil::RequestFinished()) {
        const auto now = TimeUtil::GetRecentTimeStampInSeconds();
        ImGui::TextUnformatted(DateText(TimeUtil::TimeStampInSecondsToLocalDateTime(now)).c_str());
        ImGui::TextUnformatted(DateText(TimeUtil::Now()).c_str());
    }
    ImGui::End();
}

void DebuggerComponent::DrawFullWindow() {
    const ImVec2 screen = ImGui::GetIO().DisplaySize;
    ImGui::SetNextWindowPos({Margin, IconY}, ImGuiCond_Once);
    // Set without a condition, so the size follows the screen in every pass: a screen of 400 by
    // 1000 gives 390 by 800.
    ImGui::SetNextWindowSize({screen.x - 2 * Margin, screen.y * HeightShare});
    ImGui::Begin(FullTitle, nullptr, ImGuiWindowFlags_NoResize | ImGuiWindowFlags_NoCollapse);
    ImGuiPage page(*windows);
    // A failure in a tab must not skip End, which Dear ImGui needs for each Begin.
    Safely("the console", [&] { DrawRootTabs(page); });
    KeepWindowOnScreen();
    ImGui::End();
}

void DebuggerComponent::DrawRootTabs(DebugPage& page) {
    DebuggerWindowGroup& group = DebuggerWindowRoot();
    std::vector<std::string> names = group.GetDebuggerWindowNames();
    names.push_back("Close");
    const int chosen = page.Tabs(names, group.SelectedIndex());
    // "Close" stands behind the members, so with four members its index is 4. Returning before
    // SwitchTo keeps the selected tab for the next time the window opens.
    if (chosen >= group.DebuggerWindowCount()) {
        showFullWindow = false;
        return;
    }
    group.SwitchTo(chosen);
    group.SelectedWindow()->OnDraw(page);
}
