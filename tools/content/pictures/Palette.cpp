/*
 * Reads the tones of a palette from text and looks colours up by name. Read turns each recipe line
 * into a Tone and works out the edge and rim that the line leaves out; Colour later takes a name
 * apart into tone, part and alpha. Faults go to the report, and opaque black takes the place of a
 * colour that cannot be had, so callers get a usable Tint either way.
 */
#include "Palette.h"

#include <charconv>
#include <optional>

#include "../Phrase.h"

namespace content {

namespace {

std::optional<Tint> ParseHex(std::string_view text) {
    if (text.size() != 7 || text.front() != '#') return std::nullopt;
    unsigned rgb = 0;
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data() + 1, end, rgb, 16);
    // The number must reach to the end: "#12g456" stops at the g and is refused. "#f3a23c" gives
    // 243, 162 and 60, each divided by 255.
    if (error != std::errc() || stop != end) return std::nullopt;
    return Tint{(rgb >> 16 & 255) / 255.0, (rgb >> 8 & 255) / 255.0, (rgb & 255) / 255.0, 1};
}

}  // namespace

// A part of 0 gives `from` and 1 gives `to`; alpha is mixed as well.
Tint Mix(const Tint& from, const Tint& to, double part) {
    const auto mix = [part](double a, double b) { return a + (b - a) * part; };
    return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
}

Palette Palette::Read(const std::string& name, const std::string& text, Report& report) {
    Palette palette;
    for (const SourceLine& line : ReadRecipeLines(name, text)) {
        Phrase phrase(line.place, line.text, report);
        const std::string toneName = phrase.Word();
        const auto hex = [&](const std::string& value) {
            const auto colour = ParseHex(value);
            if (!colour) phrase.Error("\"" + value + "\" is not a colour such as #f3a23c");
            return colour.value_or(Tint());
        };
        Tone tone;
        tone.fill = hex(phrase.Word());
        tone.rim = tone.fill;
        // Without an edge of its own, a tone gets its fill moved 30 per cent towards a dark brown:
        // white becomes 0.76, 0.73, 0.715.
        tone.edge = Mix(tone.fill, {0.2, 0.1, 0.05, 1}, 0.3);
        for (std::string part = phrase.Word(); !part.empty(); part = phrase.Word()) {
            if (part == "rim") {
                tone.rim = hex(phrase.Word());
            } else if (part == "edge") {
                tone.edge = hex(phrase.Word());
            } else {
                phrase.Error("a tone has a colour, a \"rim\" and an \"edge\", but no \"" + part +
                             "\"");
            }
        }
        phrase.Finish();
        // emplace leaves an existing tone alone, so the first of two stays.
        if (!palette.tones.emplace(toneName, tone).second) {
            phrase.Error("the tone \"" + toneName + "\" is there twice");
        }
    }
    return palette;
}

// Null for an unknown name. The pointer leads into the map and holds as long as the palette does.
const Tone* Palette::Find(std::string_view name) const {
    const auto found = tones.find(name);
    return found == tones.end() ? nullptr : &found->second;
}

Tint Palette::Colour(std::string_view name, const Place& place, Report& report) const {
    std::string_view rest = name;
    double alpha = 1;
    // The alpha is cut off before the part, so it belongs at the end: "do-it.edge@50" is the edge
    // at 0.5. An alpha that is not a number counts as 100.
    if (const auto at = rest.find('@'); at != rest.npos) {
        alpha = ParseNumber(rest.substr(at + 1)).value_or(100) / 100;
        rest = rest.substr(0, at);
    }
    std::string_view part;
    if (const auto dot = rest.find('.'); dot != rest.npos) {
        part = rest.substr(dot + 1);
        rest = rest.substr(0, dot);
    }
    const Tone* tone = Find(rest);
    if (!tone || (!part.empty() && part != "rim" && part != "edge")) {
        report.Error(place, "the palette has no colour \"" + std::string(name) + "\"");
        return {};
    }
    Tint colour = part == "rim" ? tone->rim : part == "edge" ? tone->edge : tone->fill;
    colour.a = alpha;
    return colour;
}

}  // namespace content
