// A small sheet over everything: it plays the part of the screens that a phone's own services show.
//
//   auto& sheet = Sheet::Open("Sign in", "Which account?");
//   sheet.AddButton("Murmel", On(this, [=, this] { Choose("Murmel"); }));
#pragma once

#include <string>

#include "engine/base/Action.h"
#include "engine/scene/Component.h"

class Text;

class Sheet : public Component {
public:
    // Finds the player's words for the English ones on sheets; without it they stay English.
    static inline std::string (*translate)(const std::string& english) = nullptr;

    Sheet() { ++openSheets; }
    ~Sheet() override { --openSheets; }
    static Sheet& Open(const std::string& title, const std::string& text);
    // On a phone no touch reaches the game meanwhile.
    static bool IsAnyOpen() { return openSheets > 0; }
    void SetText(const std::string& text);
    // Closes the sheet, then runs the action.
    void AddButton(const std::string& label, Action<> pressed);
    // A button that the back key presses, too.
    void AddWayOut(const std::string& label, Action<> pressed);
    void RemoveButtons();
    // Runs the action when the time is over; the seconds that are left stand beneath the text.
    void CountDown(float seconds, Action<> atEnd);
    void EachFrame() override;
    void Close();

private:
    Text& Write(const std::string& text, float y, float size);
    static std::string Translate(const std::string& english);
    static inline int openSheets = 0;
    Ref<SceneObject> panel, buttons, wayOut;
    Ref<Text> words, clock;
    Action<> atEnd;
    double endsAt = 0;
};
