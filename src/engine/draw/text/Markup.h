// A text with tags, taken apart into letters that know their style.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"

struct LetterStyle {
    bool bold = false;
    std::optional<Colour> colour;  // in place of the text's own
    float size = 1;                // parts of the font size
    float raise = 0;               // of the font size, upward
    bool operator==(const LetterStyle&) const = default;
};

struct Letter {
    char32_t code;
    int style;        // in Markup::styles
    int sprite = -1;  // in Markup::sprites: a picture in place of the letter
};

struct Markup {
    std::vector<Letter> letters;
    std::vector<LetterStyle> styles;
    std::vector<std::string> sprites;  // a number or a name, as the tag says

    // <color=#rrggbb[aa]>, <b>, <size=120%>, <voffset=0.1em>, <br>, <sprite=0>, <sprite
    // name="coin">. What is no known tag stays text.
    explicit Markup(std::string_view text);
};
