/*
 * Turns three bytes into four signs and back, by way of a 24-bit group held in one integer. Signs
 * and its inverse Worth, worked out at compile time, serve the two directions. Read returns none
 * at the first damage, so the caller gets no half-decoded bytes.
 */
#include "engine/data/Base64.h"

namespace {
constexpr std::string_view Signs =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

constexpr auto Worth = [] {
    std::array<std::int8_t, 256> worth{};
    // -1 marks a character outside the alphabet.
    worth.fill(-1);
    for (std::size_t i = 0; i < Signs.size(); ++i)
        worth[static_cast<unsigned char>(Signs[i])] = static_cast<std::int8_t>(i);
    return worth;
}();
}  // namespace

std::string Base64::Write(std::string_view bytes) {
    std::string text;
    // Rounds up to whole groups: 4 bytes take 8 signs.
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (std::size_t at = 0; at < bytes.size(); at += 3) {
        std::uint32_t group = 0;
        for (std::size_t i = 0; i < 3; ++i)
            group = group << 8 |
                    (at + i < bytes.size() ? static_cast<unsigned char>(bytes[at + i]) : 0);
        // n remaining bytes fill n + 1 signs. The single byte "A" gives "QQ==".
        for (std::size_t i = 0; i < 4; ++i)
            text += at + i <= bytes.size() ? Signs[group >> (18 - 6 * i) & 63] : '=';
    }
    return text;
}

std::optional<std::string> Base64::Read(std::string_view text) {
    std::string bytes;
    bytes.reserve(text.size() / 4 * 3);
    std::uint32_t group = 0;
    int signs = 0, padding = 0;
    for (const char sign : text) {
        if (sign == ' ' || sign == '\n' || sign == '\r' || sign == '\t') continue;
        const int worth = Worth[static_cast<unsigned char>(sign)];
        if (sign == '=') {
            ++padding;
        } else if (worth < 0 || padding > 0) {
            // Nothing but more padding or white space may follow a "=".
            return std::nullopt;
        }
        // Padding adds six zero bits, which keeps the real bytes at the top of the group.
        group = group << 6 | static_cast<std::uint32_t>(std::max(worth, 0));
        if (++signs % 4 != 0) continue;
        if (padding > 2) return std::nullopt;
        for (int i = 0; i < 3 - padding; ++i)
            bytes += static_cast<char>(group >> (16 - 8 * i) & 255);
        group = 0;
    }
    // A last group of fewer than four signs means the text was cut off.
    if (signs % 4 != 0) return std::nullopt;
    return bytes;
}
