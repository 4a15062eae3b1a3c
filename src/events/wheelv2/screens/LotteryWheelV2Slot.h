// One slot of the carousel's wheel: the free reward outside, the paid one further in.
#pragma once

#include "engine/scene/Component.h"

class GroupAlpha;
class SceneObject;
class Transform;
class UISingleItem;
struct LotteryWheelV2Pool;

class LotteryWheelV2Slot : public Component {
public:
    Ref<UISingleItem> rewardItem, paidRewardItem;
    Ref<SceneObject> bg_Claimed, bg_Critical;
    Ref<SceneObject> paidLockedMark;
    Ref<GroupAlpha> rewardGroup;
    Ref<Transform> innerRotateRoot, outerRotateRoot;
    HAS_FIELDS

    void Bind(const LotteryWheelV2Pool& pool, int index, bool claimed);
    void SetClaimed(bool claimed);
    void OnRelease();
};
