/*
 * Stretches one shared band between a pair of marks, so that a tutorial step can light up the area
 * between them; a later call moves the same band, so only one span holds at a time.
 */
#include "offers/passes/task/screens/TaskPassGuideReference.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "framework/core/Log.h"

FIELDS_OF(TaskPassGuideReference, topTransFollowTrans_33_2, bottomTransFollowTrans_33_2,
          topTransFollowTrans_33_4, bottomTransFollowTrans_33_4, band)

Transform* TaskPassGuideReference::TryGetGuideReference_33_2() {
    return Span(topTransFollowTrans_33_2, bottomTransFollowTrans_33_2, "MergeGuide_33_2");
}

Transform* TaskPassGuideReference::TryGetGuideReference_33_4() {
    return Span(topTransFollowTrans_33_4, bottomTransFollowTrans_33_4, "MergeGuide_33_4");
}

Transform* TaskPassGuideReference::Span(const Ref<Transform>& top, const Ref<Transform>& bottom,
                                        const char* step) {
    constexpr float BandWidth = 1080;
    if (!top || !bottom || !band) {
        Log::Error("TaskPassGuideReference ({0}): missing refs for {1}.", GetObject().GetName(),
                   step);
        return nullptr;
    }
    // Both marks are brought into this object's space before they are compared. Marks at y = 500
    // and y = -100 give a height of 600 and a centre at y = 200. The top mark must lie above the
    // bottom one, or the height turns negative.
    const Vector2 upper = top->ToSpaceOf(GetTransform(), {});
    const Vector2 lower = bottom->ToSpaceOf(GetTransform(), {});
    band->SetSize({BandWidth, upper.y - lower.y});
    band->SetLocalPosition((upper + lower) * 0.5f);
    return band.Get();
}
