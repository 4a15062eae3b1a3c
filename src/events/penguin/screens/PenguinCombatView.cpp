/*
 * Shows the duel as the player last saw it and then plays what has changed since. PlayNpcCatchUp
 * compares observed with real hit points, commits them and slides the bars; a loss on the player's
 * side goes on through PlayOpponentAttack, ThrowApple and PlayPlayerHitAfterApple, which calls the
 * completion at the end. These steps share pendingHit and isAppleThrown, so one hit is played at a
 * time.
 */
#include "events/penguin/screens/PenguinCombatView.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/penguin/PenguinContestModel.h"
#include "framework/sound/SoundExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"

FIELDS_OF(PenguinCombatView, player, opponent, startedHitApple, snowBallButton, snowBallScoreText,
          goMergePromptBox, goMergeButton)

namespace {
constexpr float HpStepDuration = 0.6f;
constexpr float AppleThrowDuration = 0.4f, AppleArcHeight = 300;
constexpr const char* InsufficientScoreColor = "#f0574b";

PenguinContestModel& Model() {
    return PenguinContestModel::Instance();
}
}  // namespace

void PenguinCombatView::ShowObserved() {
    const PenguinContestModelData& data = Model().Data;
    player->ShowPlayer();
    // Observed and not real hit points, so that PlayNpcCatchUp still has a difference to play.
    player->ShowHp(data.observedHP, data.roundMaxHP);
    player->Stand("idle");
    opponent->ShowOpponent();
    opponent->ShowHp(data.observedOpponentHP, data.roundMaxHP);
    opponent->Stand("idle");
    startedHitApple->GetObject().SetActive(false);
    HideGoMergeBubble();
    RefreshSnowBallScoreText();
}

void PenguinCombatView::RefreshSnowBallScoreText() {
    const int score = Model().Data.contestScore, cost = PenguinContestModel::AttackCostScore;
    const bool canThrow = Model().HasEnoughAttackScore();
    snowBallScoreText->SetText(
        canThrow ? Format("{0}/{1}", score, cost)
                 : Format("<color={0}>{1}</color>/{2}", InsufficientScoreColor, score, cost));
    const float light = canThrow ? 1 : 0.8f;
    for (Image* part : snowBallButton->GetObject().FindAllBeneath<Image>(true))
        part->SetColour({light, light, light, 1});
}

void PenguinCombatView::ShowGoMergeBubble() {
    goMergePromptBox->SetActive(true);
}

void PenguinCombatView::HideGoMergeBubble() {
    goMergePromptBox->SetActive(false);
}

void PenguinCombatView::PlayNpcCatchUp(bool forceDieOnZero, Action<> onComplete) {
    const PenguinContestModelData& data = Model().Data;
    // Copied before CommitObservedHP, because data refers to the live record and the commit makes
    // both values equal. The opponent's loss is taken early for the same reason.
    const int from = data.observedHP, to = data.realHP;
    const int opponentLoss = std::max(data.observedOpponentHP - data.opponent.hp, 0);
    Model().CommitObservedHP();

    // The opponent's bar falls by one attack's worth in each step.
    constexpr int step = PenguinContestBotCurve::AttackDamage;
    // Part of an attack counts as a full step: a loss of 90 takes (90 + 59) / 60 = 2 steps, or 1.2
    // seconds.
    const float opponentSeconds =
        HpStepDuration * static_cast<float>((opponentLoss + step - 1) / step);
    if (opponentLoss > 0) Showing().Own(opponent->SlideHp(data.opponent.hp, opponentSeconds));

    if (to < from) return PlayOpponentAttack({to < 1, from, to, std::move(onComplete)});
    // The loss was shown before, so there is no apple to throw and just the fall is played.
    if (to < 1 && forceDieOnZero)
        return PlayThenLoop(*player->figure, "lose", "lose_idle", std::move(onComplete));
    After(opponentSeconds, std::move(onComplete));
}

void PenguinCombatView::BeginStartedHitFromNpcAttack(bool fatal, Action<> continueStep) {
    PlayOpponentAttack({.isFatal = fatal, .done = std::move(continueStep)});
}

void PenguinCombatView::ResetStartedHitApple() {
    // Emptied first, so that a late clip event or a landing apple finds no hit to play. The
    // completion of the dropped hit is not called.
    pendingHit.reset();
    Motion::Kill(*startedHitApple);
    startedHitApple->GetObject().SetActive(false);
}

void PenguinCombatView::PlayOpponentAttack(Hit hit) {
    ResetStartedHitApple();
    pendingHit = std::move(hit);
    isAppleThrown = false;
    // The apple leaves at the clip's event, and at the clip's end when that event does not come.
    const Action<> throwApple = On(Showing(), [this] { ThrowApple(); });
    opponent->figure->PlayClip("attack").OnEvent("apple", throwApple).OnComplete(throwApple);
    opponent->figure->Queue("idle", true);
}

void PenguinCombatView::ThrowApple() {
    // Both the clip's event and its end lead here, and the flag lets the first of them through.
    if (!pendingHit || std::exchange(isAppleThrown, true)) return;
    Showing()
        .Own(player->CatchApple(*startedHitApple, AppleThrowDuration, AppleArcHeight))
        .OnComplete(On(Showing(), [this] { PlayPlayerHitAfterApple(); }));
}

void PenguinCombatView::PlayPlayerHitAfterApple() {
    // Taken out before anything is played, so the completion may start a new hit without this one
    // being in its way.
    const auto hit = std::exchange(pendingHit, std::nullopt);
    if (!hit) return;
    SoundExtension::PlayAudio("attackSE");
    player->ShowDamageFloat(hit->from - hit->to);
    Tween slide;
    if (hit->to < hit->from) slide = Showing().Own(player->SlideHp(hit->to, HpStepDuration));
    if (hit->isFatal) return PlayThenLoop(*player->figure, "lose", "lose_idle", hit->done);
    PlayThenLoop(*player->figure, "hit", "idle");
    // Without a loss there is no slide to wait for, so the completion is called at once.
    if (hit->to == hit->from) return hit->done();
    slide.OnComplete(hit->done);
}
