/*
 * Draws the X of a cell, either at rest or as a timed sequence. Show is the base of it all: it
 * kills the running sequence and sets the resting look of a state. Each Play method begins with
 * Show, so that it starts from known values, and ends with Show, so that no rounding or half-faded
 * part remains. The Insert methods add their parts to a sequence that the caller owns and starts.
 */
#include "minigame/board/RazizudiMarkView.h"

#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"

FIELDS_OF(RazizudiMarkView, markRoot, markStroke1, markStroke2, markGlow1, markGlow2,
          wrongBgOverlay, wrongHeartImage)

using State = RazizudiCellState;

namespace {
constexpr Colour MarkStrokeColor{1, 1, 1, 1}, WrongMarkStrokeColor = Colour::Hex(0xFD6A2E);
constexpr float ScaleStart = 0.4f, ScalePeak = 1.15f, WrongScalePeak = 1.08f, ScaleGone = 0.6f;
constexpr float Stroke1Seconds = 0.1f, Stroke2Seconds = 0.129f;
constexpr float GlowAlpha = 135.f / 255, SecondGlowStrength = 0.9458177f;

void Prepare(Image& image, float alpha, float scale) {
    image.GetObject().SetActive(true);
    image.SetAlpha(alpha);
    image.GetTransform().SetScale(scale);
}
}  // namespace

void RazizudiMarkView::Show(State state) {
    running.Kill();
    for (const auto& effect : {markGlow1, markGlow2, wrongBgOverlay, wrongHeartImage})
        effect->GetObject().SetActive(false);
    // Cat and Empty both hide the X, so a cell with a cat shows no mark.
    markRoot->GetObject().SetActive(state == State::Marked || state == State::WrongMarked);
    markRoot->SetScale(1);
    for (const auto& stroke : {markStroke1, markStroke2}) {
        // The colour carries its alpha, so this also brings back strokes that a fade had made
        // transparent.
        stroke->SetColour(state == State::WrongMarked ? WrongMarkStrokeColor : MarkStrokeColor);
        stroke->SetFill(1);
    }
}

void RazizudiMarkView::BeginStrokes(Colour colour) {
    markRoot->SetScale(ScaleStart);
    for (const auto& stroke : {markStroke1, markStroke2}) {
        stroke->SetColour(colour);
        stroke->SetFill(0);
    }
}

void RazizudiMarkView::PlayDraw(float delay) {
    // Comes before the new sequence is stored, as it kills the one in `running`.
    Show(State::Marked);
    Sequence draw(*this);
    InsertDraw(draw, delay);
    running = draw.OnComplete(On(this, [this] { Show(State::Marked); }));
}

void RazizudiMarkView::InsertDraw(Sequence& sequence, float at) {
    // Takes effect at once and not at `at`, so the strokes have no fill and stay unseen during a
    // delay.
    BeginStrokes(MarkStrokeColor);
    InsertGlowFlash(sequence, at);
    // The second stroke starts at 0.164, just before the first ends at 0.066 + 0.1 = 0.166. The
    // scale peaks at 0.104 + 0.082 = 0.186 and is back at 1 by 0.439.
    sequence.Insert(at + 0.066f, Motion::Fill(*markStroke1, 1, Stroke1Seconds))
        .Insert(at + 0.104f, Motion::Scale(*markRoot, ScalePeak, 0.082f))
        .Insert(at + 0.164f, Motion::Fill(*markStroke2, 1, Stroke2Seconds))
        .Insert(at + 0.186f, Motion::Scale(*markRoot, 1, 0.253f));
}

void RazizudiMarkView::InsertGlowFlash(Sequence& sequence, float at) {
    // The first glow starts at scale 0 and the second at alpha 0, so neither shows before its
    // time. The first grows until 0.29 and then fades; the second peaks at 0.237 with an alpha of
    // 135 / 255 * 0.946, about 0.5.
    Prepare(*markGlow1, GlowAlpha, 0);
    Prepare(*markGlow2, 0, 0.55f);
    sequence.Insert(at + 0.03f, Motion::Scale(*markGlow1, 0.5f, 0.26f))
        .Insert(at + 0.186f, Motion::Fade(*markGlow2, GlowAlpha * SecondGlowStrength, 0.051f))
        .Insert(at + 0.237f, Motion::Fade(*markGlow2, 0, 0.246f))
        .Insert(at + 0.29f, Motion::Fade(*markGlow1, 0, 0.1f));
}

void RazizudiMarkView::PlayDisappear(State from) {
    // Restores the X in the colour it had, so that a wrong mark leaves in its own colour.
    Show(from);
    Sequence shrink(*this);
    shrink.Insert(0, Motion::Scale(*markRoot, ScaleGone, 0.301f));
    // Ends together with the shrinking, at 0.1 + 0.201 = 0.301.
    for (const auto& stroke : {markStroke1, markStroke2})
        shrink.Insert(0.1f, Motion::Fade(*stroke, 0, 0.201f).Ease(Ease::Linear));
    running = shrink.OnComplete(On(this, [this] { Show(State::Empty); }));
}

// Three acts on one time line: the white X is drawn and is gone by 0.493, the heart shows from
// 0.359 to 1.1, and the X returns in the wrong colour from 1.132 until 1.422.
void RazizudiMarkView::PlayWrongPlacement() {
    Show(State::Marked);
    Sequence wrong(*this);
    InsertDraw(wrong, 0);
    for (const auto& stroke : {markStroke1, markStroke2})
        wrong.Insert(0.351f, Motion::Fade(*stroke, 0, 0.142f).Ease(Ease::Linear));
    wrong.Insert(0.351f, Motion::Scale(*markRoot, ScaleStart, 0.142f));
    InsertHeart(wrong);
    // Runs just before the first motion at 1.133, because the strokes are transparent and filled
    // from the first act and must be reset before they are drawn again.
    wrong.InsertCall(1.132f, On(this, [this] { BeginStrokes(WrongMarkStrokeColor); }))
        .Insert(1.133f, Motion::Scale(*markRoot, WrongScalePeak, 0.085f))
        .Insert(1.135f, Motion::Fill(*markStroke1, 1, Stroke1Seconds))
        .Insert(1.218f, Motion::Scale(*markRoot, 1, 0.204f))
        .Insert(1.224f, Motion::Fill(*markStroke2, 1, Stroke2Seconds));
    running = wrong.OnComplete(On(this, [this] { Show(State::WrongMarked); }));
}

void RazizudiMarkView::InsertHeart(Sequence& sequence) {
    Image& heart = *wrongHeartImage;
    Prepare(heart, 0, 0.6f);
    // Prepared by a call because it would show at once at alpha 1. It appears with the first
    // stroke at 0.066 and has shrunk away by 1.187, shortly after the heart has faded.
    sequence.InsertCall(0.066f, On(this, [this] { Prepare(*wrongBgOverlay, 1, 1.09f); }))
        .Insert(0.359f, Motion::Fade(heart, 1, 0.323f))
        .Insert(0.359f, Motion::Scale(heart, 1.1f, 0.323f))
        .Insert(0.682f, Motion::Scale(heart, 1, 0.351f))
        .Insert(1, Motion::Fade(heart, 0, 0.1f).Ease(Ease::Linear))
        .Insert(1, Motion::Scale(heart, 0.6f, 0.1f).Ease(Ease::InQuad))
        .Insert(1.034f, Motion::Scale(*wrongBgOverlay, 0, 0.153f));
}
