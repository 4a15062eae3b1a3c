// The energy multiplier: a full tank starts the free period, whose taps cost more.
#include "events/multienergy/MultiEnergyManager.h"
#include "merge/board/model/MergeModel.h"
#include "tests/lives/Life.h"

namespace {
MultiEnergyManager& Manager() {
    return MultiEnergyManager::Instance();
}

// Leaves early if the free period is already running, so it is not started twice.
void FillTheTank(Visitor& visitor) {
    visitor.GoToBoard();
    if (Manager().TempMultiEnergyEnabled()) return;
    visitor.Credit(MergeItemData::EnergyItemData(300));
    // Such an early timestamp makes the last free period lie long in the past. It is set before
    // the trip to the map and back, so that the board is entered anew with both the energy and the
    // old start in place.
    MergeModel::Instance().SetLastFreeTempMultiEnergyStartTimestamp(1);
    visitor.GoToMap();
    visitor.GoToBoard();
}

void TapAndReadTheTip(Visitor& visitor) {
    visitor.SpendEnergy(4);
    // The tip is looked for only once the menu has opened.
    if (visitor.Open("EnergyBar", "MergeNoEnergyMenu"))
        visitor.Open("MultiEnergyShopTip", "MultiEnergyTutorialMenu");
    visitor.Settle();
}

const Life::Row multiEnergy(
    {.feature = "MultiEnergy",
     .level = 15,
     .wave = 17,
     .mustShow = {"MultiEnergyTempStartMenu", "MultiEnergyTutorialMenu"},
     .stations = {{"lent", FillTheTank}, {"used", TapAndReadTheTip}},
     .measure = [](const Life::Amounts&) {
         return Life::Amounts{{"multiplier", Manager().GetEnergyMultiplier()}};
     }});
}  // namespace
