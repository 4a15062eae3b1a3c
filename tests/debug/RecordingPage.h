// A page of the console without a screen: it notes what a window draws, and presses one control.
#pragma once

#include <optional>

#include "debug/frame/IDebuggerWindow.h"
#include "engine/ui/Toggle.h"

class RecordingPage : public DebugPage {
public:
    // Each list is in the order of drawing. Headings, titles, toggles and text fields all land in
    // labels.
    std::vector<std::string> buttons, entries, labels;
    bool hasPressed = false;

    static RecordingPage Of(IDebuggerWindow& window) { return RecordingPage().Draw(window); }
    // The first button or entry whose text holds these words.
    static RecordingPage Press(IDebuggerWindow& window, std::string words) {
        RecordingPage page;
        page.wantedWords = std::move(words);
        return page.Draw(window);
    }
    // The number counts from 0 in drawing order, over buttons that have an action. Read-outs and
    // entries are not counted.
    static RecordingPage Press(IDebuggerWindow& window, std::size_t button) {
        RecordingPage page;
        page.wantedButton = button;
        return page.Draw(window);
    }

    void Heading(const std::string& text) override { labels.push_back(text); }
    void Label(const std::string& text) override { labels.push_back(text); }
    // Gives back the tab that was selected already, so drawing does not switch tabs.
    int Tabs(const std::vector<std::string>&, int selected) override { return selected; }
    void Toggle(const std::string& label, bool&, bool) override { labels.push_back(label); }
    void TextField(std::string& text) override { labels.push_back(text); }
    bool Entry(const std::string& text, bool, Rgba) override {
        entries.push_back(text);
        return Presses(text);
    }
    // Runs the content at once, so whatever scrolls is recorded too, however far down it stands.
    void Scroll(float, Jump, const Action<>& content) override { content(); }

private:
    // One draw both records and presses, so the page also holds what the window draws after the
    // press. The callers return a copy, since this reference ends with their own page.
    RecordingPage& Draw(IDebuggerWindow& window) {
        window.OnDraw(*this);
        return *this;
    }
    bool Presses(const std::string& text) {
        // After the first match nothing else matches, so one draw presses at most one control by
        // its words.
        if (hasPressed || !wantedWords || text.find(*wantedWords) == std::string::npos)
            return false;
        return hasPressed = true;
    }
    int DrawRow(const std::vector<DebugButton>& row) override {
        int pressed = -1;
        for (std::size_t i = 0; i < row.size(); ++i) {
            if (!row[i].action) continue;  // a read-out
            // Before the push below, the number of recorded buttons is this button's own number.
            // An empty wantedButton equals no number, so a search by words does not press by
            // position.
            if (wantedButton == buttons.size() || Presses(row[i].label)) pressed = i;
            buttons.push_back(row[i].label);
        }
        return pressed;
    }
    void DrawTitle(const std::string& title) override { labels.push_back(title); }

    std::optional<std::string> wantedWords;
    std::optional<std::size_t> wantedButton;
};
