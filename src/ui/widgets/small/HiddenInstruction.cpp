/*
 * Opens and closes an instruction panel by scaling it, in two variants. The form switches on a
 * second button that closes the panel. The component without one looks for input in each frame
 * instead; its panel hangs under a foreign parent, so it has to follow the component's position,
 * return on release and be destroyed separately.
 */
#include "ui/widgets/small/HiddenInstruction.h"

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/steps/TaskComponent.h"
#include "framework/util/InputExtension.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(HiddenInstruction, UIForm, btn, clicker, root)
FIELDS_OF(HiddenInstructionWithoutClicker, btn, root)

namespace {
void Open(Transform& panel, float seconds) {
    panel.GetObject().SetActive(true);
    // A tween that is still closing the panel would otherwise go on pulling the scale towards 0.
    Motion::Kill(panel);
    Motion::Scale(panel, 1, seconds).Ease(Ease::OutBack);
}

void Close(Transform& panel, float seconds) {
    Motion::Kill(panel);
    if (seconds > 0) {
        Motion::Scale(panel, 0, seconds);
    } else {
        panel.SetScale(0);
    }
}
}  // namespace

void HiddenInstruction::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // The clicker is active just while the panel is open, or it would take the touches meant for
    // what lies below.
    clicker->GetObject().SetActive(false);
    root->SetScale(0);
    btn->OnInit(On(this, &HiddenInstruction::Show));
    clicker->OnInit(On(this, [this] { Hide(); }));
    UIForm::OnInit(group, ready, userData);
}

void HiddenInstruction::Show() {
    clicker->GetObject().SetActive(true);
    Open(*root, 0.3f);
}

void HiddenInstruction::Hide(bool immediate) {
    clicker->GetObject().SetActive(false);
    Close(*root, immediate ? 0 : 0.3f);
}

void HiddenInstruction::OnRelease() {
    btn->OnReset();
    clicker->OnReset();
    Hide(true);
    UIForm::OnRelease();
}

void HiddenInstructionWithoutClicker::OnInit(SceneObject& topUIRoot) {
    root->SetScale(0);
    btn->OnInit(On(this, &HiddenInstructionWithoutClicker::Show));
    root->GetObject().SetParent(&topUIRoot, Keep::WorldPlace);
}

void HiddenInstructionWithoutClicker::Show() {
    isShowing = true;
    Open(*root, 0.25f);
    btn->interactable = false;
}

void HiddenInstructionWithoutClicker::Hide(bool immediate) {
    constexpr float buttonRests = 0.1f;
    isShowing = false;
    Close(*root, immediate ? 0 : 0.15f);
    // Without a task component nothing could wake the button later, so it wakes at once, as it
    // does when there is no animation to wait for.
    if (immediate || !GameManager::Task) {
        if (btn) btn->interactable = true;
        return;
    }
    GameManager::Task->AddDelayTriggerTask(buttonRests,
                                           On(this, &HiddenInstructionWithoutClicker::WakeButton));
}

// The touch that closed the panel may end as a click on the button, which must not open it again.
void HiddenInstructionWithoutClicker::WakeButton() {
    // During the delay the button may have gone or the panel may have been opened again; in both
    // cases the button is left alone.
    if (!btn || isShowing) return;
    if (!InputExtension::AnyInput()) {
        btn->interactable = true;
    } else {
        GameManager::Task->AddDelayTriggerTask(
            0, On(this, &HiddenInstructionWithoutClicker::WakeButton));
    }
}

void HiddenInstructionWithoutClicker::EachFrame() {
    if (isShowing && InputExtension::AnyInput()) Hide();
    if (root) root->SetPosition(GetTransform().GetPosition());
}

void HiddenInstructionWithoutClicker::OnRelease() {
    btn->OnReset();
    root->GetObject().SetParent(&GetObject(), Keep::WorldPlace);
    Hide(true);
}

void HiddenInstructionWithoutClicker::WhenDestroyed() {
    // A panel under another parent does not go down with this object. One that has come back
    // beneath it does, and needs no call of its own.
    if (root && !GetObject().IsAbove(root->GetObject())) root->GetObject().Destroy();
}
