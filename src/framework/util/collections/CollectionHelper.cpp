#include "framework/util/collections/CollectionHelper.h"

#include <charconv>
#include <string>

#include "engine/base/Numbers.h"
#include "framework/util/WholeNumber.h"

namespace {
double ReadReal(const std::string& text) {
    double number = 0;
    const char* end = text.data() + text.size();
    const auto [after, error] = std::from_chars(text.data(), end, number);
    // Blanks and a leading plus fail here, though ReadWholeNumber allows them.
    if (error != std::errc() || after != end) throw std::invalid_argument("no number: " + text);
    return number;
}
}  // namespace

double CollectionHelper::ToDouble(const Value& value) {
    if (value.Empty()) return 0;
    if (const auto* whole = value.As<int>()) return *whole;
    if (const auto* whole = value.As<std::int64_t>()) return static_cast<double>(*whole);
    if (const auto* real = value.As<float>()) return *real;
    if (const auto* real = value.As<double>()) return *real;
    if (const auto* flag = value.As<bool>()) return *flag;
    if (const auto* text = value.As<std::string>()) return ReadReal(*text);
    throw std::invalid_argument("a value of this type is no number");
}

int CollectionHelper::ToInt(const Value& value) {
    if (const auto* text = value.As<std::string>()) return ReadWholeNumber(*text);
    // Halves go to the even neighbour, so 2.5 gives 2 and 3.5 gives 4; the text "2.5" fails above
    // instead.
    const double number = RoundHalfEven(ToDouble(value));
    if (number != ::ToInt(number)) throw std::out_of_range("a number beyond those of an int");
    return ::ToInt(number);
}

bool CollectionHelper::ToBool(const Value& value) {
    const auto* text = value.As<std::string>();
    if (!text) return ToDouble(value) != 0;
    // Only these two spellings count: the text "1" fails, while the number 1 is true.
    if (*text != "True" && *text != "False") throw std::invalid_argument("no flag: " + *text);
    return *text == "True";
}
