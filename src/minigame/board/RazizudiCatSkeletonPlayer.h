// Plays the cat figure of its object. Left alone, the cat moves once every five seconds.
#pragma once

#include "engine/motion/Skeleton.h"
#include "minigame/board/DelayedCall.h"

class RazizudiCatSkeletonPlayer : public Component {
public:
    static constexpr float CatIdleInterval = 5;

    // Each shows the cat, and ends what it did before.
    void PlayAppear();
    void PlayFrustratedOnce();
    void PlayCryLoop();
    void SetIdleStatic();

    void Hide();

private:
    Skeleton::Play Play(const char* clip, bool loops = false);
    void PlayIdleOnce();

    DelayedCall idleTimer;
};
