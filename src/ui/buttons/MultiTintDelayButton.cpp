/*
 * Fades all target graphics to the tint of the button's state, or leaves it to DelayButton when
 * there are no tints or targets.
 */
#include "ui/buttons/MultiTintDelayButton.h"

#include "engine/motion/Tween.h"

void MultiTintDelayButton::ShowState(State state, bool instant) {
    if (!IsActive()) return;
    if (!tints || targetGraphics.empty()) return DelayButton::ShowState(state, instant);
    const Colour to = state == State::Normal    ? normalTint
                      : state == State::Pressed ? pressedTint
                                                : disabledTint;
    // Old fades would write to the same tints as the new ones.
    for (Tween& fade : std::exchange(fades, {})) fade.Kill();
    for (auto& graphic : targetGraphics) {
        if (!graphic) continue;
        // Starting from the present tint lets a state change in mid-fade go on without a jump.
        const Colour from = graphic->tint;
        fades.push_back(
            Motion::Number(
                *this, 0, 1, instant ? 0 : fadeDuration,
                On(graphic.Get(), [=](float part) { graphic->tint = Between(from, to, part); }))
                .Bind(*graphic)
                .Ease(Ease::Linear)
                .Unscaled());
    }
}
