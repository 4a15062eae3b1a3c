// The gift box that flies from a served order's card to the board, and bursts to show its prop.
#pragma once

#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Value.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Particles;
class Skeleton;

class CookingManiaFlyReward : public Component {
public:
    Ref<Skeleton> boxSkeleton;
    std::vector<Ref<Particles>> particles;  // the burst of stage 1, 2 and 3
    HAS_FIELDS

    // Shows a reward that the model has given. `reward`: the order's id, the hidden prop (null when
    // it waits beside the board) and its id. The prop appears even when card or box are gone.
    static void Deliver(const Values& reward);

    void Fly(int stage, Vector2 target, float seconds);

private:
    void Open(int stage);
};
