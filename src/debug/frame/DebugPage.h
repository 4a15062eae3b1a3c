// What a window of the console draws on. A window lays out all its controls anew in every pass, and
// a button's action runs inside the pass in which it is pressed:
//
//   page.Label(Format("Coins: {0}", coins));
//   page.Row({{"+10", [] { AddCoins(10); }}, {"+100", [] { AddCoins(100); }}});
//
// ImGuiPage puts it on the screen; tests have a page that presses buttons by their labels.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Action.h"

struct DebugButton {
    std::string label;
    Action<> action;  // none: a read-out in a row of buttons
};

class DebugPage {
public:
    using Rgba = std::uint32_t;  // 0xRRGGBBAA
    static constexpr Rgba White = 0xffffffff;
    enum class Jump { None, ToTop, ToEnd };

    virtual ~DebugPage() = default;

    virtual void Heading(const std::string& text) = 0;
    virtual void Label(const std::string& text) = 0;
    // Buttons of equal width on one line. An action that fails is logged, and the pass goes on.
    void Row(const std::vector<DebugButton>& buttons);
    void Button(std::string label, Action<> action) {
        Row({{std::move(label), std::move(action)}});
    }
    // One row of tabs; returns the chosen one.
    virtual int Tabs(const std::vector<std::string>& names, int selected) = 0;
    virtual void Toggle(const std::string& label, bool& isOn, bool continuesLine = false) = 0;
    virtual void TextField(std::string& text) = 0;
    // A line of a list; true when it was pressed.
    virtual bool Entry(const std::string& text, bool isSelected, Rgba colour = White) = 0;
    // A title and its value, which goes to the clipboard when it is pressed.
    void Item(const std::string& title, const std::string& value);
    // `share` is the part of the height that is left on the page.
    virtual void Scroll(float share, Jump jump, const Action<>& content) = 0;

protected:
    // Returns the index of the pressed button, or -1.
    virtual int DrawRow(const std::vector<DebugButton>& buttons) = 0;
    virtual void DrawTitle(const std::string& title) = 0;  // the next entry stands beside it
};
