// The turning part of a prize wheel. The result is known before it starts: while a blur covers the
// wheel, the prize is put under the pointer, and the wheel runs out after whole turns.
#pragma once

#include "engine/motion/Sequence.h"
#include "engine/scene/Component.h"

class Image;
class Skeleton;
class Transform;

class WheelSpinner : public Component {
public:
    Ref<Transform> turnRoot;    // makes the whole turns
    Ref<Transform> rotateRoot;  // within it; carries the slots
    Ref<Image> spinningEffect;  // the blur
    Ref<Skeleton> wheelPointer;
    float spinningSpeed = 1080;  // of the blur, in degrees a second
    HAS_FIELDS

    static constexpr float StopTime = 3.55f;

    // At rest, without the blur.
    void Reset();
    // Starts a spin that brings the slot at `slotAngle` to the top. The caller adds its own steps.
    Sequence Spin(float slotAngle);
};
