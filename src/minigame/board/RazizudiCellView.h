// Draws one cell and reports the touches on it. It knows only the state that it was last told, and
// turns each change into an animation. Overlays show copies of it, which take no touches.
#pragma once

#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Pointer.h"
#include "merge/props/views/effects/BorrowedEffect.h"
#include "minigame/rules/RazizudiPuzzleLevel.h"

class RazizudiCatSkeletonPlayer;
class RazizudiMarkView;

class RazizudiCellView : public Component, public PointerListener {
public:
    struct Touches {
        Action<int> down, up, enter;  // each with the cell's index
    };

    Ref<Transform> cellBody;  // what is scaled; the area that takes touches stays
    Ref<Image> background;
    Ref<RazizudiMarkView> mark;
    Ref<RazizudiCatSkeletonPlayer> catSkeletonPlayer;
    Ref<GroupAlpha> tutorialHintFrame;
    HAS_FIELDS

    void Bind(int index, int paletteIndex, RazizudiCellState state, Touches listeners = {});
    void Refresh(RazizudiCellState state);
    void OnRelease();

    // Each does nothing unless the cell shows a cat.
    void PlayCatAppear(bool withCellPunch);
    void PlayCatUpset(bool keepsCrying);
    void PlayMergeEffect(SceneObject& layer);  // around the cell, but drawn in that layer

    // The board's entry: from nothing, a little too large at first.
    void PlayEntryVisual(float delay, float fadeDuration, float scaleDuration, float maxScale);
    void KillEntryVisual();

    // For copies on an overlay: a pulsing frame, with a cat that might sit here, or an X to come.
    void PlayTutorialHint();
    void PlayHintCatPrompt();
    void PlayHintMarkPreview(float delay);

    void PointerDown(PointerEvent&) override;
    void PointerUp(PointerEvent&) override;
    void PointerEnter(PointerEvent&) override;

private:
    void ResetScale(float to = 1);
    void Punch(float delay = 0);
    void ReleasePressVisual();

    int cellIndex = -1;
    RazizudiCellState displayedState = RazizudiCellState::Empty;
    Touches touches;
    bool isPressScaled = false;
    BorrowedEffect mergeEffect;
};
