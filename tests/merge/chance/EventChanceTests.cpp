// The player made of chance, with all events running at once that move props on the main board.
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdint>

#include "engine/base/DateTime.h"
#include "events/airdrop/AirDropActivityModel.h"
#include "events/fever/FeverModeManager.h"
#include "events/multienergy/MultiEnergyManager.h"
#include "events/recycle/jumble/RecycleTaskV2Model.h"
#include "events/recycle/ragcart/RecycleTaskModel.h"
#include "events/timedorder/TimeLimitedMergeTaskModel.h"
#include "framework/core/TimeUtil.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "merge/board/model/MergeModel.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "player/PlayerDataComponent.h"
#include "services/experiments/ABTestModel.h"
#include "tables/items/MergeItemData.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/MainBoard.h"
#include "tests/merge/chance/ChancePlayer.h"
#include "tests/merge/chance/Dice.h"
#include "tests/merge/chance/WatchedGame.h"

namespace {
// Its sleeps soon end the events, so the games are short.
constexpr int LeastGames = 8, MostGames = 120, MovesOfAGame = 150;
constexpr int Wave = 30, FrozenTarget = 101587;
// These must match the kinds of the deals letter for letter. One that no deal bears would stay at
// zero, drive the test through all 120 games and then fail it.
constexpr const char* Kinds[] = {"parcel",
                                 "reward of the post dog",
                                 "swap at the stall",
                                 "load of the rag cart",
                                 "multiplied output",
                                 "output in the fever",
                                 "frozen prop"};
// The names take the place of the plain game's list of features, they are not added to it, and the
// start replaces the default one.
const WatchedGame::Events Running{
    {"AirDrop", "TimedOrder", "RecycleV2", "Recycle", "Fever", "MultiEnergy", "FrozenProps"},
    DateTime::Of(2026, 4, 30, 2)};

constexpr int Workshop[] = {101555, 101557, 100004, 100006, 101954, 101654};
// Of no use here; but what the orders need and nobody has would come back as lost.
constexpr int Waiting[] = {100103, 100203, 100830, 101704};
// Holds 103218 and 103417 twice each, which is just what the rag cart is told to ask for below.
constexpr int Spare[] = {103214, 103215, 103414, 103415, 103314,
                         103315, 103218, 103417, 103218, 103417};

// Each event is a few moves from paying.
void SetTheStage(GameRun& game) {
    // Runs while the game is being built, before its restart and before the ledger begins. So what
    // is given here needs no deal, and the models are set up before the game starts again.
    MainBoard::SetLevel(game, 30);
    game.Pass(3);
    MainBoard::Clear(game);
    // Needs an empty square each time, as the result is used unchecked. The board has been
    // cleared; 16 props go there from the two lists, and then those of the dog's order.
    const auto put = [&](int propId) {
        const Square& square = *GameManager::Merge->GetRandomEmptySquare();
        MainBoard::Put(game, propId, square.row, square.col);
    };
    for (const int propId : Workshop) put(propId);
    for (const int propId : Spare) put(propId);
    for (const int propId : Waiting) GameManager::PlayerData->AddAdditionalPropIdFirst(propId);
    MergeTaskComponent& orders = *GameManager::MergeTask;
    orders.DEBUG_SetMergeTaskIdToBeginingOfTargetSingleWaveIndex(Wave);
    GameManager::PlayerData->SetOrderSingleWaveRewardIndexAndProgress(Wave, 0);
    // The game's own time, not the machine's, since the game starts on a day of its own. The first
    // part of the sale then has its full length ahead.
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();

    auto& sale = RecycleTaskV2Model::Instance();
    sale.Data.configID = 1;
    sale.Data.part1EndTimestamp = now + DisabledRecycleTaskV2Provider::Part1Seconds;
    sale.SyncStage1Targets();

    auto& dog = TimeLimitedMergeTaskModel::Instance();
    // The order must have been started before its id is read below. An ASSERT leaves just this
    // function, which is why it returns nothing; the test is marked as failed, but the game goes
    // on.
    ASSERT_TRUE(dog.TryStartTask());
    // Puts one prop for each unit of the recipe on the board, so the order can be served without
    // making anything.
    for (const MergeItemData& item : orders.GetRow(dog.Data.currentTaskID)->RecipeItemDataList())
        for (int i = 0; i < item.itemNum; ++i) put(item.itemID);

    auto& cart = RecycleTaskModel::Instance();
    cart.Data.ended = false;
    // Two of each, as Spare has them, so the props for the cart are on the board from the start.
    cart.Data.candidatePropIDs = {103218, 103417, 103218, 103417};
    cart.OnRecycleTaskEnd();

    auto& drop = AirDropActivityModel::Instance();
    drop.Data.pendingAirDropRewardBatches.push_back(
        {.rewardItemStrings = {"2|101581|1", "2|100061|1", "2|100021|1"}});
    drop.Data.staminaTowardTrigger = 399;
    drop.SaveToLocal();

    ABTestModel::Instance().Data.feverModeAndGeneratorCD_20260803 = 2;
    ABTestModel::Instance().SaveToLocal();
    FeverModeManager::Instance().EnterFeverMode();
    MultiEnergyManager::Instance().StartTempMultiEnergy(false);
    MergeModel::Instance().SetFrozenPropTarget(FrozenTarget);
}

TEST(ChanceWithEvents, NothingIsLostAndNothingDoubled) {
    Tally tally;
    const auto hasHappened = [&](const char* kind) { return tally[kind] > 0; };
    // Seeds 1 to 8 are played in any case. After that, each new seed is played only while one of
    // the kinds is missing, up to 120. All share one tally.
    for (int seed = 1;
         seed <= MostGames && (seed <= LeastGames || !std::ranges::all_of(Kinds, hasHappened));
         ++seed) {
        // The stage takes nothing from these dice, unlike the season of the other tests: they
        // serve the player alone.
        Dice dice(seed);
        WatchedGame game(seed, SetTheStage, tally, Running);
        ChancePlayer player(game, dice, tally);
        ASSERT_EQ(player.MakeMoves(MovesOfAGame), "") << "Seed " << seed;
    }
    for (const char* kind : Kinds) EXPECT_GT(tally[kind], 0) << kind;
}
}  // namespace
