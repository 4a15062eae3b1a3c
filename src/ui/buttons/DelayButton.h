// Nearly every button of the game: it gives way under the finger, sounds, and acts a moment after
// the tap. Until then all other delay buttons, the back key and the board take no input, so that a
// double tap acts once.
//
//   claimButton->OnInit(On(this, &MailMenu::Claim));
#pragma once

#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "framework/sound/SoundType.h"

// How a button moves under the finger.
#define BTN_ANIM_TYPES(X) X(Small, 0) X(Big, 1) X(None, 2) X(Movement, 3) X(FormerSmall, 4)
NAMED_ENUM(BtnAnimType, BTN_ANIM_TYPES)

class DelayButton : public Button {
public:
    float delayTime = 0.05f;  // from the tap to its action; 0 acts at once
    Ref<Transform> body;      // what moves; the button itself when it has none
    SoundType soundType = SoundType::SFX_Click;
    BtnAnimType btnAnimType = BtnAnimType::Small;
    FIELDS_AFTER(DelayButton, Button, delayTime, body | MayBeMissing,
                 soundType | Named("SoundType"), btnAnimType | Named("BtnAnimType"))

    // Binds the one action of the button's owner; an earlier one is replaced.
    void OnInit(Action<> onClickCall);
    // Unbinds it. A click that waits for its moment is lost.
    void OnReset();
    void ShowButtonAnimate(bool pressed);

    // A click of any delay button waits for its moment.
    static bool GetAnyDelayButtonIsPressed() { return AnyDelayButtonIsPressed; }
    // For a new run.
    static void ReleaseLock() { AnyDelayButtonIsPressed = false; }

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void PointerClick(PointerEvent& event) override;
    void WhenDestroyed() override;

private:
    Transform& GetBody() const;
    void EndWaiting();
    bool isWaiting = false;  // between the tap and its action
    static inline bool AnyDelayButtonIsPressed = false;
};
