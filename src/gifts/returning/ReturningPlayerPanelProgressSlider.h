// The bar above the three days, with a glow at today's.
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class RectMaskSlider;

class ReturningPlayerPanelProgressSlider : public Component {
public:
    std::vector<Ref<SceneObject>> rewardBackParticles;  // one for each day
    Ref<RectMaskSlider> rectSlider;
    Ref<Transform> checkMark1, checkMark2;
    HAS_FIELDS

    void SetToDay(int claimedCount);
    // `claimedCount` includes the day that was just claimed.
    void AnimateToDay(int claimedCount, Action<> done);

private:
    void ShowGlowAt(int dayIndex);
    void PopCheckMark(int claimedCount, const Action<>& done);
};
