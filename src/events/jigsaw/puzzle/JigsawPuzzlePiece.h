// One piece of the current puzzle, cut from a picture: in the tray, under the finger, or as a slot
// of the board. Its knobs reach beyond its rectangle.
#pragma once

#include "engine/data/Fields.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Component.h"

class Image;

class JigsawPuzzlePiece : public Component {
public:
    Ref<Image> face;
    Ref<Image> rim;  // the same shape a little larger, behind it
    HAS_FIELDS

    void OnInit(int index, PicturePtr picture);
    int GetIndex() const { return index; }
    void PlayEntranceAnim();
    // Grows or shrinks until its rectangle is that large.
    void SetToSize(float size);

private:
    int index = 0;
};
