/*
 * Turns recipe text into lines with their places, and each line into parts that callers ask for by
 * position or by name. The Phrase constructor cuts a line at blanks outside quotes and sorts the
 * pieces into plain words and options. Word, Switch and Find mark what they hand out as read, and
 * Finish reports the rest, so it belongs after the last question. Wrong values are reported and
 * replaced by 0, which lets a caller go on and find further errors.
 */
#include "Phrase.h"

#include <algorithm>
#include <charconv>

namespace content {

// The result is a view into the caller's text and must not outlive it; the same holds for the
// pieces from Split.
std::string_view Trim(std::string_view text) {
    const auto first = text.find_first_not_of(" \t\r\n");
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

// There is one piece more than there are separators: "a,,b" gives "a", "" and "b", and an empty
// text gives one empty piece.
std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    while (true) {
        const auto end = text.find(separator);
        pieces.push_back(text.substr(0, end));
        if (end == std::string_view::npos) return pieces;
        text.remove_prefix(end + 1);
    }
}

std::optional<double> ParseNumber(std::string_view text) {
    double number = 0;
    // from_chars takes a minus sign but no plus.
    if (!text.empty() && text.front() == '+') text.remove_prefix(1);
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The number must use up the whole text, so "12px" is refused and not read as 12.
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    // from_chars also accepts "nan" and "inf"; the first is the one value unequal to itself, the
    // second fails the range.
    if (number != number || number > 1e9 || number < -1e9) return std::nullopt;
    return number;
}

bool IsAssetName(std::string_view name) {
    return !name.empty() && std::ranges::all_of(name, [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
               c == '-' || c == '_';
    });
}

std::vector<SourceLine> ReadRecipeLines(const std::string& path, const std::string& text) {
    std::vector<SourceLine> lines;
    int number = 0;
    for (std::string_view raw : Split(text, '\n')) {
        // Counted before blank lines are skipped, so that messages give the line as an editor
        // shows it.
        ++number;
        // "#" opens a comment only before a space, so that colours may be written as #5b3a29.
        for (auto mark = raw.find('#'); mark != raw.npos; mark = raw.find('#', mark + 1)) {
            const bool begins = mark == 0 || raw[mark - 1] == ' ' || raw[mark - 1] == '\t';
            // In "fill #5b3a29 # warm" the first mark has a digit after it and stays; the second
            // has blanks around it and ends the line.
            if (begins && (mark + 1 >= raw.size() || raw[mark + 1] == ' ')) {
                raw = raw.substr(0, mark);
                break;
            }
        }
        const std::string_view said = Trim(raw);
        if (said.empty()) continue;
        if (said.front() == '+' && !lines.empty()) {
            lines.back().text.append(" ").append(said);
        } else {
            lines.push_back({{path, number, {}}, std::string(said)});
        }
    }
    return lines;
}

Phrase::Phrase(const Place& place, std::string_view text, Report& report)
    : place(place), report(report) {
    text = Trim(text);
    while (!text.empty()) {
        // A value in double quotes may hold spaces: text="Welcome home".
        bool quoted = false;
        std::size_t end = 0;
        // The text is trimmed and does not start with a blank, so each round takes off at least
        // one character and the outer loop ends.
        for (; end < text.size(); ++end) {
            if (text[end] == '"') quoted = !quoted;
            if (!quoted && (text[end] == ' ' || text[end] == '\t')) break;
        }
        if (quoted) Error("a quotation mark is not closed");
        const std::string_view piece = text.substr(0, end);
        Part part;
        // The first "=" divides name from value, so a value may hold more of them.
        const auto equals = piece.find('=');
        part.isOption = equals != piece.npos;
        part.name = piece.substr(0, equals);
        if (part.isOption) part.value = piece.substr(equals + 1);
        std::erase(part.value, '"');
        // Asked before the part is added, or it would find itself. Find returns the first of the
        // two.
        if (part.isOption && Has(part.name)) Error("\"" + part.name + "\" is given twice");
        parts.push_back(std::move(part));
        text = Trim(text.substr(end));
    }
}

// Options in between are passed over: "icon size=80% tulip" gives "icon", then "tulip".
std::string Phrase::Word() {
    for (Part& part : parts) {
        if (part.isOption || part.read) continue;
        part.read = true;
        return part.name;
    }
    return {};
}

// A word that is already read does not count, so ask for switches before an optional Word(), which
// would otherwise take "mirror" as its own.
bool Phrase::Switch(std::string_view word) {
    for (Part& part : parts) {
        if (part.isOption || part.read || part.name != word) continue;
        return part.read = true;
    }
    return false;
}

// Does not mark the option as read: one that is asked about here but never fetched is still
// reported by Finish.
bool Phrase::Has(std::string_view option) const {
    return std::ranges::any_of(
        parts, [&](const Part& part) { return part.isOption && part.name == option; });
}

// The pointer stays valid because `parts` grows only in the constructor.
Phrase::Part* Phrase::Find(std::string_view option) {
    for (Part& part : parts) {
        if (!part.isOption || part.name != option) continue;
        part.read = true;
        return &part;
    }
    return nullptr;
}

double Phrase::ToNumber(const Part& part, std::string_view text, double whole) const {
    double factor = 1;
    if (!text.empty() && text.back() == '%') {
        text.remove_suffix(1);
        // "80%" of a whole of 50 is 80 * 50 / 100 = 40.
        factor = whole / 100;
    }
    const auto number = ParseNumber(text);
    if (!number) {
        Error("\"" + part.name + "=" + part.value + "\" is not a number");
        return 0;
    }
    return *number * factor;
}

std::string Phrase::Text(std::string_view option, std::string_view otherwise) {
    const Part* part = Find(option);
    return part ? part->value : std::string(otherwise);
}

double Phrase::Number(std::string_view option, double otherwise) {
    // With a whole of 1, "80%" gives 0.8.
    return Length(option, otherwise, 1);
}

double Phrase::Length(std::string_view option, double otherwise, double whole) {
    const Part* part = Find(option);
    return part ? ToNumber(*part, part->value, whole) : otherwise;
}

Pair Phrase::Two(std::string_view option, Pair otherwise, Pair whole) {
    const Part* part = Find(option);
    if (!part) return otherwise;
    auto separator = part->value.find_first_of("x,");
    const std::string_view value = part->value;
    if (separator == std::string::npos) {
        // One value serves both sides, each measured by its own whole: "50%" of 200 by 100 gives
        // 100 and 50.
        return {ToNumber(*part, value, whole.x), ToNumber(*part, value, whole.y)};
    }
    return {ToNumber(*part, value.substr(0, separator), whole.x),
            ToNumber(*part, value.substr(separator + 1), whole.y)};
}

std::vector<double> Phrase::Numbers(std::string_view option) {
    std::vector<double> numbers;
    if (const Part* part = Find(option)) {
        for (std::string_view piece : Split(part->value, ',')) {
            // A bad piece still takes its place as 0, so the numbers after it do not shift:
            // "1,b,3" gives 1, 0, 3 and an error.
            numbers.push_back(ToNumber(*part, piece, 1));
        }
    }
    return numbers;
}

void Phrase::Finish() {
    for (const Part& part : parts) {
        if (!part.read) Error("\"" + part.name + "\" means nothing here");
    }
}

}  // namespace content
