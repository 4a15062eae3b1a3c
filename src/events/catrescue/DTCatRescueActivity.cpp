/*
 * Finds the player's ladder by handing the tier's own dictionary to the shared resolver, with -1
 * as the answer when there is no tier.
 */
#include "events/catrescue/DTCatRescueActivity.h"

#include "services/experiments/ABTestManager.h"
#include "tables/DataTableComponent.h"
#include "tables/tiers/DTPlayerActivityTier.h"

int DTCatRescueActivity::GetInfoID(int group, int rewardConfigIndex) const {
    const PlayerActivityTier* tier = TableOf<DTPlayerActivityTier>()->GetTier();
    if (!tier) return -1;
    return ABTestManager::ResolvePlayerActivityTierDictionaryEntry(
        tier->CatRescueActivityInfoDictionary(), group, rewardConfigIndex);
}
