// The events that stand on BoardEventModel, as tests play them.
#pragma once

#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "merge/board/MergeComponentType.h"
#include "tests/harness/EventBoardPlayer.h"

class BoardEventModel;
class Visitor;
struct BoardRunData;

struct BoardEventRow {
    std::string name;  // of its feature
    MergeComponentType board;
    BoardEventModel& (*model)();
    const BoardRunData& (*record)();  // with stages it is a StagedRunData
    bool hasStages;
    DateTime begin, end;  // within a run that is not the first of its table, and just after it

    // Is given ten drops whenever it runs out, and counts them in `drops`.
    EventBoardPlayer Player(Visitor& visitor, int* drops = nullptr) const;
};

const std::vector<BoardEventRow>& BoardEvents();
