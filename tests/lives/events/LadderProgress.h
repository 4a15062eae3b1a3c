// How far the player is on the ladder of a LadderEvent.
#pragma once

#include "tests/lives/Life.h"

template <class Model>
Life::Progress OnLadder() {
    const auto& data = Model::Instance().Data;
    double whole = 0;
    if (data.scheduleID > 0 && data.infoGroupID > 0)
        for (int stage = 0; stage < Model::Instance().GetLadder().Length(); ++stage)
            whole += Model::Instance().GetLadder().At(stage).target;
    return {data.scheduleID, 1.0 * data.totalScore, whole};
}
