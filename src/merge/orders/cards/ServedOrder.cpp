/*
 * Carries out the claim of an order in one call and returns what is needed to show it afterwards.
 * Serve finishes the order, lets the active behaviours react, adds rewards and card packs, and
 * takes the props last. Rewards from events are worked out apart, by EventRewardsOf, and handed in
 * by the caller.
 */
#include "merge/orders/cards/ServedOrder.h"

#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/fronts/OrderCardPacks.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/OrderHooks.h"
#include "player/items/PendingItemPool.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/OrderBehaviours.h"
#include "rewards/RewardManager.h"

namespace {
constexpr float LongestWait = 5;  // seconds, then a pack counts though no flight has begun

std::vector<MergeItemData> CardPacksOf(int orderId) {
    const OrderCardPacks& album = OrderCardPacks::Get();
    const int stars = album.GetTaskStarNum(orderId);
    // An order with fewer than one star brings no pack. One with 3 stars brings one pack for 3
    // stars, or two while the album is doubled.
    if (stars < 1) return {};
    return std::vector(album.IsDoubled() ? 2 : 1, MergeItemData::PackItemData(stars));
}
}  // namespace

ServedOrder ServedOrder::Serve(const MergeTaskData& order,
                               const std::vector<MergeItemData>& eventRewards) {
    const int id = order.ID;
    // Read before the hooks and FinishMergeTask run, so that nothing they change can alter the
    // packs.
    const std::vector<MergeItemData> packs = CardPacksOf(id);
    RunHooks(ClaimStartedHandlers(), id);
    Safely("finishing an order", [&] { GameManager::MergeTask->FinishMergeTask(id); });
    // Each behaviour is guarded on its own, so one that fails does not keep the next from running.
    for (auto* extra : OrderExtras::GetActiveTargetExtraBehaviours())
        Safely(Format("Merge task claim behaviour failed. taskId={0}", id),
               [&] { extra->OnTaskClaimed(order); });

    RewardManager& rewards = RewardManager::Instance();
    rewards.AddRewardsWithoutAnim(order.RewardItemDataList(), "TaskReward");
    rewards.AddRewardsWithoutAnim(eventRewards, "TaskReward");
    // The packs are entered as pending before they are added below, so that they do not show up as
    // owned ahead of their flight.
    ServedOrder served{.unseenPacks = PendingItemPool::Instance().AddTasks(packs, LongestWait)};
    for (const MergeItemData& pack : packs)
        Safely("an order's card pack", [&] { rewards.AddRewardWithoutAnim(pack, "Task", true); });

    // One entry for each recipe item, in recipe order, so an index into props is also the index of
    // the target.
    for (const MergeItemData& target : order.RecipeItemDataList())
        served.props.push_back(HandIn::TakeAll(target.itemID, target.itemNum));
    // Fired once, after the props of all targets have been taken, and not for each target.
    GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});
    return served;
}

std::vector<MergeItemData> OrderExtras::EventRewardsOf(const MergeTaskData& order) {
    std::vector<MergeItemData> rewards;
    auto& content = CustomContentBehaviourCollection::Instance();
    for (const auto* giver : content.GetActiveBehaviours<MergeTaskRewardBehaviour>())
        if (const auto reward = giver->GetExtraMergeItemData(order)) rewards.push_back(*reward);
    return rewards;
}

std::vector<MergeTaskUnitTargetExtraBehaviour*> OrderExtras::GetActiveTargetExtraBehaviours() {
    auto extras = CustomContentBehaviourCollection::Instance()
                      .GetActiveBehaviours<MergeTaskUnitTargetExtraBehaviour>();
    // Stable, so behaviours of equal priority keep the order in which the collection gave them.
    std::ranges::stable_sort(extras, std::greater(), &MergeTaskUnitTargetExtraBehaviour::Priority);
    return extras;
}
