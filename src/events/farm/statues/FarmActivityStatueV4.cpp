/*
 * Plays a character on two skeletons: statueSpine is the book, statueSpine2 the figure that comes
 * in, turns round and goes out. StatueInit opens the book and lets the figure in;
 * StatueUpgradeAnim1 runs the celebration and ends in OpenStore; StatueUpgradeAnim2 brings the
 * figure in again. The sequences wait for the lengths of the clips, which SecondsOf reads from the
 * skeletons, so other clips need no new numbers here.
 */
#include "events/farm/statues/FarmActivityStatueV4.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "engine/motion/Ease.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/SkeletonData.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "ui/effects/skeletons/PlayThenLoop.h"

FIELDS_OF_AFTER(FarmActivityStatueV4, FarmActivityStatueV3, beforeFinalTextBubbleBg, leftStageImgs,
                rightStandImg, rightSitImg, StandSpine, FinalEffct, sadEmo, angryEmo, happy1Emo,
                happy2Emo)

namespace {
constexpr float EmoScaleDuration = 0.3f, EmoHoldDuration = 0.4f, BubbleHoldDuration = 0.8f;
// Used when neither skeleton has the clip, so that the sequences keep a sensible pace without it.
constexpr float FlipFallback = 0.5f, InOutFallback = 0.6f;

// Runs `action` at the clip's event or at its end, whichever comes first.
void AtEventOrEnd(Skeleton::Play play, const std::string& event, Action<> action) {
    // Event and end share this holder. The first of them takes the action out and leaves null
    // behind, so a clip that has the event does not run it again when it completes.
    const auto pending = std::make_shared<Action<>>(std::move(action));
    const Action<> once = Always([pending] { std::exchange(*pending, nullptr)(); });
    play.OnEvent(event, once).OnComplete(once);
}
}  // namespace

float FarmActivityStatueV4::SecondsOf(const std::string& clip, float fallback) const {
    // The figure is asked before the book, so its clip wins if both have one of that name. The
    // floor of 0.01 s keeps a clip without length from giving a wait of zero.
    for (const auto& figure : {statueSpine2, statueSpine})
        if (const auto* found = figure->GetData() ? figure->GetData()->FindClip(clip) : nullptr)
            return std::max(found->length, 0.01f);
    return fallback;
}

// Adds up the waits of StatueUpgradeAnim1 and must change along with them. With both fallbacks
// that is 0.5 + 0.3 + 0.4 + 0.8 + 0.6 = 2.6 s, and 5 stored props add 1.5 s for the release.
float FarmActivityStatueV4::PredictAutoPopStoredItemsTime() const {
    return SecondsOf("flip", FlipFallback) + EmoScaleDuration + EmoHoldDuration +
           BubbleHoldDuration + SecondsOf("out", InOutFallback) +
           FarmActivityStatueV3::PredictAutoPopStoredItemsTime();
}

void FarmActivityStatueV4::StatueInit() {
    HideEmotes(true);
    HideCharacterUi();
    AtEventOrEnd(statueSpine->PlayClip("book_open"), "in",
                 On(Showing(), [this] { PlayCharInThenIdle(true); }));
    statueSpine->Queue("book_idle", true);
}

// ---- The character

void FarmActivityStatueV4::HideCharacterUi() {
    // Clears whatever an earlier stage left on show, standing or sitting, so an entrance can start
    // from any state.
    for (const auto& image : leftStageImgs) image->SetActive(false);
    for (const auto& part : {rightStandImg, rightSitImg, StandSpine}) part->SetActive(false);
    FinalEffct->GetObject().SetActive(false);
    statueSpine2->GetObject().SetActive(false);
}

void FarmActivityStatueV4::PlayCharInThenIdle(bool standingFigureFollows) {
    HideCharacterUi();
    statueSpine2->GetObject().SetActive(true);
    // StatueInit passes true and lets this callback bring the standing figure. StatueUpgradeAnim2
    // passes false, because its own sequence shows the figure together with the speech.
    PlayThenLoop(*statueSpine2, "in", "idle", On(Showing(), [=, this] {
        if (standingFigureFollows) StandSpine->SetActive(true);
    }));
    statueSpine2->UpdateNow();
    // Lights the one picture whose index is the stage's place: place 2 shows the third and hides
    // the others.
    int place = 0;
    for (const auto& image : leftStageImgs)
        image->SetActive(place++ == PlaceInPass(Staged().GetStage()));
    rightStandImg->SetActive(true);
}

void FarmActivityStatueV4::PlaySpineFlipThenSit(bool isFinal) {
    StandSpine->SetActive(false);
    statueSpine2->GetObject().SetActive(true);
    // The standing picture gives way to the sitting one in the middle of the turn, at the clip's
    // event, or at its end if the event does not come.
    AtEventOrEnd(statueSpine2->PlayClip("flip"), "flip", On(Showing(), [=, this] {
                     rightStandImg->SetActive(false);
                     rightSitImg->SetActive(true);
                     if (isFinal) Play(*FinalEffct);
                 }));
    statueSpine2->Queue("idle", true);
}

void FarmActivityStatueV4::PlaySpineOut() {
    FinalEffct->GetObject().SetActive(false);
    // The pictures stay until the figure has left; the effect above goes at once.
    statueSpine2->PlayClip("out").OnComplete(On(Showing(), [this] { HideCharacterUi(); }));
}

void FarmActivityStatueV4::ShowEmotes(bool isFinal) {
    for (const auto& emote : {isFinal ? happy1Emo : sadEmo, isFinal ? happy2Emo : angryEmo}) {
        // An earlier scaling may still run and would pull against the new one, so it is killed
        // before the scale is set to 0.
        Motion::Kill(*emote);
        emote->SetScale(0);
        Showing().Own(Motion::Scale(*emote, 1, EmoScaleDuration).Ease(Ease::OutBack));
    }
}

void FarmActivityStatueV4::HideEmotes(bool atOnce) {
    // Goes through both pairs, so the caller need not know which one ShowEmotes picked.
    for (const auto& emote : {sadEmo, angryEmo, happy1Emo, happy2Emo}) {
        Motion::Kill(*emote);
        if (atOnce) {
            emote->SetScale(0);
        } else {
            Showing().Own(Motion::Scale(*emote, 0, 0.2f).Ease(Ease::InBack));
        }
    }
}

// ---- The stages

void FarmActivityStatueV4::StatueUpgradeAnim1() {
    // Place 0 picks the final background, the happy pair, the effect and the closing text; other
    // places get the sad and angry pair.
    const bool isFinal = PlaceInPass(Staged().GetStage()) == 0;
    normalTextBubbleBg->SetActive(false);
    beforeFinalTextBubbleBg->SetActive(!isFinal);
    finalTextBubbleBg->SetActive(isFinal);
    PlaySpineFlipThenSit(isFinal);
    // With the fallbacks the feelings show at 0.5 s, the bubble at 1.2 s, the figure starts to
    // leave at 2.0 s and the store opens at 2.6 s. The last step is what lifts the ban on the
    // stored props.
    NewSequence()
        .Wait(SecondsOf("flip", FlipFallback))
        .Call(On(this, [=, this] { ShowEmotes(isFinal); }))
        .Wait(EmoScaleDuration + EmoHoldDuration)
        .Call(On(this, [=, this] { Say(isFinal ? ".StartFinalBuilding" : ".BuildComplete"); }))
        .Wait(BubbleHoldDuration)
        .Call(On(this,
                 [this] {
                     HideEmotes(false);
                     HideTextBubble();
                     PlaySpineOut();
                 }))
        .Wait(SecondsOf("out", InOutFallback))
        .Call(On(this, [this] { OpenStore(); }));
}

void FarmActivityStatueV4::StatueUpgradeAnim2() {
    // The mask is taken off in the sequence's last step, so steps added here must go before that
    // one.
    Showing().Mask(BuildingMask);
    ShowBubbleBackground(false);
    // ShowBubbleBackground belongs to the third skin and does not know this extra background.
    beforeFinalTextBubbleBg->SetActive(false);
    PlayCharInThenIdle(false);
    NewSequence()
        .Wait(SecondsOf("in", InOutFallback))
        .Call(On(this,
                 [this] {
                     StandSpine->SetActive(true);
                     Say(".StartBuilding");
                 }))
        .Wait(0.9f)
        .Call(On(this, [this] {
            HideTextBubble();
            Showing().Unmask(BuildingMask);
        }));
}
