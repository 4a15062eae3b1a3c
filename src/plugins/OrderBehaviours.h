// What features plug into the orders and into the bar that shows them.
#pragma once

#include <optional>
#include <stdexcept>
#include <string>

#include "engine/base/Action.h"
#include "framework/events/CommonEventType.h"
#include "plugins/CustomContentBehaviour.h"
#include "plugins/orderbar/IOrderBar.h"
#include "plugins/orderbar/MergeTopBarActivityRewardRoute.h"
#include "tables/items/MergeItemData.h"

struct MergeTaskData;

// A unit of its own in the order bar. GeneralMergeBarUnitBehaviour suits most features.
class MergeBarUnitBehaviour : public CustomContentBehaviour {
public:
    // The bar begins. Returns the unit that was put into it, or none.
    virtual IOrderBarUnit* TryInitMergeBarUnit(IOrderBar& bar) = 0;
    // The bar is laid out: shows or hides the unit, and adds its width and the spacing to both
    // sums. Returns whether it is shown.
    virtual bool OnRefreshLayout(IOrderBar& bar, float spacing, float& firstTaskUnitOffset,
                                 float& totalUnitLength) = 0;
    // Some feature has begun, ended or changed its looks. Its own plug-in brings or removes the
    // unit; the bar is laid out afterwards.
    virtual void OnStatusChange(CommonEventType, IOrderBar&) {}
    // A reward is handed out and flies from `source`: one of an order, or a prop tapped on the
    // board.
    virtual void OnGetRewardFromTopBar(const MergeItemData& reward, Transform& source) = 0;
    virtual void OnGetRewardFromMainBoard(const MergeItemData& reward, Transform& source) = 0;
    // Where a reward of an order flies to; none when it is not for this unit.
    virtual RewardRoute TryGetTopBarRewardRoute(const MergeItemData&) { return nullptr; }
};

// One more reward on the cards of orders.
class MergeTaskRewardBehaviour : public CustomContentBehaviour {
public:
    // None for an order without it. Most go by the order's score.
    virtual std::optional<MergeItemData> GetExtraMergeItemData(
        const MergeTaskData& order) const = 0;
};

// A pretend order: what an event wants from the board, treated like an order wherever a flag says
// so.
class MergeTaskBehaviour : public CustomContentBehaviour {
public:
    bool Active() const override { return GetFakeMergeTaskData() != nullptr; }
    virtual const MergeTaskData* GetFakeMergeTaskData() const { return nullptr; }
    virtual int GetFakeTaskID() const { return -1; }
    virtual bool AffectNeedPropInfo() const { return false; }
    virtual bool AffectPropIDMatchingState() const { return false; }
    virtual bool AffectPropsIngrediantManager() const { return false; }
    virtual bool AffectMergeTaskMark() const { return false; }
    virtual bool AffectShopArea2() const { return false; }
    virtual bool AffectMergeShopItemSlotUsefulMark() const { return false; }
};

// Decorates what an order asks for.
class MergeTaskUnitTargetExtraBehaviour : public CustomContentBehaviour {
public:
    struct Extra {
        MergeItemData item;
        std::string backgroundSprite;
    };
    virtual int Priority() const { return 0; }  // the largest is asked first
    virtual void OnTaskClaimed(const MergeTaskData& /*order*/) {}
    virtual std::optional<Extra> TryGetTargetExtra(const MergeTaskData& /*order*/,
                                                   int /*targetIndex*/) {
        return std::nullopt;
    }
};

// Runs before cards are made for new orders.
class SpawnMergeTasksBehaviour : public CustomContentBehaviour {
public:
    explicit SpawnMergeTasksBehaviour(Action<> action) : onSpawnMergeTasks(std::move(action)) {
        if (!onSpawnMergeTasks) throw std::invalid_argument("onSpawnMergeTasks");
    }
    bool Active() const override { return true; }
    void OnSpawnMergeTasks() { onSpawnMergeTasks(); }

private:
    Action<> onSpawnMergeTasks;
};
