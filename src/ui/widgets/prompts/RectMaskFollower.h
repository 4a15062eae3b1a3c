// Stretches a mask between two markers that something else moves.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class RectMaskFollower : public Component {
public:
    Ref<Transform> rectMask2DRectTrans;
    Ref<Transform> rectMaskLeftPointRef, rectMaskRightPointRef;
    int widthOffset = 0, height = 0;
    HAS_FIELDS

    void LateInFrame() override;
};
