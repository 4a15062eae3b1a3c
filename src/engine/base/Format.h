// Formats strings: "{0}" inserts an argument, "{0:D3}" pads it with zeros, "{0:F2}" prints two
// decimals. A placeholder without an argument is left as it is.
#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

// One argument of any supported type, reduced to text, a whole number or a real, so that
// FormatList needs no template. The constructors are implicit.
class FormatArgument {
public:
    template <class T>
    requires std::is_integral_v<T> FormatArgument(T number)
        : kind(Kind::Whole), whole(static_cast<std::int64_t>(number)) {}
    template <class T>
    requires std::is_enum_v<T> FormatArgument(T number)
        : kind(Kind::Whole), whole(static_cast<std::int64_t>(number)) {}
    // A bool is integral too, but a non-template constructor wins over an equally good template,
    // so flags print as words and not as 1 or 0.
    FormatArgument(bool flag) : kind(Kind::Text), text(flag ? "True" : "False") {}
    FormatArgument(float number) : kind(Kind::Single), real(number) {}
    FormatArgument(double number) : kind(Kind::Double), real(number) {}
    FormatArgument(const char* words) : text(words ? words : "") {}
    FormatArgument(std::string_view words) : text(words) {}
    FormatArgument(const std::string& words) : text(words) {}

    void AppendTo(std::string& out, std::string_view form) const;

private:
    enum class Kind { Text, Whole, Single, Double };
    Kind kind = Kind::Text;
    std::int64_t whole = 0;
    double real = 0;
    // Only a view: the characters must outlive this object. Within Format they do, as its
    // arguments last until FormatList returns.
    std::string_view text;
};

std::string FormatList(std::string_view pattern, std::initializer_list<FormatArgument> arguments);

template <class... Args>
std::string Format(std::string_view pattern, const Args&... arguments) {
    return FormatList(pattern, {FormatArgument(arguments)...});
}
