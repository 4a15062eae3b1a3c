// The rewards of one served order, from the card to their receivers. All pop out together. Coins,
// experience and energy swarm to their counters at once; then props and the tokens of events leave
// one by one for their units, and with the last of them the row scrolls to the rightmost of those.
#pragma once

#include <vector>

#include "framework/steps/HandOver.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "plugins/orderbar/MergeTopBarActivityRewardRoute.h"

class OrderRewardPresentation : public Living {
public:
    OrderRewardPresentation(MergeTopBar& bar, MergeTopBarScrollController& scroll,
                            OrderRewards rewards);
    void Start();
    // All stages go at once. Props still reach the reward area; the card hears no more.
    void Cancel();

private:
    using Stage = MergeTaskRewardStage;
    void Measure();
    Stage& AddStage(const MergeItemData& item);
    bool GoesToGeneratorStorage(const MergeItemData& item) const;
    RewardRoute TryCreateAdditionalPropRewardRoute(const MergeItemData& item) const;
    void Take(Stage& stage, RewardRoute route);
    void ScheduleInTurn(const std::vector<Stage*>& inTurn);
    Vector2 ResolveHoverPlace(const Stage& stage) const;
    void StartRewardBarScroll();
    void FlyToUnit(Stage& stage, Vector2 hoverPlace, float finalCollectDelay);
    void FlyDirectly(Stage& stage);
    void HandOver(Stage& stage, const char* unitName);
    void Finish();

    MergeTopBar& bar;
    MergeTopBarScrollController& scroll;
    const OrderRewards rewards;
    Vector2 centre;  // of the card, in the layer of the stages
    float cardWidth = 0;
    std::vector<Ref<Stage>> stages;
    RewardRoute rightmost;
    bool movedToActivity = false;
    CompletionBarrier collectStartGate, collectionGate;
};
