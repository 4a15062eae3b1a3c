#include "engine/ui/Button.h"

#include "engine/base/Guard.h"
#include "engine/scene/SceneObject.h"

void Button::PointerClick(PointerEvent& event) {
    event.ignored = !IsInteractable();
    Press();
}

void Button::Press() {
    if (IsActive() && IsInteractable()) RunClick();
}

void Button::RunClick() {
    // The bound action may close the screen; the listeners beside it still hear of the click.
    auto listeners = onClick;
    Safely(GetName(), [action = bound] { action(); });
    listeners();
}
