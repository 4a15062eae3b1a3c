// Ends a pass whose host event is over, and pays what was won and not taken.
#pragma once

#include "events/kit/panels/EXCVStyleUnclaimedRewardPanel.h"

class SmallBoardPassEndPanel : public EXCVStyleUnclaimedRewardPanel {
public:
    Ref<Transform> bgTrans;  // hangs from its upper edge
    Ref<SceneObject> rewardRoot;
    HAS_FIELDS

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
};
