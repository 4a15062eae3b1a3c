/*
 * Four scalings take 5/6 of a second and the wait 7/6, which gives the two seconds of each
 * endlessly repeated round.
 */
#include "ui/widgets/Throb.h"

#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Transform.h"

void Throb(Transform& mark) {
    Sequence(mark)
        .Append(Motion::Scale(mark, 0.8f, 1 / 6.0f))
        .Append(Motion::Scale(mark, 1.2f, 7 / 30.0f))
        .Append(Motion::Scale(mark, 0.92f, 4 / 15.0f))
        .Append(Motion::Scale(mark, 1, 1 / 6.0f))
        .Wait(7 / 6.0f)
        .Ease(Ease::InOutSine)
        .Loops(-1);
}
