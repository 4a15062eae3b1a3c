#include "engine/ui/TextField.h"

#include "engine/frame/Input.h"
#include "engine/scene/Transform.h"

namespace {
Ref<TextField> focused;

// Key codes of the keyboard, as the system sends them.
constexpr int Backspace = 8, Enter = 13, Escape = 27;

bool ContinuesCharacter(char byte) {
    return (byte & 0xC0) == 0x80;
}

// Cuts after so many characters of a UTF-8 text.
void Limit(std::string& text, int characters) {
    int count = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (ContinuesCharacter(text[i]) || ++count <= characters) continue;
        text.resize(i);
        return;
    }
}

void RemoveLast(std::string& text) {
    while (!text.empty() && ContinuesCharacter(text.back())) text.pop_back();
    if (!text.empty()) text.pop_back();
}
}  // namespace

void TextField::WhenCreated() {
    Show();
}

void TextField::SetText(std::string to) {
    Change(std::move(to));
}

void TextField::Change(std::string to) {
    std::erase_if(to, [](char byte) { return static_cast<unsigned char>(byte) < 32; });
    if (characterLimit > 0) Limit(to, characterLimit);
    if (to == text) return;
    text = std::move(to);
    Show();
    onChange(text);
}

bool TextField::IsFocused() const {
    return focused == this;
}

void TextField::Focus() {
    if (IsFocused() || !IsActive() || !IsInteractable()) return;
    if (focused) focused->EndEdit();
    focused = this;
    Show();
}

void TextField::EndEdit() {
    if (!IsFocused()) return;
    focused = nullptr;
    Show();
    onEndEdit(text);
}

void TextField::PointerClick(PointerEvent&) {
    Focus();
}

void TextField::EachFrame() {
    Selectable::EachFrame();
    if (!IsFocused()) return;
    if (!Input::TypedText().empty()) Change(text + Input::TypedText());
    if (Input::KeyDown(Backspace)) {
        std::string shorter = text;
        RemoveLast(shorter);
        Change(std::move(shorter));
    }
    const bool pressedElsewhere =
        Input::PressBegan() && !GetTransform().ContainsScreenPoint(Input::PointerPosition());
    if (Input::KeyDown(Enter) || Input::KeyDown(Escape) || pressedElsewhere) EndEdit();
}

void TextField::WhenDisabled() {
    EndEdit();
}

void TextField::Show() {
    if (shown) shown->SetText(IsFocused() ? text + "|" : text);
    if (placeholder) placeholder->SetEnabled(text.empty() && !IsFocused());
}
