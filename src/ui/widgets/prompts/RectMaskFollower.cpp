/*
 * Late in each frame, sets a mask's width to the distance between two markers plus an offset, and
 * its height to a fixed value.
 */
#include "ui/widgets/prompts/RectMaskFollower.h"

#include "engine/scene/Transform.h"

FIELDS_OF(RectMaskFollower, rectMask2DRectTrans, rectMaskLeftPointRef, rectMaskRightPointRef,
          widthOffset, height)

void RectMaskFollower::LateInFrame() {
    // Local positions, so the markers must share a parent for this to be a distance.
    const float width =
        rectMaskRightPointRef->GetLocalPosition().x - rectMaskLeftPointRef->GetLocalPosition().x;
    rectMask2DRectTrans->SetSize(
        {width + static_cast<float>(widthOffset), static_cast<float>(height)});
}
