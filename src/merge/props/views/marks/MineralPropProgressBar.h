// The steps of a mineral on the excavation board, and how many of them are dug.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"

class Square;

class MineralPropProgressBar : public Component {
public:
    // For routes of three, two and one steps; a bar's children are its marks.
    Ref<SceneObject> lv3ProgressBar, lv2ProgressBar, lv1ProgressBar;
    HAS_FIELDS

    void Init(int curr, int max);
};

// A tap has broken the mineral on this square.
struct MineralPropBreakEventArgs {
    Ref<Square> TargetSquare;
};
