// A player of level 7 on the main board of the real game, while an event with a board of its own runs.
//
//   BoardRun run(Sewing);
//   run.player.Enter();
//   run.player.PlayUntil([] { return Rooms().RecentStageGateUnlocked(); });
//   run.ExpectTheMainBoardUnharmed();
#pragma once

#include <gmock/gmock.h>

#include <cstdint>
#include <string>
#include <vector>

#include "engine/frame/Device.h"
#include "framework/core/GameManager.h"
#include "merge/board/MergeComponent.h"
#include "tests/harness/BoardEvents.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Screens.h"
#include "tests/harness/Visitor.h"

struct BoardRun {
    explicit BoardRun(const EventBoard& board, std::vector<std::string> awake = {})
        : game(Before(board)), player(visitor, board) {
        visitor.BecomePlayer(7, 3);
        awake.insert(awake.end(), {board.name, "EventKit", "Story"});
        game.WakeAtNextStart({.names = awake});
        visitor.ComeBackAt(board.begin);
        visitor.GoToBoard();
        mainBoard = MainBoard::Text();
    }

    // The player is on the main board while this second, in Unix time, passes.
    void PassOnTheMainBoard(std::int64_t moment) {
        constexpr int Minute = 60;
        game.Sleep(static_cast<double>(moment - visitor.Now().UnixSeconds() - Minute));
        visitor.GoToBoard();
        game.Pass(1.5 * Minute);
    }

    // The main board is the live one again, and a finger can move things on it.
    void ExpectTheMainBoardIsPlayable() {
        game.Pass(1);
        EXPECT_FALSE(Screens::IsMasked());
        ASSERT_EQ(GameManager::Merge->RecentType, MergeComponentType::MainBoard_1);
        ExpectTouchesMove(101581);
    }
    void ExpectTheMainBoardUnharmed() {
        visitor.GoToBoard();
        EXPECT_EQ(MainBoard::Text(), mainBoard);
        ExpectTheMainBoardIsPlayable();
    }
    // On the live board.
    void ExpectTouchesMove(int propId) {
        MainBoard::Put(game, propId, 4, 2);
        MainBoard::Put(game, 0, 4, 3);
        game.Drag(MainBoard::PointOf(4, 2), MainBoard::PointOf(4, 3));
        game.Pass(0.5);
        EXPECT_THAT(MainBoard::Text(), testing::HasSubstr(Format("{0} at 4,3", propId)));
    }

    GameRun game;
    Visitor visitor{game};
    EventBoardPlayer player;
    std::string mainBoard;  // its text before the event's board was opened

private:
    // The player is made while the events sleep, and meets them as one who is ready.
    static GameRun::Settings Before(const EventBoard& board) {
        GameRun::Settings settings;
        settings.begin = GameRun::Begin::Map;
        settings.assets = Device::AssetFolder();
        settings.start = board.begin.AddSeconds(-120);
        return settings;
    }
};
