/*
 * Remembers the stock seen at the previous call, so that only the step from some to none starts
 * the delayed reveal. Refresh must therefore hear of every change, and Reset() keeps an opening
 * screen from counting as one.
 */
#include "events/kit/board/ToMainBoardButton.h"

#include <utility>

#include "engine/motion/Ease.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/FormShowing.h"

bool ToMainBoardButton::Refresh(DelayButton& button, FormShowing& showing, bool hasStock,
                                float delay) {
    const bool hasJustRunOut = std::exchange(hadStock, hasStock) && !hasStock;
    if (hasStock) reveal.Kill();
    // A repeated call without stock must not set the scale to 1 and cut the delay short.
    if (reveal.IsRunning()) return false;
    button.GetTransform().SetScale(hasJustRunOut ? 0 : 1);
    button.GetObject().SetActive(!hasStock);
    if (hasJustRunOut)
        reveal = showing.Own(
            Motion::Scale(button.GetTransform(), 1, 0.8f).Delay(delay).Ease(Ease::OutBack));
    return hasJustRunOut;
}
