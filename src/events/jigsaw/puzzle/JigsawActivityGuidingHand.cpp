/*
 * Loops one motion sequence on a skeleton hand until StopAnim kills it through its owner, this
 * component. The status tells JigsawBoard which hint is running.
 */
#include "events/jigsaw/puzzle/JigsawActivityGuidingHand.h"

#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

FIELDS_OF(JigsawActivityGuidingHand, hand)

void JigsawActivityGuidingHand::PlayDragAnim(Vector2 from, Vector2 to, Status as) {
    StopAnim();
    status = as;
    hand->GetTransform().SetPosition(from);
    // Each round begins with this, because the last one left the hand hidden, at `to` and perhaps
    // faded.
    const auto press = [this, from] {
        hand->GetObject().SetActive(true);
        hand->GetTransform().SetPosition(from);
        hand->SetAlpha(1);
        hand->PlayClip("active1");
    };
    Sequence drag(*this);
    drag.Call(On(this, press))
        .Wait(0.6f)
        .Append(Motion::Move(*hand, to, 1))
        .Call(On(this, [this] { hand->PlayClip("active2"); }))
        .Wait(as == Status::Nudges ? 0 : 0.33f)
        .Call(On(this, [this] { hand->GetObject().SetActive(false); }));
    // The move runs from 0.6 s to 1.6 s, so a fade from 1 s to 1.2 s hides the hand before it
    // arrives.
    if (as == Status::Nudges) drag.Insert(1, Motion::Fade(*hand, 0, 0.2f));
    drag.Loops(-1);
}

void JigsawActivityGuidingHand::StopAnim() {
    status = Status::Idle;
    Motion::Kill(*this);
    hand->GetObject().SetActive(false);
}
