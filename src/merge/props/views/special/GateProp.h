// The gate of the gate event's board. Once it is open, a tap leads to the next stage.
#pragma once

#include "merge/props/views/DefaultProp.h"

// Its `image` is the closed gate.
class GateProp : public DefaultProp {
public:
    Ref<Image> image_Open;
    Ref<SceneObject> gateClosed, gateOpen, vortextEffect;
    HAS_FIELDS

    void Initialize(PropLogic& propLogic) override;
    void OnRelease() override;
    bool OnClick() override;
    void RefreshGateOpenEffect();

private:
    ImageSlot openPicture;
};
