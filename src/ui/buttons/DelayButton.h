// The standard button: it shrinks under the finger, plays a sound, and runs its action after a
// short delay. During that delay all other delay buttons, the back key and the board ignore input,
// so a double tap acts once.
//
//   retryButton->OnInit(On(this, &DownloadFailedPopup::Confirm));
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
    Ref<Transform> body;      // the part that is animated; null: the whole button
    SoundType soundType = SoundType::SFX_Click;
    BtnAnimType btnAnimType = BtnAnimType::Small;
    FIELDS_AFTER(DelayButton, Button, delayTime, body | MayBeMissing,
                 soundType | Named("SoundType"), btnAnimType | Named("BtnAnimType"))

    // Binds the click action, replacing the previous one.
    void OnInit(Action<> onClickCall);
    // Unbinds the action. A pending click is dropped.
    void OnReset();
    void ShowButtonAnimate(bool pressed);

    // Whether any delay button has a pending click.
    static bool GetAnyDelayButtonIsPressed() { return AnyDelayButtonIsPressed; }
    // Clears that flag when the game restarts.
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
