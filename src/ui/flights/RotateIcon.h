// The small turning coins, diamonds and so on that currencies fly as. Pooled.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Particles;
class Skeleton;

class RotateIcon : public Component {
public:
    Ref<Skeleton> skeletonGraphic;
    Ref<Particles> trailRenderer;
    HAS_FIELDS

    void OnInit();
    void OnReset();
    void OnShow();
    void OnHide();
    void WhenEnabled() override;  // the trail starts here, not where the icon was last
};

class RotateCoin : public RotateIcon {};
class RotateDiamond : public RotateIcon {};
class RotateEnergy : public RotateIcon {};
class RotateExp : public RotateCoin {};
