// Whatever stands in the order bar: the card of an order, the reward area, an event's entrance. A
// unit is made from the layout that bears its name, takes as much room as its rectangle, and is
// used again and again:
//
//   spawned     OnSpawn, OnShow, then OnUpdate in each frame and OnRefresh now and then
//   unspawned   OnUnspawn; it waits in the pool, out of sight
//   released    OnRelease, once, when the board closes
//
// The hooks do nothing here, so an override need not call them.
#pragma once

#include "engine/base/Listeners.h"
#include "engine/base/Value.h"
#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Transform.h"

class MergeBarUnitLogic;
class MergeTopBar;
class Particles;
struct MergeItemData;

class MergeBarUnit : public Component {
public:
    Ref<Transform> rewardHitVisualTarget;  // bounces in place of the reward target
    FIELDS(MergeBarUnit, rewardHitVisualTarget | MayBeMissing)

    // Its record, its place in the row and the bar; none while it waits in the pool.
    MergeBarUnitLogic* GetLogic() const;
    Transform* GetContainer() const;
    MergeTopBar* GetGameTopBar() const;
    // The owner of all that lasts until the unit is unspawned:
    //   GameManager::Event->Subscribe<PropChangeEventArgs>(On(Spawned(), [this] { Refresh(); }));
    const Living& Spawned() const { return spawned; }

    virtual void OnSpawn(const Value& /*unitData*/) {}
    virtual void OnShow(bool /*skipAnim*/) {}
    virtual void OnUpdate(float /*deltaTime*/, float /*realElapseSeconds*/) {}
    virtual void OnRefresh() {}
    virtual void OnUnspawn() {}  // its record and its place are still there
    virtual void OnRelease() {}
    // The board stays unseen until all its units have what they show.
    virtual bool LoadFinished() const { return true; }
    // Among the cards of orders the highest stands first.
    virtual float GetSortValue() const { return 0; }
    // The story's order can be served: the bar brings it into view.
    virtual bool CanBeClaimed() const { return false; }
    // What a tutorial's finger points at.
    virtual Transform* GetGuideTarget() const { return &GetTransform(); }

    // ---- The rewards of an event

    // Where they fly to; none: the unit takes none.
    virtual Transform* TopBarActivityRewardTarget() const { return nullptr; }
    virtual Transform* RewardHitVisualTarget() const;
    virtual void OnTopBarActivityRewardHit() { PlayRewardHitAnimation(RewardHitVisualTarget()); }
    // Up to nine tokens fly in from `source`. The action runs once, whatever becomes of them.
    void StartTopBarActivityRewardCollection(const MergeItemData& rewardItem, Transform& source,
                                             Action<> onAllFlightsCompleted = {});
    void CancelTopBarActivityRewardFlights();
    // For the race and the merge masters, whose units fly their points in by themselves.
    virtual void ShowRewardFlyIn(Vector2 /*worldPosition*/) {}
    // The target swells and sparkles.
    void PlayRewardHitAnimation(Transform* target);
    void ResetRewardHitAnimation();

    void WhenDestroyed() override;

private:
    friend class MergeBarUnitLogic;
    void Enter(MergeBarUnitLogic& as);
    void Leave();

    struct Hit {
        Ref<Transform> target;
        Vector2 baseScale;
        Tween swelling;
        bool isScalingUp = false;
        Ref<Particles> effect;
    };

    Ref<MergeBarUnitLogic> logic;
    Living spawned;
    Hit hit;
    Listeners<> onFlightsCancelled;
};
