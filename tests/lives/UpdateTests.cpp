// The player updates the game in the middle of everything, and the new version has other tables.
#include <gtest/gtest.h>

#include "cards/CardCollectionManager.h"
#include "cards/tables/CardPackTables.h"
#include "events/masters/MergeMastersModel.h"
#include "map/decoration/DecorationModel.h"
#include "merge/board/model/MergeModel.h"
#include "merge/orders/DTMergeTaskGraph.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/OrderWaveTables.h"
#include "merge/orders/OrderWaves.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/behaviour/taskpass/DTTaskPassPeriod.h"
#include "player/level/DTMergePlayerLevel.h"
#include "tables/props/DTMergePropData.h"
#include "tests/harness/Belongings.h"
#include "tests/harness/BorrowedAssets.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Visitor.h"

namespace {
// Plays a game on borrowed tables, changes the tables beneath it and looks at what the player
// still has. Some tests begin with shortened tables and restore the full ones later, as if content
// were added; others begin with the full ones and alter or remove rows. A change made while the
// game runs is followed by Restart or ComeBackAt before its effect is checked. ServeUntilWave
// carries the player along the orders, and in two tests its return is the final proof that the
// line goes on.
struct Update : testing::Test {
    GameRun::Settings With(const std::vector<std::string>& features = {}) const {
        GameRun::Settings with;
        with.begin = GameRun::Begin::Map;
        // The game has to read from the borrowed folder, or the changes to the tables would not
        // reach it.
        with.assets = assets.folder;
        with.features = {.names = features};
        with.frame = 1.0 / 15;
        return with;
    }
    // Counts from 1, so the row of a wave in the table is waves[wave - 1].
    static int Wave() { return GameManager::PlayerData->GetOrderSingleWaveRewardIndex(); }
    static void ServeUntilWave(Visitor& visitor, int wave) {
        // Serves one order a turn and reads the wave anew, so it copes with waves of different
        // lengths. If the wave is already reached, nothing is served.
        while (Wave() < wave) {
            visitor.GoToMap();
            visitor.GoToBoard();
            visitor.ServeOrder();
            visitor.Settle();
        }
    }

    // Googletest builds a new fixture for each test, so the tables changed by one test are not
    // those of the next. As a member it also outlives the game in the test's body.
    const BorrowedAssets assets;
};

TEST_F(Update, NewWavesComeAfterTheRoundOfTheGuildThatHasBegun) {
    // The two numbers belong together: the first 94 waves hold 675 orders, at indices 0 to 674.
    // Both tables must be cut at the same point.
    constexpr int Last = 94, OrdersUntilThen = 675;
    assets.Change<DTOrderSingleWaveReward>([](auto& table) { table.waves.resize(Last); });
    assets.Change<DTMergeTaskGraph>([](DTMergeTaskGraph& line) {
        line.orderedTaskIds.resize(OrdersUntilThen);
        // The counts are stored beside the list and have to follow its new length.
        line.totalTaskCount = line.storedTaskCount = OrdersUntilThen;
    });
    GameRun game(With({"MergeMasters"}));
    Visitor visitor(game);
    visitor.answers["MergeMastersReadyPanel"] = "confirmBtn";
    visitor.BecomePlayer(36, Last);
    // Guards the constants above: if the tables are edited so that wave 95 begins elsewhere, the
    // test stops here instead of failing obscurely later.
    ASSERT_EQ(OrderWaves::FirstListIndexOf(Last + 1), OrdersUntilThen);
    // Goes one past the last row of the shortened table, so the player has served all there is
    // while the guild's round is on.
    ServeUntilWave(visitor, Last + 1);
    visitor.GoToMap();
    visitor.GoToBoard();
    ASSERT_TRUE(MergeMastersModel::Instance().IsPlaying());

    assets.Restore("MemoryPack/DTOrderSingleWaveReward.bytes");
    assets.Restore("MergeTaskGraphMP/DTMergeTaskGraph.bytes");
    game.Restart();
    visitor.GoToBoard();
    visitor.ServeOrder();
    visitor.ComeBackAt(DateTime::FromUnixSeconds(MergeMastersModel::Instance().Data.endTimestamp));
    // There is no check after this. The test passes when wave 96 is reached, which takes orders
    // from the restored tables.
    ServeUntilWave(visitor, Last + 2);
}

TEST_F(Update, ANewAreaOpensForWhoHasFinishedTheVillage) {
    constexpr int Last = 2;
    // Asks for the instance at each use instead of holding a reference across the restart.
    const auto village = []() -> DecorationModel& { return DecorationModel::Instance(); };
    assets.Change<DTDecorateArea>([](auto& table) { table.decorateArea.resize(Last); });
    GameRun game(With());
    Visitor visitor(game);
    visitor.BecomePlayer(12, 12);
    // Enough to pay for the steps without serving orders in between.
    GameManager::PlayerData->AddCoin(1'000'000);
    while (!village().GetTargetAreaGetReward(Last)) visitor.Decorate();
    visitor.GoToBoard();
    visitor.GoToMap();
    // With both areas finished and no third in the table, the player has to stay at the second
    // even after another visit to the board.
    ASSERT_EQ(village().DecorationAreaID(), Last);

    assets.Restore("MemoryPack/DTDecorateArea.bytes");
    game.Restart();
    visitor.GoToMap();
    visitor.GoToBoard();
    visitor.Decorate();
    // A finished step in area 3 shows that the new area was not only found but can be worked on.
    EXPECT_GT(village().GetTargetAreaFinishedDecorationCount(Last + 1), 0);
}

TEST_F(Update, ALevelThatWasReachedStaysWhenLevelsTakeMoreExperience) {
    constexpr int Level = 20;
    GameRun game(With());
    Visitor visitor(game);
    visitor.BecomePlayer(Level, 30);
    assets.Change<DTMergePlayerLevel>([](DTMergePlayerLevel& table) {
        // The experience that was enough for level 20 is now too little by the table. A level
        // computed anew from it would fall.
        for (MergePlayerLevelData& row : table.mergePlayerLevelData) row.expNeededToLevelUp *= 2;
    });
    // The second round starts from what the first one has left under the new table, with an order
    // served in between.
    for (int visit = 0; visit < 2; ++visit) {
        game.Restart();
        visitor.GoToBoard();
        visitor.ServeOrder();
        visitor.GoToMap();
        EXPECT_EQ(GameManager::PlayerData->GetLevel(), Level);
        EXPECT_EQ(GameManager::PlayerData->GetAnimLevel(), Level);
    }
}

TEST_F(Update, AnOpenPassHasQuestsAlsoWhenItsPeriodHasAnotherNumber) {
    const auto pass = []() -> const PlayerTaskPassData& {
        return PlayerBehaviorModel::Instance().Data.TaskPassData;
    };
    GameRun game(With({"TaskPass"}));
    Visitor visitor(game);
    visitor.BecomePlayer(12, 12);
    visitor.GoToBoard();
    ASSERT_TRUE(pass().isOpen);
    assets.Change<DTTaskPassPeriod>([](DTTaskPassPeriod& table) {
        // Shifts the numbers, say from 3 to 1003, so that the one in the save no longer matches
        // its period.
        for (TaskPassPeriodData& period : table.taskPassPeriodData) period.periodID += 1000;
    });
    visitor.ComeBackAt(visitor.Now().AddDays(1));
    visitor.GoToBoard();
    EXPECT_TRUE(pass().isOpen);
    // Whole days are compared, not seconds: 172,799 / 86,400 is 1 and 172,800 / 86,400 is 2. The
    // pass must have been refreshed on the day of the return, not on the one before.
    EXPECT_EQ(TimeUtil::GetRecentTimeStampInSeconds() / 86'400, pass().refreshTimeStamp / 86'400);
}

TEST_F(Update, PropsThatAVersionLacksTakeNoPlaceAndComeBackWithTheNextOne) {
    // Static, so that the lambdas below can use it without a capture.
    static constexpr int Shell = 100113;
    AllowErrors("");  // recipes and orders name it, too
    GameRun game(With());
    Visitor visitor(game);
    visitor.BecomePlayer(12, 12);
    visitor.GoToBoard();
    // The prop goes to three places, the board, the storage and the list of additional props, as
    // each could lose it on its own.
    MainBoard::Put(game, Shell, 4, 3);
    visitor.GoToMap();
    MergeModel::Instance().AddPropToStorage(PropSavedData(Format("ID|{0}", Shell)));
    MergeModel::Instance().AddAdditionalPropIdFirst(Shell);
    const auto count = [] {
        const auto now = Belongings::Now().things;
        int all = 0;
        for (const auto& [place, things] : now)
            for (const auto& [thing, amount] : things)
                if (thing.ends_with(Format("({0})", Shell))) all += static_cast<int>(amount);
        return all;
    };
    // Measured and not assumed to be three, since the player may own others.
    const int before = count();

    assets.Change<DTMergePropData>([](DTMergePropData& table) {
        std::erase_if(table.mergePropData, [](auto& row) { return row.ID == Shell; });
    });
    game.Restart();
    visitor.GoToBoard();
    visitor.GoToMap();
    EXPECT_EQ(count(), 0);
    // The storage must not keep an empty slot for the prop that it cannot show.
    EXPECT_EQ(MergeModel::Instance().GetStorageRecentNum(), 0);

    assets.Restore("MemoryPack/DTMergePropData.bytes");
    game.Restart();
    // The save has to carry the unknown props through the version that lacks them, although that
    // version visits board and map.
    EXPECT_EQ(count(), before);
}

TEST_F(Update, ACardPackThatIsGoneFromTheTablesStillHoldsCards) {
    constexpr int Pack = 5;
    GameRun game(With({"Cards"}));
    Visitor visitor(game);
    visitor.BecomePlayer(12, 12);
    CardCollectionManager::Instance().AddWaitingPack(Pack, "Test");
    assets.Change<DTCardPackConfig>([](DTCardPackConfig& table) {
        // Removes this pack and those with higher IDs, so the pack that is waiting has no row of
        // its own any more.
        std::erase_if(table.cardPackData, [](auto& pack) { return pack.cardPackID >= Pack; });
    });
    game.Restart();
    visitor.GoToMap();
    // Here 5 counts cards, while Pack is an ID.
    EXPECT_EQ(CardCollectionManager::Instance().OpenWaitingPack(Pack).size(), 5u);
}

// The player has it before him, or has served it already.
TEST_F(Update, AWaveIsFilledWithoutAnOrderThatIsGone) {
    constexpr int First = 30;
    GameRun game(With());
    Visitor visitor(game);
    visitor.BecomePlayer(20, First);
    // Both cases run in one game, so the second works on tables that the first has already
    // shortened.
    for (const bool wasServed : {false, true}) {
        SCOPED_TRACE(wasServed);
        const int wave = Wave();
        visitor.GoToBoard();
        const int gone = std::ranges::min(GameManager::MergeTask->GetCurrentMergeTaskIds());
        for (int i = 0; i < 2; ++i) {
            // If the order to be removed is 3001, the first case serves 3002 and 3003 and leaves
            // it on the board; the second serves 3001 and 3002. This needs IDs that follow one
            // another.
            visitor.ServeOrder(gone + i + (wasServed ? 0 : 1));
            visitor.Settle();
        }
        assets.Change<DTOrderSingleWaveReward>(
            [wave](auto& table) { --table.waves[wave - 1].orderNum; });
        assets.Change<DTMergeTaskGraph>([gone](DTMergeTaskGraph& line) {
            // Neither its group nor the next one has the usual orders any more.
            const std::vector<int> all = line.orderedTaskIds;
            // The hundreds are the group: 3001 / 100 is 30. The removed order is left out, so
            // nothing is made to wait for it.
            const auto group = [&](int number) {
                std::vector<int> ids;
                for (const int id : all)
                    if (id / 100 == number && id != gone) ids.push_back(id);
                return ids;
            };
            // Gives the orders of two groups explicit predecessors, namely the whole group before.
            // The next group needs this as well, because the removed order would have been among
            // its predecessors.
            for (const int number : {gone / 100, gone / 100 + 1})
                for (const int id : group(number))
                    line.explicitPreposes.push_back({id, group(number - 1)});
            std::erase(line.orderedTaskIds, gone);
            line.totalTaskCount = line.storedTaskCount =
                static_cast<int>(line.orderedTaskIds.size());
        });
        game.Restart();
        // Two waves on, the player is past the shortened wave and the one after it, so neither has
        // got stuck.
        ServeUntilWave(visitor, wave + 2);
    }
}
}  // namespace
