/*
 * Opens the small panels that follow the main menu's steps: one tells the pool's growth, one
 * closes the rank.
 */
#include "events/teamrank/screens/WC26RankScreens.h"

#include "engine/draw/Text.h"
#include "events/teamrank/WC26RankModel.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(WC26RankMoreRewardPanel, Popup, closeButton2, rewardDeltaText, energyPos)
FIELDS_OF_AFTER(WC26RankEndPanel, Popup, closeButton2)
FIELDS_OF_AFTER(WC26RankRewardPanel, RewardPanelWithEffect, chestRewardArea)

void WC26RankMoreRewardPanel::OnOpen(const Value&) {
    WC26RankModel& model = WC26RankModel::Instance();
    // The difference has to be read before the sync below, which evens out the two numbers: a pool
    // of 1200 last seen at 1000 shows "+200", and afterwards it would be "+0".
    rewardDeltaText->SetText(Format("+{0}", model.RewardNumber() - model.LocalRewardNumber()));
    model.SyncLocalRewardNumber();
    Bind(closeButton2, &WC26RankMoreRewardPanel::OnCloseClicked);
}

void WC26RankEndPanel::OnOpen(const Value&) {
    Bind(closeButton2, &WC26RankEndPanel::OnCloseClicked);
}
