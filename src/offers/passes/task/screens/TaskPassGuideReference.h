// The band of the pass's screen that its lesson about the levels lights up.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Transform;

class TaskPassGuideReference : public Component {
public:
    Ref<Transform> topTransFollowTrans_33_4, bottomTransFollowTrans_33_4;
    Ref<Transform> band;
    HAS_FIELDS

    // Lays `band` between the two marks, over the screen's whole width.
    Transform* TryGetGuideReference_33_4();
};
