// The player's choice is saved as the member's name.
#pragma once

#include "engine/base/Names.h"

// Each entry pairs a name with its number. As the name is what gets saved, renaming an entry makes
// older saves unreadable: LocalizationComponent::ChooseLanguage takes an unknown name as 0 and
// ends up with English. For that reason 0 has to remain Unspecified. A new entry at the end leaves
// the other numbers alone, but the line before it then needs a backslash.
#define LANGUAGES(X)          \
    X(Unspecified, 0)         \
    X(Afrikaans, 1)           \
    X(Albanian, 2)            \
    X(Arabic, 3)              \
    X(Basque, 4)              \
    X(Belarusian, 5)          \
    X(Bulgarian, 6)           \
    X(Catalan, 7)             \
    X(ChineseSimplified, 8)   \
    X(ChineseTraditional, 9)  \
    X(Croatian, 10)           \
    X(Czech, 11)              \
    X(Danish, 12)             \
    X(Dutch, 13)              \
    X(English, 14)            \
    X(Estonian, 15)           \
    X(Faroese, 16)            \
    X(Finnish, 17)            \
    X(French, 18)             \
    X(Georgian, 19)           \
    X(German, 20)             \
    X(Greek, 21)              \
    X(Hebrew, 22)             \
    X(Hungarian, 23)          \
    X(Icelandic, 24)          \
    X(Indonesian, 25)         \
    X(Italian, 26)            \
    X(Japanese, 27)           \
    X(Korean, 28)             \
    X(Latvian, 29)            \
    X(Lithuanian, 30)         \
    X(Macedonian, 31)         \
    X(Malayalam, 32)          \
    X(Norwegian, 33)          \
    X(Persian, 34)            \
    X(Polish, 35)             \
    X(PortugueseBrazil, 36)   \
    X(PortuguesePortugal, 37) \
    X(Romanian, 38)           \
    X(Russian, 39)            \
    X(SerboCroatian, 40)      \
    X(SerbianCyrillic, 41)    \
    X(SerbianLatin, 42)       \
    X(Slovak, 43)             \
    X(Slovenian, 44)          \
    X(Spanish, 45)            \
    X(Swedish, 46)            \
    X(Thai, 47)               \
    X(Turkish, 48)            \
    X(Ukrainian, 49)          \
    X(Vietnamese, 50)         \
    X(Hindi, 51)

// An entry here does not make a language selectable; that takes a row in the supported table of
// LocalizationComponent.cpp as well.
NAMED_ENUM(Language, LANGUAGES)
