// The player's level from which a part of the main board is open.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Text;

class LevelLockMark : public Component {
public:
    Ref<Text> levelText;
    HAS_FIELDS
    void InitLevel(int inputLevel);
};
