// Holds the widgets below a board, between the board's lower edge and the screen's. Its parent
// stands at the screen's lower edge. It moves only when it is asked to.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Transform.h"

class MergeMainBoardBottomPartAnchor : public Component {
public:
    Ref<Transform> boardBottomInMiddleTransRef;  // a mark on the board; its screen sets it
    float lerpValue = 0.5f;                      // 0: close to the screen's edge, 1: to the board's
    HAS_FIELDS

    // Stands where that stands instead; none ends it.
    void SetLayoutSource(Ref<Transform> source) { layoutSource = source; }
    void RefreshPosition();
    void WhenStarted() override { RefreshPosition(); }

private:
    Ref<Transform> layoutSource;
};
