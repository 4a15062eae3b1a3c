// How a translation becomes the sentence that the player reads: the plural form that fits a number,
// and the arguments in their places.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "services/language/Language.h"

namespace Phrasing {
void ReplaceAll(std::string& text, std::string_view what, std::string_view with);
// "Zero", "One", "Two", "Few", "Many" or "Plural": what `number` is in that language. Those without
// a rule have "Plural" for all numbers.
const char* PluralForm(Language language, std::int32_t number);
// The section "[i2p_FORM]..." of a text; without one, what stands before the first section.
std::string PluralSection(std::string_view text, std::string_view form);
// Named places "{[NAME]}" become "{0}", "{1}" ... in the order in which they stand.
std::string NumberPlaces(std::string text);
// Puts arguments in the places "{0}"; "{{" and "}}" are braces. None for a text with a place that
// cannot be read or has no argument.
std::optional<std::string> Fill(std::string_view text, const std::vector<std::string>& arguments);
}  // namespace Phrasing
