// Short names for the records of the meadow, the sewing rooms and the cellar.
#pragma once

#include "events/excavation/ExcavationActivityModel.h"
#include "events/gateboard/GateboardActivityManager.h"
#include "events/gateboard/GateboardActivityModel.h"
#include "events/smallboard/SmallBoardActivityManager.h"
#include "events/smallboard/SmallBoardActivityModel.h"
#include "tests/events/kit/board/BoardRun.h"

inline SmallBoardActivityManager& Bees() {
    return SmallBoardActivityManager::Instance();
}
inline GateboardActivityManager& Rooms() {
    return GateboardActivityManager::Instance();
}
inline ExcavationActivityModel& Dig() {
    return ExcavationActivityModel::Instance();
}
