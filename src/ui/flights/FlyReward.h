// The picture of one granted reward, which pops up where it was won and flies to the place that
// receives its kind. The player owns the reward already: an icon only shows it.
//
//   GameManager::ObjectPool->Spawn("CoinFlyReward", "CoinFlyReward", place, parent, On(this, ...));
//   icon.OnInit(reward, 1, true, nullptr);
//   icon.OnShow();
//   host.Start(icon.ShowGetRewardAnim(reward, receiver, finished, -1));
//   icon.OnReset();                                          then back to the pool of its Name()
#pragma once

#include <memory>

#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "tables/items/MergeItemData.h"
#include "ui/flights/IItemFlyReceiver.h"

class Landing;
class RewardArea;
class Text;

class FlyReward : public Component {
public:
    Ref<Transform> body;  // what pops; smaller when many rewards are shown together
    FIELDS(FlyReward, body)

    // The kind: also the address of its layout and its pool.
    virtual std::string Name() const = 0;
    // `rewardTypeCount`: so many rewards are shown together. The area is none for single flights.
    virtual void OnInit(const MergeItemData& item, int rewardTypeCount, bool autoGetReward,
                        RewardArea* rewardArea);
    virtual void OnShow(const Action<>& shown = {});
    virtual void OnHide(const Action<>& hidden = {});
    // Ends this use; a flight that is still under way counts as landed.
    virtual void OnReset();
    virtual void OnRelease();

    // An ad doubled the reward.
    virtual void DoubleNumberText();
    virtual void DoubleRefreshAmountText() {}
    virtual void RefreshAmountText() {}
    virtual void ShowAmountText() {}
    virtual void HideAmountText() {}
    virtual void ShowRewardBgEffect() {}
    virtual void HideRewardBgEffect() {}

    // The flight, hosted by whoever starts it. Without a receiver the icon lands where it is. The
    // landing releases the pending amount of that id; -1: there is none. It comes on every way out,
    // also when the host, the icon or the receiver is gone.
    Routine ShowGetRewardAnim(const MergeItemData& item, ReceiverRef receiver,
                              Action<> finished = {}, int pendingItemPoolTaskID = -1);
    // What it shows is loaded, or cannot be.
    virtual bool CheckInitCompleted() const { return true; }

    const MergeItemData& ItemData() const { return mergeItemData; }
    bool AutoGetReward() const { return autoGetReward; }
    bool GetRewardAnimFinish() const { return getRewardAnimFinish; }
    bool IsLocked() const { return isLocked; }
    int sortingIndex = 0;  // its place among the rewards of an area

    void WhenDestroyed() override { use.Retire(); }

protected:
    friend class Landing;
    // The kind's way to fly. It ends when the landing is let go of.
    virtual Routine Fly(std::shared_ptr<Landing> landing) = 0;
    // The body jumps into view, times in seconds; a failure of `shown` hides the icon.
    void Pop(float grow, float swing, float settle, const Action<>& shown);
    // A doubled number takes the place of the old one, in green.
    void SwapNumber(Text& number, Action<> write);

    MergeItemData mergeItemData;
    bool autoGetReward = false;
    bool getRewardAnimFinish = false;
    bool isLocked = false;  // until its next use: a reward area does not give it back to its pool
    Living use;             // from OnInit to OnReset: what belongs to an earlier use is dropped
};
