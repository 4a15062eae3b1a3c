// The two ways into the pass: a button on the map and a unit of the order bar. Both count down to
// its end and show how much waits to be claimed.
#pragma once

#include <cstdint>

#include "merge/orders/units/MergeBarUnit.h"
#include "offers/kit/OfferEntrance.h"

class CountdownTimer;
class CustomContentBehaviourCollection;
class DelayButton;
class SceneObject;
class Skeleton;
class Text;

class MapTopTaskPassEntranceV2 : public OfferEntrance {
public:
    Ref<Skeleton> taskPassButtonSkeleton;
    HAS_FIELDS

    void OnInit() override;
    void UpdateObj() override;
    std::int64_t EndTime() const override;

protected:
    int WaitingCount() const override;
};

class TaskPassEntranceUnitV2 : public MergeBarUnit {
public:
    Ref<DelayButton> button;
    Ref<CountdownTimer> countDownTimer;
    Ref<SceneObject> redPointGO;
    Ref<Text> redPointNumText;
    HAS_FIELDS

    void OnSpawn(const Value& unitData) override;
    void OnRefresh() override;
    void OnUpdate(float deltaTime, float realElapseSeconds) override;
    void OnUnspawn() override;

private:
    void UpdateRedpointState();
};

namespace TaskPassBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}
