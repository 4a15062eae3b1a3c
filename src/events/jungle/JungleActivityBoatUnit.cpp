/*
 * Dresses, moves and fades one boat together with the reward on it. ApplyInfo and AlignWith
 * prepare it, Appear restores the alpha that a departure has faded, and Disappear runs a timed
 * sequence that ends in Hide, after which the unit can be loaded for another stage. The flag
 * isLeaving settles who places the reward: LateInFrame ties it to the skeleton until Disappear
 * hands it to the sequence.
 */
#include "events/jungle/JungleActivityBoatUnit.h"

#include "engine/base/Chance.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/ladder/StageLadder.h"
#include "framework/sound/SoundExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF(JungleActivityBoatUnit, flipRoot, boatImg | MayBeMissing, boatImg2 | MayBeMissing,
          woodBehindObj, wood1Img, wood2Img, rewardItem, rewardInfoButton, rewardRefIdle,
          rewardRefDisplay, rewardEffect, idleEffect, rewardBone)

namespace {
constexpr float RestingRewardScale = 1.25f, HeldUpRewardScale = 1.4f;
}

// The reward is a child of the mirrored part, and is mirrored back so that its count can be read.
Vector2 JungleActivityBoatUnit::UnmirroredScale(float scale) const {
    // For a mirrored boat and a scale of 1.25 this gives (-1.25, 1.25); the parent's -1 turns the
    // width positive again.
    return {flipRoot->GetScale().x * scale, scale};
}

void JungleActivityBoatUnit::ApplyInfo(const LadderStage& stage) {
    const MergeItemData reward = stage.Reward();
    // The flip has to be set before the reward is scaled, because UnmirroredScale reads it.
    flipRoot->SetScale({stage.number % 2 == 0 ? -1.0f : 1.0f, 1});
    rewardItem->GetTransform().SetScale(UnmirroredScale(RestingRewardScale));
    rewardItem->GetTransform().SetPosition(rewardRefIdle->GetPosition());
    rewardItem->InitWithNoPlusNorx(reward);
    rewardItem->SetImageScale(reward.IsEnergy() || reward.IsDiamond() ? 1.5f : 1.3f);
    rewardItem->itemNumText->GetObject().SetActive(reward.itemNum > 1);
}

void JungleActivityBoatUnit::AlignWith(const Transform& anchor) {
    GetTransform().SetPosition(anchor.GetPosition());
    GetTransform().SetScale(anchor.GetScale());
}

void JungleActivityBoatUnit::MoveTowards(const Transform& anchor, float seconds, bool linear) {
    const Ease ease = linear ? Ease::Linear : Ease::OutQuad;
    Motion::Move(*this, anchor.GetPosition(), seconds).Ease(ease);
    Motion::Scale(*this, anchor.GetScale(), seconds).Ease(ease);
}

void JungleActivityBoatUnit::Appear() {
    isLeaving = false;
    if (boatImg) {
        boatImg->UpdateNow();
        boatImg->SetAlpha(1);
    }
    if (boatImg2) boatImg2->SetAlpha(1);
    wood1Img->SetAlpha(1);
    wood2Img->SetAlpha(1);
    ShowWood(false);
    GetObject().SetActive(true);
}

void JungleActivityBoatUnit::Disappear(float seconds) {
    // For 0.9 seconds, the reward rises until 0.225, sparkles, is held until 0.45 and has shrunk
    // away by 0.675. The boat fades from 0 to 0.36, the first plank from 0.18 to 0.54 and the
    // second from 0.36 to 0.72. Hide follows at 0.9.
    const float quarter = seconds * 0.25f, fade = seconds * 0.4f;
    // Set before the reward starts to rise, or LateInFrame would pull it back to the bone in each
    // frame.
    isLeaving = true;
    const auto sparkle = [this] {
        rewardEffect->GetObject().SetActive(true);
        SoundExtension::PlayAudio("SFX_itemget");
    };
    Sequence leaving(*this);
    leaving.Append(Motion::Move(*rewardItem, rewardRefDisplay->GetPosition(), quarter))
        .Join(Motion::Scale(*rewardItem, UnmirroredScale(HeldUpRewardScale), quarter))
        .Call(On(this, sparkle))
        .Wait(quarter)
        .Append(Motion::Scale(*rewardItem, 0, quarter).Ease(Ease::InCubic))
        .Insert(fade / 2, Motion::Fade(*wood1Img, 0, fade))
        .Insert(fade, Motion::Fade(*wood2Img, 0, fade))
        .InsertCall(seconds, On(this, &JungleActivityBoatUnit::Hide));
    // Insert counts from the start of the sequence, so these fades run alongside the reward's rise
    // although they are added last.
    if (boatImg) leaving.Insert(0, Motion::Fade(*boatImg, 0, fade));
    if (boatImg2) leaving.Insert(0, Motion::Fade(*boatImg2, 0, fade));
}

void JungleActivityBoatUnit::Hide() {
    rewardEffect->GetObject().SetActive(false);
    GetObject().SetActive(false);
    StopAnimation();
    ShowIdleEffect(false);
}

void JungleActivityBoatUnit::ShowWood(bool isShown) {
    woodBehindObj->SetActive(isShown);
}

void JungleActivityBoatUnit::PlayAnimation(bool randomPhase) {
    if (!boatImg) return;
    boatImg->Freeze(false);
    boatImg->SetSpeed(Chance::Range(0.6f, 0.75f));
    if (randomPhase) boatImg->GetCurrent().SetTime(Chance::Range(0.0f, 0.5f));
}

void JungleActivityBoatUnit::StopAnimation() {
    if (boatImg) boatImg->Freeze(true);
}

void JungleActivityBoatUnit::ShowIdleEffect(bool isShown) {
    idleEffect->GetObject().SetActive(isShown);
}

void JungleActivityBoatUnit::OnRelease() {
    Motion::Kill(*this);
    // Called directly, since a departure that is cut short doesn't reach the Hide at its end.
    Hide();
    rewardItem->OnRelease();
}

void JungleActivityBoatUnit::LateInFrame() {
    // Without a skeleton, or when no part has that name, the reward stays where ApplyInfo put it
    // on the boat. Otherwise the part's origin, taken in the space of rewardRefIdle, becomes the
    // reward's place.
    const Skeleton::Part* bone = boatImg && !isLeaving ? boatImg->FindPart(rewardBone) : nullptr;
    if (bone)
        rewardItem->GetTransform().SetPosition(rewardRefIdle->ToWorld(bone->place * Vector2()));
}
