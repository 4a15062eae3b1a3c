/*
 * Shows an on/off state by two pictures and a knob. A click does not change the state itself: it
 * runs the bound action, and the owner then calls SetStatus or ShowStatusChangeAnim. Both keep
 * isOn, which decides whether a later change has anything to show.
 */
#include "ui/buttons/SwitchButton.h"

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"

FIELDS_OF_AFTER(SwitchButton, Button, on, off, body | MayBeMissing, soundType | Named("SoundType"),
                btnAnimType | Named("BtnAnimType"))

namespace {
// The knob's local x, the same distance to either side of the middle.
float KnobPlace(bool on) {
    return on ? 52 : -52;
}
}  // namespace

void SwitchButton::SetStatus(bool setOn, bool isMoveAnim) {
    on->SetActive(setOn);
    off->SetActive(!setOn);
    if (isMoveAnim && body) body->SetLocalPosition({KnobPlace(setOn), body->GetLocalPosition().y});
    isOn = setOn;
}

void SwitchButton::ShowStatusChangeAnim(bool setOn, bool move) {
    if (setOn == isOn) return;
    if (!move || !body) return SetStatus(setOn, false);
    interactable = false;
    // Input comes back through OnKilled, so a slide that is cut short does not leave the switch
    // locked.
    Motion::MoveLocalX(*body, KnobPlace(setOn), 0.2f).OnKilled(On(this, [this] {
        interactable = true;
    }));
    isOn = setOn;
}

void SwitchButton::ShowButtonAnimate(bool pressed) {
    if (!body) return;
    if (!pressed) {
        Motion::Scale(*body, 1, 0.1f);
    } else if (btnAnimType == BtnAnimType::Big) {
        Motion::Scale(*body, 1.24f, 0.1f).Ease(Ease::OutBack);
    } else if (btnAnimType == BtnAnimType::Small) {
        Motion::Scale(*body, 0.88f, 0.1f);
    }
}

void SwitchButton::PointerDown(PointerEvent&) {
    if (IsInteractable()) ShowButtonAnimate(true);
}

void SwitchButton::PointerUp(PointerEvent&) {
    if (IsInteractable()) ShowButtonAnimate(false);
}

void SwitchButton::PointerClick(PointerEvent& event) {
    event.ignored = !IsInteractable();
    if (event.ignored) return;
    RunClick();
    if (soundType != SoundType::None) SoundExtension::PlayAudio(EnumName(soundType));
    // The action may have begun a slide, which switches input off. This call does not ask
    // IsInteractable, so the knob still returns to scale 1.
    ShowButtonAnimate(false);
}
