// Marks on the pass's screen between which its tutorial steps light up a band of the screen's width.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Transform;

class TaskPassGuideReference : public Component {
public:
    Ref<Transform> topTransFollowTrans_33_2, bottomTransFollowTrans_33_2;  // the quests
    Ref<Transform> topTransFollowTrans_33_4, bottomTransFollowTrans_33_4;  // the levels
    Ref<Transform> band;
    HAS_FIELDS

    // Each lays `band` between its two marks and returns it; null, with an error, without them.
    Transform* TryGetGuideReference_33_2();
    Transform* TryGetGuideReference_33_4();

private:
    Transform* Span(const Ref<Transform>& top, const Ref<Transform>& bottom, const char* step);
};
