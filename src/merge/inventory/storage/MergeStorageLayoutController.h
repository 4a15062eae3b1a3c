// Fits the storage's screen to the display as the main board is fitted, and puts its lower part
// exactly where that one's is: a finger that opened the storage rests on the way back.
#pragma once

#include <array>

#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class MergeStorageLayoutController : public Component {
public:
    Ref<Transform> layoutTop;     // hangs from the upper edge
    Ref<Transform> layoutMiddle;  // takes the room between the two
    Ref<Transform> layoutBottomContent, layoutBottomInfo;
    Ref<Transform> layoutLeftButton, layoutRightButton;
    bool adaptBottomLayout = true;
    HAS_FIELDS

    void WhenCreated() override;
    // Off: the lower part stays at its own places and size, whatever the main board does.
    void SetBottomAlignment(bool on);
    void RefreshBeforeShow();
    // Each frame; it acts when the display has changed, or the main board was not ready.
    void Refresh();

private:
    std::array<Transform*, 3> BottomParts() const;
    bool AlignBottom();
    void FitMiddle();

    std::array<Vector2, 3> bottomHomes;
    Vector2 appliedCanvasSize;
    bool dirty = true;
};
