/*
 * Edits one line of UTF-8 text for the one field that has the keyboard, which `focused` holds for
 * all fields together. Typed text, backspace and SetText pass through Change, which strips control
 * characters, applies the limit, and then stores, shows and announces the result. Backspace and
 * the limit share RemoveLast, so an emoji built of several code points goes as a whole. EndEdit
 * gives the keyboard up after Enter, Escape, a press elsewhere, disabling, or the focus of another
 * field.
 */
#include "engine/ui/TextField.h"

#include "engine/frame/Input.h"
#include "engine/scene/Transform.h"

namespace {
Ref<TextField> focused;

// Key codes of the keyboard, as the system sends them.
constexpr int Backspace = 8, Enter = 13, Escape = 27, NumberPadEnter = 0x40000058;

bool BeginsLetter(char byte) {
    // The later bytes of a UTF-8 letter have the form 10xxxxxx; any other byte starts one.
    return (byte & 0xC0) != 0x80;
}

std::string_view LastLetter(std::string_view text) {
    std::size_t from = text.size();
    while (from > 0 && !BeginsLetter(text[--from])) {
    }
    return text.substr(from);
}

// UTF-8 sorts like the letters that it stands for.
bool IsFlagHalf(std::string_view letter) {
    return letter >= "\U0001F1E6" && letter <= "\U0001F1FF";
}

// Whether a letter makes one emoji with what stands before it.
bool Continues(std::string_view before, std::string_view letter) {
    constexpr std::string_view joiner = "\u200D", selector = "\uFE0F", keycap = "\u20E3";
    const bool isSkinTone = letter >= "\U0001F3FB" && letter <= "\U0001F3FF";
    const bool isTag = letter >= "\U000E0020" && letter <= "\U000E007F";
    if (letter == joiner || letter == selector || letter == keycap || isSkinTone || isTag ||
        LastLetter(before) == joiner)
        return true;
    // Flags are pairs of halves, so the count of halves before this one decides: after one half it
    // completes a flag, after two it starts a new one.
    bool isSecondHalf = false;
    for (; IsFlagHalf(letter) && IsFlagHalf(LastLetter(before)); isSecondHalf = !isSecondHalf)
        before.remove_suffix(letter.size());
    return isSecondHalf;
}

// An emoji goes as a whole. Returns how many letters that were.
int RemoveLast(std::string& text) {
    int removed = 0;
    for (bool goesOn = true; goesOn && !text.empty(); ++removed) {
        const std::string_view letter = LastLetter(text);
        const std::size_t rest = text.size() - letter.size();
        goesOn = Continues(std::string_view(text).substr(0, rest), letter);
        text.resize(rest);
    }
    return removed;
}

void Limit(std::string& text, int letters) {
    // May end below the limit: "a" and a thumb with a skin tone are three letters, and a limit of
    // 2 leaves just "a", since thumb and tone go together.
    auto surplus = std::ranges::count_if(text, BeginsLetter) - letters;
    while (surplus > 0) surplus -= RemoveLast(text);
}
}  // namespace

void TextField::WhenCreated() {
    Show();
}

void TextField::SetText(std::string to) {
    Change(std::move(to));
}

void TextField::Change(std::string to) {
    // Without the cast, a signed char would make the bytes of every non-ASCII letter negative, and
    // they would be erased too.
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
    // Cleared before the listeners run, so that they find the field unfocused and a nested EndEdit
    // does nothing.
    focused = nullptr;
    Show();
    onEndEdit(text);
}

bool TextField::EndTyping() {
    if (!focused) return false;
    focused->EndEdit();
    return true;
}

void TextField::PointerClick(PointerEvent& event) {
    event.ignored = !IsInteractable();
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
    if (Input::KeyDown(Enter) || Input::KeyDown(NumberPadEnter) || Input::KeyDown(Escape) ||
        pressedElsewhere)
        EndEdit();
}

void TextField::WhenDisabled() {
    EndEdit();
}

void TextField::Show() {
    // The cursor is only drawn; `text` never contains it.
    if (shown) shown->SetText(IsFocused() ? text + "|" : text);
    if (placeholder) placeholder->SetEnabled(text.empty() && !IsFocused());
}
