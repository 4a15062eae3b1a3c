// Base of the boost's widgets that show a prop: in colour once the player has had it, and as a
// silhouette before.
#pragma once

#include "engine/scene/Component.h"

class PropIcon;

class BoostPropPicture : public Component {
public:
    Ref<PropIcon> targetImage, targetImageMask;
    HAS_FIELDS

protected:
    // Nothing changes for -1.
    void ShowProp(int propID);
    void ShowInColour(bool inColour);
};
