/*
 * Supplies the excavation's map entrance and its unit in the merge bar with a target panel, dates
 * and a pickaxe count. Both take the target from one shared choice, so they cannot lead to
 * different panels. Both name the same pickaxe event as the one that changes their count. The map
 * entrance also knows an announced schedule, while the bar unit holds back a rising count until
 * the icons have landed.
 */
#include "events/excavation/ExcavationEntrances.h"

#include "events/excavation/ExcavationActivityModel.h"
#include "framework/steps/TaskComponent.h"

namespace {
using Entrance = ExcavationActivityMapTopEntrance;
using Unit = ExcavationActivityMergeBarUnit;

ExcavationActivityModel& Model() {
    return ExcavationActivityModel::Instance();
}

// After the run's last day the board still opens, until the map settles the run.
std::string WayIn() {
    // AwaitsSettlement is enough by itself, whether or not the ready panel was seen. Otherwise the
    // run must not have ended and the flag that the ready panel sets must be there.
    const bool opensBoard =
        Model().AwaitsSettlement() || (!Model().Ended() && Model().Data.startPanelPoped);
    return opensBoard ? "ExcavationActivityMainMenu" + Model().CurrentSuffix()
                      : "ExcavationActivityReadyPanel" + Model().PredictedSuffix();
}
}  // namespace

std::string Entrance::PopupPanelName() const {
    return WayIn();
}

std::optional<EventMapEntrance::Days> Entrance::CurrentDays() const {
    const EventSchedule* announced = Model().CurrentSchedule(true);
    if (!announced) return std::nullopt;
    return Days{announced->StartDayTimeStamp(), announced->EndDayTimeStamp()};
}

int Entrance::WaitingCount() const {
    // An ended run shows no count, even if pickaxes are left over.
    return Model().Ended() ? 0 : Model().PickaxesToUse();
}

CommonEventType Entrance::CountEvent() const {
    return CommonEventType::ExcavationActivityPickaxeNumChange;
}

std::int64_t Unit::EndTime() const {
    return Model().EndTime();
}

int Unit::WaitingCount() const {
    return Model().PickaxesToUse();
}

std::string Unit::PanelName() const {
    return WayIn();
}

CommonEventType Unit::CountEvent() const {
    return CommonEventType::ExcavationActivityPickaxeNumChange;
}

MergeItemData Unit::EarnedItem() const {
    return Model().Pickaxes(1);
}

void Unit::OnCountChange() {
    constexpr float LongestFlight = 1.5f;  // seconds until an icon lands here at the latest
    // Only a rise waits: going from 3 to 2 refreshes at once, going from 3 to 5 after 1.5 seconds.
    if (WaitingCount() <= shownCount) return RefreshRedPoint();
    GameManager::Task->AddDelayTriggerTask(LongestFlight,
                                           On(Spawned(), [this] { RefreshRedPoint(); }));
}
