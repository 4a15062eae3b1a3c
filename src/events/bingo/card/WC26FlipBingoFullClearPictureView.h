// The whole picture of a cleared card: it appears over the grid, shines, and floats up.
#pragma once

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class GroupAlpha;

class WC26FlipBingoFullClearPictureView : public Component {
public:
    Ref<Transform> pictureRoot;
    Ref<GroupAlpha> pictureCanvasGroup;
    Ref<Image> pictureImage;
    Ref<SceneObject> pictureShiny, floatUpEffect;
    Ref<Transform> floatUpPosRef;  // place, turn and scale at the end
    HAS_FIELDS

    // The picture stays where it has floated to, until HideImmediate.
    Tween PlayRevealAndFloatUp(const PicturePtr& picture, const Transform& grid);
    void HideImmediate();
};
