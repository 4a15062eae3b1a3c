// A short scene over the gate board: a key rises from the progress bar, turns in the middle of the
// screen and flies into the gate, which bursts open. It closes by itself.
#pragma once

#include "ui/popups/Popup.h"

class Particles;

class GateboardOpenGateMenu : public Popup {
public:
    Ref<Image> blackImage;
    Ref<Transform> rewardRoot;  // the key with its glow
    Ref<Transform> keyImage;
    Ref<Transform> gateProp;  // a picture of the closed gate, over the board's own
    Ref<Particles> gateOpenParticle;
    HAS_FIELDS

    // Positions are in world units. `showOpenEffect` runs when the key has arrived.
    void StartAnim(Action<> showOpenEffect, Vector2 keyPosition, Vector2 gatePosition);

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OpenGate(const Action<>& showOpenEffect);

    bool isPlaying = false;
};
