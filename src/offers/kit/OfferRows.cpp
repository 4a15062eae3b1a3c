#include "offers/kit/OfferRows.h"

#include "offers/kit/ItemRow.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "rewards/RewardManager.h"

// Fills in the settings that packs share and hands the finished rows to the map's plug-in
// collection; Paid instead credits rewards at once and returns a list for display.
void OfferRows::AddMapPack(CustomContentBehaviourCollection& content, PopupRow row) {
    row.isPack = true;
    // Both limits are overwritten, whatever the caller's row held.
    row.maxPackPopupLimit = row.maxPopupLimit = 2;
    content.Add<GeneralMapTopPopupBehaviour>(std::move(row));
}

void OfferRows::AddEntrance(CustomContentBehaviourCollection& content, std::string assetName,
                            Filter isThere, std::vector<CommonEventType> events,
                            AssetNameModifiers modifiers) {
    // The single filter decides whether the button is there; the events only say when to ask it
    // again.
    content.Add<GeneralMapTopEntranceBehaviour>(
        MapEntranceRow{.assetName = std::move(assetName),
                       .remote = true,
                       .commonEventTypeToListen = std::move(events),
                       .filters = {std::move(isThere)},
                       .assetNameModifiers = std::move(modifiers)});
}

std::vector<MergeItemData> OfferRows::Paid(const std::vector<MergeItemData>& rewards,
                                           const std::string& source) {
    // The credit happens here, so the returned list must not be credited again, and a second call
    // would pay twice.
    RewardManager::Instance().AddRewardsWithoutAnim(rewards, source);
    return Summed(rewards);
}
