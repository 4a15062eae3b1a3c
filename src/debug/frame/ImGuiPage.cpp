/*
 * Turns a page's controls into Dear ImGui calls, in the order in which the window makes them.
 * Buttons and list entries are made with an id alone, and their text is then painted over them,
 * wrapped. Rows and tabs share DrawButtons and differ in the highlighted index. Ids come from a
 * running count, so a control is known again in the next pass only if as many controls come before
 * it as in this one.
 */
#include "debug/frame/ImGuiPage.h"

#include <imgui.h>

#include <algorithm>

#include "engine/base/Guard.h"
#include "engine/ui/DeveloperWindows.h"

namespace {
constexpr float ButtonHeight = 34, TextMargin = 4, TitleWidth = 170;
constexpr std::size_t FieldCapacity = 256;
const ImVec4 HeadingColour{1, 0.8f, 0.35f, 1}, ChosenColour{0.8f, 0.45f, 0.12f, 1};

ImVec2 SizeOf(const std::string& text, float width) {
    return ImGui::CalcTextSize(text.c_str(), nullptr, false, width);
}

// The library's own buttons and list entries do not wrap their labels.
void DrawWrapped(const std::string& text, ImVec2 at, float width, ImU32 colour) {
    // A null font and a size of 0 stand for the current ones.
    ImGui::GetWindowDrawList()->AddText(nullptr, 0, at, colour, text.c_str(), nullptr, width);
}
}  // namespace

void ImGuiPage::Heading(const std::string& text) {
    ImGui::Spacing();
    ImGui::PushStyleColor(ImGuiCol_Text, HeadingColour);
    Label(text);
    ImGui::PopStyleColor();
}

void ImGuiPage::Label(const std::string& text) {
    windows.NeedLetters(text);
    // A position of 0 wraps at the right edge of the window.
    ImGui::PushTextWrapPos(0);
    ImGui::TextUnformatted(text.c_str());
    ImGui::PopTextWrapPos();
}

// Shares the width evenly and gives the whole row the height of its tallest wrapped label. Three
// buttons in a width of 320 with a spacing of 10 are 100 wide each, with 92 for the text. A
// highlighted index of -1 marks none.
int ImGuiPage::DrawButtons(const std::vector<DebugButton>& buttons, int highlighted) {
    const int count = static_cast<int>(buttons.size());
    const float gaps = ImGui::GetStyle().ItemSpacing.x * (count - 1);
    // At least 1, because Dear ImGui reads a size of 0 or less as a request to choose the size
    // itself.
    const float width = std::max(1.0f, (ImGui::GetContentRegionAvail().x - gaps) / count);
    const float textWidth = std::max(1.0f, width - 2 * TextMargin);
    float height = ButtonHeight;
    for (const DebugButton& button : buttons)
        height = std::max(height, SizeOf(button.label, textWidth).y + 2 * TextMargin);

    int pressed = -1;
    for (int i = 0; i < count; ++i) {
        if (i > 0) ImGui::SameLine();
        if (i == highlighted) ImGui::PushStyleColor(ImGuiCol_Button, ChosenColour);
        if (ImGui::Button(NextId().c_str(), {width, height})) pressed = i;
        if (i == highlighted) ImGui::PopStyleColor();

        const std::string& label = buttons[i].label;
        windows.NeedLetters(label);
        // Refers to the last item, so it must be read before another control is made. The painted
        // text is no item and does not disturb SameLine.
        const ImVec2 corner = ImGui::GetItemRectMin(), size = SizeOf(label, textWidth);
        DrawWrapped(label, {corner.x + (width - size.x) / 2, corner.y + (height - size.y) / 2},
                    textWidth, IM_COL32_WHITE);
    }
    return pressed;
}

int ImGuiPage::DrawRow(const std::vector<DebugButton>& buttons) {
    return DrawButtons(buttons, -1);
}

int ImGuiPage::Tabs(const std::vector<std::string>& names, int selected) {
    std::vector<DebugButton> tabs;
    for (const std::string& name : names) tabs.push_back({name});
    const int pressed = DrawButtons(tabs, selected);
    // Without a press the old choice comes back, so the caller can use the result in every pass.
    return pressed < 0 ? selected : pressed;
}

void ImGuiPage::Toggle(const std::string& label, bool& isOn, bool continuesLine) {
    if (continuesLine) ImGui::SameLine();
    // The added # turns "##5" into "###5", and the id then rests on the number alone, even when
    // the label changes.
    ImGui::Checkbox((label + "#" + NextId()).c_str(), &isOn);
}

void ImGuiPage::TextField(std::string& text) {
    char buffer[FieldCapacity] = {};
    // The buffer starts as zeros and at most 255 bytes are copied, so a zero always ends the text.
    text.copy(buffer, FieldCapacity - 1);
    ImGui::SetNextItemWidth(ImGui::GetContentRegionAvail().x);
    if (ImGui::InputText(NextId().c_str(), buffer, FieldCapacity)) text = buffer;
}

bool ImGuiPage::Entry(const std::string& text, bool isSelected, Rgba colour) {
    windows.NeedLetters(text);
    const float width = std::max(1.0f, ImGui::GetContentRegionAvail().x);
    const float height = SizeOf(text, width).y + TextMargin;
    // Read before Selectable moves the cursor on; the text is painted here.
    const ImVec2 corner = ImGui::GetCursorScreenPos();
    const bool pressed = ImGui::Selectable(NextId().c_str(), isSelected, 0, {width, height});
    // Takes the colour apart from the top byte down: 0x112233ff gives red 0x11, green 0x22, blue
    // 0x33 and alpha 0xff.
    DrawWrapped(text, corner, width,
                IM_COL32(colour >> 24, colour >> 16 & 255, colour >> 8 & 255, colour & 255));
    return pressed;
}

void ImGuiPage::DrawTitle(const std::string& title) {
    Label(title);
    // Measured from the left of the window, so values line up in a column.
    ImGui::SameLine(TitleWidth);
}

void ImGuiPage::Scroll(float share, Jump jump, const Action<>& content) {
    ImGui::BeginChild(NextId().c_str(), {0, ImGui::GetContentRegionAvail().y * share}, true);
    const int before = controls;
    // A failure in the content must not skip EndChild, which has to follow each BeginChild.
    Safely("a window of the console", [&] { content(); });
    // Ids inside the child window have a scope of their own, so the same numbers can be used again
    // after it.
    controls = before;  // what follows keeps its id, however long the content is
    if (jump == Jump::ToTop) ImGui::SetScrollY(0);
    // Scrolls to the cursor, which stands at the end only after the content is drawn.
    if (jump == Jump::ToEnd) ImGui::SetScrollHereY(1);
    ImGui::EndChild();
}
