// The looks of title, button and body text. Each language's font has a material for each of them.
#pragma once

#include "engine/base/Names.h"

// An entry pairs a name with its number. LocalizedText::SetMaterialPreset hands the name as a
// string to Layout::Dress, so renaming an entry also changes which look is asked for. None is
// skipped there and leaves the present look as it is.
#define MATERIAL_PRESET_NAMES(X) \
    X(None, 0)                   \
    X(Title_Blue, 1)             \
    X(Title_Red, 2)              \
    X(Title_Purple, 3)           \
    X(Btn_Yellow, 4)             \
    X(Btn_Green, 5)              \
    X(Btn_Red, 6)                \
    X(Btn_Blue, 7)               \
    X(Top_Caption, 8)            \
    X(Btn_Grey, 9)               \
    X(Text_Blue, 10)             \
    X(Text_Orange, 11)           \
    X(Text_Orange2, 12)          \
    X(Text_Orange3, 13)          \
    X(Text_Orange4, 14)          \
    X(Text_Black, 15)            \
    X(Text_Black2, 16)           \
    X(Text_White, 17)            \
    X(Text_White2, 18)           \
    X(Text_White3, 19)           \
    X(Text_Red, 20)              \
    X(Text_Blue2, 21)            \
    X(Btn_Purple, 22)

NAMED_ENUM(MaterialPresetName, MATERIAL_PRESET_NAMES)
