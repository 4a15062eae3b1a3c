// Marks that are one picture.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Image;

class LockMark : public Component {};           // it must be unlocked first
class MergeMaxLevelMark : public Component {};  // the last one of its chain

// An order asks for it.
class MergeTaskMark : public Component {
public:
    Ref<Image> checkMark;
    HAS_FIELDS

    void PlayCheckMarkAnim();
};
