// The finished picture in one piece: it fades in over the puzzle, is held up until the player taps,
// and leaves. Each operation returns its motion, for the puzzle screen to own and to wait for.
#pragma once

#include "engine/data/Fields.h"
#include "engine/draw/Picture.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class DelayButton;
class GroupAlpha;
class Image;
class Particles;

class JigsawPuzzlePicDisplayer : public Component {
public:
    Ref<GroupAlpha> puzzlePicRect;
    Ref<Image> puzzlePic;
    Ref<Image> shine;                                         // flashes over it
    Ref<Transform> defaultPosRef, displayPosRef, exitPosRef;  // over the puzzle, held up, and gone
    Ref<DelayButton> fullscreenClicker;
    Ref<GroupAlpha> clickerGroup;
    Ref<Particles> effect;
    HAS_FIELDS

    // Unseen, over the puzzle.
    void Reset();
    Sequence PicAppearTween(PicturePtr picture);
    Sequence PicFocusTween();
    Sequence PicLeaveTween();
    // Covers the puzzle with `background` at once, and fades to show the next one.
    Tween PieceAppearTween(PicturePtr background);
};
