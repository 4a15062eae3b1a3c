// The X of a cell: white where the player put it, orange where a cat was refused.
#pragma once

#include "engine/data/Fields.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "minigame/rules/RazizudiPuzzleLevel.h"

class RazizudiMarkView : public Component {
public:
    Ref<Transform> markRoot;  // holds the strokes
    Ref<Image> markStroke1, markStroke2, markGlow1, markGlow2, wrongBgOverlay, wrongHeartImage;
    HAS_FIELDS

    // Each ends the animation that runs.
    void Show(RazizudiCellState state);  // at rest; nothing for a state without an X
    void PlayDraw(float delay);
    void PlayDisappear(RazizudiCellState from);
    // A white X, a flash with a broken heart, and then the orange X.
    void PlayWrongPlacement();

private:
    void BeginStrokes(Colour colour);
    void InsertDraw(Sequence& sequence, float at);
    void InsertGlowFlash(Sequence& sequence, float at);
    void InsertHeart(Sequence& sequence);

    Tween running;
};
