/*
 * Plays the book that pays coins for props the player has had, by putting props on the board,
 * going to the map and tapping through the screens there. A gift is followed through the player's
 * coins, the number in the coin bar and the red points. Two tests swap the table of rows with
 * GiveTable and then ask PropBook itself, because its answers rest on both the table and the props
 * the player has had.
 */
#include "engine/ui/ScrollView.h"
#include "map/MapTopPanelManager.h"
#include "merge/ui/book/BookWidgets.h"
#include "merge/ui/book/MergePropIllustrationMenu.h"
#include "merge/ui/routes/page/MergeRouteMenu.h"
#include "tables/props/DTLevelGoodsIllustrated.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GiveTable.h"
#include "tests/harness/Screens.h"
#include "tests/merge/ui/BarTest.h"
#include "ui/bars/CurrencyBars.h"
#include "ui/widgets/lists/ScrollArea.h"

namespace {
struct BookOfProps : BarTest {
    static constexpr int Sprout = 100060, Wool = 100840;

    // With the list emptied, a prop that a test puts on the board counts as new.
    BookOfProps() { Player().ClearAllPropHasGeneratedIDList(); }
    static MapTopPanelManager& Map() { return Shown<MapTopPanelManager>(); }
    static MergePropIllustrationMenu& Menu() { return Shown<MergePropIllustrationMenu>(); }
    static MergePropIllustrationSlot& Slot(int propId) {
        for (auto* slot : Menu().GetObject().FindAllBeneath<MergePropIllustrationSlot>())
            if (slot->GetPropId() == propId) return *slot;
        throw std::runtime_error(Format("no slot shows {0}", propId));
    }
    void GoToMap() {
        Press(Form().quitButton);
        game.Pass(2);
    }
};

TEST_F(BookOfProps, PaysOnceForEachNewPropAndLeadsToTheNext) {
    Put(Sprout, 0, 0);
    Put(Wool, 0, 1);
    GoToMap();
    EXPECT_TRUE(Map().illustrationBtnRedPoint->IsActive());
    Press(Map().illustrationBtn);
    EXPECT_EQ(Menu().GetTab(), 1);
    EXPECT_TRUE(Menu().tabRedPoints[1]->IsActive());

    const int coins = Player().GetCoinNum();
    // Nothing has put Sprout + 1 on the board, so this tap must pay nothing: after both taps the
    // total is up by the 5 of Sprout alone.
    Press(Slot(Sprout + 1).clickButton);  // unknown
    Press(Slot(Sprout).clickButton);
    EXPECT_EQ(Player().GetCoinNum(), coins + 5);
    EXPECT_EQ(Player().GetCurCoin(), coins + 5);
    Press(Slot(Wool).clickButton);  // at the far end of the tab
    EXPECT_EQ(Player().GetCoinNum(), coins + 10);
    EXPECT_FALSE(Menu().tabRedPoints[1]->IsActive());
    EXPECT_FALSE(Map().illustrationBtnRedPoint->IsActive());

    Press(Slot(Wool).clickButton);
    EXPECT_EQ(Shown<MergeRouteMenu>().GetPropId(), Wool);
    Press(Shown<MergeRouteMenu>().closeButton);
    game.TapOn(Menu().allToggles[3]->GetObject());
    Settle();
    EXPECT_FALSE(Slot(200036).arrowImage->IsActive());

    // The claim has to outlive the restart, so putting the prop again must not bring its gift
    // back.
    Restart();
    Put(Sprout, 1, 0);
    EXPECT_FALSE(PropBook::Claim(Sprout));
    EXPECT_EQ(Player().GetCoinNum(), coins + 10);
}

TEST_F(BookOfProps, AGiftCountsInTheBarWhenItsCoinHasLanded) {
    Put(Sprout, 0, 0);
    GoToMap();
    Press(Map().illustrationBtn);
    const auto shown = [] {
        return Map().GetObject().FindBeneath<CoinBarManager>()->GetShownNumber();
    };
    const int coins = shown();
    // A plain tap and 0.3 of waiting catch the moment in between, when the player already owns 5
    // more and the bar still shows the old number.
    game.TapOn(Slot(Sprout).clickButton->GetObject());
    game.Pass(0.3);
    EXPECT_EQ(Player().GetCoinNum(), coins + 5);
    EXPECT_EQ(shown(), coins);
    Settle();
    EXPECT_EQ(shown(), coins + 5);
}

TEST_F(BookOfProps, RowsFindTheirAreaAndTheListItsFirstGift) {
    DTLevelGoodsIllustrated table;
    auto& rows = table.levelGoodsIllustratedData;
    // The six breads go in from 101585 down to 101580 and must come out rising. Herbs is marked as
    // skipped and 999 belongs to no area, so neither may appear.
    for (int bread = 101585; bread >= Wheat; --bread)
        rows.push_back({.goodsID = bread, .label = 1});
    rows.push_back({.goodsID = Sprout, .label = 1});
    rows.push_back({.goodsID = Herbs, .label = 1, .skip = 1});
    rows.push_back({.goodsID = 999, .label = 1});
    GiveTable(std::move(table));

    const auto areas = PropBook::AreasOf(0);
    ASSERT_EQ(areas.size(), 2u);
    EXPECT_EQ(areas[0].propIds, std::vector{Sprout});
    EXPECT_EQ(areas[1].titleTerm, "seriesname_1150");
    EXPECT_EQ(areas[1].propIds, (std::vector{101580, 101581, 101582, 101583, 101584, 101585}));
    EXPECT_EQ(PropBook::AreaHeight(6), 452);

    // No prop has been put yet, so there is no distance at all, which is not the same as a
    // distance of 0.
    EXPECT_FALSE(PropBook::DistanceToFirstGift(areas, true));
    Put(101584, 0, 0);
    EXPECT_EQ(PropBook::DistanceToFirstGift(areas, true), 280);
    EXPECT_EQ(PropBook::DistanceToFirstGift(areas, false), 280 + 4 + 192);
}

// An empty table must not cost the player a gift. A table that has rows, but none for Sprout, does
// end the waiting once the menu opens.
TEST_F(BookOfProps, OnlyASoundTableForgetsGiftsThatItCannotShow) {
    ExpectError("DTLevelGoodsIllustrated.GetInfoInTargetLabel");
    ExpectError("Try to fix RedPoint");
    Put(Sprout, 0, 0);
    GiveTable(DTLevelGoodsIllustrated());
    Press(Screens::Open<MergePropIllustrationMenu>(game).closeButton);
    EXPECT_TRUE(PropBook::IsWaiting(Sprout));

    DTLevelGoodsIllustrated withoutIt;
    withoutIt.levelGoodsIllustratedData = {{.goodsID = Wheat, .label = 1}};
    GiveTable(std::move(withoutIt));
    Screens::Open<MergePropIllustrationMenu>(game);
    EXPECT_FALSE(Player().ShowIllustrationRedPoint());
}
}  // namespace
