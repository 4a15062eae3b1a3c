// The post dog: it takes an order, the player serves that in time, and five props come.
#include "engine/base/DateTime.h"
#include "events/timedorder/TimeLimitedMergeTaskModel.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"

namespace {
TimeLimitedMergeTaskModel& Model() {
    return TimeLimitedMergeTaskModel::Instance();
}

// The dog waits for an order with a dish.
void Announce(Visitor& visitor) {
    visitor.GoToBoard();
    for (int orders = 0; orders < 20 && !Model().Data.hasStartedToday; ++orders) {
        visitor.ServeOrder();
        visitor.Settle();
    }
}

void ServeInTime(Visitor& visitor) {
    visitor.GoToMap();
    visitor.GoToBoard();
    if (Model().IsActive()) visitor.ServeOrder(Model().Data.currentTaskID);
    visitor.Settle();
}

const Life::Row dog(
    {.feature = "TimedOrder",
     .atlases = {"TimedOrderAtlas"},
     .begin = DateTime::Of(2026, 4, 30, 12),
     .end = DateTime::Of(2026, 4, 30, 16),
     .level = 14,
     .wave = 30,
     .mustShow = {"TimeLimitedMergeTaskStartPanel", "TimeLimitedMergeTaskClaimRewardPanel"},
     .stations = {{"announced", Announce}, {"claimed", ServeInTime}},
     .isOver = [] { return !Model().IsActive() && !Model().HasPendingClaimReward(); },
     .measure =
         [](const Life::Amounts&) {
             return Life::Amounts{{"wins", Model().Data.winStreakCount}};
         },
     .schedule = {"DTTimeLimitedMergeTask", "scheduleDatas"}});
}  // namespace
