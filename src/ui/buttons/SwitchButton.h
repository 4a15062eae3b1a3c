// The on/off switch of the settings: a knob that slides over two pictures. It acts at once.
#pragma once

#include "engine/scene/SceneObject.h"
#include "ui/buttons/DelayButton.h"

class SwitchButton : public Button {
public:
    Ref<SceneObject> on, off;  // one of them is seen
    Ref<Transform> body;       // the knob
    SoundType soundType = SoundType::SFX_Click;
    BtnAnimType btnAnimType = BtnAnimType::Small;
    HAS_FIELDS

    bool IsOn() const { return isOn; }
    // Shows a state at once; `isMoveAnim` puts the knob there too.
    void SetStatus(bool setOn, bool isMoveAnim);
    // Shows a change; with `move` the knob slides, and the switch waits for it.
    void ShowStatusChangeAnim(bool setOn, bool move);

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void PointerClick(PointerEvent& event) override;

private:
    void ShowButtonAnimate(bool pressed);
    bool isOn = false;
};
