/*
 * Parses UTF-8 text with tags into letters, each with the index of its style and perhaps of a
 * sprite. The Markup constructor walks the text and offers what stands between brackets to
 * Reader::Tag; what that refuses is read as plain letters through NextLetter. Reader keeps the
 * current style and a stack of open tags, and Add stores a style once a letter uses it.
 */
#include "engine/draw/text/Markup.h"

#include <cstdlib>

namespace {
constexpr char32_t Damaged = 0xFFFD;

char32_t NextLetter(std::string_view text, std::size_t& at) {
    const auto byte = [&](std::size_t i) {
        return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u;
    };
    const unsigned first = byte(at);
    const std::size_t length = first < 0x80 ? 1 : first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
    // Masks off the length bits: E2 82 AC starts with 2 and grows to 0x82, then 0x20AC.
    char32_t letter = length == 1 ? first : first & (0x7Fu >> length);
    for (std::size_t i = 1; i < length; ++i) {
        if ((byte(at + i) & 0xC0) != 0x80) {
            // Stops at the byte that does not continue the letter, so that it is read afresh. As i
            // is at least 1, the caller moves on even at a cut-off end, where byte gives 0.
            at += i;
            return Damaged;
        }
        letter = letter << 6 | (byte(at + i) & 0x3F);
    }
    at += length;
    // Smallest letter for each length; C0 80 would give 0 in two bytes and is refused as overlong.
    constexpr char32_t least[] = {0, 0, 0x80, 0x800, 0x10000};
    const bool sound = letter >= least[length] && letter <= 0x10FFFF &&
                       (letter < 0xD800 || letter > 0xDFFF) && (first < 0x80 || first >= 0xC0);
    return sound ? letter : Damaged;
}

std::optional<Colour> ReadColour(std::string_view text) {
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return std::nullopt;
    const std::string digits(text.substr(1));
    // Checked first because strtoul would also take blanks, signs and a 0x prefix.
    if (digits.find_first_not_of("0123456789abcdefABCDEF") != std::string::npos)
        return std::nullopt;
    auto value = static_cast<std::uint32_t>(std::strtoul(digits.c_str(), nullptr, 16));
    float alpha = 1;
    if (digits.size() == 8) {
        // #ff800080 gives an alpha of 128 / 255, about 0.5, and leaves ff8000 as the colour.
        alpha = static_cast<float>(value & 255) / 255;
        value >>= 8;
    }
    return Colour::Hex(value, alpha);
}

bool TakeEnd(std::string_view& text, std::string_view end) {
    if (!text.ends_with(end)) return false;
    text.remove_suffix(end.size());
    return true;
}
bool TakeStart(std::string_view& text, std::string_view start) {
    if (!text.starts_with(start)) return false;
    text.remove_prefix(start.size());
    return true;
}

std::optional<float> ReadNumber(std::string_view text) {
    const std::string number(text);
    char* end = nullptr;
    const float value = std::strtof(number.c_str(), &end);
    // The number must fill the whole text, so 12px is refused; strtof also reads inf and nan,
    // which isfinite keeps out.
    if (number.empty() || *end != 0 || !std::isfinite(value)) return std::nullopt;
    return value;
}

// The styles that open tags have set, innermost last.
struct Opened {
    std::string_view tag;
    LetterStyle before;
};

class Reader {
public:
    // The plain style goes in first, so that current = 0 is valid before any letter comes.
    explicit Reader(Markup& markup) : markup(markup) { markup.styles.push_back(style); }

    void Add(char32_t code, int sprite = -1) {
        // Compared with the latest style only: a<b>b</b>c stores three, the third equal to the
        // first. A tag pair with nothing inside stores none.
        if (!(markup.styles[current] == style)) {
            current = static_cast<int>(markup.styles.size());
            markup.styles.push_back(style);
        }
        markup.letters.push_back({code, current, sprite});
    }

    // False when the words between the brackets are no tag.
    bool Tag(std::string_view tag) {
        if (tag == "br" || tag == "br/") {
            Add('\n');
            return true;
        }
        if (TakeStart(tag, "/")) return CloseTag(tag);
        if (TakeStart(tag, "sprite")) {
            const bool named = TakeStart(tag, " name=");
            if (!named && !TakeStart(tag, "=") && !TakeStart(tag, " index=")) return false;
            if (TakeStart(tag, "\"")) TakeEnd(tag, "\"");
            markup.sprites.emplace_back(tag);
            // The letter that stands for an object in a text: lines may break beside it.
            Add(0xFFFC, static_cast<int>(markup.sprites.size()) - 1);
            return true;
        }
        const LetterStyle before = style;
        // Taken before TakeStart shortens the tag; CloseTag looks for this name.
        std::string_view name = tag.substr(0, tag.find('='));
        if (tag == "b") {
            style.bold = true;
        } else if (tag.starts_with('#') || TakeStart(tag, "color=")) {
            name = "color";  // <#rrggbb> is short for <color=#rrggbb>
            const auto colour = ReadColour(tag);
            if (!colour) return false;
            style.colour = colour;
        } else if (TakeStart(tag, "size=") && TakeEnd(tag, "%")) {
            const auto percent = ReadNumber(tag);
            // Refused before style changes, so a bad tag leaves no trace and shows as text. 150%
            // becomes 1.5.
            if (!percent || *percent <= 0 || *percent > 1000) return false;
            style.size = *percent / 100;
        } else if (TakeStart(tag, "voffset=") && TakeEnd(tag, "em")) {
            const auto raise = ReadNumber(tag);
            if (!raise) return false;
            style.raise = *raise;
        } else {
            return false;
        }
        open.push_back({name, before});
        return true;
    }

private:
    bool CloseTag(std::string_view name) {
        if (name != "b" && name != "color" && name != "size" && name != "voffset") return false;
        // A closing tag without its opening one does nothing.
        for (std::size_t i = open.size(); i-- > 0;) {
            if (open[i].tag != name) continue;
            // Restores this one property, so tags may cross: after <b><size=50%></b> the letters
            // are no longer bold but still half as large.
            const LetterStyle& before = open[i].before;
            if (name == "b") style.bold = before.bold;
            if (name == "color") style.colour = before.colour;
            if (name == "size") style.size = before.size;
            if (name == "voffset") style.raise = before.raise;
            open.erase(open.begin() + static_cast<std::ptrdiff_t>(i));
            break;
        }
        return true;
    }

    Markup& markup;
    LetterStyle style;
    int current = 0;
    std::vector<Opened> open;
};
}  // namespace

Markup::Markup(std::string_view text) {
    Reader reader(*this);
    for (std::size_t at = 0; at < text.size();) {
        if (text[at] == '<') {
            const std::size_t end = text.find('>', at);
            // A refused bracket costs one letter, not the whole stretch: in "a < b <b>c" the first
            // < is shown, and the later <b> still works.
            if (end != std::string_view::npos && reader.Tag(text.substr(at + 1, end - at - 1))) {
                at = end + 1;
                continue;
            }
        }
        const char32_t letter = NextLetter(text, at);
        // Dropped so that a line ending of \r\n counts as one newline.
        if (letter != '\r') reader.Add(letter);
    }
}
