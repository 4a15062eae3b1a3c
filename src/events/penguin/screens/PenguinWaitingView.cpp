/*
 * Stages the wait between duels as chains of timed steps. An opening shows the multiplier to start
 * from, pops up the box and the bubble, and then switches to the new multiplier if it differs.
 * These steps are bound to one `intro`, which is ended before a new opening, before matching and
 * when the view is disabled, so that a late step can't change a screen that has moved on. The
 * search for an opponent belongs to the menu's showing instead.
 */
#include "events/penguin/screens/PenguinWaitingView.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/penguin/PenguinContestModel.h"
#include "framework/sound/SoundExtension.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"

FIELDS_OF(PenguinWaitingView, waitPlayerSkeleton, promptBoxInfo, infoBubble, promptInfoButton,
          multiplyText, promptScoreText, multipleBgByMultiplier, bubbleMultiplierMarks,
          bubbleMultiplierArrow, promptInfoEffect, victoryHintRef, failHintRef, startButton,
          spinner, matchMask, waitToStartedLoadingIcon)

namespace {
constexpr float PromptDelay = 0.45f, BubbleDelay = 0.45f, RowDelay = 0.15f, EffectDelay = 0.3f;
constexpr float BubbleNormalScale = 0.78f, BubbleSwitchDuration = 0.4f;
constexpr float MatchAloneDuration = 0.6f, SyncedSpinDuration = 0.8f, PauseBeforeSwitch = 0.3f;
constexpr float CoverDegreesPerSecond = 420;

// The position is read when the hint appears, not when it is prepared. `at` is held by reference
// and `term` as a bare pointer, so both must outlive the action.
Action<> Hint(const char* term, const Transform& at) {
    return On(at, [term, &at] { UIExtension::ShowWeakHint(term, at.GetPosition()); });
}
}  // namespace

void PenguinWaitingView::PlayWaitOpenIntro(int wonMultiplier, bool walksIn) {
    intro.End();
    spinner->Reset();
    for (SceneObject* part :
         {&promptBoxInfo->GetObject(), &infoBubble->GetObject(), matchMask.Get(),
          &bubbleMultiplierArrow->GetObject(), promptInfoEffect.Get()})
        part->SetActive(false);
    promptInfoButton->OnInit(On(this, [this] {
        // ShowWaitOpenPiece grows the bubble from scale 0, and an intro that ends midway may leave
        // it small.
        infoBubble->SetScale(1);
        infoBubble->GetObject().SetActive(!infoBubble->GetObject().IsActiveSelf());
    }));
    waitPlayerSkeleton->SetSpeed(1);
    waitPlayerSkeleton->PlayClip("blue_idle", true);
    if (walksIn) PlayThenLoop(*waitPlayerSkeleton, "blue_in", "blue_idle");

    // The view begins with the multiplier of the round that is over.
    PenguinContestModel& model = PenguinContestModel::Instance();
    const int next = model.Data.currentMultiplier, lost = model.ConsumePendingFailMultiplierFrom();
    // A loss outweighs a win: with `lost` above `next` this is no upgrade, whatever was won.
    const bool isUpgrade = lost <= next && wonMultiplier > 0 && wonMultiplier < next;
    // Won 2 and next 3: begins with 2 and rises. Lost 3 and next 1: begins with 3 and falls. With
    // neither, `first` equals `next` and nothing switches later.
    const int first = isUpgrade ? wonMultiplier : std::max(lost, next);
    const auto* round = model.GetUpcomingRoundConfig();
    const int score = round ? std::max(round->RewardScore, 0) : model.Data.roundRewardScore;
    // Beside a multiplier that is about to change stands the model's present reward;
    // ChangeMultiplier brings `score` along with the new one.
    ApplyPromptMultiplier(first, first == next ? score : model.Data.roundRewardScore);
    ApplyBubbleMultiplierScales(first, true);

    Action<> hint;
    if (wonMultiplier > 0) hint = Hint("UI.PenguinContest.WinHit", *victoryHintRef);
    // Whenever `first` differs from `next`, one of these two conditions has held, so
    // ChangeMultiplier gets a hint that is set.
    if (lost > next) hint = Hint("UI.PenguinContest.LoseHit", *failHintRef);

    Sequence steps(*this);
    steps.Wait(PromptDelay)
        .Call(On(intro, [this] { ShowWaitOpenPiece(*promptBoxInfo); }))
        .Wait(BubbleDelay);
    // Until the first guide is finished the bubble doesn't open by itself. If the multiplier
    // changes, the hint is left to ChangeMultiplier, so that it appears with the switch.
    if (model.Data.isGuide1Finished) {
        steps.Call(On(intro, [this] { ShowWaitOpenPiece(*infoBubble); }));
        if (first == next) steps.Call(hint);
    }
    if (first != next) {
        steps.Wait(RowDelay).Call(
            On(intro, [=, this] { ChangeMultiplier(isUpgrade, next, score, hint); }));
    }
    intro.Own(steps.Unscaled());
}

void PenguinWaitingView::ShowWaitOpenPiece(Transform& piece) {
    piece.GetObject().SetActive(true);
    piece.SetScale(0);
    intro.Own(Motion::Scale(piece, 1, 0.3f).Ease(Ease::OutBack).Unscaled());
}

void PenguinWaitingView::ChangeMultiplier(bool isUpgrade, int multiplier, int rewardScore,
                                          const Action<>& hint) {
    // Runs at once after a loss, but after a win only when the arrow's clip is complete.
    const Action<> switchBubble = On(intro, [=, this] {
        bubbleMultiplierArrow->GetObject().SetActive(false);
        ApplyBubbleMultiplierScales(multiplier, false);
        hint();
    });
    SoundExtension::PlayAudio(isUpgrade ? "Penguin_LevelUpSE" : "Penguin_LevelDownSE");
    if (isUpgrade) {
        // It leads from the former mark to this one.
        const int to = std::clamp<int>(multiplier, 2, std::ssize(bubbleMultiplierMarks)) - 1;
        // For multiplier 3 `to` is 2, and the arrow stands halfway between marks[1] and marks[2].
        // The lower bound of 2 keeps `to - 1` from falling below 0.
        bubbleMultiplierArrow->GetTransform().SetPosition(
            Between(bubbleMultiplierMarks[to - 1]->GetPosition(),
                    bubbleMultiplierMarks[to]->GetPosition(), 0.5f));
        bubbleMultiplierArrow->GetObject().SetActive(true);
        bubbleMultiplierArrow->PlayClip("idle").OnComplete(switchBubble);
    } else {
        switchBubble();
    }
    // The timer belongs to the menu's showing, the step to `intro`; ending the intro must keep the
    // prompt from changing.
    After(EffectDelay, On(intro, [=, this] {
              ApplyPromptMultiplier(multiplier, rewardScore);
              promptEffect.Play(*promptInfoEffect, 1);
          }));
}

// The background is limited to those there are, the text is not: with three backgrounds,
// multiplier 5 shows the third and reads x5.
void PenguinWaitingView::ApplyPromptMultiplier(int multiplier, int rewardScore) {
    ShowOnlyMultiplier(multipleBgByMultiplier, multiplier);
    multiplyText->SetText(Format("x{0}", multiplier));
    promptScoreText->SetText(std::to_string(rewardScore));
}

void PenguinWaitingView::ApplyBubbleMultiplierScales(int multiplier, bool instant) {
    for (int i = 0; i < std::ssize(bubbleMultiplierMarks); ++i) {
        Transform& bubble = *bubbleMultiplierMarks[i];
        // Marks count from 0 and multipliers from 1, so multiplier 2 lights marks[1].
        const bool isActive = i + 1 == multiplier;
        const float scale = isActive ? 1 : BubbleNormalScale;
        bubble.GetObject().FindBeneath<Skeleton>(true)->GetObject().SetActive(isActive);
        if (instant) {
            bubble.SetScale(scale);
        } else {
            intro.Own(Motion::Scale(bubble, scale, BubbleSwitchDuration).Ease(Ease::OutBack));
        }
    }
}

void PenguinWaitingView::PauseMatchSpin() {
    Motion::Kill(*spinner->waitingMarkOnStartButton);
}

void PenguinWaitingView::PlayMatching(Action<> onReadyToSwitch) {
    // Comes first, or a pending step of the opening could bring back the box and the bubble hidden
    // below.
    intro.End();
    promptBoxInfo->GetObject().SetActive(false);
    infoBubble->GetObject().SetActive(false);
    spinner->PlayRotatingAnim(MatchAloneDuration + SyncedSpinDuration, {});

    Sequence steps(*this);
    steps.Wait(MatchAloneDuration).Call(On(this, [this] { matchMask->SetActive(true); }));
    // The button's mark turns for 1.4 s in all. After 0.6 s the cover appears, and its icon turns
    // by -420 * 0.8 = -336 degrees during the remaining 0.8 s.
    steps.Append(Motion::Rotate(*waitToStartedLoadingIcon,
                                -CoverDegreesPerSecond * SyncedSpinDuration, SyncedSpinDuration,
                                Turn::Full)
                     .Relative()
                     .Ease(Ease::Linear));
    // The penguin freezes here; PlayWaitOpenIntro sets its speed back to 1.
    steps.Call(On(this, [this] { waitPlayerSkeleton->SetSpeed(0); })).Wait(PauseBeforeSwitch);
    Showing().Own(steps.Unscaled().OnComplete(std::move(onReadyToSwitch)));
}
