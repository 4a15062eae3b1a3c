// Where story coins come from: a chain of orders of their own, one card at a time; or, for players
// who met them at a low level, a few on top of ordinary orders.
#pragma once

#include "framework/core/Singleton.h"
#include "merge/fronts/StoryOrdersFront.h"
#include "merge/orders/cards/GeneralMergeTaskUnit.h"

class CustomContentBehaviourCollection;
class DelayButton;
class Text;
struct MurmelTaskData;

class StoryOrders : public StoryOrdersFront, public Singleton<StoryOrders> {
public:
    // The card, its placeholder, the way to the dress-up and the extra coins. No provider of the
    // game calls this: the story coins are dormant.
    static void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);

    // Begins the chain from level 8 on, and lets a finished one go on when the table has grown.
    static void CheckMurmelTask();
    static const MurmelTaskData* FindCurrent();
    // The current order is shown either as its card or, before its wave, as a placeholder.
    static bool CheckAndShowMurmelTask();
    static bool CheckAndShowMurmelTaskComingSoon();

    std::optional<SideOrder> CurrentMurmelOrder() const override;
    int MurmelCoinsFromOrder(int orderID) const override;
};

class MurmelTaskUnit : public GeneralMergeTaskUnit {
public:
    void OnSpawn(const Value& unitData) override;
    void OnUnspawn() override;
    bool CanBeClaimed() const override { return IsComplete(); }
    float GetSortValue() const override;

protected:
    std::vector<MergeItemData> InitRewardList() override;
    std::vector<MergeItemData> InitTaskTargetsList() override;
    bool UseDefaultTaskRewardFlow() const override { return false; }
    float SecondsToReward() const override { return 0.4f; }
    void OnClaimButtonClick() override;
    void OnClaimTaskReward() override;
};

class MurmelTaskComingSoon : public MergeBarUnit {};

// Tells how many steps of the dress-up the coins pay for, and leads there.
class MurmelMergeBarUnit : public MergeBarUnit {
public:
    Ref<DelayButton> button;
    Ref<Text> redPointNumText;
    HAS_FIELDS

    void OnSpawn(const Value& unitData) override;
    void OnRefresh() override;
};
