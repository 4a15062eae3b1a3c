// One milestone in the air drop's main menu: its helicopter until it is claimed, then a star.
#pragma once

#include "engine/scene/Component.h"

class DelayButton;
class Particles;
class Skeleton;
class Text;
class Transform;

class AirDropMilestoneView : public Component {
public:
    Ref<Text> thresholdText;
    Ref<Skeleton> heliSkeleton, starSkeleton;
    Ref<Transform> starBackEffect;
    Ref<Particles> starSpawnEffect;
    Ref<DelayButton> detailButton, promptBoxInfoButton;
    Ref<Transform> detailPromptBox;
    HAS_FIELDS

    void Show(int tier, bool isClaimed);
    void RevealStar(Action<> revealed);
    void ShowDetailBox();
    void HideDetailBox();
};
