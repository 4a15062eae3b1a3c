// The pool of energy that the first team's supporters share. When it has grown, energy flies into
// it and its number counts up.
#pragma once

#include <cstdint>

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "ui/flights/receivers/PunchGate.h"

class FormShowing;
class Text;

class RewardPoolView : public Component {
public:
    Ref<Text> topPlayerRewardText;
    Ref<Transform> rewardChangeFlyAnimTargetPosRef;  // the icon that the energy lands on
    Ref<Particles> punchEffect;
    Ref<SceneObject> moreRewardBG;  // shines once the pool is larger than at first
    HAS_FIELDS

    // Shows the number that the player has seen last.
    void ResetRewardText();
    // Blocks touches while it plays. The icons start at `from`, in world units, and fly in `layer`.
    void PlayRewardChangeAnim(FormShowing& showing, SceneObject& layer, Vector2 from,
                              Action<> played);

private:
    void ShowNumber(std::int64_t number);
    void Fly(SceneObject& energy, Vector2 from);

    std::int64_t cachedRewardNumber = 0;
    PunchGate punch;
};
