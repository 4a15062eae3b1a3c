// The hand that shows how a piece is dragged: vaguely when the player hesitates, exactly after
// several misses.
#pragma once

#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Skeleton;

class JigsawActivityGuidingHand : public Component {
public:
    enum class Status { Idle, ShowsTheMove, Nudges };

    Ref<Skeleton> hand;
    HAS_FIELDS

    Status GetStatus() const { return status; }
    // Again and again until it is stopped. A nudge fades out on the way.
    void PlayDragAnim(Vector2 from, Vector2 to, Status as);
    void StopAnim();

private:
    Status status = Status::Idle;
};
