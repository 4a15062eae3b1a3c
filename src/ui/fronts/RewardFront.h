// Rewards, as other screens meet them: the panels that hand them out, and the icons that fly.
#pragma once

#include <string>

#include "engine/base/Action.h"
#include "framework/core/Front.h"
#include "player/RewardPanelType.h"

class IItemFlyReceiver;
class Transform;
struct MergeItemData;

class RewardFront : public Front<RewardFront> {
public:
    // A panel is shown, or the panels are still loading: the back key waits.
    virtual bool IsBusy() const { return false; }
    // A panel presents rewards now: their icons glow.
    virtual bool IsPanelShown() const { return false; }
    // Owned at once, without a panel; `source` names where it came from.
    virtual void AddRewardWithoutAnim(const MergeItemData&, const std::string& /*source*/) {}
    // Shows the rewards that wait. `taken` runs when the player has them; without any, at once.
    virtual void ShowNeedGetRewards(RewardPanelType, Action<> taken) { taken(); }
    // An icon hops aside from there and flies to the counter of its kind. It only shows.
    virtual void FlyIcon(const MergeItemData&, Transform& /*from*/) {}

    // Where rewards may land. The youngest active receiver of an item's type gets it; only without
    // one do the default receivers count.
    virtual void RegisterItemFlyReceiver(IItemFlyReceiver&) {}
    virtual void UnregisterItemFlyReceiver(IItemFlyReceiver&) {}
    virtual void RegisterDefaultItemFlyReceiver(IItemFlyReceiver&) {}
    virtual void UnregisterDefaultItemFlyReceiver(IItemFlyReceiver&) {}
};
