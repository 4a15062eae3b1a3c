/*
 * Runs a speech bubble that is shown and hidden in turn, and lets the chicks and the mood follow
 * the line that is spoken. Talk sets the pool of lines; from then on the clock in OnUpdate and the
 * taps on clickArea both go through ChangeBubbleState. Each time the bubble comes back,
 * GetRandomDialogue picks a line and SetDialogue, which a theme may override, dresses the scene
 * for it. PlayWinningAnim narrows the pool to the victory line and flies in the last three chicks.
 */
#include "events/parrot/screens/ParrotBackground.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "services/language/LocalizedText.h"
#include "ui/buttons/DelayButton.h"

// The optional fields are read in the base versions of SetDialogue and PlayParrotFlyInAnim, which
// the Hamster theme overrides. A scene that uses the base class needs them all.
FIELDS_OF(ParrotBackground, clickArea, bubble, dialogueLocalize, character | MayBeMissing,
          parrots | MayBeMissing, parrot4From | MayBeMissing, parrot4To | MayBeMissing,
          parrot5From | MayBeMissing, parrot5To | MayBeMissing)
FIELDS_OF_AFTER(ParrotBackground_Hamster, ParrotBackground, background, image_sad, image_happy,
                image_shock)

namespace {
constexpr float Interval = 5;  // seconds that the bubble is shown, and then hidden
constexpr int FirstGladLine = 3, VictoryLine = 5, SadLine = 6;
constexpr float SmallBubble = 0.2f;
}  // namespace

// The pool must not be empty, since GetRandomDialogue falls back on its front.
void ParrotBackground::Talk(std::vector<int> lines) {
    clickArea->OnInit(On(this, &ParrotBackground::ChangeBubbleState));
    validDialoguePool = std::move(lines);
    lastChangeTime = 0;
    GetRandomDialogue();
    ShowBubble();
}

void ParrotBackground::OnUpdate(float elapseSeconds) {
    lastChangeTime += elapseSeconds;
    if (lastChangeTime > Interval) ChangeBubbleState();
}

// The mask is dropped here too, so a flight that is cut short can't leave it raised.
void ParrotBackground::OnRelease() {
    clickArea->OnReset();
    Motion::Kill(*bubble);
    Motion::Kill(*this, true);
    flyInMask.Drop();
}

// Takes the first line that differs from the last one, so two lines alternate: of {3, 4}, 3 is
// followed by 4 and 4 by 3. A pool of one line repeats it.
void ParrotBackground::GetRandomDialogue() {
    const auto other =
        std::ranges::find_if(validDialoguePool, [this](int line) { return line != buffer; });
    buffer = other == validDialoguePool.end() ? validDialoguePool.front() : *other;
    SetDialogue(buffer);
}

void ParrotBackground::SetDialogue(int line) {
    const bool isGlad = FirstGladLine <= line && line <= VictoryLine;
    const int chicks = line == VictoryLine ? 5 : isGlad ? 2 : 0;
    for (int i = 0; const auto& parrot : parrots) parrot->GetObject().SetActive(i++ < chicks);
    const std::string clip = isGlad ? "idle" : line == SadLine ? "sad" : "suspicious";
    // Several lines share a clip; one that is already playing is left to run on rather than
    // started anew.
    const Skeleton::Play playing = character->GetCurrent();
    if (!playing.IsCurrent() || playing.GetClip() != clip) character->PlayClip(clip, true);
    dialogueLocalize->SetTerm(Format("ParrotActivity.dialogue{0}", line));
}

void ParrotBackground_Hamster::SetDialogue(int line) {
    picture.Load(*background,
                 line < FirstGladLine ? image_shock
                 : line == SadLine    ? image_sad
                                      : image_happy,
                 {}, false);
    dialogueLocalize->SetTerm(Format("ParrotActivity.Hamster.dialogue{0}", line));
}

void ParrotBackground::ChangeBubbleState() {
    // Reset even when the tween below turns the call away, so a tap during the motion also puts
    // off the next change by a full interval.
    lastChangeTime = 0;
    if (Motion::IsTweening(*bubble)) return;
    if (bubble->GetObject().IsActiveSelf()) return HideBubble();
    GetRandomDialogue();
    ShowBubble();
}

void ParrotBackground::ShowBubble() {
    bubble->GetObject().SetActive(true);
    // Starts small whatever scale was left behind, then overshoots to 1.1 and settles at 1, within
    // 0.2 seconds.
    bubble->SetScale(SmallBubble);
    Sequence(*bubble)
        .Append(Motion::Scale(*bubble, 1.1f, 0.15f))
        .Append(Motion::Scale(*bubble, 1, 0.05f));
}

void ParrotBackground::HideBubble(Action<> hidden) {
    Motion::Scale(*bubble, SmallBubble, 0.2f).OnComplete(On(this, [this, hidden] {
        bubble->GetObject().SetActive(false);
        hidden();
    }));
}

void ParrotBackground::PlayWinningAnim() {
    constexpr float UntilVictoryLine = 1.5f;
    validDialoguePool = {VictoryLine};
    // Sets the clock to 3.5 of 5 seconds, so OnUpdate brings the bubble back with the victory line
    // about 1.5 seconds from now, when hiding it (0.2 seconds) is long over.
    lastChangeTime = Interval - UntilVictoryLine;
    // A motion still under way would make two tweens fight over the scale. If it was hiding the
    // bubble, the bubble is still active and is hidden afresh below.
    Motion::Kill(*bubble);
    if (!bubble->GetObject().IsActiveSelf()) return PlayParrotFlyInAnim();
    HideBubble(On(this, &ParrotBackground::PlayParrotFlyInAnim));
}

void ParrotBackground::PlayParrotFlyInAnim() {
    constexpr float FlightSeconds = 0.6f;
    // With fewer than five chicks, at() throws here.
    Skeleton &third = *parrots.at(2), &fourth = *parrots.at(3), &fifth = *parrots.at(4);
    for (Skeleton* parrot : {&third, &fourth, &fifth}) parrot->GetObject().SetActive(true);
    // The start poses are set before the motion begins: the third chick fades in where it is,
    // while the other two move in from their From points.
    third.SetAlpha(0);
    fourth.GetTransform().SetPosition(parrot4From->GetPosition());
    fifth.GetTransform().SetPosition(parrot5From->GetPosition());
    flyInMask.Raise(GlobalMaskReason::ParrotEndingAnim);
    Sequence(*this)
        .Append(Motion::Fade(third, 1, 0.4f))
        .Join(Motion::Move(fourth, parrot4To->GetPosition(), FlightSeconds))
        .Join(Motion::Move(fifth, parrot5To->GetPosition(), FlightSeconds))
        .OnKilled(On(this, [this] { flyInMask.Drop(); }));
}
