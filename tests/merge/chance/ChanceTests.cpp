// A player made of chance plays the real game, and nothing is lost or doubled. Each case is a few
// games from a seed of its own; tools/soak plays many more. Seed 1203 is a game of case 12:
//
//   CHANCE_MOVES=100000 build/test_merge --gtest_filter='*ChanceTest*/12'
#include "engine/base/Format.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/OrderWaveTables.h"
#include "merge/orders/OrderWaves.h"
#include "merge/props/PropLogic.h"
#include "player/PlayerDataComponent.h"
#include "tests/harness/MainBoard.h"
#include "tests/merge/chance/ChancePlayer.h"

namespace {
// A case plays at least GamesOfACase games, and goes on up to MostGamesOfACase while one of the
// Kinds has yet to happen.
constexpr int GamesOfACase = 5, MostGamesOfACase = 50, MovesOfAGame = 500;

// Divides the moves asked for by the 2500 that the first five games of a case make: 10000 gives
// cases 0 to 3, and 100000 gives 40, so that a case 12 exists. The remainder is dropped, and fewer
// than 2500 moves leave no case at all.
int Cases() {
    const char* asked = std::getenv("CHANCE_MOVES");
    return (asked ? std::atoi(asked) : 10000) / (GamesOfACase * MovesOfAGame);
}

// A case goes on until each of these has happened: without one it has not tested the game.
constexpr const char* Kinds[] = {"merge",
                                 "output of a generator",
                                 "output by itself",
                                 "output of a box",
                                 "output of a conversion",
                                 "conversion",
                                 "box emptied",
                                 "collected",
                                 "battery",
                                 "card of uses",
                                 "stopwatch",
                                 "hourglass",
                                 "wand",
                                 "camera",
                                 "scissors",
                                 "wild card",
                                 "potion",
                                 "bubble bought",
                                 "bubble burst",
                                 "material put in",
                                 "material taken out",
                                 "material cooked",
                                 "dish",
                                 "sale",
                                 "sale undone",
                                 "sale from the storage",
                                 "stored",
                                 "taken from the storage",
                                 "taken from the reward area",
                                 "order",
                                 "decoration step",
                                 "daily good of the shop",
                                 "offer of diamonds",
                                 "prop bought",
                                 "on MergeRouteMenu",
                                 "on MergeNewGeneratorMenu",
                                 "silver dish",
                                 "gold dish",
                                 "put back to the reward area",
                                 "cooking stopped",
                                 "at rest",
                                 "move: back",
                                 "move: sleep",
                                 "move: turn the clock",
                                 "move: restart",
                                 "move: kill"};

// Generators, instruments, and what they take and give.
constexpr int Workshop[] = {101555, 101557, 100004, 100006, 101954, 101654, 101654, 100051,
                            101580, 101581, 100061, 100061, 100037, 101583, 101583, 100063,
                            100063, 101613, 100360, 100035, 200036, 200037};
// Every tool, and things to open.
constexpr int Gifts[] = {102201, 102255, 102256, 102258, 102263, 102271, 102354, 102451, 102451,
                         100777, 100774, 100755, 100750, 100620, 100502, 100512, 100521};

// As a player who is two orders short of that wave's dish, and has what the wave asks for.
void PlayUpTo(int wave) {
    MergeTaskComponent& orders = *GameManager::MergeTask;
    orders.DEBUG_SetMergeTaskIdToBeginingOfTargetSingleWaveIndex(wave);
    MergeModel& model = MergeModel::Instance();
    model.SetOrderSingleWaveRewardIndexAndProgress(wave, OrderWaves::FindWave(wave)->orderNum - 2);
    // Runs from 0 to 4 and begins anew after five waves: wave 1 gives 0, wave 5 gives 4, wave 6
    // would give 0 again.
    model.Data.orderMultiWaveRewardProgress = (wave - 1) % 5;
    // One prop is added for each unit, so an item that an order asks for three times comes three
    // times.
    for (const int order : orders.GetTargetSingleWaveTasks(wave))
        for (const MergeItemData& item : orders.GetRow(order)->RecipeItemDataList())
            for (int i = 0; i < item.itemNum; ++i) model.AddAdditionalPropIdFirst(item.itemID);
}

// Runs before the ledger begins, so nothing given here needs a deal. The same dice later choose
// the player's moves: one more throw in here changes the whole game of a seed.
void Season(GameRun& game, Dice& dice) {
    MainBoard::SetLevel(game, dice.AnyOf({8, 12, 16, 30}));
    game.Pass(3);
    if (!dice.OneIn(4)) MainBoard::Clear(game);
    // A square leaves this list once it is drawn, so no two props put here share one. The lists
    // below take 2 + 22 + 17 = 41 squares, and the board must have at least as many, since a throw
    // among none would divide by zero.
    std::vector<Square*> squares = GameManager::Merge->GetSquares().All();
    const auto put = [&](int propId) {
        Square* square = dice.AnyOf(squares);
        std::erase(squares, square);
        return MainBoard::Put(game, propId, square->row, square->col);
    };
    for (const int dry : {100103, 100203}) put(dry)->Debug_SetManualAndAutoCapacity(0);
    for (const int propId : Workshop) put(propId);
    // Each gift comes twice, once on the board and once in the waiting list.
    for (const int propId : Gifts) {
        put(propId);
        MergeModel::Instance().AddAdditionalPropIdFirst(propId);
    }
    // Bubbles take what squares are left. On a full board there is none, and the bubble is left
    // out.
    for (const int propId : {101584, 100360, 100063}) {
        Square* free = GameManager::Merge->GetRandomEmptySquare();
        if (free) GameManager::Merge->GenerateBubbleProp({propId, free}, false, 0);
    }
    MergeModel::Instance().RecordBubblePurchase(500);  // who buys bubbles gets more of them
    GameManager::PlayerData->AddDiamond(dice.AnyOf({20, 300, 2000}));
    // The 5 stands twice, so two games in five begin at that wave on average.
    PlayUpTo(dice.AnyOf({1, 2, 5, 5, 10}));
}

// Returns what went wrong.
std::string Play(int seed, Tally& tally) {
    // One seed feeds both the game and the dice, so a failing game can be played again from its
    // number alone.
    Dice dice(seed);
    // The seeds of a case begin at a multiple of 100, so games 0, 5, 10 and so on have a new
    // player, and the four after each a seasoned one.
    const bool isNewPlayer = seed % GamesOfACase == 0;
    WatchedGame game(
        seed,
        [&](GameRun& run) {
            if (!isNewPlayer) Season(run, dice);
        },
        tally);
    ChancePlayer player(game, dice, tally);
    return player.MakeMoves(MovesOfAGame);
}

using ChanceTest = testing::TestWithParam<int>;

// The tally is shared by the games of a case, so a rare kind needs to turn up in just one of them.
TEST_P(ChanceTest, NothingIsLostAndNothingDoubled) {
    Tally tally;
    const auto hasHappened = [&](const char* kind) { return tally[kind] > 0; };
    for (int game = 0; game < MostGamesOfACase; ++game) {
        // Asked from the sixth game on, before it is played; the first five are played in any
        // case.
        if (game >= GamesOfACase && std::ranges::all_of(Kinds, hasHappened)) break;
        // Fewer than 100 games a case keep the seeds of two cases apart: game 3 of case 12 has
        // 1203, and case 13 begins at 1300.
        const int seed = GetParam() * 100 + game;
        ASSERT_EQ(Play(seed, tally), "") << "Seed " << seed;
    }
    // Printed before the kinds are judged, so the counts are there to read when one is missing. A
    // game that goes wrong ends the test earlier, without them.
    for (auto& [kind, count] : tally) std::printf("%6d %s\n", count, kind.c_str());
    for (const char* kind : Kinds) EXPECT_GT(tally[kind], 0) << kind;
}

// One long game of 1500 moves in place of several. It starts inside the tutorial, where a player
// who cannot get on would serve no orders.
TEST_P(ChanceTest, TheTutorialLocksNobodyIn) {
    const int seed = GetParam() * 100;
    Tally tally;
    Dice dice(seed);
    WatchedGame game(seed, tally);
    ChancePlayer player(game, dice, tally);
    ASSERT_EQ(player.MakeMoves(3 * MovesOfAGame), "");
    // Moves that break nothing are not enough: at least four orders must have been served.
    EXPECT_GT(tally["order"], 3);
}
// The end of the range is left out, and both tests above get the same cases.
INSTANTIATE_TEST_SUITE_P(Seeds, ChanceTest, testing::Range(0, Cases()));
}  // namespace
