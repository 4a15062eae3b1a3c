// One line that the player can type into.
#pragma once

#include <string>

#include "engine/base/Listeners.h"
#include "engine/draw/Text.h"
#include "engine/ui/Button.h"

class TextField : public Selectable {
public:
    const std::string& GetText() const { return text; }
    void SetText(std::string to);
    int characterLimit = 0;  // 0: none
    bool IsFocused() const;
    void Focus();
    void EndEdit();
    // Ends it in whichever field has the keyboard; false when none has.
    static bool EndTyping();
    Listeners<std::string> onChange, onEndEdit;
    Ref<Text> shown;
    Ref<Text> placeholder;  // seen while it is empty
    void PointerClick(PointerEvent& event) override;
    void WhenCreated() override;
    void EachFrame() override;
    void WhenDisabled() override;
    FIELDS_AFTER(TextField, Selectable, characterLimit, text, shown | MayBeMissing,
                 placeholder | MayBeMissing)

private:
    void Change(std::string to);
    void Show();
    std::string text;
};
