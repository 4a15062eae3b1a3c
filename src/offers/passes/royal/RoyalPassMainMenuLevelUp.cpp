// The presentation of a new level.
#include "engine/draw/GroupAlpha.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"
#include "offers/passes/royal/RoyalPassMainMenu.h"
#include "player/PlayerDataComponent.h"
#include "ui/buttons/DelayButton.h"

namespace {
constexpr float Squashed = 0.8f, BounceTime = 0.4f;  // what lands springs back to its size

// Always ends at full size, so the piece has to stand at Squashed before this starts; both callers
// see to that.
Tween Bounce(const Component& landed) {
    return Motion::Scale(landed, 1, BounceTime).Ease({Ease::OutBack, 4});
}

void ReachLevel() {
    constexpr int LevelOfWelcomePacks = 5;
    PlayerDataComponent& player = *GameManager::PlayerData;
    // Only ever raises the presented level, so presenting a level a second time leaves the record
    // as it is.
    if (player.GetAnimLevel() < player.GetLevel()) player.SetAnimLevel(player.GetLevel());
    // Holds for every presentation from level 5 on, not just for the one that reaches it.
    if (player.GetAnimLevel() >= LevelOfWelcomePacks) player.RecordPlayerReachLv5TimeStamp();
}
}  // namespace

// Sets directly what PlayLevelUpAnim2 would leave behind: list and head visible at full size,
// badge gone. Each part is set anew because an earlier presentation may have left it in any state.
void RoyalPassMainMenu::SkipLevelUpAnim() {
    rootCG->alpha = 1;
    topImage->GetObject().SetActive(true);
    topImage->SetScale(1);
    animRootObj->SetActive(false);
    hitEffect->SetActive(false);
    BehindEffect->SetActive(true);
    CheckGuide();
}

void RoyalPassMainMenu::PlayLevelUpAnim1() {
    inAnim = true;
    // Input is held back until the badge can be tapped, and again during the flight. inAnim stays
    // true across both, the wait for the tap included.
    Showing().Mask(GlobalMaskReason::LevelUpAnim);
    // The starting values matter on a repeat, when the last run has left these parts elsewhere.
    // The number starts at double size so that it can drop onto the badge.
    rootCG->alpha = playerLevelText2CG->alpha = 0;
    playerLevelText2CG->GetTransform().SetScale(2);
    tapToClaimRoot->SetScale(0);
    levelUpInfo->SetScale(0);
    flyImage->GetObject().SetActive(false);
    for (auto& effect : {stripeEffect, hitEffect, fireworkEffect, BehindEffect})
        effect->SetActive(false);
    animRootObj->SetActive(true);

    animSkeleton->SetColour({1, 1, 1, 1});
    // The stripes follow an event inside the clip, so they keep to its timing and not to the
    // sequence below.
    animSkeleton->PlayClip("levelup").OnEvent(
        "effect", On(Showing(), [this] { stripeEffect->SetActive(true); }));
    animSkeleton->Queue("idle", true);
    animSkeleton->UpdateNow();
    SoundExtension::PlayAudio("SFX_RoyalPass");

    // The number lands after 1.4 + 0.2 seconds, bounces for 0.4, and the hint takes 0.1, so the
    // tap is accepted after about 2.1 seconds.
    Showing().Own(Sequence(*this)
                      .Wait(1.4f)
                      .Append(Motion::Scale(*playerLevelText2CG, Squashed, 0.2f).Ease(Ease::InSine))
                      .Join(Motion::Fade(*playerLevelText2CG, 1, 0.15f))
                      .Call(On(this, [this] { fireworkEffect->SetActive(true); }))
                      .Append(Bounce(*playerLevelText2CG))
                      .Join(Motion::Scale(*levelUpInfo, 1, 0.25f).Ease(Ease::OutBack))
                      .Append(Motion::Scale(*tapToClaimRoot, 1, 0.1f))
                      .Call(On(this, [this] {
                          Showing().Unmask(GlobalMaskReason::LevelUpAnim);
                          closeAnimButton->OnInit(On(this, &RoyalPassMainMenu::PlayLevelUpAnim2));
                      })));
}

void RoyalPassMainMenu::PlayLevelUpAnim2() {
    // The level counts from the tap on and not from the landing, so closing the form in mid-flight
    // can't lose it.
    ReachLevel();
    Refresh();
    // Keeps a second tap from starting the flight again.
    closeAnimButton->OnReset();
    Showing().Mask(GlobalMaskReason::LevelUpAnim);
    fireworkEffect->SetActive(false);
    levelUpInfo->SetScale(0);
    topImage->GetObject().SetActive(false);
    // The flying image takes the badge's place and size but starts transparent, so the two can
    // fade into each other.
    flyImage->GetTransform().SetPosition(flyImageRef->GetPosition());
    flyImage->GetTransform().SetScale(flyImageRef->GetScale());
    flyImage->SetColour({1, 1, 1, 0});
    flyImage->GetObject().SetActive(true);

    // Swaps the flying badge for the one at the head of the list, already squashed for the bounce
    // that follows.
    const auto land = [this] {
        hitEffect->SetActive(true);
        topImage->SetScale(Squashed);
        topImage->GetObject().SetActive(true);
        animRootObj->SetActive(false);
    };
    const auto end = [this] {
        shinyEffect->Play();
        BehindEffect->SetActive(true);
        // The columns ask InAnim through IsMenuBusy, and the tutorial may point at a claim button,
        // so the flag and the mask go before CheckGuide.
        inAnim = false;
        Showing().Unmask(GlobalMaskReason::LevelUpAnim);
        CheckGuide();
    };
    // The joined scale of 0.5 outlasts the 0.25 of the first leg, so the second leg runs from 0.65
    // to 1.05. Inserted times count from the start: the shrinking at 0.85 begins after the growth
    // has ended at 0.8, and the list fades in just before the landing.
    Showing().Own(Sequence(*this)
                      .Append(Motion::Fade(*flyImage, 1, 0.15f))
                      .Join(Motion::Fade(*animSkeleton, 0, 0.15f))
                      .Join(Motion::Fade(*playerLevelText2CG, 0, 0.15f))
                      .Join(Motion::Scale(*tapToClaimRoot, 0, 0.1f))
                      .Append(Motion::Move(*flyImage, flyMidRef->GetPosition(), 0.25f))
                      .Join(Motion::Scale(*flyImage, 1, 0.5f))
                      .Append(Motion::Move(*flyImage, topImage->GetPosition(), 0.4f))
                      .Join(Motion::Scale(*flyImage, 1.5f, 0.15f).Ease(Ease::OutSine))
                      .Insert(0.85f, Motion::Scale(*flyImage, Squashed, 0.225f))
                      .Insert(0.95f, Motion::Fade(*rootCG, 1, 0.1f))
                      .Call(On(this, land))
                      .Append(Bounce(*topImage))
                      .Call(On(this, end)));
}
