/*
 * Stages the panels that end a campaign level. OnOpen takes the launch parameters, stores the
 * action that leads on and binds the button to OnCloseClicked, which hides the form and hands over
 * that action. OnShowInit plays the sound, hides the animated parts and brings them back once the
 * black fade is over. The win panel waits in addition for its skeleton's entry clip, whose end
 * starts everything else. Delayed callbacks and tweens are tied to Showing(), so they belong to
 * one showing of the panel.
 */
#include "minigame/screens/RazizudiResultScreens.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "minigame/RazizudiManager.h"
#include "minigame/screens/RazizudiMenu.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(RazizudiWinMenu, Popup, winSkeleton, titleRoot, skeletonBackParticle, actionButton,
                winNextLevelInfo, winContinueInfo, crackParticle)
FIELDS_OF_AFTER(RazizudiFailMenu, Popup, titleRoot, catsNumBackImg, catsNumText, replayButton)

namespace {
// In seconds. The fail panel adds the two, so its parts appear 0.2 + 0.15 = 0.35 seconds after it
// is shown.
constexpr float BlackFadeDuration = 0.2f, FailContentAppearDelay = 0.15f;
constexpr float PopDuration = 0.2f, PopStartScale = 0.1f;
constexpr float CrackParticleHideDelay = 2, CrackParticleReplayInterval = 3;

// Switches the part on at a tenth of its size and grows it to full size in 0.2 seconds. The
// default ease overshoots a little before it settles. The caller has to own the returned tween, as
// both panels do through Showing().
Tween Pop(Transform& part, Ease ease = Ease::OutBack) {
    part.GetObject().SetActive(true);
    part.SetScale(PopStartScale);
    return Motion::Scale(part, 1, PopDuration).Ease(ease);
}
}  // namespace

void RazizudiWinMenu::OnOpen(const Value& userData) {
    const auto* params = userData.As<RazizudiWinMenuParams>();
    // Without parameters goesOn is false and wayOn stays null: the panel shows its continue label
    // and closes with no action to follow.
    const bool goesOn =
        params && RazizudiManager::Instance().HasNextPlayableLevel(params->CampaignLevel);
    wayOn = nullptr;
    if (params) wayOn = goesOn ? params->OnNextLevel : params->OnExitToMain;
    winNextLevelInfo->SetActive(goesOn);
    winContinueInfo->SetActive(!goesOn);
    Bind(actionButton, &RazizudiWinMenu::OnCloseClicked);
}

void RazizudiWinMenu::OnShowInit() {
    RazizudiSounds().PlayLevelWin();
    // Hidden first, so that nothing shows during the fade. The skeleton returns after 0.2 seconds,
    // the rest in OnWinInCompleted.
    for (SceneObject* part :
         {&titleRoot->GetObject(), &actionButton->GetObject(), &winSkeleton->GetObject(),
          &skeletonBackParticle->GetObject(), crackParticle.Get()})
        part->SetActive(false);
    GameManager::Task->AddDelayTriggerTask(BlackFadeDuration, On(Showing(), [this] {
                                               winSkeleton->GetObject().SetActive(true);
                                               winSkeleton->PlayClip("win_in").OnComplete(
                                                   On(Showing(), [this] { OnWinInCompleted(); }));
                                               // Applies the clip's first pose at once instead of
                                               // leaving it to the next update.
                                               winSkeleton->UpdateNow();
                                           }));
    Popup::OnShowInit();
}

void RazizudiWinMenu::OnWinInCompleted() {
    winSkeleton->PlayClip("win", true);
    // The glow grows without the overshoot that the title and the button have.
    Showing().Own(Pop(*skeletonBackParticle, Ease::OutQuad));
    Showing().Own(Pop(*titleRoot));
    Showing().Own(Pop(actionButton->GetTransform()));
    // Shows the cracks for 2 seconds, hides them for 3 and repeats. Loops(-1) has no end of its
    // own, so ownership by Showing() is what stops it.
    Showing().Own(Sequence(*this)
                      .Call(On(this, [this] { crackParticle->SetActive(true); }))
                      .Wait(CrackParticleHideDelay)
                      .Call(On(this, [this] { crackParticle->SetActive(false); }))
                      .Wait(CrackParticleReplayInterval)
                      .Delay(PopDuration)
                      .Loops(-1));
}

void RazizudiFailMenu::OnOpen(const Value& userData) {
    const auto params = userData.Or(RazizudiFailMenuParams());
    replay = params.OnReplay;
    // With 3 of 8 cats placed this reads 3/8, the 3 in green and the rest in brown.
    catsNumText->SetText(
        Format(RazizudiMenu::CatsNumTextFormat, params.PlacedCatCount, params.TotalCatCount));
    Bind(replayButton, &RazizudiFailMenu::OnCloseClicked);
}

void RazizudiFailMenu::OnShowInit() {
    RazizudiSounds().PlayLevelFail();
    // Each part gets its own task with the same delay, so all three pop together. The lambda
    // copies the pointer, since the loop variable is gone by then.
    for (Transform* part : {titleRoot.Get(), catsNumBackImg.Get(), &replayButton->GetTransform()}) {
        part->GetObject().SetActive(false);
        GameManager::Task->AddDelayTriggerTask(
            BlackFadeDuration + FailContentAppearDelay,
            On(Showing(), [this, part] { Showing().Own(Pop(*part)); }));
    }
    Popup::OnShowInit();
}
