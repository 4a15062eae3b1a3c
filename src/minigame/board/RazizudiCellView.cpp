/*
 * Draws a cell from the state it is given and passes its touches to the listeners from Bind. Bind
 * sets the look without animation, while Refresh compares the new state with the shown one and
 * picks the animation for the change. The press, the punch and the entry all scale cellBody, so
 * each kills the running scale motion before it starts its own. The hint methods work on copies
 * and leave displayedState alone.
 */
#include "minigame/board/RazizudiCellView.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "minigame/board/RazizudiCatSkeletonPlayer.h"
#include "minigame/board/RazizudiMarkView.h"

FIELDS_OF(RazizudiCellView, cellBody, background, mark, catSkeletonPlayer, tutorialHintFrame)

using State = RazizudiCellState;

namespace {
constexpr float PunchScale = 0.9f, PressScale = 0.94f;
constexpr float TutorialHintAlphaMin = 50.f / 255, TutorialHintPulseSeconds = 0.65f;
constexpr float MergeEffectSeconds = 1.3f;
}  // namespace

void RazizudiCellView::Bind(int index, int paletteIndex, State state, Touches listeners) {
    cellIndex = index;
    displayedState = state;
    touches = std::move(listeners);
    background->SetColour(RazizudiRegionColorPalette::GetColor(paletteIndex));
    tutorialHintFrame->GetObject().SetActive(false);
    mark->Show(state);
    if (state == State::Cat) {
        catSkeletonPlayer->SetIdleStatic();
    } else {
        catSkeletonPlayer->Hide();
    }
}

void RazizudiCellView::Refresh(State state) {
    const State before = std::exchange(displayedState, state);
    // The same state again plays nothing, so the whole board can be refreshed after any move.
    if (state == before) return;
    // PlayCatAppear checks displayedState, which is already Cat here, and does its own punch,
    // hence the return.
    if (state == State::Cat) return PlayCatAppear(true);
    catSkeletonPlayer->Hide();
    if (state == State::Marked) {
        mark->PlayDraw(0);
    } else if (state == State::WrongMarked) {
        // A change from Cat to Empty plays nothing on the mark, because the mark was hidden when
        // the cat came.
        mark->PlayWrongPlacement();
    } else if (before != State::Cat) {
        mark->PlayDisappear(before);
    }
    Punch();
}

void RazizudiCellView::OnRelease() {
    mergeEffect.GiveBack();
}

void RazizudiCellView::PlayCatAppear(bool withCellPunch) {
    if (displayedState != State::Cat) return;
    // Brings the body to full scale and alpha first, so a cat placed during the entry does not
    // punch from a half-grown cell. It also ends a press, so the later release has nothing to
    // undo.
    KillEntryVisual();
    mark->Show(State::Cat);
    catSkeletonPlayer->PlayAppear();
    if (withCellPunch) Motion::PunchScale(*cellBody, {0.08f, 0.08f}, 0.198f, 1, 0.35f);
}

void RazizudiCellView::PlayCatUpset(bool keepsCrying) {
    if (displayedState != State::Cat) return;
    if (keepsCrying) {
        catSkeletonPlayer->PlayCryLoop();
    } else {
        catSkeletonPlayer->PlayFrustratedOnce();
    }
}

void RazizudiCellView::PlayMergeEffect(SceneObject& layer) {
    if (displayedState != State::Cat) return;
    const Vector2 middle = GetTransform().ToSpaceOf(layer.GetTransform(), {0, 0});
    // The length of one unit of the cell, measured in the layer. If (1, 0) lands 1.5 to the right
    // of the middle, the effect is scaled by 1.5.
    const float scale = GetTransform().ToSpaceOf(layer.GetTransform(), {1, 0}).x - middle.x;
    mergeEffect.Show("PropMergeEffect", layer, On(this, [=](SceneObject& effect) {
                         effect.GetTransform().SetLocalPosition(middle);
                         effect.GetTransform().SetScale(scale);
                         if (auto* burst = effect.FindBeneath<Skeleton>()) burst->PlayClip("01");
                     }));
    mergeEffect.GiveBackAfter(MergeEffectSeconds);
}

void RazizudiCellView::PlayEntryVisual(float delay, float fadeDuration, float scaleDuration,
                                       float maxScale) {
    // The curve reaches 1.1, but the caller's limit cuts it: with a maxScale of 1.042 the cell
    // holds there until the curve falls below it.
    static const EaseCurve EntryScaleCurve(
        std::vector<Vector2>{{0, 0}, {0.293f, 1.1f}, {0.45f, 0.968f}, {0.567f, 0.999f}, {1, 1}});
    ResetScale(0);
    background->SetAlpha(0);
    Motion::Fade(*background, 1, fadeDuration).Ease(Ease::OutSine).Delay(delay);
    const auto grow = On(this, [this, maxScale](float time) {
        cellBody->SetScale(std::min(EntryScaleCurve.At(time), maxScale));
    });
    Motion::Number(*cellBody, 0, 1, scaleDuration, grow).Delay(delay);
}

// Jumps to the end of the entry, whether or not it had begun: opaque, full scale and no press.
void RazizudiCellView::KillEntryVisual() {
    Motion::Kill(*background);
    background->SetAlpha(1);
    isPressScaled = false;
    ResetScale();
}

void RazizudiCellView::PlayTutorialHint() {
    // Ends an earlier pulse, which loops without end and would otherwise fight the new one over
    // the alpha.
    Motion::Kill(*tutorialHintFrame);
    tutorialHintFrame->GetObject().SetActive(true);
    tutorialHintFrame->alpha = TutorialHintAlphaMin;
    Motion::Fade(*tutorialHintFrame, 1, TutorialHintPulseSeconds)
        .Ease(Ease::Linear)
        .Loops(-1, Loop::Yoyo);
}

void RazizudiCellView::PlayHintCatPrompt() {
    // Goes straight to the player, since PlayCatAppear would return: the copied cell need not hold
    // a cat in the game.
    catSkeletonPlayer->PlayAppear();
    PlayTutorialHint();
}

void RazizudiCellView::PlayHintMarkPreview(float delay) {
    mark->PlayDraw(delay);
    Punch(delay);
}

void RazizudiCellView::ResetScale(float to) {
    Motion::Kill(*cellBody);
    cellBody->SetScale(to);
}

// A finger that is down owns the scale.
void RazizudiCellView::Punch(float delay) {
    if (isPressScaled) return;
    ResetScale();
    Sequence(*cellBody)
        .Wait(delay)
        .Append(Motion::Scale(*cellBody, PunchScale, 0.051f))
        .Append(Motion::Scale(*cellBody, 1, 0.1f));
}

void RazizudiCellView::PointerDown(PointerEvent&) {
    // Set before the listener runs, so that a Refresh it causes does not punch against the finger.
    isPressScaled = true;
    Motion::Kill(*cellBody);
    Motion::Scale(*cellBody, PressScale, 0.08f);
    touches.down(cellIndex);
}

void RazizudiCellView::PointerUp(PointerEvent&) {
    // Comes before the listener for the opposite reason: with the press over, a Refresh from the
    // listener may punch, and that replaces the release motion.
    ReleasePressVisual();
    touches.up(cellIndex);
}

void RazizudiCellView::PointerEnter(PointerEvent&) {
    touches.enter(cellIndex);
}

void RazizudiCellView::ReleasePressVisual() {
    // False already when the entry was killed during the press, which has reset the scale.
    if (!std::exchange(isPressScaled, false)) return;
    Motion::Kill(*cellBody);
    Motion::Scale(*cellBody, 1, 0.12f).Ease(Ease::OutBack);
}
