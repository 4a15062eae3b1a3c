/*
 * Works on translated strings without any state of its own. PluralForm names the form for a
 * number, and PluralSection cuts the section of that name out of a text. NumberPlaces has to run
 * before Fill, because Fill reads numbers in its places and gives nothing for a text that still
 * has "{[NAME]}".
 */
#include "services/language/Phrasing.h"

#include <charconv>

namespace {
// Changes ASCII letters only, so the bytes of other UTF-8 characters stay as they are.
char Lower(char letter) {
    return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
}

std::size_t FindIgnoringCase(std::string_view text, std::string_view part, std::size_t from = 0) {
    const auto same = [](char a, char b) { return Lower(a) == Lower(b); };
    const auto found = std::search(text.begin() + static_cast<std::ptrdiff_t>(from), text.end(),
                                   part.begin(), part.end(), same);
    return found == text.end() ? std::string_view::npos
                               : static_cast<std::size_t>(found - text.begin());
}

const char* RussianForm(std::int32_t number) {
    const int ten = number % 10, hundred = number % 100;
    if (number == 0) return "Zero";
    // The last digit decides, except for 11 to 14: 21 is "One" and 22 is "Few", but 11, 12 and 5
    // are "Plural".
    if (ten == 1 && hundred != 11) return "One";
    if (ten >= 2 && ten <= 4 && (hundred < 12 || hundred > 14)) return "Few";
    return "Plural";
}

const char* ArabicForm(std::int32_t number) {
    // Sorting out negative numbers first keeps the index into `small` valid. 3 to 10 are "Few", 11
    // to 100 "Many" and 101 is "Plural".
    if (number < 0 || number > 100) return "Plural";
    if (number > 10) return "Many";
    constexpr const char* small[] = {"Zero", "One", "Two"};
    return number > 2 ? "Few" : small[number];
}
}  // namespace

// The search goes on behind the inserted text, so `with` may contain `what`, as when a comma
// becomes a comma and a break. `what` must not be empty, or the loop would not end, and must not
// point into `text`, which changes meanwhile.
void Phrasing::ReplaceAll(std::string& text, std::string_view what, std::string_view with) {
    for (auto at = text.find(what); at != std::string::npos; at = text.find(what, at + with.size()))
        text.replace(at, what.size(), with);
}

const char* Phrasing::PluralForm(Language language, std::int32_t number) {
    switch (language) {
        case Language::Arabic:
            return ArabicForm(number);
        case Language::Russian:
            return RussianForm(number);
        case Language::ChineseSimplified:
        case Language::ChineseTraditional:
        case Language::English:
        case Language::French:
        case Language::German:
        case Language::Italian:
        case Language::Japanese:
        case Language::Korean:
        case Language::Polish:
        case Language::PortuguesePortugal:
        case Language::Spanish:
        case Language::Thai:
        case Language::Turkish:
        case Language::Vietnamese:
            return number == 0 ? "Zero" : number == 1 ? "One" : "Plural";
        default:
            return "Plural";
    }
}

std::string Phrasing::PluralSection(std::string_view text, std::string_view form) {
    const std::string tag = "[i2p_" + std::string(form) + "]";
    const auto found = FindIgnoringCase(text, tag);
    const auto from = found == std::string_view::npos ? 0 : found + tag.size();
    // For "One", "[i2p_One]{0} day[i2p_Plural]{0} days" gives "{0} day". When no further tag
    // follows, `end` is npos and substr takes the rest of the text.
    const auto end = FindIgnoringCase(text, "[i2p_", from);
    return std::string(text.substr(from, end - from));
}

std::string Phrasing::NumberPlaces(std::string text) {
    for (int number = 0;; ++number) {
        const auto begin = text.find("{[");
        const auto end = begin == std::string::npos ? begin : text.find("]}", begin);
        if (end == std::string::npos) return text;
        // All places of the same name get the same number: "{[A]} {[B]} {[A]}" becomes "{0} {1}
        // {0}". A place without its "]}" ends the loop and stays in the text.
        ReplaceAll(text, text.substr(begin, end + 2 - begin), "{" + std::to_string(number) + "}");
    }
}

// Reads the text once from left to right and appends the arguments unread, so braces inside an
// argument do no harm to the result.
std::optional<std::string> Phrasing::Fill(std::string_view text,
                                          const std::vector<std::string>& arguments) {
    std::string filled;
    for (std::size_t at = 0; at < text.size(); ++at) {
        const char letter = text[at];
        if (letter != '{' && letter != '}') {
            filled += letter;
            continue;
        }
        // A doubled brace is tested before a place, so "{{0}}" comes out as "{0}" and takes no
        // argument.
        if (at + 1 < text.size() && text[at + 1] == letter) {
            filled += letter;
            ++at;
            continue;
        }
        std::size_t argument = 0;
        const char* const last = text.data() + text.size();
        const auto read = std::from_chars(text.data() + at + 1, last, argument);
        // Nothing but digits may stand between the braces: "{0:F2}", "{}", a single "}" and a
        // number too large to read all fail.
        const bool isPlace = letter == '{' && read.ec == std::errc() && read.ptr != last &&
                             *read.ptr == '}' && argument < arguments.size();
        if (!isPlace) return std::nullopt;
        filled += arguments[argument];
        // Stops on the closing brace; the loop's own step then moves past it.
        at = static_cast<std::size_t>(read.ptr - text.data());
    }
    return filled;
}
