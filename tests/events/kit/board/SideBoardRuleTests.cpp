// What side boards earn, refuse and owe, and how they bear damage.
#include "events/kit/board/LiveBoard.h"
#include "events/kit/run/SmallBoardTaskRewardOverrides.h"
#include "events/smallboard/SmallBoardTables.h"
#include "events/wish/DTWishActivity.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "player/saves/SaveDataUtil.h"
#include "tables/DataTableComponent.h"
#include "tables/tiers/DTPlayerActivityTier.h"
#include "tests/events/kit/board/SideBoardTest.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
// An empty list gives an empty text, which is what the cases that owe nothing compare with. A
// semicolon is put before an item once there is text ahead of it.
std::string TextOf(const std::vector<MergeItemData>& items) {
    std::string text;
    for (const MergeItemData& item : items) text += (text.empty() ? "" : ";") + item.ToString();
    return text;
}

// The choice is made by address, not by content, so a caller must pass the Meadow object itself. A
// copy of it, or the cellar, would be answered with the sewing rooms.
EditionManager& EventOf(const EventBoard& board) {
    return &board == &Meadow ? static_cast<EditionManager&>(Bees()) : Rooms();
}

// The record is returned by reference, so a test can change the running event through it. It tells
// boards apart by address, as EventOf does.
EditionData& RecordOf(const EventBoard& board) {
    return &board == &Meadow ? static_cast<EditionData&>(SmallBoardActivityModel::Instance().Data)
                             : GateboardActivityModel::Instance().Data;
}

// The cellar has to be sorted out first, because EventOf would take it for the sewing rooms.
void SetSavedBoard(const EventBoard& board, const std::string& text) {
    if (&board == &Cellar) return Dig().SetSaveDataString(text);
    EventOf(board).SetActivityBoardInfoString(text);
}

// Gives the rewards still unclaimed as "type|id|amount", joined by semicolons, in the order in
// which the event lists them.
std::string Owed(const EventBoard& board) {
    if (&board == &Cellar) return TextOf(Dig().GetAllUnClaimedRewards());
    return TextOf(&board == &Meadow ? Bees().GetActivityNotClaimedRewardList()
                                    : Rooms().GetActivityNotClaimedRewardList());
}

TEST(SideBoards, EndOfTheEventPaysWhatLiesOnTheBoard) {
    const struct {
        const char* name;
        const EventBoard& board;
        // Squares are parted by $, and a square holds its place, its prop and a last number for
        // its state. 100501 is worth 5 of 1002 and 100500 is worth 2, so the piles make 7, even
        // with 2002 on one of them. In the cellar the state 1014 makes 100501 worth nothing, and
        // the 2 remain.
        const char* saved;
        const char* owed;
        // A plain function pointer takes lambdas without captures, so a case reaches the event
        // through its singleton. Cases that need nothing more get an empty function. The two gem
        // cases differ in the score alone: 4 still pays nothing, 5 pays 20.
        void (*arrange)() = [] {};
    } cases[] = {
        {"own props are worth nothing", Meadow, "0#0#301012#0", ""},
        {"piles add up, also in a web", Meadow, "0#0#100501#0$0#1#100511#0$0#2#100500#2002",
         "1|1002|7;1|1004|5"},
        {"a board that was played empty", Meadow, "__EMPTY_BOARD__", ""},
        {"the door stays, the jewelled buttons pay", Sewing, "0#2#501500#0$1#1#501104#0",
         "1|1003|4"},
        {"what a door drew back", Sewing, "", "1|1004|15",
         [] {
             // The saved board holds nothing here, so the 15 must come from the prop handed back,
             // which waits outside the board.
             Rooms().AddActivityBoardNewProp({MergeItemDataType::GateBoardProp, 100512, 1});
         }},
        {"unopened gifts and their group", Sewing, "", "1|1007|4;1|1002|30",
         [] {
             // Four gifts recorded and none opened give 4 of 1007, and the 30 of 1002 come on top
             // for the group.
             GateboardActivityModel::Instance().Data.propEverGetList = {501001, 501002, 501003,
                                                                        501004};
         }},
        {"nothing in the dark", Cellar, "0#0#100501#1014$0#1#100500#0", "1|1002|2"},
        {"gems that only just reach a stage", Cellar, "0#0#601204#0", "",
         [] { Dig().Data.score = 4; }},
        {"gems that pass it, without its pickaxes", Cellar, "0#0#601204#0", "1|1002|20",
         [] { Dig().Data.score = 5; }},
        {"the queue, and what it carries", Cellar, "", "1|1004|5;1|1003|3",
         [] {
             // The two lists belong together by index: 100511 carries nothing, 601111 carries two
             // more items. 100511 accounts for the 5 of 1004, the second entry with its load for
             // the 3 of 1003.
             Dig().Data.pendingItemList = {100511, 601111};
             Dig().Data.pendingItemNotYetClaimedRewardList = {"", "2|100521|1;2|601101|1"};
         }},
        {"a series with one gift opened", Cellar, "", "1|1007|3;1|1002|40",
         [] {
             // Four collected less one already taken leaves 3 of 1007, and the series still pays
             // its 40 of 1002.
             Dig().Data.itemsCollected = {601204, 601208, 601212, 601112};
             Dig().Data.itemRewardTaken = {601204};
         }},
        {"a run that has ended", Cellar, "0#0#100501#0", "", [] { Dig().EndActivity(); }}};
    for (const auto& each : cases) {
        BoardRun run(each.board);
        // The save goes in before the arrangement, so that the last case ends a run whose board
        // already holds a pile. That pile would otherwise be worth 5.
        SetSavedBoard(each.board, each.saved);
        each.arrange();
        EXPECT_EQ(Owed(each.board), each.owed) << each.name;
        // Asking must not use up or change what is owed, so a second call has to give the same
        // text.
        EXPECT_EQ(Owed(each.board), each.owed) << each.name << ", asked again";
    }
}

TEST(SideBoards, AnEditionThatHasLeftTheTableIsPaidAndEndsWithoutAMenu) {
    for (const EventBoard* board : {&Meadow, &Sewing}) {
        SCOPED_TRACE(board->name);
        BoardRun run(*board);
        SetSavedBoard(*board, "0#0#100511#0");
        // The record now names an edition that the schedule does not have. The cache is cleared
        // next, so that nothing looked up under the old number answers for the new one.
        RecordOf(*board).activityID = 999;
        EventOf(*board).ClearCache();
        const int energy = GameManager::PlayerData->GetEnergy();
        // The answer is false although the pile is paid during this call, as the energy below
        // shows: 100511 is worth 5.
        EXPECT_FALSE(EventOf(*board).CheckActivityEndAndEndActivitySilentlyIfTooLate());
        EXPECT_EQ(GameManager::PlayerData->GetEnergy(), energy + 5);
        EXPECT_EQ(EventOf(*board).ShowEntrance(),
                  OpenEndMenuState::Open_Level8_TimeEnough_FirstOpen);
        // The board has to be gone after the payment, or the same pile could be paid again.
        EXPECT_EQ(RecordOf(*board).activityBoardInfoString, "");
    }
}

TEST(SideBoards, WhoComesBackDuringTheNextEditionIsPaidForTheLastOne) {
    constexpr int WeeksBetweenEditions = 8;
    for (const EventBoard* board : {&Meadow, &Sewing}) {
        SCOPED_TRACE(board->name);
        BoardRun run(*board);
        SetSavedBoard(*board, "0#0#100501#0");
        const int edition = RecordOf(*board).activityID;
        const int coins = GameManager::PlayerData->GetCoinNum();
        // The return lies 56 days after the first opening, when another edition runs. Going to the
        // map gives the game the chance to settle the old board, whose 100501 is worth 5 coins.
        run.visitor.ComeBackAt(board->begin.AddDays(7 * WeeksBetweenEditions));
        run.visitor.GoToMap();
        EXPECT_TRUE(EventOf(*board).ActivityIsNowOpen());
        EXPECT_NE(RecordOf(*board).activityID, edition);
        EXPECT_EQ(GameManager::PlayerData->GetCoinNum(), coins + 5);
    }
}

TEST(SideBoards, ALoadedSaveThatKnowsNoEditionBeginsTheCurrentOne) {
    for (const EventBoard* board : {&Meadow, &Sewing}) {
        SCOPED_TRACE(board->name);
        BoardRun run(*board);
        const int current = RecordOf(*board).activityID;
        // Both records are emptied before the game is saved, so the text that is loaded back names
        // no edition. The number to expect was read beforehand.
        SmallBoardActivityModel::Instance().Data = {};
        GateboardActivityModel::Instance().Data = {};
        ASSERT_TRUE(SaveDataUtil::LoadFromString(SaveDataUtil::SaveToString(),
                                                 SaveDataUtil::GameTime::Keep));
        EXPECT_TRUE(EventOf(*board).ActivityIsNowOpen());
        EXPECT_EQ(RecordOf(*board).activityID, current);
        // A fresh start is told from a mere change of number by its first props: one in the
        // meadow, five in the sewing rooms, which also begin at stage 1.
        EXPECT_EQ(EventOf(*board).GetNewPropNum(), board == &Meadow ? 1 : 5);
        if (board == &Sewing) EXPECT_EQ(Rooms().StageID(), 1);
    }
}

TEST(SideBoards, TheEntranceFollowsTheDaysTheLevelAndTheWave) {
    using enum OpenEndMenuState;
    for (const EventBoard* board : {&Meadow, &Sewing}) {
        SCOPED_TRACE(board->name);
        // The run takes a copy that begins two days early, so it starts before the opening. The
        // original is still the one handed to EventOf, which goes by address.
        EventBoard early = *board;
        early.begin = board->begin.AddDays(-2);
        BoardRun run(early);
        EditionManager& event = EventOf(*board);
        // Level and wave are set before the question, and they stay set for later calls that ask
        // the event directly.
        const auto shown = [&](int level, int wave) {
            MainBoard::SetLevel(run.game, level);
            GameManager::PlayerData->SetOrderSingleWaveRewardIndexAndProgress(wave, 0);
            return event.ShowEntrance();
        };
        EXPECT_EQ(shown(6, 3), Hidden);
        // Before the opening, level 7 already sees the entrance with too little time, while level
        // 6 sees nothing. The levels given here lie one below those in the names of the states.
        EXPECT_EQ(shown(7, 3), Open_Level8_TimeNotEnough);

        run.game.Sleep(2 * 24 * 3600);
        // Once open, level 5 needs wave 3, and wave 2 is not enough. Level 7 gets in even at wave
        // 0.
        EXPECT_EQ(shown(4, 3), Hidden);
        EXPECT_EQ(shown(5, 2), Hidden);
        EXPECT_EQ(shown(5, 3), Open_Level6to8_TimeEnough);
        EXPECT_EQ(shown(7, 0), Open_Level8_TimeEnough_FirstOpen);

        const std::int64_t end = event.EndTime();
        // The sleep ends exactly on the end time, which still counts as open. One second more
        // closes the entrance.
        run.game.Sleep(static_cast<double>(end - TimeUtil::GetRecentTimeStampInSeconds()));
        EXPECT_EQ(event.ShowEntrance(), Open_Level8_TimeEnough_FirstOpen) << "the last second";
        run.game.Sleep(1);
        EXPECT_EQ(event.ShowEntrance(), Hidden);
    }
}

TEST(SideBoards, ASpendEarnsOnePropAndWhatExceedsItsCostCountsTowardTheNext) {
    struct Spend {
        int energy;
        bool isEarned;
        int rest;
    };
    // With a cost of 12 and 3 left, spending 5 earns a prop and leaves 12 - 2 = 10. Then 9 leaves
    // 1, and 40 earns a single prop and leaves 12 - 39 = -27. The next spend of 1 starts from a
    // full 12 and leaves 11.
    constexpr Spend Spends[] = {{5, true, 10}, {9, false, 1}, {40, true, -27}, {1, false, 11}};

    BoardRun meadow(Meadow);
    // The cost is written into all rows, so the test does not depend on which edition is running.
    for (auto& row : TableOf<DTSmallBoardActivitySchedule>()->scheduleData)
        row.energyCostString = "12|1";
    SmallBoardActivityModel::Instance().Data.restEnergyToGetANewProp = 3;
    for (const Spend& spend : Spends) {
        const int before = Bees().GetNewPropNum();
        EXPECT_EQ(Bees().ConsumeEnergy({}, spend.energy), spend.isEarned) << spend.energy;
        EXPECT_EQ(Bees().GetNewPropNum(), before + (spend.isEarned ? 1 : 0));
        EXPECT_EQ(SmallBoardActivityModel::Instance().Data.restEnergyToGetANewProp, spend.rest);
    }
    MainBoard::SetLevel(meadow.game, 6);
    // 100 is far more than the 11 still missing, so it is the level that refuses the prop.
    EXPECT_FALSE(Bees().ConsumeEnergy({}, 100)) << "not for a player who may only look";
}

TEST(SideBoards, TheSewingRoomsDrawTheLevelOfAPropTogetherWithItsCost) {
    BoardRun run(Sewing);
    // Both cost texts are set alike in all tiers, so it does not matter which tier or which of the
    // two applies to the player.
    for (auto& tier : TableOf<DTPlayerActivityTier>()->playerActivityTierData)
        tier.gateEnergyCostString = tier.gateEnergyCostString_IAP = "10|3|1";
    auto& data = GateboardActivityModel::Instance().Data;
    data.waitingMIDStringList.clear();
    data.restEnergyToGetANewProp = 3;
    data.nextNewPropLevel = 2;
    // The 5 covers the 3 left and earns level 2, the level drawn earlier, then draws cost 10 and
    // level 3, leaving 8. The 8 meets that exactly, earns level 3 and leaves a full 10.
    for (const int energy : {5, 8}) EXPECT_TRUE(Rooms().ConsumeEnergy({}, energy));
    EXPECT_THAT(data.waitingMIDStringList, testing::ElementsAre("14|501002|1", "14|501003|1"));
    EXPECT_EQ(data.restEnergyToGetANewProp, 10);
}

TEST(SideBoards, ADamagedBoardLosesOnlyItsDamagedSquare) {
    for (const EventBoard* board : {&Meadow, &Sewing, &Cellar}) {
        SCOPED_TRACE(board->name);
        BoardRun run(*board);
        // One square cannot be read and another names a prop that is not accepted. Both may report
        // an error without failing the test.
        AllowErrors("1#x");
        AllowErrors("399998");
        SetSavedBoard(*board, "0#0#100501#0$1#x$2#2#100511#0$3#3#399998#0");
        EXPECT_EQ(Owed(*board), "1|1002|5;1|1004|5");
        run.player.Enter();
        // Paying and opening are checked separately, since both must drop the same two squares and
        // keep the sound ones where they were.
        EXPECT_EQ(MainBoard::Text(), "100501 at 0,0; 100511 at 2,2");
    }
}

TEST(SideBoards, ABoardThatWasPlayedEmptyOpensAgain) {
    for (const EventBoard* board : {&Meadow, &Sewing, &Cellar}) {
        BoardRun run(*board);
        // The marker says that the board was cleared by play, so opening it must not lay out any
        // props.
        SetSavedBoard(*board, "__EMPTY_BOARD__");
        run.player.Enter();
        EXPECT_EQ(MainBoard::Text(), "") << board->name;
    }
}

TEST(SideBoards, ARoomRefusesMergesBeyondItsKey) {
    BoardRun run(Sewing);
    run.player.Enter();
    // Two equal props lie side by side, a pair that would invite a merge. Both must still be in
    // their places after the drag.
    for (const int column : {0, 1}) MainBoard::Put(run.game, 501009, 4, column);
    run.game.Pass(7);
    run.game.Drag(MainBoard::PointOf(4, 0), MainBoard::PointOf(4, 1));
    run.game.Pass(1);
    EXPECT_THAT(MainBoard::Text(), testing::HasSubstr("501009 at 4,0; 501009 at 4,1"));
}

TEST(SideBoards, APickaxeComesWithTheSpendBeyondItsCostAndOrdersRoundToEven) {
    BoardRun run(Cellar);
    auto& info = TableOf<DTExcavationActivity>()->configs.front();
    info.taskItemRatio = 0.5f;
    // Spending exactly the cost earns no pickaxe yet; the one point beyond it does, and the next
    // cost is then full again. A prop in the meadow or the sewing rooms already comes when the
    // cost is met.
    run.visitor.SpendEnergy(info.energyCostPerItem);
    EXPECT_EQ(Dig().Data.pickaxeNum, 3);
    run.visitor.SpendEnergy(1);
    EXPECT_EQ(Dig().Data.pickaxeNum, 4);
    EXPECT_EQ(Dig().Data.nextPickaxeCost, info.energyCostPerItem);

    // At a ratio of one half, 1 becomes 0.5 and rounds to 0, which gives no reward. 5 becomes 2.5
    // and gives 2, 7 becomes 3.5 and gives 4.
    EXPECT_FALSE(Dig().OrderReward(1));
    EXPECT_EQ(Dig().OrderReward(5)->itemNum, 2);
    EXPECT_EQ(Dig().OrderReward(7)->itemNum, 4);
}

TEST(SideBoards, AnOrderGivesFewerPropsOfAHigherLevelWhereTheChainHasIt) {
    const std::vector<int> chain{11, 12, 13, 14, 15};
    const auto rewardFor = [&](const WishActivityItemOverride* fewer) {
        return SmallBoardTaskRewardOverrides::GetReward(7, fewer, chain,
                                                        MergeItemDataType::ColossalBoardProp)
            .ToString();
    };
    // The second number picks a place in the chain counted from one, the third is the amount:
    // place 3 is 13, given twice. Place 6 lies beyond the five, and an amount of 0 is no use
    // either, so both fall back to seven of the first.
    const WishActivityItemOverride third{7, 3, 2}, sixth{7, 6, 2}, none{7, 3, 0};
    EXPECT_EQ(rewardFor(&third), "19|13|2");
    // The cast gives the null the same pointer type as its neighbours, without which the braced
    // list has no common type.
    for (const auto* unfit : {&sixth, &none, static_cast<const WishActivityItemOverride*>(nullptr)})
        EXPECT_EQ(rewardFor(unfit), "19|11|7");
}

TEST(SideBoards, ADigThatWasNeverOpenedEndsWithItsPanel) {
    BoardRun run(Cellar);
    // The player returns a minute after four o'clock without having entered the cellar. The end
    // panel must come all the same, and the dig counts as ended once that panel has been settled.
    run.visitor.ComeBackAt(DateTime::Of(2026, 5, 20, 16).AddSeconds(60));
    EXPECT_TRUE(run.visitor.SettleUntil("ExcavationActivityEndPanel"));
    run.visitor.Settle();
    EXPECT_TRUE(Dig().Ended());
}
}  // namespace
