/*
 * Switches the cat between its clips and keeps the idle motion coming back. Clips start through
 * Play, which first cancels the idle timer, so an older wait cannot break into a newer clip.
 */
#include "minigame/board/RazizudiCatSkeletonPlayer.h"

#include "engine/scene/SceneObject.h"

using Self = RazizudiCatSkeletonPlayer;

Skeleton::Play Self::Play(const char* clip, bool loops) {
    idleTimer.Cancel();
    GetObject().SetActive(true);
    Skeleton& figure = GetObject().FindOrAdd<Skeleton>();
    Skeleton::Play play = figure.PlayClip(clip, loops);
    figure.UpdateNow();
    return play;
}

void Self::PlayAppear() {
    Play("right").OnComplete(On(this, &Self::PlayIdleOnce));
}

void Self::PlayFrustratedOnce() {
    Play("error").OnComplete(On(this, &Self::SetIdleStatic));
}

void Self::PlayCryLoop() {
    Play("error", true);
}

void Self::PlayIdleOnce() {
    Play("idle");
    // Armed after Play, which would cancel it. The interval runs from the start of the clip, not
    // its end.
    idleTimer.Start(CatIdleInterval, On(this, &Self::PlayIdleOnce));
}

void Self::SetIdleStatic() {
    PlayIdleOnce();
    // Skips the motion for now; the timer still brings the next idle.
    GetObject().Find<Skeleton>()->GoToLastFrame();
}

void Self::Hide() {
    idleTimer.Cancel();
    GetObject().SetActive(false);
}
