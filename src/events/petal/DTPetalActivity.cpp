/*
 * Finds a configuration by its id, as a pointer into the table's own list, and takes the id for a
 * group from the player's tier.
 */
#include "events/petal/DTPetalActivity.h"

#include "events/kit/ladder/MapEventRules.h"
#include "tables/tiers/DTPlayerActivityTier.h"

const PetalActivityCongfig* DTPetalActivity::GetCongfig(int configID) const {
    const auto found =
        std::ranges::find(petalActivityCongfigs, configID, &PetalActivityCongfig::configID);
    return found == petalActivityCongfigs.end() ? nullptr : &*found;
}

int DTPetalActivity::GetCurrentCongfigID(int group) const {
    return MapEventRules::FromTier(&PlayerActivityTier::PetalActivityConfigDictionary, group);
}
