// Shows a gesture of praise at a cell. Figures that have played are kept for the next time.
#pragma once

#include <vector>

#include "engine/motion/Skeleton.h"
#include "minigame/rules/RazizudiEncouragementSession.h"

class RazizudiEncouragementPlayer : public Component {
public:
    static constexpr int PoolMax = 5;

    Ref<Skeleton> handTemplate;  // has a clip for each gesture
    FIELDS(RazizudiEncouragementPlayer, handTemplate)

    void Play(RazizudiEncouragementType type, const Transform& cell);
    void Clear();

private:
    Skeleton& Acquire();
    void Release(Skeleton& hand);

    std::vector<Ref<Skeleton>> pool;
};
