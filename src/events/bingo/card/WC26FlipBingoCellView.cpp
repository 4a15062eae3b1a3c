/*
 * Shows one cell's two faces and animates them: the toss that reveals it, the glow of a completed
 * line, and the slide that closes the gaps. The animations return tweens for the caller to
 * sequence, except the glow, which runs by itself and is shared with the reward items. The reveal
 * swaps the faces in the middle of the toss through SetRevealed.
 */
#include "events/bingo/card/WC26FlipBingoCellView.h"

#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "framework/sound/SoundExtension.h"

FIELDS_OF(WC26FlipBingoCellView, backRoot, frontRoot, frontBorder, frontRawImage, revealEffect,
          lineHighlight)

namespace {
constexpr float LiftOffsetY = 44, PeakScale = 1.18f, EdgeScaleX = 0.07f;
// The turn's share is spent twice, so the parts fill the toss exactly: 0.32 + 2 × 0.24 + 0.2 = 1.
constexpr float RiseShare = 0.32f, HalfTurnShare = 0.24f, LandShare = 0.2f;  // of a toss
constexpr float LineHighlightPeakScale = 1.06f, GlowUpShare = 0.42f;
constexpr float EffectReferenceCellSize = 100;
}  // namespace

// Rows count from the top but the picture from the bottom, hence the flip. In a grid of 5, row 0,
// column 0 gives (0, 0.8) with sides of 0.2; row 4, column 2 gives (0.4, 0).
Rect FlipBingoUvUtility::ComputeUvRect(int row, int col, int gridSize) {
    if (gridSize < 1) return {0, 0, 1, 1};
    const float side = 1.0f / static_cast<float>(gridSize);
    return {static_cast<float>(col) * side, static_cast<float>(gridSize - 1 - row) * side, side,
            side};
}

void WC26FlipBingoCellView::PlayLineHighlightPulseOn(Image& image) {
    constexpr float Up = LineHighlightPulseDuration * GlowUpShare;
    constexpr float Down = LineHighlightPulseDuration - Up;
    // Ends a pulse still running, so the two do not fight over alpha and scale. It also switches
    // the image off, so it must come before the activation below.
    StopLineHighlightPulseOn(image);
    image.SetColour({1, 1, 1, 0});
    image.GetTransform().SetScale(1);
    image.GetObject().SetActive(true);
    Sequence(image)
        .Append(Motion::Fade(image, 1, Up))
        .Join(Motion::Scale(image, LineHighlightPeakScale, Up).Ease(Ease::OutBack))
        .Append(Motion::Fade(image, 0, Down).Ease(Ease::InQuad))
        .Join(Motion::Scale(image, 1, Down).Ease(Ease::InQuad))
        .OnComplete(On(image, [&image] { image.GetObject().SetActive(false); }));
}

void WC26FlipBingoCellView::StopLineHighlightPulseOn(Image& image) {
    Motion::Kill(image);
    image.GetObject().SetActive(false);
}

void WC26FlipBingoCellView::SetRevealed(bool revealed) {
    backRoot->SetActive(!revealed);
    frontRoot->SetActive(revealed);
    frontBorder->SetActive(revealed);
}

void WC26FlipBingoCellView::ApplyPictureSlice(const PicturePtr& picture, Rect slice) {
    frontRawImage->SetPicture(picture);
    frontRawImage->SetJigsaw(slice, 0, 0, 0, 0);
}

Tween WC26FlipBingoCellView::PlayRevealAnimation(float duration) {
    const float rise = RiseShare * duration, turn = HalfTurnShare * duration;
    const float land = LandShare * duration;
    // The height read here is where the cell lands, so the toss must start from a cell at rest.
    const float restY = GetTransform().GetLocalPosition().y;
    // This changes the order among siblings, so a cell's index cannot be read from its place in
    // the scene.
    GetObject().SetLastSibling();  // above its neighbours

    Sequence toss(*this);
    // The faces change when the width is down to 0.07, where the swap hardly shows. The height
    // keeps its scale of 1.18 until the landing.
    toss.Append(Motion::MoveLocalY(*this, restY + LiftOffsetY, rise).Ease(Ease::OutCubic))
        .Join(Motion::Scale(*this, PeakScale, rise).Ease(Ease::OutCubic))
        .Append(Motion::ScaleX(*this, EdgeScaleX, turn).Ease(Ease::InCubic))
        .Call(On(this, [this] { SetRevealed(true); }))
        .Append(Motion::ScaleX(*this, PeakScale, turn).Ease(Ease::OutBack))
        .Append(Motion::MoveLocalY(*this, restY, land).Ease(Ease::OutBounce))
        .Join(Motion::Scale(*this, 1, land).Ease(Ease::OutBack))
        .Call(On(this, &WC26FlipBingoCellView::PlayRevealEffect));
    return toss;
}

void WC26FlipBingoCellView::PlayRevealEffect() {
    // The burst grows with the cell: a width of 150 gives a scale of 1.5.
    revealEffect->GetTransform().SetScale(GetTransform().GetWidth() / EffectReferenceCellSize);
    revealEffect->SetActive(true);
    SoundExtension::PlayAudio("SFX_FlipBingo_SingleCell");
}

Tween WC26FlipBingoCellView::PlayGridMergeOffset(Vector2 offset, float duration) {
    frontBorder->SetActive(false);
    // The offset counts from where the cell is now, so a second call would move it further.
    return Motion::MoveLocal(*this, GetTransform().GetLocalPosition() + offset, duration)
        .Ease(Ease::InOutQuad);
}
