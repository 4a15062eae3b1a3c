// The events with a board of their own, as tests play them.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "merge/board/MergeComponentType.h"
#include "tests/harness/EventBoardPlayer.h"

class BoardEventModel;
struct BoardRunData;

// From a run's second day on.
inline const EventBoard Meadow{"SmallBoard", "SmallBoardActivityEntranceUnit",
                               "SmallboardActivityBoard", DateTime::Of(2026, 5, 1, 12),
                               DateTime::Of(2026, 5, 6, 16)};
inline const EventBoard Sewing{"GateBoard", "GateboardActivityMergeBarUnit",
                               "GateboardActivityBoard", DateTime::Of(2026, 4, 3, 12),
                               DateTime::Of(2026, 4, 8, 16)};
inline const EventBoard Cellar{"Excavation", "ExcavationActivityMergeBarUnit",
                               "ExcavationActivityMainMenu", DateTime::Of(2026, 5, 15, 12),
                               DateTime::Of(2026, 5, 20, 16)};

// Those that stand on BoardEventModel.
struct BoardEventRow : EventBoard {
    MergeComponentType board;
    std::string propAtlas;
    BoardEventModel& (*model)();
    const BoardRunData& (*record)();  // with stages it is a StagedRunData
    bool hasStages;

    // Is given ten drops whenever it runs out, and counts them in `drops`.
    EventBoardPlayer Player(Visitor& visitor, int* drops = nullptr) const;

    static const BoardEventRow& Of(const std::string& name);
};

const std::vector<BoardEventRow>& BoardEvents();

// Plays the board of the event that runs now, whichever it is, and is given more whenever it runs out.
std::optional<EventBoardPlayer> PlayerOfTheRunningBoard(Visitor& visitor);
