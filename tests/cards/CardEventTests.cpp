// Double packs, extra packs in the shop, and jokers that come as a prize.
#include "cards/CardCollectionManager.h"
#include "cards/CardCollectionModel.h"
#include "cards/doubling/DoubleCardPackActivityModel.h"
#include "cards/extra/DTDiamondPackSchedule.h"
#include "cards/jokers/JokerMenuV2.h"
#include "merge/orders/MergeTaskComponent.h"
#include "offers/catalogue/TakeOffer.h"
#include "player/fronts/ShopExtraCards.h"
#include "tables/DataTableComponent.h"
#include "tables/ProductNameType.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Visitor.h"
#include "tests/merge/PlayTest.h"
#include "ui/GameUIComponent.h"

namespace {
struct CardEvents : PlayTest {
    void ComeAt(DateTime moment, int level = 9) {
        visitor.BecomePlayer(level, 3);
        // This takes effect with the next start, so it has to come before ComeBackAt.
        game.WakeAtNextStart({.names = {"Cards", "DoubleCardPack", "ExtraCardShop"}});
        visitor.ComeBackAt(moment);
        visitor.Settle();
    }
    static DoubleCardPackActivityModel& Doubling() {
        return DoubleCardPackActivityModel::Instance();
    }

    const DateTime doubleDay = DateTime::Of(2026, 5, 13, 4),
                   extraDay = DateTime::Of(2026, 5, 24, 4);
    Visitor visitor{game};
};
}  // namespace

TEST_F(CardEvents, PacksAreDoubledForHalfAnHourOnceADay) {
    ComeAt(doubleDay);
    EXPECT_FALSE(Doubling().ActivityActive());
    visitor.GoToBoard();
    EXPECT_TRUE(Doubling().ActivityActive());
    game.Sleep(1800);
    EXPECT_FALSE(Doubling().ActivityActive());
    game.Sleep(2 * 3600);
    EXPECT_FALSE(Doubling().TryStartActivity());
    // With the half hour and the two hours before, 22.5 hours have passed since the start, so the
    // wait for the next one is shorter than a full day.
    game.Sleep(20 * 3600);
    visitor.GoToMap();
    visitor.GoToBoard();
    EXPECT_TRUE(Doubling().ActivityActive());
}

TEST_F(CardEvents, AnOrderPaysDoubleUntilItsCardNoLongerSaysSo) {
    ComeAt(doubleDay);
    visitor.GoToBoard();
    // Stops ten seconds before the end so that the doubling runs out under an open board. The
    // first order served after that still pays two packs, the next one pays one.
    game.Sleep(1790);
    ASSERT_TRUE(game.Until([] { return !Doubling().ActivityActive(); }, 20));
    for (const int packs : {2, 1}) {
        const int waiting = CardCollectionManager::Instance().GetWaitingPackCount();
        const int orderID = GameManager::MergeTask->GetCurrentMergeTaskIds().back();
        // Puts a star on the last order, so that it has a pack to pay.
        CardCollectionModel::Instance().Data.taskID2StarNumDic[orderID] = 1;
        ASSERT_TRUE(visitor.ServeOrderAtOnce(orderID));
        game.Pass(5);
        EXPECT_EQ(CardCollectionManager::Instance().GetWaitingPackCount(), waiting + packs);
    }
}

TEST_F(CardEvents, ADoublingFromAFutureClockEndsWithinHalfAnHour) {
    ComeAt(doubleDay);
    // Taken as they stand, these times would keep the doubling running and block the next start
    // for good. It has to end after 1,800 seconds, and an hour later a new one must be allowed.
    Doubling().Data.currentActivityEndTimestamp = std::numeric_limits<std::int64_t>::max();
    Doubling().Data.nextAvailableStartTimestamp = std::numeric_limits<std::int64_t>::max();
    visitor.GoToBoard();
    game.Sleep(1800);
    EXPECT_FALSE(Doubling().ActivityActive());
    game.Sleep(3600);
    EXPECT_TRUE(Doubling().TryStartActivity());
}

TEST_F(CardEvents, TheAnnouncementClosesWithAndWithoutPacksToFlyTo) {
    ComeAt(doubleDay);
    for (const int stars : {0, 2}) {
        visitor.GoToMap();
        // Set while the map is shown, so that the board opens with orders that carry stars in one
        // round and none in the other.
        for (const int orderID : GameManager::MergeTask->GetCurrentMergeTaskIds())
            CardCollectionModel::Instance().Data.taskID2StarNumDic[orderID] = stars;
        visitor.GoToBoard();
        GameManager::UI->ShowUIFormWithGlobalMask("DoubleCardPackActivityOpenPopup");
        ASSERT_TRUE(visitor.Tap("confirmButton"));
        game.Pass(0.8);
        // With stars the screen is still masked at this moment, while without them it is free
        // after 0.8 seconds; a second later the mask must be gone in both cases.
        EXPECT_EQ(GameManager::UI->GlobalMaskPanelIsShown(), stars > 0);
        game.Pass(1);
        EXPECT_FALSE(GameManager::UI->GlobalMaskPanelIsShown());
        EXPECT_FALSE(Visitor::FindShown("DoubleCardPackActivityOpenPopup"));
    }
}

TEST_F(CardEvents, TheShopAddsPacksFromLevelNine) {
    ComeAt(extraDay, 8);
    EXPECT_FALSE(ShopExtraCards::Get().FindRun());
    MainBoard::SetLevel(game, 9);
    const auto run = ShopExtraCards::Get().FindRun();
    ASSERT_TRUE(run);
    for (const int product : run->products)
        EXPECT_TRUE(std::ranges::any_of(PackageContents(static_cast<ProductNameType>(product)),
                                        &MergeItemData::IsCardPack));
}

TEST_F(CardEvents, TheShopSellsItsOwnDiamondsOnADayWhosePackagesAreMissing) {
    ComeAt(extraDay);
    // Empties the packages but leaves the rest of the schedule, so FindRun has to notice that the
    // day's packages are missing and give no run.
    TableOf<DTDiamondPackSchedule>()->diamondPackPackageGroupData.clear();
    EXPECT_FALSE(ShopExtraCards::Get().FindRun());
}

TEST_F(CardEvents, ANewJokerLeadsToItsMenuAndItsGiverHearsWhenThatCloses) {
    ComeAt(doubleDay.AddSeconds(-3 * 86'400));
    visitor.Credit({MergeItemDataType::JokerCard, 5, 1});
    int heard = 0;
    // The callback counts its calls. It must still be at 0 when the panel gives way to JokerMenuV2
    // and reach exactly 1 after that menu has closed, so whoever gave the joker goes on after the
    // whole way through the menus and not in the middle of it.
    GameManager::UI->ShowUIFormWithGlobalMask<JokerCardAcquiredPanelV2>(
        Always([&](JokerCardAcquiredPanelV2& panel) { panel.callback = Always([&] { ++heard; }); }),
        {}, 6);
    ASSERT_TRUE(visitor.Open("closeButton", "JokerMenuV2"));
    EXPECT_EQ(heard, 0);
    ASSERT_TRUE(visitor.Open("useJokerCardButton", "JokerSelectionMenuV2"));
    visitor.Tap("selectBox");
    ASSERT_TRUE(visitor.Open("selectButton", "JokerConfirmMenuV2"));
    visitor.Tap("confirmButton");
    game.Pass(2);
    visitor.Tap("continueButton");
    game.Pass(3);
    EXPECT_EQ(heard, 1);
    EXPECT_FALSE(Visitor::FindShown("JokerMenuV2"));
    EXPECT_EQ(CardCollectionManager::Instance().GetTotalCardCollectProgress().owned, 1);
}
