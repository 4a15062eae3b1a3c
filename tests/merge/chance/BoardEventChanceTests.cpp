// The player made of chance on the boards of events, with the books of both boards open.
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdint>

#include "events/kit/run/BoardEventModel.h"
#include "events/kit/run/StagedEventModel.h"
#include "tests/harness/BoardEvents.h"
#include "tests/harness/EventBoardPlayer.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/Visitor.h"
#include "tests/merge/chance/ChancePlayer.h"
#include "tests/merge/chance/Dice.h"
#include "tests/merge/chance/WatchedGame.h"

namespace {
constexpr int MovesOfAGame = 200, MostGames = 40;

// For each event.
int LeastGames() {
    const char* asked = std::getenv("CHANCE_MOVES");
    const int all = (asked ? std::atoi(asked) : 4000) / MovesOfAGame;
    return all / static_cast<int>(BoardEvents().size());
}

struct ChanceOnEventBoard : testing::TestWithParam<BoardEventRow> {
    // Some way into the run, with much to play and a stage that is nearly won.
    static void SetTheStage(GameRun& game, Dice& dice) {
        Visitor visitor(game);
        visitor.BecomePlayer(7, 3);
        const int level = dice.AnyOf({2, 4, 6});
        BoardEventModel& event = GetParam().model();
        GetParam().Player(visitor).PlayUntil(
            [&] { return event.GetHighestMainSeriesLevel() >= level; });
        MergeItemData stock = event.StockItem();
        stock.itemNum = 60;
        visitor.Credit(stock);
        auto* staged = dynamic_cast<StagedEventModel*>(&event);
        if (staged) staged->AddScore(staged->TargetOf(staged->GetStage()) - staged->GetScore() - 1);
        visitor.GoToBoard();
    }
};

TEST_P(ChanceOnEventBoard, NothingIsLostAndNothingDoubled) {
    std::vector<const char*> kinds{"merge on the event's board", "move: drop the next prop",
                                   "move: kill"};
    if (GetParam().hasStages) kinds.push_back("stage");
    Tally tally;
    const auto hasHappened = [&](const char* kind) { return tally[kind] > 0; };
    for (int seed = 1; seed <= LeastGames() || !std::ranges::all_of(kinds, hasHappened); ++seed) {
        ASSERT_LE(seed, std::max(LeastGames(), MostGames)) << "something never happens";
        Dice dice(static_cast<std::uint64_t>(seed));
        WatchedGame game(
            static_cast<std::uint64_t>(seed), [&](GameRun& run) { SetTheStage(run, dice); }, tally,
            WatchedGame::Events{{GetParam().name, "EventKit", "Story"}, GetParam().begin});
        ChancePlayer player(game, dice, tally);
        for (int move = 1; move <= MovesOfAGame; ++move) {
            try {
                player.MakeMove();
            } catch (const std::exception& fault) {
                FAIL() << "Seed " << seed << ", move " << move << ": " << fault.what()
                       << player.LastMoves();
            }
        }
    }
    for (auto& [kind, count] : tally) std::printf("%6d %s\n", count, kind.c_str());
    for (const char* kind : kinds) EXPECT_GT(tally[kind], 0) << kind;
}

INSTANTIATE_TEST_SUITE_P(Of, ChanceOnEventBoard, testing::ValuesIn(BoardEvents()),
                         [](auto& info) { return info.param.name; });
}  // namespace
