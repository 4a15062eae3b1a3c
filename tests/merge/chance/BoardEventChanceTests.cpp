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
    // Without the variable 6400 moves make 32 games, or 4 for each board. Fewer than 1600 moves
    // give 0, and then the loop in the test runs only until each kind has happened.
    const char* asked = std::getenv("CHANCE_MOVES");
    const int all = (asked ? std::atoi(asked) : 6400) / MovesOfAGame;
    constexpr int Boards = 8;
    return all / Boards;
}

struct Board {
    std::string feature;
    DateTime start;
    bool hasStages;
    // Brings the player some way into the event, with much to play.
    std::function<void(Visitor&, Dice&)> prepare;
};

// A stage is nearly won, too.
Board OfChain(const BoardEventRow& row) {
    // The row is captured by reference and used only when the test runs, so it has to outlive the
    // list of boards.
    return {row.name, row.begin, row.hasStages, [&row](Visitor& visitor, Dice& dice) {
                const int level = dice.AnyOf({2, 4, 6});
                BoardEventModel& event = row.model();
                row.Player(visitor).PlayUntil(
                    [&] { return event.GetHighestMainSeriesLevel() >= level; });
                MergeItemData stock = event.StockItem();
                stock.itemNum = 60;
                visitor.Credit(stock);
                // Leaves the score one short of the target: with a target of 50 and a score of 10
                // it adds 39, so that the next point wins the stage. Events without stages are
                // passed over by the cast.
                if (auto* staged = dynamic_cast<StagedEventModel*>(&event))
                    staged->AddScore(staged->TargetOf(staged->GetStage()) - staged->GetScore() - 1);
            }};
}

// The board is kept by reference, but the stock is copied, because callers pass a temporary.
Board OfSide(const EventBoard& board, const MergeItemData& stock) {
    return {board.name, board.begin, false, [&board, stock](Visitor& visitor, Dice&) {
                EventBoardPlayer(visitor, board).Enter();
                visitor.Credit(stock);
            }};
}

std::vector<Board> Boards() {
    std::vector<Board> boards;
    for (const BoardEventRow& row : BoardEvents()) boards.push_back(OfChain(row));
    boards.push_back(OfSide(Meadow, {MergeItemDataType::SmallBoardProp, 301001, 60}));
    boards.push_back(OfSide(Sewing, {MergeItemDataType::GateBoardProp, 501001, 60}));
    boards.push_back(OfSide(Cellar, {MergeItemDataType::Item, 6001, 60}));
    return boards;
}

using ChanceOnEventBoard = testing::TestWithParam<Board>;

TEST_P(ChanceOnEventBoard, NothingIsLostAndNothingDoubled) {
    // What must have happened at least once before the test may end, so that it cannot pass on
    // games in which nothing of interest took place.
    std::vector<const char*> kinds{"merge on the event's board", "move: kill"};
    if (GetParam().hasStages) kinds.push_back("stage");
    Tally tally;
    const auto hasHappened = [&](const char* kind) { return tally[kind] > 0; };
    // Goes on after the least number of games while one of the kinds is still missing. The bound
    // in the body stops a search that would never end.
    for (int seed = 1; seed <= LeastGames() || !std::ranges::all_of(kinds, hasHappened); ++seed) {
        ASSERT_LE(seed, std::max(LeastGames(), MostGames)) << "something never happens";
        // One seed drives the preparation, the game and the player, so a failure can be played
        // again from the seed in its message.
        Dice dice(static_cast<std::uint64_t>(seed));
        const auto setTheStage = [&](GameRun& run) {
            Visitor visitor(run);
            visitor.BecomePlayer(7, 3);
            GetParam().prepare(visitor, dice);
            visitor.GoToBoard();
        };
        WatchedGame game(
            static_cast<std::uint64_t>(seed), setTheStage, tally,
            WatchedGame::Events{{GetParam().feature, "EventKit", "Story"}, GetParam().start});
        ChancePlayer player(game, dice, tally);
        // An empty text means that no move was found wrong. The tally is shared by the games and
        // adds up over the seeds.
        ASSERT_EQ(player.MakeMoves(MovesOfAGame), "") << "Seed " << seed;
    }
    for (auto& [kind, count] : tally) std::printf("%6d %s\n", count, kind.c_str());
}

// The feature becomes part of the test's name, so it has to be different for each board and made
// of letters and digits.
INSTANTIATE_TEST_SUITE_P(Of, ChanceOnEventBoard, testing::ValuesIn(Boards()),
                         [](auto& info) { return info.param.feature; });
}  // namespace
