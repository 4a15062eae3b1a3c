/*
 * Adds to the board model what an event driven only by its drop queue needs: it turns away props
 * while no run is open and tells listeners when the stock changes. An ended flag in the saved data
 * closes the run.
 */
#include "events/kit/run/ChainEventModel.h"

#include "engine/base/Lists.h"
#include "framework/core/GameManager.h"
#include "framework/events/EventComponent.h"

// Derived from the schedule, not saved: an offset of 20 on a board of 9 rows gives 28, and without
// a schedule row 8.
int ChainEventModel::CurrentTopRow() const {
    const EventSchedule* schedule = Schedule();
    return (schedule ? schedule->levelOffset : 0) + traits.rows - 1;
}

void ChainEventModel::AddMergePropToBubble(const MergeItemData& props) {
    if (!ActivityIsNowOpen()) return;
    BoardEventModel::AddMergePropToBubble(props);
    GameManager::Event->Fire(traits.events.stockChanged);
}

DropQueue::Entry ChainEventModel::PopFirstActivityBoardProp() {
    if (GetNewPropNum() > 0) GameManager::Event->Fire(traits.events.stockChanged);
    return BoardEventModel::PopFirstActivityBoardProp();
}

void ChainEventModel::OnEnd() {
    // Set before the event fires, so that listeners who ask find the run ended.
    data.ended = true;
    GameManager::Event->Fire(traits.events.stockChanged);
}

void ChainEventModel::AddOwed(Settlement& owed, const Rewards& ofBook) const {
    for (const MergeItemData& reward : ofBook) owed.AddCarried(reward);
}

bool ChainEventModel::IsReportedWhenGot(int propID) const {
    return Contains(Book().AllProps(), propID);
}
