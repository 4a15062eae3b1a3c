// Rewards laid out side by side: their icons pop in one after another, and when the player claims
// them they fly off one after another. An icon that cannot be had or cannot fly counts as landed.
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "tables/items/MergeItemData.h"

class FlyReward;

// An icon of a reward area starts to fly.
struct RewardStartFlyingEventArgs {
    MergeItemData ItemData;
};

class RewardArea : public Component {
public:
    // Loads an icon for each reward.
    virtual void OnInit(const std::vector<MergeItemData>& inputRewardList, bool autoGetReward);
    virtual bool CheckLoadComplete() const;
    // `shown` runs so many seconds after the last icon stands.
    virtual void OnShow(Action<> shown, float callbackOffset);
    virtual void ShowGetRewardAnim(Action<> onGetRewardComplete);
    virtual void OnHide();
    virtual void OnReset();  // the icons go back to their pools

    void HideFlyerRewardBgEffect();
    // An ad doubled the rewards. `shown` runs when the new numbers have stood for a second.
    void DoubleNumberText(const Action<>& shown = {});
    const std::vector<MergeItemData>& GetRewards() const { return rewardList; }
    int RewardTypeCount() const { return static_cast<int>(rewardList.size()); }

    void WhenDestroyed() override { OnReset(); }

protected:
    // The kind of icon: its layout and its pool are called so.
    virtual std::string FlyRewardName(const MergeItemData& item) const;
    virtual Vector2 GetRewardLocalPosition(int index) const;
    // Sorted as the rewards were given, whatever came first.
    const std::vector<Ref<FlyReward>>& Icons();
    int IconCount() const { return static_cast<int>(rewardFlyObjects.size()); }

    // Owns what belongs to this use of the area: what comes later is dropped.
    Living use;

private:
    void InternalInitReward(const MergeItemData& item, bool autoGetReward, int index);
    Routine FlyOff(Action<> onGetRewardComplete);
    void FlyOff(FlyReward& icon);

    std::vector<MergeItemData> rewardList;
    std::vector<Ref<FlyReward>> rewardFlyObjects;
    int loading = 0;
};

// Bought diamonds burst into a larger swarm.
class RewardArea_IAPDiamond : public RewardArea {
protected:
    std::string FlyRewardName(const MergeItemData& item) const override;
};

// Where the icon of a number of icons stands, in layout units around the middle: rows for up to
// twelve, two arcs for more.
Vector2 RewardPlace(int index, int count);
// So many that they would stand beyond the screen's sides are drawn smaller, all together.
float RewardRowsScale(int count);
Vector2 RewardRowsSize(int count);  // as they are drawn, the same to all sides of the middle
