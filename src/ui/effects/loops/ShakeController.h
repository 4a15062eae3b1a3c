// Shakes its object, and with it all beneath it, for a moment: on a screen's root, the whole screen.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class ShakeController : public Component {
public:
    float duration = 0.5f;  // a shake lasts duration × shakeTime seconds
    FIELDS(ShakeController, duration)

    // `speed` in radians a second; a strength of 1 moves it by a fortieth of the screen.
    void StartShake(float speed = 30, float strength = 1, float shakeTime = 0.3f);
    void EachFrame() override;

private:
    void MoveTo(Vector2 to);

    float speed = 0, strength = 0, secondsLeft = 0;
    Vector2 offset;
};
