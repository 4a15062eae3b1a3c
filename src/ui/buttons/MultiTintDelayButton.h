// A delay button that shows its state on several graphics at once.
#pragma once

#include "engine/motion/Tween.h"
#include "ui/buttons/DelayButton.h"

class MultiTintDelayButton : public DelayButton {
public:
    std::vector<Ref<Graphic>> targetGraphics;
    float fadeDuration = 0.1f;
    FIELDS_AFTER(MultiTintDelayButton, DelayButton, targetGraphics | MayBeMissing, fadeDuration)

protected:
    void ShowState(State state, bool instant) override;

private:
    std::vector<Tween> fades;
};
