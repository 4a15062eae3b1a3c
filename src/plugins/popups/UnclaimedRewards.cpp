/*
 * Asks for the rewards only when the form is shown, so the list is fresh; other kinds of form are
 * left alone.
 */
#include "plugins/popups/UnclaimedRewards.h"

#include "framework/steps/HandOver.h"
#include "ui/forms/MeetAs.h"

ShowAction UnclaimedRewardRow::HandOver() const {
    return Always([rewards = availableRewardHandler, source = source](UIForm& form) {
        if (auto* panel = MeetAs<IUnclaimedRewardForm>(form))
            panel->SetUnclaimedRewards(rewards(), source);
    });
}
