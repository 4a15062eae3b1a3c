// The barn dance: twelve prizes that are drawn one by one, and a chest for them all.
#include <string>

#include "events/rockparty/RockPartyBehaviour.h"
#include "events/rockparty/RockPartyMainMenu.h"
#include "events/rockparty/RockPartyModel.h"
#include "events/rockparty/RockPartyRewardPoolSlot.h"
#include "events/rockparty/RockPartyTables.h"
#include "plugins/Feature.h"
#include "tables/items/MergeItemData.h"

void AddRockParty(Feature& party) {
    party.Table<DTRockPartySchedule>();
    party.Table<DTRockPartyRewardPool>();
    party.Model<RockPartyModel>();
    party.Classes<RockPartyEntrance, RockPartyMainMenu, RockPartyRewardPoolSlot,
                  RockPartyProbabilityPanel, RockPartyFinalChestRewardPanel>();
    party.Behaviours(RockPartyBehaviour::GetCustomContentBehaviour);
    // Settles a dance whose schedule has left the table or was opened under a wrong clock.
    party.OnScheduleRepair(
        [] { RockPartyModel::Instance().TryFixStaleScheduleAfterUnifiedScheduleTable(); });
    // The key is not kept as an item here: crediting it marks a draw as ready, and the next press
    // of the menu's button uses it. The handler passes on no amount.
    party.Credits([](const MergeItemData& item) { return item.IsRockPartyGachaKey(); },
                  [](const MergeItemData&, const std::string&, bool) {
                      RockPartyModel::Instance().SetReadyToDraw(true);
                  });
}
