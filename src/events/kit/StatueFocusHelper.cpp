/*
 * Tweens a statue to the place of its stage and back to rest. OnInit and OnRelease put it at rest
 * without a tween, so that a reused layout starts from a known pose.
 */
#include "events/kit/StatueFocusHelper.h"

#include "engine/motion/Tween.h"
#include "engine/scene/Transform.h"

FIELDS_OF(StatueFocusHelper, statueTrans, statuetransRefs)

namespace {
constexpr float Seconds = 0.2f;
}

void StatueFocusHelper::OnStatueAnim(int stage) {
    if (stage < 0 || stage >= static_cast<int>(statuetransRefs.size())) return;
    const Transform& place = *statuetransRefs[stage];
    // Ends the running tweens first, or an earlier move would pull against the new one.
    Motion::Kill(*statueTrans);
    Motion::Move(*statueTrans, place.GetPosition(), Seconds);
    Motion::Scale(*statueTrans, place.GetScale(), Seconds);
}

void StatueFocusHelper::OnStatueAnimBack() {
    Motion::Kill(*statueTrans);
    Motion::MoveLocal(*statueTrans, {0, 0}, Seconds);
    Motion::Scale(*statueTrans, 1, Seconds);
}

void StatueFocusHelper::Rest() {
    Motion::Kill(*statueTrans);
    statueTrans->SetLocalPosition({0, 0});
    statueTrans->SetScale(1);
}
