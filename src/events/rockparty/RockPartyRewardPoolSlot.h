// One of the twelve prizes on the barn dance's board: one item or two.
#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "tables/items/MergeItemData.h"

class GroupAlpha;
class Particles;
class RockPartyItemSlot;
class SceneObject;
class Skeleton;

class RockPartyRewardPoolSlot : public Component {
public:
    std::vector<Ref<RockPartyItemSlot>> oneItemSlots, twoItemSlots;
    Ref<GroupAlpha> itemGroup;
    Ref<Skeleton> bgSkeleton;
    Ref<SceneObject> collectedMark;
    HAS_FIELDS

    void OnInit(const std::vector<MergeItemData>& items);
    void SetCollected(bool collected);
    // The selection frame passes by.
    void PlayPassAnim(float timeScale);
    void PlayCollectedAnim(Particles& effect, Action<> onComplete);
    void OnRelease();
};
