// The picture of a prop on a screen, as large as its layout says.
#pragma once

#include "engine/draw/Image.h"
#include "ui/widgets/ImageSlot.h"

class PropIcon : public Image {
public:
    // The one that is shown already stays, without a flicker.
    void Show(int propId);
    int GetPropId() const { return shownId; }  // 0 before the first

    void WhenCreated() override;
    void WhenDestroyed() override { slot.Release(); }

private:
    ImageSlot slot;
    int shownId = 0;
};
