// The reward panel of a finished puzzle: its chest jumps out of the strip and opens.
#pragma once

#include <vector>

#include "rewards/panels/ChestScreens.h"

class JigsawActivityRewardPanel : public ClaimChestPanel {
public:
    std::vector<Ref<Transform>> chestStartTransRefs;  // the chests' places in the strip
    HAS_FIELDS

    JigsawActivityRewardPanel();

private:
    void Enter() override;
};
