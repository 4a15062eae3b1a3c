/*
 * Fills and switches the parts that contest screens share: racer badges, point bubbles, the
 * matching mark, the farewell text and the countdown. The parts hold no contest state; the screen
 * passes in what they show. Badges and bubbles set both of their looks on each call, so one widget
 * can change between player and rival.
 */
#include "events/kit/contest/ContestWidgets.h"

#include "engine/base/Chance.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/contest/Contests.h"
#include "services/language/LocalizedText.h"
#include "ui/bars/HeadPortrait.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF(RacerBadge, headPortrait, youMark | MayBeMissing, competitorNameText | MayBeMissing)
FIELDS_OF(PointsBubble, myBubbleRoot, competitorBubbleRoot, myTokenNumText, competitorTokenNumText)
FIELDS_OF(MatchingSpinner, textOnStartButton, waitingMarkOnStartButton)
FIELDS_OF(ContestFarewell, wonAllText, overText, reachedRoot, reachedText)

void RacerBadge::ShowPlayer() {
    // Without ids the portrait is the player's own; a rival's ids are passed in.
    headPortrait->Refresh();
    if (youMark) youMark->SetActive(true);
    if (competitorNameText) competitorNameText->GetObject().SetActive(false);
}

void RacerBadge::ShowRival(const std::string& name, int portraitID, int frameID) {
    headPortrait->Refresh(portraitID, frameID);
    if (youMark) youMark->SetActive(false);
    if (!competitorNameText) return;
    competitorNameText->GetObject().SetActive(true);
    competitorNameText->SetText(name);
}

void RacerBadge::Release() {
    headPortrait->Release();
}

void PointsBubble::Show(bool isPlayer, int points) {
    // Only the bubble that is shown gets the new number; the hidden one keeps its old text until
    // its next turn.
    myBubbleRoot->SetActive(isPlayer);
    competitorBubbleRoot->SetActive(!isPlayer);
    (isPlayer ? myTokenNumText : competitorTokenNumText)->SetText(std::to_string(points));
}

void PointsBubble::Hide() {
    myBubbleRoot->SetActive(false);
    competitorBubbleRoot->SetActive(false);
}

void MatchingSpinner::Reset() {
    // The turn has to stop first, or it would go on changing the rotation that is set next.
    Motion::Kill(*waitingMarkOnStartButton);
    waitingMarkOnStartButton->SetRotation(0);
    waitingMarkOnStartButton->GetObject().SetActive(false);
    textOnStartButton->SetActive(true);
}

void MatchingSpinner::PlayRotatingAnim(float seconds, Action<> found) {
    textOnStartButton->SetActive(false);
    waitingMarkOnStartButton->GetObject().SetActive(true);
    // Two full turns, at an even speed, however long the search takes. The label stays hidden
    // afterwards until Reset brings it back.
    Motion::Rotate(*waitingMarkOnStartButton, -720, seconds, Turn::Full)
        .Ease(Ease::Linear)
        .OnComplete(std::move(found));
}

void ContestFarewell::Show(int reached, int all) {
    // Without the first test, 0 of 0 would count as having won everything. 3 of 3 congratulates, 3
    // of 5 says that the contest is over.
    const bool hasWonAll = all > 0 && reached >= all;
    wonAllText->SetActive(hasWonAll);
    overText->SetActive(!hasWonAll);
    reachedRoot->SetActive(reached > 0);
    reachedText->SetParameterValue("0", std::to_string(reached));
    reachedText->SetParameterValue("1", std::to_string(all));
}

void ShowPhase(ContestPhase phase, CountdownTimer& countdown, SceneObject& lastChance) {
    // The countdown also stays in the phase Over, unlike on the map button, which hides it then.
    countdown.GetObject().SetActive(phase != ContestPhase::LastChance);
    lastChance.SetActive(phase == ContestPhase::LastChance);
}

void RandomSkeletonOffset::WhenStarted() {
    // An object without a skeleton, or one that plays nothing at the moment, is left as it is.
    const auto* figure = GetObject().Find<Skeleton>();
    if (!figure) return;
    Skeleton::Play play = figure->GetCurrent();
    if (play.IsCurrent()) play.SetTime(Chance::Range(0.0f, play.GetDuration()));
}

void Restart(SceneObject& effect) {
    effect.SetActive(false);
    effect.SetActive(true);
}
