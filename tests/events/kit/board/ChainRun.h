// A BoardRun of one of the events with a chain to merge up, also as a fixture for all of them.
#pragma once

#include <string>
#include <vector>

#include "events/kit/board/LiveBoard.h"
#include "events/kit/run/BoardEventModel.h"
#include "events/kit/run/EventTables.h"
#include "events/kit/run/StagedEventModel.h"
#include "merge/board/Square.h"
#include "player/fronts/TutorialFront.h"
#include "tests/events/kit/board/BoardRun.h"

struct ChainRun : BoardRun {
    explicit ChainRun(const std::string& event, std::vector<std::string> awake = {})
        : BoardRun(BoardEventRow::Of(event), std::move(awake)), row(BoardEventRow::Of(event)) {
        player.supply = row.Player(visitor, &drops).supply;
    }

    BoardEventModel& Event() const { return row.model(); }
    StagedEventModel* Staged() const { return dynamic_cast<StagedEventModel*>(&Event()); }

    void PlayThroughTheTutorial() {
        player.PlayUntil([&] {
            return Event().GetHighestMainSeriesLevel() >= 3 &&
                   !TutorialFront::Get().HasCurrentStep();
        });
    }
    // Where the board opens step by step: puts the step's prop on it, taps it, and lets so many
    // seconds pass.
    void BeginUnlock(double seconds) {
        const Square& square = *GameManager::Merge->GetRandomEmptySquare();
        const Vector2 point = MainBoard::PointOf(square.row, square.col);
        MainBoard::Put(game, Staged()->CurrentUnlockInfo()->unlockByProp, square.row, square.col);
        LiveBoard::Changed();
        for (int taps = 0; taps < 2; ++taps) game.Tap(point);
        game.Pass(seconds);
    }

    const BoardEventRow& row;
    int drops = 0;  // that the player was given
};

// With all that belongs to the events awake.
struct EachChain : testing::TestWithParam<BoardEventRow>, ChainRun {
    EachChain() : ChainRun(GetParam().name, {"Guide", "BoardBoost", "BoardPass"}) {}
};

inline std::vector<BoardEventRow> WithStages() {
    std::vector<BoardEventRow> rows = BoardEvents();
    std::erase_if(rows, [](const BoardEventRow& row) { return !row.hasStages; });
    return rows;
}
