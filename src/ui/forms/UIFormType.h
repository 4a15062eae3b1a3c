// The layers of the screen. A form group is named like its member.
#pragma once

#include "engine/base/Names.h"

#define UI_FORM_TYPES(X) \
    X(BgUI, 0)           \
    X(TopUI, 1)          \
    X(BottomUI, 2)       \
    X(LeftUI, 3)         \
    X(RightUI, 4)        \
    X(CenterUI, 5)       \
    X(GeneralUI, 6)      \
    X(PopupUI, 7)        \
    X(Area1, 8)          \
    X(None, 9)           \
    X(CenterAboveUI, 10)

NAMED_ENUM(UIFormType, UI_FORM_TYPES)
