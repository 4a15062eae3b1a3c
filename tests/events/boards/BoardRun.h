// A player of level 7 on the main board, on the first day of an event with a board of its own.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/frame/Device.h"
#include "events/kit/run/BoardEventModel.h"
#include "merge/board/MergeComponent.h"
#include "tests/harness/BoardEvents.h"
#include "tests/harness/EventBoardPlayer.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Screens.h"
#include "tests/harness/Visitor.h"

struct BoardRun {
    explicit BoardRun(const std::string& event, std::vector<std::string> awake = {"Story"})
        : row(*std::ranges::find(BoardEvents(), event, &BoardEventRow::name)),
          game(Awake(std::move(awake))) {
        visitor.BecomePlayer(7, 3);
        visitor.GoToBoard();
    }

    BoardEventModel& Event() const { return row.model(); }
    std::string Screen() const { return row.name + "ActivityMainBoard"; }

    // The main board is the live one again, and a finger can merge on it.
    void ExpectTheMainBoardIsPlayable() {
        game.Pass(1);
        EXPECT_FALSE(Screens::IsMasked());
        ASSERT_EQ(GameManager::Merge->RecentType, MergeComponentType::MainBoard_1);
        MainBoard::Put(game, 101581, 4, 3);
        MainBoard::Put(game, 0, 4, 4);
        game.Drag(MainBoard::PointOf(4, 3), MainBoard::PointOf(4, 4));
        game.Pass(0.5);
        EXPECT_THAT(MainBoard::Text(), testing::HasSubstr("101581 at 4,4"));
    }

    const BoardEventRow& row;
    GameRun game;
    Visitor visitor{game};
    EventBoardPlayer player = row.Player(visitor);

private:
    GameRun::Settings Awake(std::vector<std::string> awake) const {
        GameRun::Settings settings;
        settings.begin = GameRun::Begin::Map;
        settings.assets = Device::AssetFolder();
        settings.start = row.begin;
        awake.insert(awake.end(), {row.name, "EventKit"});
        settings.features.names = std::move(awake);
        return settings;
    }
};
