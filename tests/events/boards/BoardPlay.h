// One of the events with a chain on the real game, at the beginning of its run, for a player who
// may take part.
#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/frame/Device.h"
#include "events/kit/board/LiveBoard.h"
#include "events/kit/run/BoardEventModel.h"
#include "events/kit/run/EventRows.h"
#include "events/kit/run/StagedEventModel.h"
#include "framework/core/GameManager.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "player/fronts/TutorialFront.h"
#include "tests/harness/BoardEvents.h"
#include "tests/harness/EventBoardPlayer.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Visitor.h"

// Members are built in the order they stand here, and each needs the ones before it: the game
// takes its settings from Awake, the visitor needs the game, and the player gets the visitor and
// the address of drops. Moving drops below player would reset to 0 whatever had been written there
// while the player was built.
struct BoardPlay : testing::TestWithParam<BoardEventRow> {
    const BoardEventRow& row = GetParam();
    GameRun game{Awake()};
    Visitor visitor{game};
    int drops = 0;
    EventBoardPlayer player = row.Player(visitor, &drops);

    static GameRun::Settings Awake() {
        GameRun::Settings settings;
        settings.begin = GameRun::Begin::Map;
        settings.assets = Device::AssetFolder();
        settings.start = GetParam().begin;
        settings.features.names = {GetParam().name, "EventKit",   "Guide",
                                   "Story",         "BoardBoost", "BoardPass"};
        return settings;
    }
    BoardPlay() {
        visitor.BecomePlayer(7, 3);
        visitor.GoToBoard();
    }
    // Level 3 alone isn't enough: a guide step may still be open then, so play goes on until both
    // conditions hold in the same check.
    void PlayThroughTheTutorial() {
        player.PlayUntil([&] {
            return Event().GetHighestMainSeriesLevel() >= 3 &&
                   !TutorialFront::Get().HasCurrentStep();
        });
    }
    BoardEventModel& Event() const { return row.model(); }
    // Gives null for an event whose model has no stages. BeginUnlock uses the result unchecked, so
    // tests built on it should take their rows from WithStages.
    StagedEventModel* Staged() const { return dynamic_cast<StagedEventModel*>(&Event()); }
};

// Those whose board opens step by step.
struct BoardUnlock : BoardPlay {
    // Puts the step's prop on the board, taps it, and lets so many seconds pass.
    void BeginUnlock(double seconds) {
        // The square is dereferenced at once, so the board must have at least one empty square.
        const Square& square = *GameManager::Merge->GetRandomEmptySquare();
        const Vector2 point = MainBoard::PointOf(square.row, square.col);
        MainBoard::Put(game, Staged()->CurrentUnlockInfo()->unlockByProp, square.row, square.col);
        LiveBoard::Changed();
        for (int taps = 0; taps < 2; ++taps) game.Tap(point);
        game.Pass(seconds);
    }
    // The text is compared before MergeTwo, because that merge changes the board.
    void ExpectTheMainBoardAsItWas(const std::string& text) {
        visitor.GoToBoard();
        EXPECT_EQ(MainBoard::Text(), text);
        visitor.MergeTwo();
        visitor.Settle();
        EXPECT_GT(GameManager::Merge->GetPropNumOnChessboardAndStorage(101582, true), 0);
    }
};
// Filters a copy, so the rows that BoardEvents supplies stay whole for other suites.
inline std::vector<BoardEventRow> WithStages() {
    std::vector<BoardEventRow> rows = BoardEvents();
    std::erase_if(rows, [](const BoardEventRow& row) { return !row.hasStages; });
    return rows;
}
