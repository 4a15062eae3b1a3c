// Throws a handful of small coins, bolts or stars from a served order to their counter, one after
// another along shallow arcs. The order bar has one of each kind. It only shows: the reward is the
// player's already.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Transform.h"
#include "ui/flights/IItemFlyReceiver.h"

struct MergeItemData;

class MergeTaskUnitRewardFlyer : public Component {
public:
    std::vector<Ref<Transform>> icons;  // all of them fly each time
    HAS_FIELDS

    // From a point of the world. The receiver is hit by each icon; the action runs when the first
    // has landed. A flight under way ends without a word.
    void ShowReward(Vector2 startPos, IItemFlyReceiver& receiver,
                    const MergeItemData& rewardItemData, Action<> onFinished = {});
    void Stop();
    bool IsFlying() const;  // until the last has landed

protected:
    // Above 1 an icon arrives early, and rests on the counter for a moment.
    virtual float Reach() const { return 1.2f; }
};

class MergeTaskUnitRewardFlyer_Coin : public MergeTaskUnitRewardFlyer {};
class MergeTaskUnitRewardFlyer_Energy : public MergeTaskUnitRewardFlyer {};
class MergeTaskUnitRewardFlyer_Exp : public MergeTaskUnitRewardFlyer {
protected:
    float Reach() const override { return 1; }
};
