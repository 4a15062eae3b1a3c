/*
 * Plays the flight of a key into a gate and hands over to the caller's effect when the key
 * arrives. OnOpen prepares the look, StartAnim places the pieces and runs one sequence, and
 * OpenGate is called from within it. The sequence ends by hiding the form.
 */
#include "events/gateboard/GateboardOpenGateMenu.h"

#include "engine/draw/Image.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"
#include "ui/GameUIComponent.h"
#include "ui/flights/receivers/PunchGate.h"

FIELDS_OF_AFTER(GateboardOpenGateMenu, Popup, blackImage, rewardRoot, keyImage, gateProp,
                gateOpenParticle)

void GateboardOpenGateMenu::OnOpen(const Value&) {
    isPlaying = false;
    // The scene fades this image to 0, so it has to be made opaque again for the next showing.
    blackImage->SetAlpha(1);
    rewardRoot->GetObject().SetActive(false);
    HideEffect(gateOpenParticle.Get());
}

void GateboardOpenGateMenu::OnCloseClicked() {
    // Only the next OnOpen clears isPlaying, so once StartAnim has run a tap cannot cut the scene
    // short.
    if (!isPlaying) HideThisForm();
}

void GateboardOpenGateMenu::StartAnim(Action<> showOpenEffect, Vector2 keyPosition,
                                      Vector2 gatePosition) {
    isPlaying = true;
    Showing().Mask(GlobalMaskReason::GateboardOpenGateAnim);
    gateProp->GetObject().SetActive(true);
    gateProp->SetPosition(gatePosition);
    gateProp->SetScale(0.8f);
    rewardRoot->SetPosition(keyPosition);
    rewardRoot->SetScale(0.3f);
    keyImage->SetRotation(0);
    SoundExtension::PlayAudio("SFX_magic_pop_open_02");

    const auto smooth = [](Tween tween) { return tween.Ease(Ease::InOutSine); };
    // The key arrives after 0.3 + 0.2 + 0.3 + 1 + 0.5 + 0.4 = 2.7 seconds, and the form hides 0.6
    // seconds later. Joined tweens run beside the one appended before them and add no time.
    Sequence scene(*this);
    scene.Append(smooth(Motion::Scale(*gateProp, 1.2f, 0.3f)))
        .Append(smooth(Motion::Scale(*gateProp, 1, 0.2f)))
        .Wait(0.3f)
        .Call(On(this, [this] { rewardRoot->GetObject().SetActive(true); }))
        .Append(Motion::Scale(*rewardRoot, 1, 1))
        .Join(smooth(Motion::Rotate(*keyImage, -360, 1, Turn::Full)))
        .Join(smooth(Motion::MoveLocal(*rewardRoot, {}, 1)))
        .Wait(0.5f)
        .Append(Motion::Scale(*rewardRoot, 0.5f, 0.4f))
        .Join(smooth(Motion::Move(*rewardRoot, gatePosition, 0.4f)))
        .Call(On(this, [=, this] { OpenGate(showOpenEffect); }))
        .Append(Motion::Fade(*blackImage, 0, 0.2f))
        .Join(Motion::Fade(*bgImage, 0, 0.2f))
        .Wait(0.4f)
        .OnComplete(On(this, [this] { GameManager::UI->HideUIForm(this); }));
    Showing().Own(scene);
}

void GateboardOpenGateMenu::OpenGate(const Action<>& showOpenEffect) {
    rewardRoot->GetObject().SetActive(false);
    gateProp->GetObject().SetActive(false);
    // The key has just finished its flight, so its position is the gate's.
    gateOpenParticle->GetTransform().SetPosition(rewardRoot->GetPosition());
    PlayEffect(gateOpenParticle.Get());
    showOpenEffect();
}
