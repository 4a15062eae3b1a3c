/*
 * Pays the rescue off as the menu opens and keeps the rewards until it is closed, when a panel
 * lists them.
 */
#include "events/catrescue/CatRescueActivityFinishMenu.h"

#include "engine/draw/Text.h"
#include "events/catrescue/CatRescueActivityModel.h"
#include "events/kit/ShowPaidRewards.h"
#include "ui/popups/ReplacePopup.h"

FIELDS_OF_AFTER(CatRescueActivityFinishMenu, EXCVStyleEndAndUnclaimedRewardPanel, currStageNumText)

void CatRescueActivityFinishMenu::OnOpen(const Value& userData) {
    auto& model = CatRescueActivityModel::Instance();
    // Read before PayAndEnd, which ends the rescue.
    currStageNumText->SetText(std::to_string(model.GetLadder().Length()));
    unclaimedRewardsCache = model.PayAndEnd();
    EXCVStyleEndAndUnclaimedRewardPanel::OnOpen(userData);
}

void CatRescueActivityFinishMenu::OnCloseClicked() {
    if (unclaimedRewardsCache.empty()) return HideThisForm();
    // The exchange empties the cache, so a second click cannot list the rewards again.
    ReplacePopup(*this, PaidRewardsPanel::Name,
                 PaidRewardsPanel::Listing(std::exchange(unclaimedRewardsCache, {})),
                 PaidRewardsPanel::OnlyLists);
}
