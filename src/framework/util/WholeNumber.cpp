/*
 * Strips blanks and a plus sign, then demands that the whole rest be one decimal int, so " +12 "
 * gives 12 while "12a" and "" fail.
 */
#include "framework/util/WholeNumber.h"

#include <charconv>

int ReadWholeNumber(std::string_view text) {
    const auto isBlank = [](char sign) {
        return std::string_view(" \t\r\n\v\f").find(sign) != std::string_view::npos;
    };
    std::string_view digits = text;
    while (!digits.empty() && isBlank(digits.front())) digits.remove_prefix(1);
    while (!digits.empty() && isBlank(digits.back())) digits.remove_suffix(1);
    // std::from_chars accepts a minus but no plus. The plus of "+-5" is left in place so that the
    // text fails instead of reading as -5.
    if (digits.size() > 1 && digits[0] == '+' && digits[1] != '-') digits.remove_prefix(1);
    int number = 0;
    const auto read = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if (read.ec == std::errc::result_out_of_range) throw std::invalid_argument("number too large");
    if (read.ec != std::errc() || read.ptr != digits.data() + digits.size())
        throw std::invalid_argument("no whole number: \"" + std::string(text) + "\"");
    return number;
}

int ReadWholeNumberOr(std::string_view text, int otherwise) {
    try {
        return ReadWholeNumber(text);
    } catch (const std::invalid_argument&) {
        // Numbers too large for an int end here too, not only text without a number.
        return otherwise;
    }
}
