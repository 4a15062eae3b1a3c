/*
 * Supplies the bar with two behaviours, one for the wave reward and one for the reward area, and
 * registers the scene types of the bar. Each behaviour hands its unit's name and a condition to
 * the general base class, then overrides only the step in which it differs: spawning and layout
 * for the first, layout alone for the second.
 */
#include "merge/ui/orderbar/BasicMergeBarUnitBehaviours.h"

#include "engine/scene/Scene.h"
#include "merge/orders/OrderWaves.h"
#include "merge/orders/units/AdditionalPropDetailArea.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/orders/units/OrderSingleWaveRewardUnit.h"
#include "merge/orders/units/OrderSingleWaveV2Panel.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "merge/ui/orderbar/rewards/MergeTaskRewardStage.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"

namespace {
// Its unit is always there, and comes into sight with the first wave.
class OrderSingleWaveRewardBehaviour : public GeneralMergeBarUnitBehaviour {
public:
    OrderSingleWaveRewardBehaviour()
        : GeneralMergeBarUnitBehaviour(BarUnits::SingleWave, false, {&IsInAWave}) {}

    IOrderBarUnit* TryInitMergeBarUnit(IOrderBar& bar) override { return Spawn(bar); }
    // The base settles the place first, and its answer is passed on unchanged. The cast gives null
    // for a missing unit as well as for one of another type, so only a bar unit that is in sight
    // is refreshed, at each layout.
    bool OnRefreshLayout(IOrderBar& bar, float spacing, float& offset, float& length) override {
        const bool isShown =
            GeneralMergeBarUnitBehaviour::OnRefreshLayout(bar, spacing, offset, length);
        if (auto* unit = dynamic_cast<MergeBarUnitLogic*>(GetUnit()); unit && isShown)
            unit->OnRefresh();
        return isShown;
    }

private:
    static bool IsInAWave() {
        return OrderWaves::FindWave(GameManager::PlayerData->GetOrderSingleWaveRewardIndex());
    }
};

// The bar places the reward area itself, and brings it back when something new arrives.
class AdditionalPropUnitBehaviour : public GeneralMergeBarUnitBehaviour {
public:
    AdditionalPropUnitBehaviour()
        : GeneralMergeBarUnitBehaviour(BarUnits::RewardArea, false,
                                       {&AdditionalPropUnit::HasAnything}) {}
    // Leaves offset and length as they are, so the area adds nothing to the width counted in front
    // of the orders. UnspawnGameBarUnit in the bar relies on this when it subtracts no width for
    // it.
    bool OnRefreshLayout(IOrderBar&, float, float&, float&) override { return false; }
};
}  // namespace

void BasicMergeBarUnitBehaviours::GetFirstPartCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    content.Add<OrderSingleWaveRewardBehaviour>();
}

void BasicMergeBarUnitBehaviours::GetSecondPartCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    content.Add<AdditionalPropUnitBehaviour>();
}

void RegisterOrderBar() {
    Scene::Register<MergeTopBar, MergeTaskRewardStage>();
    Scene::Register<AdditionalPropUnit, AdditionalPropDetailArea>();
    Scene::Register<OrderSingleWaveRewardUnit, GoldDishSlider>();
    Scene::Register<OrderSingleWaveV2Panel, MultiWaveTutorial>();
}
