/*
 * Switches one milestone between its two looks and animates the change. Show sets either look at
 * once, without sound or effect, while RevealStar plays the change from helicopter to star and
 * reports when the clip is over. RevealStar builds on the unclaimed look, in which Show has left
 * the star's back effect at scale 0. The detail box is opened and closed apart from this, with
 * scale tweens that break each other off.
 */
#include "events/airdrop/screens/AirDropMilestoneView.h"

#include "engine/base/Chance.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/airdrop/screens/Helicopter.h"
#include "framework/sound/SoundExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/flights/receivers/PunchGate.h"

FIELDS_OF(AirDropMilestoneView, thresholdText, heliSkeleton, starSkeleton, starBackEffect,
          starSpawnEffect, detailButton, promptBoxInfoButton, detailPromptBox)

void AirDropMilestoneView::Show(int tier, bool isClaimed) {
    heliSkeleton->GetObject().SetActive(!isClaimed);
    detailButton->GetObject().SetActive(!isClaimed);
    starSkeleton->GetObject().SetActive(isClaimed);
    // Scaled to 0 and not switched off, so that RevealStar can let it grow from nothing.
    starBackEffect->SetScale(isClaimed ? 1 : 0);
    HideEffect(starSpawnEffect.Get());
    starSkeleton->PlayClip("idle");
    // Puts an already claimed star straight into its final pose.
    starSkeleton->GoToLastFrame();

    // The three do not bob in step.
    ShowHelicopter(*heliSkeleton, tier);
    // Must follow ShowHelicopter, which starts the clip whose time is moved here.
    Skeleton::Play hover = heliSkeleton->GetCurrent();
    hover.SetTime(Chance::Range(0.0f, hover.GetDuration()));
}

void AirDropMilestoneView::RevealStar(Action<> revealed) {
    heliSkeleton->GetObject().SetActive(false);
    detailButton->GetObject().SetActive(false);
    starSkeleton->GetObject().SetActive(true);
    const auto shine = [this] {
        SoundExtension::PlayAudio("SFX_itemget");
        PlayEffect(starSpawnEffect.Get());
        Motion::Scale(*starBackEffect, 1, 0.25f).Ease(Ease::OutBack);
    };
    // The clip's own "effect" event times sound and sparkle; `revealed` waits for the clip's end.
    starSkeleton->PlayClip("idle")
        .OnEvent("effect", On(this, shine))
        .OnComplete(std::move(revealed));
}

void AirDropMilestoneView::ShowDetailBox() {
    // A closing tween still under way would switch the box off at its end, although it has just
    // been opened again.
    Motion::Kill(*detailPromptBox);
    detailPromptBox->GetObject().SetActive(true);
    detailPromptBox->SetScale(0.88f);
    Motion::Scale(*detailPromptBox, 1, 0.28f).Ease(Ease::OutBack);
}

void AirDropMilestoneView::HideDetailBox() {
    Motion::Kill(*detailPromptBox);
    Motion::Scale(*detailPromptBox, 0.9f, 0.2f).Ease(Ease::InBack).OnComplete(On(this, [this] {
        detailPromptBox->GetObject().SetActive(false);
    }));
}
