// The unit of an event with a board in the order bar: its countdown, a badge with what waits to be
// played, and a button that opens the event. What the player earns for it flies in.
#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "framework/events/CommonEventType.h"
#include "merge/orders/units/MergeBarUnit.h"
#include "tables/items/MergeItemData.h"

class CountdownTimer;
class DelayButton;
class SceneObject;
class Text;
class Transform;
class Value;
struct CommonEventArgs;

class EventBarUnit : public MergeBarUnit {
public:
    Ref<CountdownTimer> countDownTimer;
    Ref<DelayButton> button;
    Ref<Transform> flyRewardTo;
    Ref<SceneObject> redPoint;
    Ref<Text> redPointText;
    HAS_FIELDS

    void RefreshRedPoint();
    // One piece of the item flies in from a point of the world, after `delayOffset` times 0.08 s.
    void RewardFly(const MergeItemData& item, Vector2 from, float startScale = 1,
                   int delayOffset = 0);

    void OnSpawn(const Value& unitData) override;
    void OnRefresh() override { RefreshRedPoint(); }
    void OnUnspawn() override;
    void OnUpdate(float deltaTime, float realElapseSeconds) override;
    Transform* TopBarActivityRewardTarget() const override { return flyRewardTo.Get(); }
    void OnTopBarActivityRewardHit() override;

protected:
    virtual std::int64_t EndTime() const = 0;
    virtual int WaitingCount() const = 0;
    // What a tap does once the main board is at rest.
    virtual void OpenEvent();
    // The form that OpenEvent shows; empty for none.
    virtual std::string PanelName() const { return ""; }
    // Fired when the count changes. With a Ref<Transform> as its argument, EarnedItem flies in from
    // there first.
    virtual CommonEventType CountEvent() const = 0;
    virtual MergeItemData EarnedItem() const = 0;
    virtual void OnCommonEvent(const CommonEventArgs& event);
    virtual void OnCountChange() { RefreshRedPoint(); }

    int shownCount = 0;

private:
    void OnButtonClick();
};
