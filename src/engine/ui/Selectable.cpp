/*
 * Works out one state from the own switch, the groups above and the press, and hands it to
 * ShowState, which derived classes may replace. Pointer events, enabling and every frame all lead
 * through RefreshState.
 */
#include "engine/ui/Selectable.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/scene/SceneObject.h"

bool Selectable::IsInteractable() const {
    if (!interactable) return false;
    // Starts at the object itself, so a group on it counts too; one enabled group that is switched
    // off is enough.
    for (const SceneObject* each = &GetObject(); each; each = each->GetParent()) {
        const auto* group = each->Find<GroupAlpha>();
        if (group && group->IsEnabled() && !group->interactable) return false;
    }
    return true;
}

void Selectable::PointerDown(PointerEvent&) {
    pressed = true;
    RefreshState(false);
}

void Selectable::PointerUp(PointerEvent&) {
    pressed = false;
    RefreshState(false);
}

void Selectable::WhenEnabled() {
    pressed = false;
    RefreshState(true);
}

// Groups above may switch it on and off at any time.
void Selectable::EachFrame() {
    RefreshState(false);
}

void Selectable::RefreshState(bool instant) {
    // Disabled wins over pressed.
    const State now = !IsInteractable() ? State::Disabled
                      : pressed         ? State::Pressed
                                        : State::Normal;
    // `instant` shows the state even if unchanged, so enabling sets the tint anew.
    if (now == state && !instant) return;
    state = now;
    ShowState(state, instant);
}

void Selectable::ShowState(State shown, bool) {
    if (!tints) return;
    Graphic* target = targetGraphic ? targetGraphic.Get() : GetObject().Find<Graphic>();
    if (!target) return;
    target->tint = shown == State::Normal    ? normalTint
                   : shown == State::Pressed ? pressedTint
                                             : disabledTint;
}
