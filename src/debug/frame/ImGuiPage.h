// Draws the console's controls into the current Dear ImGui window. One lives for one pass.
#pragma once

#include "debug/frame/DebugPage.h"

class DeveloperWindows;

class ImGuiPage : public DebugPage {
public:
    explicit ImGuiPage(DeveloperWindows& windows) : windows(windows) {}

    void Heading(const std::string& text) override;
    void Label(const std::string& text) override;
    int Tabs(const std::vector<std::string>& names, int selected) override;
    void Toggle(const std::string& label, bool& isOn, bool continuesLine) override;
    void TextField(std::string& text) override;
    bool Entry(const std::string& text, bool isSelected, Rgba colour) override;
    void Scroll(float share, Jump jump, const Action<>& content) override;

private:
    int DrawRow(const std::vector<DebugButton>& buttons) override;
    void DrawTitle(const std::string& title) override;
    int DrawButtons(const std::vector<DebugButton>& buttons, int highlighted);
    // Controls are told apart by their order, since their labels change and repeat.
    std::string NextId() { return "##" + std::to_string(++controls); }

    DeveloperWindows& windows;
    int controls = 0;
};
