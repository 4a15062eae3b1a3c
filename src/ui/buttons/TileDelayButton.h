// A large tile that springs up under the finger, floats there and falls back. It waits a moment of
// real time before it acts, as a delay button does, but holds up nobody else.
#pragma once

#include "engine/motion/Ease.h"
#include "engine/scene/Routine.h"
#include "ui/buttons/DelayButton.h"

class TileDelayButton : public Button {
public:
    float delayTime = 0.05f;
    Ref<Transform> body;
    SoundType soundType = SoundType::SFX_Click;
    BtnAnimType btnAnimType = BtnAnimType::Big;
    bool IsRecordSiblingIndex = false;  // drawn above its neighbours while it is pressed
    bool DisableAnim = false;
    FIELDS_AFTER(TileDelayButton, Button, delayTime, body | MayBeMissing,
                 soundType | Named("SoundType"), btnAnimType | Named("BtnAnimType"),
                 IsRecordSiblingIndex, DisableAnim)
    EaseCurve HoverAnimationCurve{{{0, 0}, {0.25f, 1}, {0.5f, 0}, {0.75f, -1}, {1, 0}}};  // tilt
    EaseCurve HoverAnimationCurve1{{{0, 0}, {0.5f, 1}, {1, 0}}};                          // bob
    EaseCurve NoHoverAnimationCurve{Ease::OutBack};                                       // fall

    void OnInit(Action<> onClickCall);
    void OnReset();
    void ShowButtonAnimate(bool pressed, bool isClick);

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void PointerClick(PointerEvent& event) override;
    void WhenDestroyed() override;

private:
    Transform& GetBody() const;
    Routine ClickLater();
    void Rise();
    void Float();
    void Fall(bool isClick);

    int curSiblingIndex = 0;
    Vector2 recordVect;  // where the body lay before it rose
};
