// One prop of a collection book: not found yet, found with a closed gift, or opened. A tap opens
// the gift. Each event derives its own, which knows what the player has found.
#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "tables/items/MergeItemData.h"
#include "ui/effects/DisappearEffect.h"
#include "ui/widgets/ImageSlot.h"

class CollectionAreaBase;
class DelayButton;
class SceneObject;
class Skeleton;

class CollectionSlotBase : public Component {
public:
    Ref<SceneObject> unknownBg;         // not found yet
    Ref<SceneObject> notCollectedRoot;  // the gift, with its closed box and its figure
    Ref<SceneObject> notCollectedBox;
    Ref<Skeleton> notCollectedSpine;  // its clips: idle, click
    Ref<SceneObject> normalBg;        // found
    Ref<Image> m_PropImage;
    Ref<DelayButton> m_ClickButton;
    Ref<SceneObject> m_ArrowImage;  // leads to the next slot
    HAS_FIELDS

    virtual void OnSpawn(int propId, bool isShowArrow, CollectionAreaBase& area);
    virtual void OnUnspawn();
    virtual void OnClick();

    // What the event knows of a prop.
    virtual bool PropIsCollected(int /*propID*/) const { return false; }
    virtual bool RewardIsCollected(int /*propID*/) const { return false; }
    // Marks the gift as opened; false when it cannot be.
    virtual bool TryClaimPropRewardIsCollected(int /*propID*/) { return true; }
    virtual std::string RewardSourceString() const { return "Collection_Slot_Default"; }

    int PropID() const { return propID; }
    CollectionAreaBase* CollectionArea() const;
    bool IsUnClaimed() const { return PropIsCollected(propID) && !RewardIsCollected(propID); }
    // The gift opens, and `flyReward`, unless it is null, flies to its counter if one sees it open.
    void PlayClaimedVisual(const MergeItemData* flyReward);
    void PlayDisappearEffect(Action<> onFullyCovered, Action<> onFinished) {
        disappearEffect.Play(GetObject(), std::move(onFullyCovered), std::move(onFinished));
    }

protected:
    virtual MergeItemData Gift() const { return MergeItemData::AccelerateItemData(1); }

private:
    void ShowOpened();
    bool IsInView() const;  // of its list
    int propID = 0;
    Ref<CollectionAreaBase> area;
    ImageSlot propPicture;
    DisappearEffect disappearEffect;
};
