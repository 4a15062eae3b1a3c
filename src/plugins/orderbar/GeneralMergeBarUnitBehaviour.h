// The unit of an event in the order bar, as most features plug it in. A feature whose rewards fly
// into its unit derives from it:
//
//   RewardRoute TryGetTopBarRewardRoute(const MergeItemData& reward) override {
//       return TryCreateTopBarRewardRoute(reward, reward.IsWishBoardScore());
//   }
//   void OnGetRewardFromTopBar(const MergeItemData& reward, Transform& source) override {
//       TryStartTopBarRewardRouteCollection(reward, source);
//   }
#pragma once

#include "plugins/OrderBehaviours.h"
#include "plugins/Question.h"

class GeneralMergeBarUnitBehaviour : public MergeBarUnitBehaviour {
public:
    // `assetName` is the unit's name too; `remote`: it may have to be downloaded first. The filters
    // say whether the unit is there.
    GeneralMergeBarUnitBehaviour(std::string assetName, bool remote, Filters filters,
                                 AssetNameModifiers assetNameModifiers = {})
        : assetName(std::move(assetName)),
          remote(remote),
          filters(std::move(filters)),
          assetNameModifiers(std::move(assetNameModifiers)) {}
    bool Active() const override { return true; }
    IOrderBarUnit* TryInitMergeBarUnit(IOrderBar& bar) override;
    bool OnRefreshLayout(IOrderBar& bar, float spacing, float& firstTaskUnitOffset,
                         float& totalUnitLength) override;
    void OnGetRewardFromTopBar(const MergeItemData&, Transform&) override {}
    void OnGetRewardFromMainBoard(const MergeItemData&, Transform&) override {}

protected:
    std::string TargetAssetName() const { return Modified(assetName, assetNameModifiers); }
    virtual bool CanShow() const { return AllPass(filters); }
    // Where a unit that is shown stands: in front of all others.
    virtual void Place(IOrderBar& bar, SceneObject& container) const;
    IOrderBarUnit* Spawn(IOrderBar& bar);  // without asking
    IOrderBarUnit* GetUnit() const { return logic.Get(); }

    // The way into the unit; none when the reward is not for it, or the unit cannot be seen.
    RewardRoute TryCreateTopBarRewardRoute(const MergeItemData& reward, bool accepts,
                                           Action<> onScheduled = {});
    // Collects the reward through the route that the class gives for it. False without one.
    bool TryStartTopBarRewardRouteCollection(const MergeItemData& reward, Transform& source);

private:
    const std::string assetName;
    const bool remote;
    const Filters filters;
    const AssetNameModifiers assetNameModifiers;
    Ref<IOrderBarUnit> logic;
};
