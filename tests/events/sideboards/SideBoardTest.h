// The real game on the main board, on the second day of an event with a side board, with a player
// who has answered its announcement.
#pragma once

#include <gmock/gmock.h>

#include "engine/frame/Device.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "events/gateboard/GateboardActivityManager.h"
#include "events/gateboard/GateboardActivityModel.h"
#include "events/smallboard/SmallBoardActivityManager.h"
#include "events/smallboard/SmallBoardActivityModel.h"
#include "framework/core/GameManager.h"
#include "merge/board/MergeComponent.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/MissingContent.h"
#include "tests/harness/SideBoardPlayer.h"

// Describes one event for SideBoardRun: tapping the unit on the main board has to bring up the
// form.
struct SideBoard {
    const char* feature;
    const char* unit;
    const char* form;
    DateTime secondDay;
};

inline const SideBoard Meadow{"SmallBoard", "SmallBoardActivityEntranceUnit",
                              "SmallboardActivityBoard", DateTime::Of(2026, 5, 1, 12)};
inline const SideBoard Sewing{"GateBoard", "GateboardActivityMergeBarUnit",
                              "GateboardActivityBoard", DateTime::Of(2026, 4, 3, 12)};
inline const SideBoard Cellar{"Excavation", "ExcavationActivityMergeBarUnit",
                              "ExcavationActivityMainMenu", DateTime::Of(2026, 5, 15, 12)};

// Runs the game for one side board and keeps the main board's text from before any test step. The
// members are built in declaration order, which matters: the visitor needs the game, and the
// player needs the visitor and the board. The board is held by reference and must outlive the run.
struct SideBoardRun {
    explicit SideBoardRun(const SideBoard& board, std::vector<std::string> awake = {})
        : board(board), game(Before(board)) {
        visitor.BecomePlayer(7, 3);
        awake.insert(awake.end(), {board.feature, "Story"});
        // Has to be set before ComeBackAt, since it applies to the next start.
        game.WakeAtNextStart({.names = awake});
        visitor.ComeBackAt(board.secondDay);
        visitor.GoToBoard();
        mainBoard = MainBoard::Text();
    }

    static GameRun::Settings Before(const SideBoard& board) {
        GameRun::Settings settings;
        settings.begin = GameRun::Begin::Map;
        settings.assets = Device::AssetFolder();
        // Begins two minutes early, so that the return at secondDay moves the clock forward.
        settings.start = board.secondDay.AddSeconds(-120);
        return settings;
    }

    void Open() {
        visitor.GoToBoard();
        // Throws because a failed check inside a helper would not stop the calling test.
        if (!visitor.Open(board.unit, board.form))
            throw std::runtime_error("the board does not open");
        player.WaitForBoard();
    }

    void ExpectTheMainBoardUnharmed() {
        visitor.GoToBoard();
        // Compared first, because the touch test below changes the live board. For the same reason
        // the snapshot may no longer fit on a second call.
        EXPECT_EQ(MainBoard::Text(), mainBoard);
        ExpectTouchesMove(101581);
    }

    // On the live board.
    void ExpectTouchesMove(int propId) {
        // Sets up both cells, so the drag from 4,2 finds 4,3 empty whatever lay there before.
        MainBoard::Put(game, propId, 4, 2);
        MainBoard::Put(game, 0, 4, 3);
        game.Drag(MainBoard::PointOf(4, 2), MainBoard::PointOf(4, 3));
        game.Pass(0.5);
        EXPECT_THAT(MainBoard::Text(), testing::HasSubstr(Format("{0} at 4,3", propId)));
    }

    // Taps the open door and says yes.
    void EnterGate() {
        // Needs a gate on the board, as the result is dereferenced at once. The confirmation is
        // answered only if it appears.
        player.Tap(*GameManager::Merge->FindGatePropOnBoard());
        if (visitor.SettleUntil("GeneralConfirmPopup")) visitor.Tap("confirmButton");
    }

    const SideBoard& board;
    GameRun game;
    Visitor visitor{game};
    SideBoardPlayer player{visitor, board.form};
    std::string mainBoard;
};

// This and the next two are short names for singletons, so their state is shared by every caller.
inline SmallBoardActivityManager& Bees() {
    return SmallBoardActivityManager::Instance();
}
inline GateboardActivityManager& Rooms() {
    return GateboardActivityManager::Instance();
}
inline ExcavationActivityModel& Dig() {
    return ExcavationActivityModel::Instance();
}
