// The rules that events with a board share, on the game's own tables.
#include <gtest/gtest.h>

#include "engine/base/Format.h"
#include "engine/base/Geometry.h"
#include "engine/frame/Device.h"
#include "events/cake/CakeActivityModel.h"
#include "events/kit/board/DropQueue.h"
#include "events/kit/board/Settlement.h"
#include "events/kit/run/EventTables.h"
#include "events/wish/WishActivityModel.h"
#include "tables/DataTableComponent.h"
#include "tables/PropType.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergeLevelGoodsCollect.h"
#include "tables/props/DTMergePropData.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GameRun.h"

namespace {
// Checks the rules of event boards directly on their models and helpers, without playing. The
// fixture starts the game on the map with its real assets, so that the tables hold the game's own
// rows; the boost test needs no game and stands outside it. Most tests run a list of small cases
// and turn the result into a short text, so that one comparison covers content and order together.
// They cover what a run pays at its end, how the drop queue orders and repairs itself, and which
// squares or targets a config text yields.
struct BoardRules : testing::Test {
    GameRun game{OnTheMap()};

    // Static because it is called to initialise game, when the fixture is not yet fully built.
    static GameRun::Settings OnTheMap() {
        GameRun::Settings settings;
        settings.begin = GameRun::Begin::Map;
        settings.assets = Device::AssetFolder();
        return settings;
    }
};

// Writes each item as count, x, ID and a space, as in "17x1002 ". The expected texts therefore
// need the trailing space and the same order of items.
std::string TextOf(const std::vector<MergeItemData>& items) {
    std::string text;
    for (const MergeItemData& item : items) text += Format("{0}x{1} ", item.itemNum, item.itemID);
    return text;
}

TEST_F(BoardRules, TheEndPaysWhatIsFreeAndNothingOfTheEventsOwn) {
    const struct {
        const char* what;
        std::string board;
        std::vector<int> queue;
        std::vector<std::string> carried;
        std::string paid;
        // Cases that leave the score out expect 0, so a prop that should only pay must not score
        // either.
        int score = 0;
    } cases[] = {
        {"piles on the board and in the queue add up",
         "0#0#100502#0$0#1#100511#0",
         {100501, -1},
         {},
         "17x1002 5x1004 "},
        {"what a box holds is lost", "0#0#100502#5210", {}, {}, ""},
        {"the event's own props are worth nothing", "0#0#801309#0", {801305}, {"2|801201|1"}, ""},
        {"sweets only score", "0#0#801104#0", {801102}, {}, "", 23},
        {"a carried gift is handed over, a carried pile is paid",
         "",
         {},
         {"2|100755|1;2|100520|1"},
         "1x100755 1x1003 "},
    };
    for (const auto& each : cases) {
        // A new settlement for each case, since it adds up everything it is given. In the first
        // case 100502 on the board and 100501 in the queue become a single 17x1002.
        Settlement owed({.firstOwnID = 800001,
                         .lastOwnID = 899999,
                         .scoreID = MergeItemData::CAKE_SCORE,
                         .paysOddGoods = true});
        owed.AddBoard(each.board);
        owed.AddProps(each.queue);
        owed.AddCarriedTexts(each.carried);
        EXPECT_EQ(TextOf(owed.Result()), each.paid) << each.what;
        EXPECT_EQ(owed.Score(), each.score) << each.what;
    }
}

// Otherwise a tap after the last stage would take them for nothing.
TEST_F(BoardRules, WhatScoresIsTradedInByAConverterAfterTheLastStage) {
    const auto& props = TableOf<DTMergePropData>()->mergePropData;
    const auto& scoring = TableOf<DTMergeLevelGoodsCollect>()->levelGoodsCollectData;
    int finished = 0;
    for (const StagedEventModel* event : std::initializer_list<const StagedEventModel*>{
             &CakeActivityModel::Instance(), &WishActivityModel::Instance()}) {
        const auto score = event->Traits().scoreID;
        for (const LevelGoodsCollectData& goods : scoring) {
            // Goods that score for something else are passed over, so each event is checked
            // against its own score item.
            if (goods.itemId != score) continue;
            SCOPED_TRACE(goods.goodsID);
            const MergePropData& prop = *TableOf<DTMergePropData>()->GetDataRow(goods.goodsID);
            EXPECT_EQ(prop.propType, PropType::Convertable_33);
            // Only the last prop of a series needs a converter. If the next ID exists and has the
            // same series, this prop can still grow and is skipped.
            if (TableOf<DTMergePropData>()->GetDataRow(prop.ID + 1, true) &&
                TableOf<DTMergePropData>()->GetDataRow(prop.ID + 1, true)->Series == prop.Series)
                continue;
            ++finished;
            EXPECT_TRUE(std::ranges::any_of(props, [&](const MergePropData& other) {
                return other.propType == PropType::Converter_32 && other.Names(prop.ID);
            }));
        }
    }
    // Guards against an empty check: if no row matched, the loops would pass without having tested
    // a converter.
    EXPECT_EQ(finished, 4);
}

TEST_F(BoardRules, ADamagedSquareCostsOnlyItself) {
    AllowErrors("oops");
    Settlement owed({});
    // The square with "oops" loses its 100504, while the squares before and after it still add up
    // to 17, as they do in the settlement test above.
    owed.AddBoard("0#0#100502#0$0#oops#100504#0$0#2#100501#0");
    EXPECT_EQ(TextOf(owed.Result()), "17x1002 ");
}

TEST_F(BoardRules, TheDropQueueIsAStackWhoseEntriesKeepWhatTheyCarry) {
    // B and C follow as 801302 and 801303, which lets the loop below turn an ID into its letter by
    // its distance from A.
    enum { A = 801301, B, C };
    // Static, so that the lambdas can use it without a capture; with a capture they would not
    // convert to the function pointer in the case.
    static constexpr int Lifted[] = {A};
    const struct {
        const char* what;
        void (*change)(DropQueue&);
        std::string drops;
    } cases[] = {
        {"the last one first", [](DropQueue& queue) { queue.Push(C); }, "C B+ A A "},
        {"to the bottom", [](DropQueue& queue) { queue.PushToBottom(C); }, "B+ A A C "},
        {"all are lifted", [](DropQueue& queue) { queue.LiftAll(Lifted); }, "A A B+ "},
        {"one is lifted", [](DropQueue& queue) { queue.LiftLowest(Lifted); }, "A B+ A "},
        {"a bubble",
         [](DropQueue& queue) { queue.PushBubble(MergeItemData::FromSinglePropID(100755)); },
         "o+ B+ A A "},
    };
    for (const auto& each : cases) {
        // The last element is the top of the stack: untouched, these entries pop as "B+ A A ". The
        // plus marks an entry that carries a text, and shows that the text moves along with its
        // prop.
        std::vector<int> ids{A, A, B};
        std::vector<std::string> carried{"", "", "2|100502|1"};
        DropQueue queue(ids, carried);
        each.change(queue);
        std::string drops;
        while (queue.Count() > 0) {
            const DropQueue::Entry entry = queue.Pop();
            drops +=
                entry.propID == DropQueue::Bubble ? 'o' : static_cast<char>('A' + entry.propID - A);
            drops += entry.carried.empty() ? " " : "+ ";
        }
        EXPECT_EQ(drops, each.drops) << each.what;
    }
}

TEST_F(BoardRules, ADamagedDropQueueKeepsPropsWithoutATextAndLosesEmptyBubbles) {
    std::vector<int> ids{801301, DropQueue::Bubble, 0, 801302};
    std::vector<std::string> carried{"2|100502|1"};
    // The queue works on the caller's two lists, so the repair shows in them after the temporary
    // is gone. The bubble has no text and goes, as does the 0; 801302 stays and gets an empty
    // text, which makes both lists equally long again.
    DropQueue(ids, carried).Repair();
    EXPECT_EQ(ids, (std::vector{801301, 801302}));
    EXPECT_EQ(carried, (std::vector<std::string>{"2|100502|1", ""}));
}

TEST_F(BoardRules, AStepOpensTheSquaresOfItsAreaThatLieOnTheBoard) {
    const struct {
        const char *corners, *singles;
        int rowOffset;
        std::string squares;
    } cases[] = {{"0,4;1,5", "", 0, "0,4 1,4 0,5 1,5 "},
                 {"0,4;1,5", "", 1, "0,5 1,5 "},
                 {"6,1;9,1", "2,3;2,9", -1, "6,0 2,2 "},
                 {"0,0;1,1", "", -2, ""}};
    for (const auto& each : cases) {
        EventUnlockInfo step;
        step.unlockAreaSimple = each.corners;
        step.unlockAreaDetail = each.singles;
        std::string squares;
        // The board has 6 rows and 7 columns, and the offset is added to y before the limits
        // apply. With offset 1 the corners 0,4 and 1,5 cover rows 5 and 6, and row 6 drops out. In
        // the third case x from 6 to 9 keeps only 6, and the single 2,9 becomes 2,8 and drops out.
        for (const Vector2Int square : step.Area(each.rowOffset, 6, 7))
            squares += Format("{0},{1} ", square.x, square.y);
        EXPECT_EQ(squares, each.squares) << each.corners << " moved by " << each.rowOffset;
    }
}

TEST(EventBoostConfig, OnlyStepsThatABoardCanHaveAreDailyTargets) {
    EventBoostConfig config;
    // Day 0 keeps its first entry, 2, although a later one names 11. Of the others 10 is accepted,
    // while 11, -1 and x give 0, as does day 5, which has no entry.
    config.dailyTargetString = "0|2;1|10;2|11;3|-1;0|11;4|x";
    std::string targets;
    for (int day = 0; day < 6; ++day) targets += Format("{0} ", config.DailyTarget(day));
    EXPECT_EQ(targets, "2 10 0 0 0 0 ");
}
}  // namespace
