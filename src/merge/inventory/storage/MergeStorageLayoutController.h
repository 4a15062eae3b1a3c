// Fits the storage's screen to the display as the main board is fitted, and puts its lower part
// exactly where that one's is: a finger that opened the storage rests on the way back.
#pragma once

#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class MergeStorageLayoutController : public Component {
public:
    Ref<Transform> layoutTop;     // hangs from the upper edge
    Ref<Transform> layoutMiddle;  // takes the room between the two
    Ref<Transform> layoutBottomContent, layoutBottomInfo;
    Ref<Transform> layoutLeftButton, layoutRightButton;
    HAS_FIELDS

    void RefreshBeforeShow();
    // Each frame; it acts when the display has changed, or the main board was not ready.
    void Refresh();

private:
    bool AlignBottom();
    void FitMiddle();

    Vector2 appliedCanvasSize;
    bool dirty = true;
};
