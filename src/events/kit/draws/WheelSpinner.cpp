/*
 * Builds a spin from layers that move on one timeline: turnRoot turns and slows down, the blur
 * rotates and fades by itself, and rotateRoot jumps to the prize in between.
 */
#include "events/kit/draws/WheelSpinner.h"

#include "engine/draw/Image.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Transform.h"
#include "ui/effects/skeletons/PlayThenLoop.h"

FIELDS_OF(WheelSpinner, turnRoot, rotateRoot, spinningEffect, wheelPointer, spinningSpeed)

namespace {
// The blur is full at 0.567 + 0.167 = 0.734 seconds and starts to fade at 1.9. PlaceTime has to
// lie between them, or the jump is seen.
constexpr float BlurInTime = 0.567f, BlurInSeconds = 0.167f;
constexpr float PlaceTime = 1;
constexpr float BlurOutTime = 1.9f, BlurOutSeconds = 0.367f;
// Must be whole, so that turnRoot ends upright and rotateRoot's angle alone decides the slot on
// top.
constexpr float WholeTurns = 6;
}  // namespace

// Leaves rotateRoot as it is, so the last prize stays in place.
void WheelSpinner::Reset() {
    spinningEffect->SetColour({1, 1, 1, 0});
    spinningEffect->GetTransform().SetRotation(0);
    turnRoot->SetRotation(0);
    wheelPointer->PlayClip("idle", true);
}

Sequence WheelSpinner::Spin(float slotAngle) {
    Reset();
    PlayThenLoop(*wheelPointer, "active", "idle");
    Sequence spin(*this);
    spin.Insert(0, Motion::Rotate(*turnRoot, -360 * WholeTurns, StopTime, Turn::Full)
                       .Ease(EaseCurve::Bezier({0.3f, 0}, {0.25f, 1})))
        .Insert(0, Motion::Rotate(*spinningEffect, -spinningSpeed * StopTime, StopTime, Turn::Full)
                       .Ease(Ease::Linear))
        .Insert(BlurInTime, Motion::Fade(*spinningEffect, 1, BlurInSeconds))
        .InsertCall(PlaceTime, On(this, [=, this] { rotateRoot->SetRotation(-slotAngle); }))
        .Insert(BlurOutTime, Motion::Fade(*spinningEffect, 0, BlurOutSeconds));
    return spin;
}
