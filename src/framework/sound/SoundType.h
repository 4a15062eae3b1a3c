// The click sounds of buttons. A member is named like the effect that it plays.
#pragma once

#include "engine/base/Names.h"

// Lists the click sounds once, as pairs of a name and a number, for NAMED_ENUM to turn into
// SoundType. The numbers are written out and skip 6 to 8, so the order of the lines doesn't set
// them, and a new member needs a number that no other has. Each line but the last must end in a
// backslash.
#define SOUND_TYPES(X)                  \
    X(None, 0)                          \
    X(SFX_UI_close, 1)                  \
    X(SFX_UI_open, 2)                   \
    X(SFX_shopBuySuccess, 3)            \
    X(SFX_itemget, 4)                   \
    X(SFX_GetCoin, 5)                   \
    X(SFX_Click, 9)                     \
    X(SFX_ClickTileNew, 10)             \
    X(SFX_ClickTile_new, 11)            \
    X(SFX_DecorationAreaFinished, 12)   \
    X(SFX_DecorationObjectFinished, 13) \
    X(SFX_UseBG, 14)                    \
    X(SFX_ShowBGPanel, 15)              \
    X(SFX_AddCoin, 16)                  \
    X(SFX_SpendCoin, 17)                \
    X(SFX_magic_pop_open_02, 18)        \
    X(SFX_sweeping_broom, 19)           \
    X(SFX_DecorateFinished, 20)         \
    X(SFX_NewChapter4, 21)              \
    X(SFX_Help_Chapter_Unlock, 22)      \
    X(SFX_DressUpStepFinish, 23)        \
    X(SFX_DressUpAreaFinish, 24)

NAMED_ENUM(SoundType, SOUND_TYPES)
