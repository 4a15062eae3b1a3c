#include "engine/draw/text/LineBreaks.h"

#include <string_view>

namespace {
bool In(char32_t letter, std::u32string_view set) {
    return set.find(letter) != std::u32string_view::npos;
}

// Han, kana and their punctuation: lines break between any two of them, words have no blanks.
bool IsWide(char32_t letter) {
    return (letter >= 0x2E80 && letter <= 0x312F) || (letter >= 0x3190 && letter <= 0x4DBF) ||
           (letter >= 0x4E00 && letter <= 0x9FFF) || (letter >= 0xF900 && letter <= 0xFAFF) ||
           (letter >= 0xFF00 && letter <= 0xFFEF) || (letter >= 0x20000 && letter <= 0x3FFFF);
}

bool IsWordLetter(char32_t letter) {
    return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') || letter >= 0xC0;
}
}  // namespace

bool IsBlank(char32_t letter) {
    return letter == ' ' || letter == '\t' || letter == 0x200B || letter == 0x3000;
}

bool MayBreakBetween(char32_t before, char32_t after) {
    if (IsBlank(after)) return false;
    const bool dash = after == 0x2013 || after == 0x2014;
    if (IsBlank(before)) return !dash;  // a dash ends a line, it does not begin one
    constexpr char32_t sprite = 0xFFFC;
    if (before == sprite || after == sprite) return false;  // a number keeps its coin
    if (before == '-' || before == 0x2013 || before == 0x2014) return IsWordLetter(after);
    if (IsWide(before) || IsWide(after)) {
        const bool mayNotBegin =
            In(after,
               U",.!?:;)]}%\u2019\u201D\u2026\u3001\u3002\u3005\u3009\u300B\u300D"
               U"\u300F\u3011\u3015\u3017\u301C\u3041\u3043\u3045\u3047\u3049\u3063"
               U"\u3083\u3085\u3087\u308E\u30A1\u30A3\u30A5\u30A7\u30A9\u30C3\u30E3"
               U"\u30E5\u30E7\u30EE\u30F5\u30F6\u30FB\u30FC\uFF01\uFF05\uFF09\uFF0C"
               U"\uFF0E\uFF1A\uFF1B\uFF1F\uFF3D\uFF5D\uFF5E");
        const bool mayNotEnd =
            In(before,
               U"([{\u2018\u201C\u3008\u300A\u300C\u300E\u3010\u3014\u3016\uFF04\uFF08"
               U"\uFF3B\uFF5B\uFFE5$");
        return !mayNotBegin && !mayNotEnd;
    }
    // Thai and Lao write no blanks either. A vowel that stands before its consonant always begins a
    // syllable, so a break there is never within one.
    const bool thai = before >= 0x0E00 && before <= 0x0EFF;
    return thai && ((after >= 0x0E40 && after <= 0x0E44) || (after >= 0x0EC0 && after <= 0x0EC4)) &&
           !(before >= 0x0E40 && before <= 0x0E44) && !(before >= 0x0EC0 && before <= 0x0EC4);
}
