#include "offers/passes/task/screens/TaskPassGuideReference.h"

#include "engine/scene/Transform.h"

FIELDS_OF(TaskPassGuideReference, topTransFollowTrans_33_4, bottomTransFollowTrans_33_4, band)

Transform* TaskPassGuideReference::TryGetGuideReference_33_4() {
    constexpr float BandWidth = 1080;
    const Vector2 upper = topTransFollowTrans_33_4->ToSpaceOf(GetTransform(), {});
    const Vector2 lower = bottomTransFollowTrans_33_4->ToSpaceOf(GetTransform(), {});
    band->SetSize({BandWidth, upper.y - lower.y});
    band->SetLocalPosition((upper + lower) * 0.5f);
    return band.Get();
}
