#include "plugins/popups/UnclaimedRewards.h"

ShowAction UnclaimedRewardRow::HandOver() const {
    return Always([rewards = availableRewardHandler, source = source](UIForm& form) {
        if (auto* panel = dynamic_cast<IUnclaimedRewardForm*>(&form))
            panel->SetUnclaimedRewards(rewards(), source);
    });
}
