// The small language of recipes (.art, .sound): plain words and options on one line, such as
//   icon tulip size=80% turn=12 mirror
// A phrase notices which of them were read, so that a misspelt option is reported, not ignored.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Report.h"

namespace content {

struct SourceLine {
    Place place;
    std::string text;
};

// The lines that say something: comments ("# ...") and blank lines are left out, and a line that
// begins with "+" continues the one before it.
std::vector<SourceLine> ReadRecipeLines(const std::string& path, const std::string& text);

std::string_view Trim(std::string_view text);
std::vector<std::string_view> Split(std::string_view text, char separator);
std::optional<double> ParseNumber(std::string_view text);

// Whether an asset may be called so: letters, digits, "-" and "_".
bool IsAssetName(std::string_view name);

struct Pair {
    double x = 0, y = 0;
};

class Phrase {
public:
    Phrase(const Place& place, std::string_view text, Report& report);

    // The next plain word; empty when none is left.
    std::string Word();
    // Whether this plain word stands somewhere in the phrase: a switch such as "mirror".
    bool Switch(std::string_view word);

    bool Has(std::string_view option) const;
    std::string Text(std::string_view option, std::string_view otherwise = "");
    double Number(std::string_view option, double otherwise);
    // "80%" gives that part of `whole`.
    double Length(std::string_view option, double otherwise, double whole);
    // "120x96", "12,-4", or one number for both.
    Pair Two(std::string_view option, Pair otherwise, Pair whole = {});
    std::vector<double> Numbers(std::string_view option);

    void Error(const std::string& text) const { report.Error(place, text); }
    const Place& Where() const { return place; }
    // Reports whatever nobody read.
    void Finish();

private:
    struct Part {
        std::string name, value;
        bool isOption = false;
        bool read = false;
    };
    Part* Find(std::string_view option);
    double ToNumber(const Part& part, std::string_view text, double whole) const;

    Place place;
    Report& report;
    std::vector<Part> parts;
};

}  // namespace content
