// The rag cart among the orders.
#pragma once

#include <vector>

#include "merge/orders/cards/GeneralMergeTaskUnit.h"
#include "tables/items/MergeItemData.h"

class CountdownTimer;
class Skeleton;

// One card can serve several groups: a claim may refill it in place, so the countdown has to
// restart without a new spawn.
class RecycleTaskUnit : public GeneralMergeTaskUnit {
public:
    // ScrollIntoView hands this name to the order bar to find the cart.
    static constexpr const char* AssetName = "RecycleTaskUnit";

    Ref<Skeleton> rider;
    Ref<CountdownTimer> countdownTimer;
    HAS_FIELDS

    void OnSpawn(const Value& unitData) override;
    void OnUpdate(float deltaTime, float realElapseSeconds) override;
    void OnUnspawn() override;

    // Scrolls the order bar to the cart.
    static void ScrollIntoView(MergeTopBar& bar);

protected:
    std::vector<MergeItemData> InitRewardList() override;
    std::vector<MergeItemData> InitTaskTargetsList() override;
    void OnClaimButtonClick() override;
    void OnClaimTaskReward() override;
    // Ends in the base animation or, while the model has a valid task, in OfferNextGroup.
    void ShowMergeTaskRewardAnim() override;

private:
    void StartCountdown();
    void OfferNextGroup();
};
