/*
 * Connects the bar unit and the map entrance to the event model: both ask Event() afresh for
 * times, stock and panel names and keep no copy of their own. The count they show is the model's
 * stock, and stockChanged is the event type they name for it. The bar unit also passes its spawn,
 * update and unspawn on to the boost attachment where there is one.
 */
#include "events/kit/screens/EventEntrances.h"

#include "engine/base/Value.h"
#include "events/boardboost/SmallBoardBoostV2Attachments.h"
#include "events/kit/run/BoardEventModel.h"
#include "events/kit/run/EventOnMap.h"
#include "events/kit/run/EventTables.h"

FIELDS_OF_AFTER(RunBarUnit, EventBarUnit, boostAttachment | MayBeMissing)

void RunBarUnit::OnSpawn(const Value& unitData) {
    EventBarUnit::OnSpawn(unitData);
    if (boostAttachment) boostAttachment->OnInit();
}

void RunBarUnit::OnUnspawn() {
    // The reverse of OnSpawn: the attachment is released while the base unit is still set up.
    if (boostAttachment) boostAttachment->OnRelease();
    EventBarUnit::OnUnspawn();
}

void RunBarUnit::OnUpdate(float deltaTime, float realElapseSeconds) {
    EventBarUnit::OnUpdate(deltaTime, realElapseSeconds);
    if (boostAttachment) boostAttachment->OnUpdate(deltaTime, realElapseSeconds);
}

std::int64_t RunBarUnit::EndTime() const {
    return Event().EndTime();
}

int RunBarUnit::WaitingCount() const {
    return Event().StockCount();
}

std::string RunBarUnit::PanelName() const {
    // An empty name stands for no panel while the event cannot be played.
    if (!Event().IsPlayable()) return "";
    // After the last day there is nothing left to announce.
    const bool opensBoard = Event().GetStartPanelPoped() || Event().AwaitsSettlement();
    return Event().AssetName(opensBoard ? "MainBoard" : "ReadyPanel");
}

CommonEventType RunBarUnit::CountEvent() const {
    return Event().Traits().events.stockChanged;
}

MergeItemData RunBarUnit::EarnedItem() const {
    return Event().StockItem();
}

std::string RunMapEntrance::PopupPanelName() const {
    // One failed condition is enough for the ready panel, so a player who may not take part does
    // not reach the board from here.
    const bool opensBoard =
        HasStarted() && EventOnMap::PlayerMayTakePart() && Event().GetStartPanelPoped();
    return Event().Traits().Named(opensBoard ? "MainBoard" : "ReadyPanel") +
           Event().PredictedSuffix();
}

std::optional<EventMapEntrance::Days> RunMapEntrance::CurrentDays() const {
    const EventSchedule* schedule = Event().CurrentSchedule(true);
    if (!schedule) return std::nullopt;
    return Days{schedule->StartDayTimeStamp(), schedule->EndDayTimeStamp()};
}

int RunMapEntrance::WaitingCount() const {
    // Stock left over from an ended event is not counted.
    return Event().Ended() ? 0 : Event().StockCount();
}

CommonEventType RunMapEntrance::CountEvent() const {
    return Event().Traits().events.stockChanged;
}
