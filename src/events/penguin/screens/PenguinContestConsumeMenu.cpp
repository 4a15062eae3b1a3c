/*
 * Runs the throw page as a loop of aim, resolve and replay. A press swings the wheel, the next
 * press stops it, and the angle at that moment gives both the damage and the segment to light up.
 * The attack is booked through the manager before any of it is shown, so the highlight, the hand,
 * the flying apple and the sliding bar are a chain of callbacks that replays a settled result.
 * attackResolved is true along that whole chain and keeps further presses out. FinishThrow ends
 * it, either by preparing the next throw or by running the callback that Open stored.
 */
#include "events/penguin/screens/PenguinContestConsumeMenu.h"

#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/frame/Clock.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/penguin/PenguinContestManager.h"
#include "events/penguin/screens/PenguinContestWheel.h"
#include "framework/sound/SoundExtension.h"
#include "player/fronts/TutorialFront.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"

FIELDS_OF(PenguinContestConsumeMenu, backButton, throwButton, wheel, throwGuideRangeRef, opponent,
          playerSkeleton, handSkeleton, appleRoot, pointerSkeletons, segmentNums, throwScoreText)

using enum MergeGuideType;

namespace {
constexpr float AppleArcHeight = 280, AppleThrowDuration = 0.66f, AppleThrowMinScale = 0.48f;
constexpr float BackButtonFadeDuration = 0.06f;
constexpr float NumPunchDuration = 0.35f, HpDropDuration = 0.28f;
constexpr double DoubleTapTime = 0.4;
constexpr float AttackStuckSeDelay = 0.1f, VictorySettleDelayAfterSkeleton = 1.2f;

PenguinContestModel& Model() {
    return PenguinContestModel::Instance();
}
}  // namespace

void PenguinContestConsumeMenu::Open(Action<> onReturn) {
    returnToMain = std::move(onReturn);
    throwButton->OnInit(On(Showing(), [this] { OnThrowButtonClicked(); }));
    opponent->ShowOpponent();
    opponent->ShowHp(Model().Data.opponent.hp, Model().Data.roundMaxHP);
    opponent->Stand("red_idle");
    PrepareThrow();
}

void PenguinContestConsumeMenu::PrepareThrow() {
    attackResolved = appleDipping = false;
    throwButton->interactable = true;
    ShowScore();
    wheel->ResetToInitial();
    playerSkeleton->ClearTracks();
    playerSkeleton->PlayClip("red_idle", true);
    handSkeleton->PlayClip("idle", true);
    // The home position is read once, before a throw has moved the apple. Reading it on later
    // calls would store the place where the last flight ended.
    if (!appleHome) appleHome = appleRoot->GetLocalPosition();
    appleRoot->SetLocalPosition(*appleHome);
    appleRoot->GetObject().SetActive(true);
    for (auto& highlight : pointerSkeletons) highlight->GetObject().SetActive(false);
    for (auto& number : segmentNums) number->SetScale(1);
}

void PenguinContestConsumeMenu::ShowScore() {
    throwScoreText->SetText(
        Format("{0}/{1}", Model().Data.contestScore, PenguinContestModel::AttackCostScore));
}

void PenguinContestConsumeMenu::BeginThrowGuide() {
    TutorialFront::Get().CheckAndShow(
        PenguinContest_G2_S2,
        {.at = &throwButton->GetTransform(), .owner = &Showing(), .sprites = PenguinTipSprites()});
}

void PenguinContestConsumeMenu::SetBackButtonActive(bool isActive) {
    // The menu calls this on each update, so a repeated state must return here; otherwise the fade
    // would start over each time and not get to its end.
    if (std::exchange(isBackButtonActive, isActive) == isActive) return;
    GroupAlpha& look = backButton->GetObject().FindOrAdd<GroupAlpha>();
    Motion::Kill(look);
    look.blocksTouches = false;
    // A finished fade-out has left the object inactive, so it must be switched on before it can
    // fade in. When fading out it stays active until the callback below.
    backButton->GetObject().SetActive(true);
    Motion::Fade(look, isActive ? 1 : 0, BackButtonFadeDuration)
        .OnComplete(On(this, [=, &look, this] {
            look.blocksTouches = isActive;
            backButton->GetObject().SetActive(isActive);
        }));
}

bool PenguinContestConsumeMenu::CanShowInfo() const {
    return !IsThrowing() && !wheel->IsRunning();
}

void PenguinContestConsumeMenu::OnThrowButtonClicked() {
    if (attackResolved) return;
    TutorialFront& guide = TutorialFront::Get();
    // In the lesson the first press only demonstrates the swing, and the button stays disabled
    // until the wheel reports back. The press after that resolves a throw even if the wheel is no
    // longer running, because the next branch also accepts the lesson's second step.
    if (guide.IsIn(PenguinContest_G2_S2)) {
        guide.Finish(PenguinContest_G2_S2);
        guide.CheckAndShow(PenguinContest_G2_S3, {.at = &throwButton->GetTransform(),
                                                  .area = throwGuideRangeRef,
                                                  .owner = &Showing(),
                                                  .sprites = PenguinTipSprites()});
        throwButton->interactable = false;
        wheel->StartSwingUntilReturnZero(On(this, [this] { throwButton->interactable = true; }));
    } else if (guide.IsIn(PenguinContest_G2_S3) || wheel->IsRunning()) {
        // A double tap does not aim: it would spend the apples on a weak throw.
        if (Clock::UnscaledTime() - swingBegan < DoubleTapTime) return;
        guide.Finish(PenguinContest_G2_S3);
        ResolveThrow();
    } else {
        // With a swing begun at 10.0 seconds, a press at 10.3 is ignored since 0.3 is below
        // DoubleTapTime, and one at 10.5 stops the wheel.
        swingBegan = Clock::UnscaledTime();
        wheel->StartSwing();
    }
}

void PenguinContestConsumeMenu::ResolveThrow() {
    attackResolved = true;
    throwButton->interactable = false;
    // The wheel must stand still before its angle is read. It is read twice below, and the damage
    // and the lit segment have to agree.
    wheel->StopSwing();
    // FinishThrow lifts this mask again, so each branch of the chain has to end there.
    Showing().Mask(GlobalMaskReason::StageCompStartRotateAnim);

    const int damage = PenguinContestWheel::EvaluateValue(wheel->CurrentAngle());
    // The model changes here, ahead of the animation. ShowScore follows so that the label shows
    // the score as the attack left it.
    const DuelResult result = PenguinContestManager::Instance().TryPlayerAttack(damage);
    ShowScore();
    const Action<> hit = On(Showing(), [=, this] { PlayOpponentHit(damage, result); });
    HighlightSegment(PenguinContestWheel::EvaluateSegmentIndex(wheel->CurrentAngle()),
                     On(Showing(), [=, this] {
                         // The opponent's last hit came first: nothing is thrown.
                         if (result == DuelResult::Lost) return FinishThrow(result);
                         PlayHandAndApple(hit);
                     }));
}

void PenguinContestConsumeMenu::HighlightSegment(int segment, Action<> done) {
    SoundExtension::PlayAudio("PointLockedSE");
    // Both lists are indexed with at(), so each needs an entry for every segment index that the
    // wheel can return.
    Skeleton& highlight = *pointerSkeletons.at(segment);
    highlight.GetObject().SetActive(true);
    highlight.PlayClip("active");
    Showing()
        .Own(Motion::PunchScale(*segmentNums.at(segment), {0.8f, 0.8f}, NumPunchDuration, 1, 0.5f))
        .Unscaled()
        .OnComplete(std::move(done));
}

void PenguinContestConsumeMenu::PlayHandAndApple(Action<> landed) {
    appleDipping = true;
    // Only the change in the hand's height since this moment moves the apple, not the height
    // itself.
    handDipOriginY = HandHeight();
    // The apple leaves at the clip's event, and at the clip's end when that event does not come.
    const Action<> release = On(Showing(), [=, this] {
        // The first of the two triggers clears the flag and throws; the second finds it cleared
        // and returns. Clearing it also stops LateInFrame from writing the apple's position during
        // the flight.
        if (!std::exchange(appleDipping, false)) return;
        Showing()
            .Own(opponent->CatchApple(*appleRoot, AppleThrowDuration, AppleArcHeight,
                                      AppleThrowMinScale))
            .OnComplete(landed);
    });
    handSkeleton->PlayClip("hit").OnEvent("apple", release).OnComplete(release);
}

float PenguinContestConsumeMenu::HandHeight() const {
    const Skeleton::Part* hand = handSkeleton->FindPart("bone");
    // Without that part the height is 0 at all times, so the apple stays at its home until it is
    // thrown.
    return hand ? hand->place.ty : 0;
}

void PenguinContestConsumeMenu::LateInFrame() {
    // The apple follows the hand downwards only. With an origin of 50, a hand at 30 lowers it by
    // 20, while a hand at 65 would give 15 and is cut to 0.
    if (appleDipping)
        appleRoot->SetLocalPosition(*appleHome +
                                    Vector2(0, std::min(HandHeight() - handDipOriginY, 0.0f)));
}

void PenguinContestConsumeMenu::PlayOpponentHit(int damage, DuelResult result) {
    SoundExtension::PlayAudio("attackSE");
    opponent->ShowDamageFloat(damage);
    // The model already holds the hit points after the attack, so the bar slides to them without
    // subtracting the damage again.
    Showing().Own(opponent->SlideHp(Model().Data.opponent.hp, HpDropDuration));
    const Action<> finish = On(Showing(), [=, this] { FinishThrow(result); });
    // A lost duel does not get here, since ResolveThrow sends it straight to FinishThrow. This
    // branch is therefore the undecided one.
    if (result != DuelResult::Won)
        return PlayThenLoop(*opponent->figure, "red_hit", "red_idle", finish);

    After(AttackStuckSeDelay, [] { SoundExtension::PlayAudio("attack_StuckSE"); });
    PlayThenLoop(*opponent->figure, "red_lose", "red_lose_idle",
                 On(Showing(), [=, this] { After(VictorySettleDelayAfterSkeleton, finish); }));
}

void PenguinContestConsumeMenu::FinishThrow(DuelResult result) {
    // The player has now seen this throw. Committing comes before the return to the main page,
    // where CatchUp compares observed with real hit points and would otherwise replay it.
    Model().CommitObservedHP();
    Showing().Unmask(GlobalMaskReason::StageCompStartRotateAnim);
    // Another throw follows only while both sides stand and the score covers its cost; in all
    // other cases the main page takes over.
    if (result == DuelResult::Undecided && Model().HasEnoughAttackScore()) return PrepareThrow();
    returnToMain();
}
