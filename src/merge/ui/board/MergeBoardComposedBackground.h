// What lies behind the main board, from pictures that stretch to any display: a cover above the
// counter on which the orders stand, the counter, and the ground under the board.
#pragma once

#include "engine/data/Fields.h"
#include "engine/draw/Image.h"
#include "engine/scene/Transform.h"
#include "merge/ui/board/MergeBoardLayoutProfile.h"

class MergeBoardComposedBackground : public Component {
public:
    Ref<Transform> backgroundRoot;  // the parent of the three pictures
    Ref<Image> boardBackground, topCover, counter;
    bool usesSafeAreaHeight = true;     // its parent ends below a notch
    bool boardIncludesCounter = false;  // the ground's picture begins with a counter of its own
    HAS_FIELDS

    void SetSprites(PicturePtr top, PicturePtr board);
    // The area to fill: as high as its parent, and as wide as the display also where the screen
    // keeps to a column. Empty when the layout is unfit.
    Vector2 GetParentSize();
    float GetCounterOriginalY();
    Vector2 GetCounterTopWorldPosition();
    // It shows other pictures than those that it was laid out for.
    bool HasResourceChanges() const;
    // False while it lacks a picture or a size.
    bool Apply(const MergeBoardLayoutProfile& profile);

private:
    bool EnsureInitialized();
    bool HasSoundBindings() const;
    void HangBoardFrom(float topY, Vector2 area);
    void TileBoardAndCounter(float counterY, Vector2 area);
    void StandCoverOn(float topY, Vector2 area, float inset);

    Vector2 boardInitialScale, topInitialScale, counterInitialSize;
    float counterOriginalY = MergeBoardLayoutProfile::DefaultCounterY;
    bool initialized = false;
    bool reportedInvalidBindings = false;
    PicturePtr boardSprite, topSprite, counterSprite;  // as last laid out
};
