// One of the twelve slots of the tombola's wheel.
#pragma once

#include "engine/scene/Component.h"

class GroupAlpha;
class Image;
class SceneObject;
class Transform;
class UISingleItem;
struct MergeItemData;

class LotteryWheelSlot : public Component {
public:
    Ref<SceneObject> bgNormal, bgNormal_alt, bgCritical;
    Ref<Image> bgClaimed;
    Ref<UISingleItem> rewardItem;
    Ref<GroupAlpha> rewardItemCg;
    HAS_FIELDS

    void OnInit(bool critical, const MergeItemData& prize, bool claimed, int place);
    void PlayClaimAnim();
};

// On the draw button: its body squashes and darkens as the button gives way.
class LotteryWheelGachaBtnControl : public Component {
public:
    Ref<Image> black;
    Ref<Transform> squashed, follower;
    float scaleFactor = 1, blackFactor = 1;
    HAS_FIELDS

    void EachFrame() override;
};
