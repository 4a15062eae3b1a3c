// The real game with its compiled content, on the main board of a new player. A test plays it with
// a finger:
//
//   ClearBoard();
//   Put(101581, 4, 2);
//   Put(101581, 4, 3);
//   DragSquare(4, 2, 4, 3);
//   EXPECT_EQ(Text(), "101582 at 4,3");
#pragma once

#include "engine/base/Format.h"
#include "engine/frame/Device.h"
#include "engine/scene/SceneObject.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "player/PlayerDataComponent.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/MissingContent.h"

struct PlayTest : testing::Test {
    MissingContent missing;  // whatever the game misses fails the test
    GameRun game;

    // A fixture may change these: `pictures` for game.Shot, the screen, the date.
    static GameRun::Settings OnTheMap() {
        GameRun::Settings settings;
        settings.begin = GameRun::Begin::Map;
        settings.assets = Device::AssetFolder();
        return settings;
    }
    explicit PlayTest(GameRun::Settings settings = OnTheMap()) : game(std::move(settings)) {
        OpenBoard();
    }
    ~PlayTest() override {
        for (auto& line : missing.Lines()) ADD_FAILURE() << line;
    }

    void OpenBoard() { MainBoard::Open(game); }
    // Quits, starts anew with what was saved, and opens the board.
    void Restart() {
        game.Restart();
        OpenBoard();
    }
    // Flights land and merges end.
    void Settle() { game.Pass(1.5); }

    // A first tap selects a prop, the next one uses it. Both settle; `game` has the bare gestures.
    void TapSquare(int row, int column) {
        game.Tap(PointOf(row, column));
        Settle();
    }
    void DragSquare(int row, int column, int toRow, int toColumn) {
        game.Drag(PointOf(row, column), PointOf(toRow, toColumn));
        Settle();
    }
    static Vector2 PointOf(int row, int column) { return MainBoard::PointOf(row, column); }

    Ref<PropLogic> Put(int propId, int row, int column, int attachmentId = 0) {
        return MainBoard::Put(game, propId, row, column, attachmentId);
    }
    void ClearBoard() { MainBoard::Clear(game); }
    void SetLevel(int level) { MainBoard::SetLevel(game, level); }

    static MergeMainBoard& Form() { return *GameManager::UI->GetUIForm<MergeMainBoard>(); }
    static MergeComponent& Board() { return *GameManager::Merge; }
    static PlayerDataComponent& Player() { return *GameManager::PlayerData; }
    static Square& At(int row, int column) { return MainBoard::At(row, column); }
    static Ref<PropLogic> PropAt(int row, int column) { return At(row, column).GetFilledProp(); }
    // "101 at 0,0; 102 at 2,1"
    static std::string Text() { return MainBoard::Text(); }
};
