// One cell of the bingo card: face down, or face up with its slice of the stage's picture.
#pragma once

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace FlipBingoUvUtility {
// The cell's part of the picture, counted from the lower left; the whole one without a grid.
Rect ComputeUvRect(int row, int col, int gridSize);
}  // namespace FlipBingoUvUtility

class WC26FlipBingoCellView : public Component {
public:
    static constexpr float LineHighlightPulseDuration = 0.46f;

    Ref<SceneObject> backRoot, frontRoot, frontBorder;
    Ref<Image> frontRawImage;
    Ref<SceneObject> revealEffect;  // particles, made for a cell of 100 units
    Ref<Image> lineHighlight;
    HAS_FIELDS

    // Lets a hidden image glow up and go again.
    static void PlayLineHighlightPulseOn(Image& image);
    static void StopLineHighlightPulseOn(Image& image);

    void SetRevealed(bool revealed);
    void ApplyPictureSlice(const PicturePtr& picture, Rect slice);
    // Tosses the cell, which turns over in the air and lands with a burst.
    Tween PlayRevealAnimation(float duration);
    // Slides it up to its neighbours, without its border.
    Tween PlayGridMergeOffset(Vector2 offset, float duration);

private:
    void PlayRevealEffect();
};
