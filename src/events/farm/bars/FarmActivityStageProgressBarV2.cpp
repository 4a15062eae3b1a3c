/*
 * Plays the second and third skins of the stage bar. The second sends a key into a meter when a
 * stage is completed, and lets the shared celebration go on once the meter is full. The third
 * builds on it: score icons become shots that a keeper knocks away, and a celebration begins with
 * a shot at the goal before the key flies. Both work by overriding the hooks of FarmStageBar and
 * hand `next` from step to step, so a change to one step must still pass it on.
 */
#include "events/farm/bars/FarmActivityStageProgressBarV2.h"

#include <algorithm>

#include "engine/base/Chance.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/farm/statues/FarmActivityStatueBase.h"
#include "ui/effects/UIEasyAnim.h"
#include "ui/flights/FlyReward.h"
#include "ui/widgets/sliders/EasyProgressBar.h"

FIELDS_OF_AFTER(FarmActivityStageProgressBarV2, FarmStageBar, chestProgressText, chestFinishedText,
                chestProgressBar, flyKeyTrans, flyKeyFromRef, flyKeyTargetRef, chestImages,
                chestFinishedImage)
FIELDS_OF_AFTER(FarmActivityStageProgressBarV3, FarmActivityStageProgressBarV2, ballOutPosRefs,
                goalPosRefs, defaultItemFlyBornRef, characterSpine, goalEffect, hitEffects,
                bannerCG, bannerCGFromRef, bannerCGTargetRef)

// ---- The second skin

void FarmActivityStageProgressBarV2::ShowStage() {
    const bool isAllDone = Staged().AllStageCompleted();
    chestProgressText->SetText("0/1");
    chestProgressText->GetObject().SetActive(!isAllDone);
    chestFinishedText->GetObject().SetActive(isAllDone);
    chestProgressBar->SetValue(isAllDone ? 1 : 0);
    ShowChestFinished(isAllDone);
    // Only the image whose index equals the stage is active; a stage past the last image shows
    // none.
    int stage = 0;
    for (const auto& chest : chestImages)
        chest->GetObject().SetActive(stage++ == Staged().GetStage());
    // Celebrate leaves the key at the meter, so it is put back to its start here.
    flyKeyTrans->SetPosition(flyKeyFromRef->GetPosition());
}

void FarmActivityStageProgressBarV2::ShowChestFinished(bool isFinished) {
    // The tint goes on all the images, so it is right whichever of them is active.
    for (const auto& chest : chestImages)
        chest->SetColour(isFinished ? Colour{0.5f, 0.5f, 0.5f, 1} : Colour());
    chestFinishedImage->GetObject().SetActive(isFinished);
}

Tween FarmActivityStageProgressBarV2::RaiseLabel(Transform& label) const {
    // The shift adds to where the label stands. It does not build up over repeated use, because
    // OnGetScore places the label on the square just before this call.
    label.SetLocalPosition(label.GetLocalPosition() + Vector2(25, 0));
    label.SetScale(0.75f);
    return Motion::MoveLocal(label, {0, 50}, 0.3f).Relative();
}

void FarmActivityStageProgressBarV2::Celebrate(Action<> next) {
    // Only the first pass has keys. With 7 stages, reaching stage 7 still sends one, while stage 8
    // goes straight to the shared celebration.
    if (Staged().GetStage() > Staged().StageCount())
        return FarmStageBar::Celebrate(std::move(next));
    // The shared celebration hangs on the meter's callback, so its timers start only when the key
    // has landed and the meter has filled.
    const Action<> filled = On(Showing(), [=, this] {
        ShowChestFinished(true);
        chestProgressText->SetText("1/1");
        FarmStageBar::Celebrate(next);
    });
    NewSequence()
        .Append(Motion::Scale(*flyKeyTrans, 0.8f, 0.2f))
        .Append(Motion::Scale(*flyKeyTrans, 0.6f, 0.2f))
        .Wait(0.06f)
        .Append(Motion::Jump(*flyKeyTrans, flyKeyTargetRef->GetPosition(), 0.15f, 1, 0.7f)
                    .Ease(Ease::OutSine))
        .Call(On(this, [=, this] { chestProgressBar->SetValue(1, false, 0.5f, {}, filled); }));
}

// What did not fit stays in the statue until the next stage or the next opening.
void FarmActivityStageProgressBarV2::OnUpgradeFinish() {
    // AfterChest calls this just before it runs `next`, so the ban is already in force for
    // whatever follows.
    Statue().BanAutoPopStoredItems = true;
}

// ---- The third skin

void FarmActivityStageProgressBarV3::OnInit() {
    FarmActivityStageProgressBarV2::OnInit();
    // A goal shot needs a starting point even if no icon has flown yet.
    lastItemFlyBornPosition = defaultItemFlyBornRef->GetPosition();
    characterSpine->PlayClip("idle", true);
    goalEffect->GetObject().SetActive(false);
    // Parry takes an inactive effect to be free, so they must all start inactive.
    for (const auto& effect : hitEffects) effect->GetObject().SetActive(false);
    bannerCG->alpha = 0;
    bannerCG->GetTransform().SetPosition(bannerCGFromRef->GetPosition());
}

Vector2 FarmActivityStageProgressBarV3::AnyOf(const std::vector<Ref<Transform>>& marks) const {
    // Without marks the ball goes to the hit point, which also keeps the index below from running
    // on an empty list.
    if (marks.empty()) return hitTrans->GetPosition();
    return marks[static_cast<std::size_t>(Chance::Range(0, static_cast<int>(marks.size())))]
        ->GetPosition();
}

void FarmActivityStageProgressBarV3::PlayFor(Particles& effect, float seconds) {
    Play(effect);
    // The callback is tied to the effect because it holds it by plain reference.
    After(seconds, On(effect, [&effect] { effect.GetObject().SetActive(false); }));
}

void FarmActivityStageProgressBarV3::FlyIcon(FlyReward& icon) {
    Transform& ball = icon.GetTransform();
    // Kept for Celebrate, whose goal shot leaves from where the latest icon started.
    lastItemFlyBornPosition = ball.GetPosition();
    Tween shot =
        UIEasyAnim::CreateArcMoveTween(ball, hitTrans->GetPosition(), IconSeconds, 0.1f, 0.3f)
            .Delay(0.1f);
    // The shot would land at 0.1 + 0.5 = 0.6 s but is killed at 0.4 s, short of its target. The
    // kill must come before the move outwards, or two tweens would pull at the ball. The rebound
    // ends at 0.7 s, and the icon then returns to the pool.
    Sequence(ball)
        .Wait(0.4f)
        .Call(Always([shot]() mutable { shot.Kill(); }))
        .Call(On(Showing(), [this, &icon] { Parry(icon); }))
        .Append(Motion::Move(ball, AnyOf(ballOutPosRefs), 0.3f).Ease(Ease::OutSine))
        .OnComplete(On(icon, [&icon] { GiveBack(icon); }));
}

void FarmActivityStageProgressBarV3::Parry(FlyReward& icon) {
    // The hit is reported first, so an icon counts even when no effect is free and the rest is
    // skipped.
    Hit();
    // PlayFor keeps an effect busy for 0.5 s and icons of one merge come 0.2 s apart, so three
    // effects are enough for a single merge.
    const auto idle = std::ranges::find_if(hitEffects, [](const Ref<Particles>& effect) {
        return !effect->GetObject().IsActiveSelf();
    });
    if (idle == hitEffects.end()) return;
    (*idle)->GetTransform().SetPosition(icon.GetTransform().GetPosition());
    PlayFor(**idle, 0.5f);
    const Transform& keeper = characterSpine->GetObject().GetParent()->GetTransform();
    NewSequence()
        .Append(Motion::Scale(keeper, 0.96f, 0.06f))
        .Append(Motion::Scale(keeper, 1, 0.06f));
}

void FarmActivityStageProgressBarV3::Celebrate(Action<> next) {
    // The same continuation serves as the end of the shot and as the fallback when no icon can be
    // had, so the celebration goes on either way.
    const Action<> afterGoal =
        On(Showing(), [=, this] { FarmActivityStageProgressBarV2::Celebrate(next); });
    After(0.5f, On(this, [=, this] {
              characterSpine->PlayClip("active");
              SpawnIcon(lastItemFlyBornPosition,
                        On(this, [=, this](FlyReward& icon) { ShootGoal(icon, afterGoal); }),
                        afterGoal);
          }));
}

void FarmActivityStageProgressBarV3::ShootGoal(FlyReward& icon, Action<> next) {
    Transform& ball = icon.GetTransform();
    // The ball swells to 1.4 by 0.35 s and shrinks to 0.8 between 0.4 and 0.5 s, just as the arc
    // ends. After the sound it dwindles for another 0.25 s, so it is gone from view at about 0.8
    // s.
    Sequence(ball)
        .Append(UIEasyAnim::CreateArcMoveTween(ball, AnyOf(goalPosRefs), IconSeconds, 0.1f, 0.9f))
        .Insert(0, Motion::Scale(ball, 1.4f, 0.35f))
        .Insert(0.4f, Motion::Scale(ball, 0.8f, 0.1f).Ease(Ease::OutSine))
        .Call(On(Showing(), [this] { PlaySound("FlyObjHit"); }))
        .Append(Motion::Scale(ball, 0.4f, 0.25f))
        .Wait(0.05f)
        .OnComplete(On(icon, [&icon] { GiveBack(icon); }))
        .OnKilled(On(Showing(), [=, this] {
            // This hangs on the kill and not on the completion, so a shot that is cut short still
            // leads to `next`. The effect lasts 3 s but `next` starts after 1.5 s, so the two
            // overlap.
            PlayFor(*goalEffect, 3);
            After(1.5f, next);
        }));
}

void FarmActivityStageProgressBarV3::OnUpgradeFinish() {
    // Ends the "active" clip that Celebrate started.
    characterSpine->PlayClip("idle", true);
    // The banner is in place at 0.3 s, starts back at 0.8 s and has faded out by 1.1 s, when its
    // way back ends too.
    NewSequence()
        .Append(Motion::Move(*bannerCG, bannerCGTargetRef->GetPosition(), 0.3f).Ease(Ease::OutBack))
        .Join(Motion::Fade(*bannerCG, 1, 0.2f))
        .Insert(0.8f,
                Motion::Move(*bannerCG, bannerCGFromRef->GetPosition(), 0.3f).Ease(Ease::InBack))
        .Insert(0.9f, Motion::Fade(*bannerCG, 0, 0.2f));
}
