// Ends an event as it opens, and lists what was left for the player; with nothing left it is
// smaller and only says goodbye. An event derives its own and lays it out with the style
// "event-end".
#pragma once

#include "events/kit/panels/EXCVStyleUnclaimedRewardPanel.h"

class EXCVStyleEndAndUnclaimedRewardPanel : public EXCVStyleUnclaimedRewardPanel {
public:
    Ref<Transform> bgTrans;                 // the whole panel, unless the layout names one
    Ref<Transform> noUnclaimedRewardBgRef;  // the size of `bgTrans` when nothing is listed
    Ref<SceneObject> endText, endTextNoUnclaimedReward;
    HAS_FIELDS

    void WhenCreated() override;

protected:
    // Credits what the event left unclaimed, ends it, and returns what was credited.
    virtual std::vector<MergeItemData> ClaimUnclaimedRewards() { return {}; }

    void OnOpen(const Value& userData) override;
};
