/*
 * Supplies the default end of a flight: the arrived item is handed to the player data.
 */
#include "plugins/RewardBehaviours.h"

#include "player/PlayerDataComponent.h"

void CustomBottomRightReceiverBehaviour::OnFlyEnd(CustomBottomRightReceiver&,
                                                  const MergeItemData& item) {
    GameManager::PlayerData->SyncSpecificExtraAdditionalPropID(item);
}
