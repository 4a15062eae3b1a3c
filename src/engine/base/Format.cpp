/*
 * Fills the placeholders of a pattern. FormatList walks the pattern, copies plain characters and
 * hands each valid "{index:form}" to AppendTo of that argument, which picks the notation from its
 * kind and the letter of the form.
 */
#include "engine/base/Format.h"

#include <charconv>
#include <cstdio>

namespace {
// The shortest text that reads back as the same number.
template <class Real>
std::string Shortest(Real value) {
    char buffer[64];
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value).ptr;
    return {buffer, end};
}

std::string Fixed(double value, int decimals) {
    char buffer[400];
    std::snprintf(buffer, sizeof buffer, "%.*f", decimals, value);
    return buffer;
}
}  // namespace

void FormatArgument::AppendTo(std::string& out, std::string_view form) const {
    int digits = -1;
    // Without a readable number, digits stays -1, which "F" takes as two decimals and "D" as no
    // padding.
    if (form.size() > 1) std::from_chars(form.data() + 1, form.data() + form.size(), digits);
    const char letter = form.empty() ? 0 : form[0];
    if (kind == Kind::Text) {
        out += text;
    } else if (letter == 'F' || letter == 'f') {
        out +=
            Fixed(kind == Kind::Whole ? static_cast<double>(whole) : real, digits < 0 ? 2 : digits);
    } else if (kind == Kind::Whole) {
        std::string number = std::to_string(whole);
        const std::size_t sign = whole < 0;
        // The sign doesn't count as a digit: -7 with "D3" wants 3 + 1 characters, and the zeros go
        // in after the minus, giving "-007".
        const auto wanted = (letter == 'D' || letter == 'd') && digits > 0 ? digits + sign : 0;
        if (number.size() < wanted) number.insert(sign, wanted - number.size(), '0');
        out += number;
    } else {
        // Back to float first, since the shortest text of the widened 0.1f would be
        // 0.10000000149011612.
        out += kind == Kind::Single ? Shortest(static_cast<float>(real)) : Shortest(real);
    }
}

std::string FormatList(std::string_view pattern, std::initializer_list<FormatArgument> arguments) {
    std::string out;
    out.reserve(pattern.size() + 16);
    for (std::size_t at = 0; at < pattern.size();) {
        const char* last = pattern.data() + pattern.size();
        std::size_t index = 0;
        if (pattern[at] == '{') {
            auto [after, error] = std::from_chars(pattern.data() + at + 1, last, index);
            const auto close = pattern.find('}', at);
            const bool plain = after != last && (*after == '}' || *after == ':');
            if (error == std::errc() && plain && close != std::string_view::npos &&
                index < arguments.size()) {
                std::string_view form;
                if (*after == ':') form = {after + 1, pattern.data() + close};
                arguments.begin()[index].AppendTo(out, form);
                at = close + 1;
                continue;
            }
        }
        // Also reached by a brace that opens no valid placeholder: with two arguments, "{5}" is
        // copied character by character.
        out += pattern[at++];
    }
    return out;
}
