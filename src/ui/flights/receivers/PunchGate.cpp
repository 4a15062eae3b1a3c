/*
 * Plays a short scale animation and an effect on something that is hit, and drops hits that follow
 * too closely. Pass keeps the time; Punch asks it first.
 */
#include "ui/flights/receivers/PunchGate.h"

#include "engine/frame/Clock.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"

bool PunchGate::Pass() {
    if (Clock::Time() < nextTime) return false;
    // Only a hit that passes moves the limit: with 0.15 seconds, one at 10.00 blocks those before
    // 10.15, however many there are.
    nextTime = Clock::Time() + seconds;
    return true;
}

bool PunchGate::Punch(Transform& target, Particles* effect) {
    if (!Pass()) return false;
    if (shape == Shape::Squash) {
        // The squash takes 0.1 + 0.05 = 0.15 seconds, as long as the default gate. With a shorter
        // gate, the kill cuts the running one off.
        Motion::Kill(target);
        Sequence(target)
            .Append(Motion::Scale(target, 0.9f, 0.1f).Ease(Ease::OutQuad))
            .Append(Motion::Scale(target, 1, 0.05f).Ease(Ease::InQuad));
    } else {
        SwingIcon(target, 0.1f);
    }
    PlayEffect(effect);
    return true;
}

void SwingIcon(Transform& icon, float seconds) {
    Motion::Kill(icon);
    // A killed tween can leave the icon at any size, and the punch must start from 1.
    icon.SetScale(1);
    Motion::PunchScale(icon, {-0.1f, -0.1f}, seconds, 1, 1).OnComplete(On(icon, [&icon] {
        icon.SetScale(1);
    }));
}

void PlayEffect(Particles* effect) {
    if (!effect) return;
    effect->GetObject().SetActive(false);
    effect->GetObject().SetActive(true);
    effect->Play();
}

void HideEffect(Particles* effect) {
    if (effect) effect->GetObject().SetActive(false);
}
