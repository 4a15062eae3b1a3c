/*
 * Ends a flight by its number, through PendingItemPool.
 */
#include "ui/flights/IItemFlyReceiver.h"

#include "player/items/PendingItemPool.h"

void IItemFlyReceiver::OnFlyEnd(int pendingItemPoolTaskID) {
    PendingItemPool::Instance().ExecuteTask(pendingItemPoolTaskID);
}
