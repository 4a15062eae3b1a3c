// A flying star above its sparks, and those above its trail: all three over the screen it crosses.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class StarFlyObject : public Component {
public:
    Ref<SceneObject> starCanvas, ps, tr;  // star, sparks, trail
    HAS_FIELDS

    void SetMapFlyLayer() { SetOrder(19); }
    void SetDecorationFlyLayer() { SetOrder(24); }
    void SetGameSettlementFlyLayer() { SetOrder(34); }

private:
    void SetOrder(int ofStar);
};
