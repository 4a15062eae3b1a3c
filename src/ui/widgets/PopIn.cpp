/*
 * Stops whatever moves the target, then grows it from 0 to 1.1 and settles it at 1, by default
 * within 0.3 seconds.
 */
#include "ui/widgets/PopIn.h"

#include "engine/motion/Sequence.h"
#include "engine/scene/Transform.h"

Tween PopIn(Transform& target, float growSeconds, float settleSeconds) {
    constexpr float tooLarge = 1.1f;
    Motion::Kill(target);
    target.SetScale(0);
    return Sequence(target)
        .Append(Motion::Scale(target, tooLarge, growSeconds))
        .Append(Motion::Scale(target, 1, settleSeconds));
}
