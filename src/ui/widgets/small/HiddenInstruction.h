// Info buttons that open a small panel with an instruction.
#pragma once

#include "ui/forms/UIForm.h"

class DelayButton;

// Within a form. A button, usually as large as the screen, closes the panel.
class HiddenInstruction : public UIForm {
public:
    Ref<DelayButton> btn;
    Ref<DelayButton> clicker;
    Ref<Transform> root;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnRelease() override;
    void Show();
    void Hide(bool immediate = false);
};

// On an order card. The panel floats above the whole order bar and closes at the next touch.
class HiddenInstructionWithoutClicker : public Component {
public:
    Ref<DelayButton> btn;
    Ref<Transform> root;
    HAS_FIELDS

    void OnInit(SceneObject& topUIRoot);  // what lies above the order bar
    void OnRelease();
    void Show();
    void Hide(bool immediate = false);

    void EachFrame() override;
    void WhenDestroyed() override;

private:
    void WakeButton();
    bool isShowing = false;
};
