// The fever: a wave starts its challenge, energy lights it, and the next wave makes it a relay.
#include "events/fever/FeverModeManager.h"
#include "merge/orders/MergeTaskComponent.h"
#include "services/experiments/ABTestModel.h"
#include "tests/lives/Life.h"

using enum FeverModeEnum;

namespace {
// Asked anew each time, because serving orders and spending energy change the mode in the middle
// of a station.
FeverModeEnum Mode() {
    return FeverModeManager::Instance().RecentFeverMode();
}

// The wave's last order is served by touch.
void FinishTheWave(Visitor& visitor) {
    MergeTaskComponent& orders = *GameManager::MergeTask;
    // Orders are finished directly from the back until a single one is left, which needs the count
    // to fall with each call. With six orders, five go this way.
    while (orders.GetCurrentMergeTaskCount() > 1)
        orders.FinishMergeTask(orders.GetCurrentMergeTaskIds().back());
    visitor.GoToMap();
    visitor.ServeOrder();
    visitor.Settle();
}

void Challenge(Visitor& visitor) {
    visitor.GoToBoard();
    // A wave is finished only when there is no fever at all; a challenge already begun is just
    // shown in its panel.
    if (Mode() == None) FinishTheWave(visitor);
    visitor.Open("FeverModeEntrance", "FeverModeInfoPanel");
    visitor.Settle();
}

void Light(Visitor& visitor) {
    visitor.GoToBoard();
    if (Mode() != ChallengingFeverMode) return;
    const FeverModeModelData& fever = FeverModeManager::Record();
    // All but one of the missing energy is reported directly, and the last unit is spent by the
    // visitor, so the fever is lit by real play. With a target of 100 and 30 used, 69 is reported
    // and 1 remains.
    FeverModeManager::Instance().UseEnergy(fever.targetEnergyConsumToEnterFeverMode -
                                           fever.accumulatedEnergyConsumed - 1);
    visitor.SpendEnergy(1);
    visitor.Settle();
}

void Relay(Visitor& visitor) {
    visitor.GoToBoard();
    // These are separate tests on purpose: finishing the wave can turn the fever into a relay
    // challenge, and the next line must see that new mode in the same visit.
    if (Mode() == InFeverMode) FinishTheWave(visitor);
    if (Mode() == ChallengingFeverRelayMode) visitor.ServeOrder();
    visitor.Settle();
    // A reference into the live record, so it shows the orders that burn after the relay has
    // begun. Its first entry is read only in relay mode.
    const std::vector<int>& burning = FeverModeManager::Record().relatedTaskIDList;
    // With the count no longer at six an order has been served already, and no further one is
    // taken.
    if (Mode() == InFeverRelayMode && GameManager::MergeTask->GetCurrentMergeTaskCount() == 6)
        visitor.ServeOrder(burning.front());
    visitor.Settle();
    visitor.Open("FeverModeEntrance", "FeverRelayModeInfoPanel");
    visitor.Settle();
}

// A wave is complete while the fever burns, and its dish waits to be opened.
void CompleteAWave(Visitor& visitor) {
    visitor.GoToBoard();
    // Whatever the mode is, the fever is brought to burn: a missing challenge is started by a
    // wave, then Light does the rest. Light returns at once unless a challenge is running, so the
    // wave has to come first.
    if (Mode() != InFeverMode) {
        if (Mode() != ChallengingFeverMode) FinishTheWave(visitor);
        Light(visitor);
    }
    FeverModeModel::Instance().Data.enterFeverRelayModeTimeStamp = 0;  // no relay has come yet
    // Saved at once, so that the cleared stamp is what a reload would find. The row's measure
    // reads the same stamp and no longer counts the earlier relay.
    FeverModeModel::Instance().SaveToLocal();
    MergeTaskComponent& orders = *GameManager::MergeTask;
    while (orders.GetCurrentMergeTaskCount() > 1)
        orders.FinishMergeTask(orders.GetCurrentMergeTaskIds().back());
    visitor.GoToMap();
    // Nothing is settled here, which leaves the finished wave on show; the step called next wave
    // does the settling.
    visitor.ServeOrder();
}

// The arrange hook picks the experiment group before the stations need it. The measure ignores the
// payments and reports two truths as 0 or 1, counting a relay from its challenge on, even before
// its stamp is set.
const Life::Row fever(
    {.feature = "Fever",
     .level = 14,
     .wave = 11,
     .arrange = [] { ABTestModel::Instance().Data.feverModeAndGeneratorCD_20260803 = 2; },
     .mustShow = {"FeverModeInfoPanel", "FeverModeStartPanel", "FeverRelayModeStartPanel",
                  "FeverRelayModeKeepPanel", "FeverRelayModeInfoPanel"},
     .stations = {{"challenged", Challenge}, {"lit", Light}, {"relayed", Relay}},
     .later = {{"wave complete", CompleteAWave},
               {"next wave", [](Visitor& visitor) { visitor.SettleUntil("MergeMainBoard"); }}},
     .measure =
         [](const Life::Amounts&) {
             return Life::Amounts{
                 {"lit", FeverModeManager::Record().enterFeverModeTimeStamp > 0},
                 {"relay", Mode() == ChallengingFeverRelayMode ||
                               FeverModeManager::Record().enterFeverRelayModeTimeStamp > 0}};
         }});
}  // namespace
