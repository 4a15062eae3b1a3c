// Bytes as text: the standard alphabet, "=" padding, no line breaks.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Base64 {
std::string Write(std::string_view bytes);
// None when the text is damaged. White space between the signs is allowed.
std::optional<std::string> Read(std::string_view text);
}  // namespace Base64
