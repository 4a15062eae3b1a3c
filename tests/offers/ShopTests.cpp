/*
 * Visits the shop in a running game, buys, waits and scrolls there, and checks the diamonds, the
 * credited goods and the widgets. BoardShopTest opens the shop while it is constructed, so its
 * tests start inside; ShopGuestTest leaves it closed, so its tests can first set the date, the
 * level or a lesson. A purchase is measured by Pay as the fall of the diamond balance, while
 * credited, inherited by both fixtures, counts goods under keys of the form type|id. Time moves
 * either by a leap of the clock or by running frames, and several tests depend on which of the two
 * it is.
 */
#include "ads/AdsComponent.h"
#include "engine/draw/Text.h"
#include "engine/frame/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "framework/core/TimeUtil.h"
#include "framework/steps/HandOver.h"
#include "merge/board/model/MergeModel.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/packs/seasonal/SeasonalPackManager.h"
#include "offers/shop/MergeShopItemSlot.h"
#include "offers/shop/MergeShopMenu.h"
#include "offers/shop/SectionTabs.h"
#include "offers/shop/ShopOfferUnits.h"
#include "offers/shop/ShopShelfUnits.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/popups/MergeNoEnergyMenu.h"
#include "services/experiments/ABTestModel.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/items/DTShopNormalBar.h"
#include "tables/items/DTShopRandomGoods.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/MissingContent.h"
#include "tests/harness/Screens.h"
#include "tests/harness/ScriptedServices.h"
#include "tests/offers/OfferTest.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

namespace {
struct BoardShopTest : OfferTest {
    BoardShopTest() {
        Wake({"Shop", "WelcomePack", "WeeklyPass"});
        // Marks each random good as one the player has had, before the shop opens, so that locked
        // rows are not held back from the shelves.
        for (const auto& row : TableOf<DTShopRandomGoods>()->ShopRandomGoods)
            MergeModel::Instance().SetPropHasGenerated(row.id);
        Open();
    }
    // A fatal assertion returns from its function, which works only where the return type is void,
    // so it cannot stand in the constructor itself. When it fails there, googletest does not run
    // the test's body.
    void Open() { ASSERT_TRUE(visitor.Open("shopButton", "MergeShopMenu")); }
    static MergeShopMenu& Shop() { return *MergeShopMenu::Find(); }
    static int Diamonds() { return GameManager::PlayerData->GetDiamondNum(); }
    void HaveDiamonds(int count) {
        // Spends the whole balance first, so that count becomes the exact amount and not an
        // addition; a count of 0 ends here.
        GameManager::PlayerData->UseDiamond(Diamonds());
        if (count > 0) visitor.Credit({1, MergeItemData::DIAMOND_ID, count});
    }
    // What a tap on the button costs; -1 when the button is not there.
    int Pay(MergeShopMenu::Section section, const Ref<DelayButton>& button) {
        // The section is brought into view and given time to scroll before the button is judged
        // and tapped.
        Shop().tabs->JumpTo(section);
        game.Pass(1);
        if (!button->GetObject().IsActive()) return -1;
        const int before = Diamonds();
        visitor.Tap(*button);
        // Whatever opens over the shop after the tap is dealt with first, so that the next tap
        // meets the shop again.
        visitor.SettleUntil("MergeShopMenu");
        // Negative when the tap brings diamonds in, as a diamond offer does.
        return before - Diamonds();
    }
    void PassHours(int hours) {
        // The clock leaps in one go; the game notices the new time only in the frames that follow.
        game.GetClock().Advance(hours * 3600);
        game.Pass(3);
    }
};

TEST_F(BoardShopTest, AFixedGoodRisesInPriceRunsOutAndIsBackTheNextDay) {
    HaveDiamonds(500);
    // The cast to a reference throws if the shelf is of another type, which ends the test at once
    // instead of going on with a null pointer.
    const auto& bar = dynamic_cast<MergeShopNormalBar&>(*Shop().normalBar102);
    // Kept by reference over the change of day, which works only while the shelf refills its units
    // in place.
    const auto& button = bar.m_MergeShopNormalBarUnitList[1]->buyWithDiaButton;
    // Three purchases at 12, 20 and 30 exhaust the good; the fourth attempt finds no button and
    // gives -1. The 62 diamonds spent stay far below the 500, so money is not what stops it.
    for (const int price : {12, 20, 30, -1})
        EXPECT_EQ(Pay(MergeShopMenu::FixedGoods, button), price);
    EXPECT_EQ(credited["2|102201"], 3);
    PassHours(24);
    visitor.SettleUntil("MergeShopMenu");
    EXPECT_EQ(Pay(MergeShopMenu::FixedGoods, button), 12);
}

TEST_F(BoardShopTest, ADayThatBeginsOverTheOpenShopBringsItsGoodsAtOnce) {
    HaveDiamonds(500);
    const auto& bar = dynamic_cast<MergeShopNormalBar&>(*Shop().normalBar102);
    const MergeShopNormalBarUnit& good = *bar.m_MergeShopNormalBarUnitList[1];
    EXPECT_EQ(Pay(MergeShopMenu::FixedGoods, good.buyWithDiaButton), 12);
    // The label already names the price of the next purchase.
    EXPECT_EQ(good.diaPriceText->GetText(), "20");
    const DateTime justBefore = DateTime::Of(2026, 5, 4, 16).AddSeconds(-0.05);
    // Long before the next regular look at the date.
    game.Until([] { return Clock::FrameNumber() % 60 == 0; });
    // Sleeps until 0.05 seconds before the day's end, so that the change falls into running frames
    // with the shop open and not into the leap itself.
    game.Sleep(static_cast<double>(justBefore.SecondsSince(visitor.Now())));
    game.Pass(3);
    EXPECT_EQ(good.diaPriceText->GetText(), "12");
}

TEST_F(BoardShopTest, APackWhoseTimeIsUpLeavesTheOpenShop) {
    auto& begun = PlayerBehaviorModel::Instance().Data.LoginData.playerReachLv5TimeStamp;
    // Puts the start two days less 60 seconds into the past, which leaves the pack one minute to
    // run.
    begun = TimeUtil::GetRecentTimeStampInSeconds() - 2 * TimeUtil::SECONDS_PER_DAY + 60;
    // Initialised again by hand, because the shop was opened before the timestamp was changed.
    Shop().welcomePackUnit->OnInit();
    EXPECT_TRUE(Shop().welcomePackUnit->GetObject().IsActiveSelf());
    // One second more than the minute that was left.
    game.Pass(61);
    EXPECT_FALSE(Shop().welcomePackUnit->GetObject().IsActiveSelf());
}

TEST_F(BoardShopTest, NewGoodsCostMoreEachTimeUntilTheNextQuarterOfTheDay) {
    HaveDiamonds(1000);
    const auto& button = Shop().dailyPropUnitArea2->refreshWithDiaButton;
    // The price climbs by 10 with each renewal and stays at 90, which the repeated last value
    // checks. Together that is 540 of the 1000 diamonds.
    for (const int price : {10, 20, 30, 40, 50, 60, 70, 80, 90, 90})
        EXPECT_EQ(Pay(MergeShopMenu::HotSales, button), price);
    // Carries the clock over the next quarter of the day, where the price starts again at 10.
    PassHours(3);
    EXPECT_EQ(Shop().dailyPropUnitArea2->refreshWithDiaPriceText->GetText(), "10");
}

TEST_F(BoardShopTest, AHotSaleSellsOutAndNewGoodsRestockIt) {
    // Ample money, because Pay gives 0 when the diamonds run short and the loop below would take
    // that for the end of the stock.
    HaveDiamonds(2000);
    const MergeShopDailyPropUnit& market = *Shop().dailyPropUnitArea2;
    const auto& button = market.m_MergeShopItemSlots[0]->buyWithDiaButton;
    // Read before the first purchase, as it decides which table row and which credit are compared
    // later.
    const int prop = GameManager::PlayerData->GetDailyPropArea2IDArray()[0];
    // The loop ends when Pay gives -1 for the vanished button; the limit of 20 keeps it finite if
    // the good never sells out.
    int bought = 0;
    while (bought < 20 && Pay(MergeShopMenu::HotSales, button) > 0) ++bought;
    EXPECT_EQ(bought, TableOf<DTShopRandomGoods>()->GetRandomGoodsData(prop)->dailyBuyNum);
    EXPECT_EQ(credited[Format("2|{0}", prop)], bought);
    Pay(MergeShopMenu::HotSales, market.refreshWithDiaButton);
    EXPECT_TRUE(button->GetObject().IsActive());
}

TEST_F(BoardShopTest, TheGiftIsGivenOnceADay) {
    MissingContent missing;
    EXPECT_EQ(Shop().tabs->CurrentSection(), MergeShopMenu::FreeReward);
    const auto& button = Shop().dailyPropUnitArea1->m_MergeShopItemSlots[0]->buyFreeButton;
    // The second round shows that the gift and its red point return with the next day.
    for (int day = 0; day < 2; ++day) {
        EXPECT_TRUE(Shop().redPointForFreeProp->IsActive());
        // 0 means that the button was there and cost nothing, whereas the -1 after it means that
        // the button is gone.
        EXPECT_EQ(Pay(MergeShopMenu::FreeReward, button), 0);
        EXPECT_EQ(Pay(MergeShopMenu::FreeReward, button), -1);
        EXPECT_FALSE(Shop().redPointForFreeProp->IsActive());
        PassHours(24);
        visitor.SettleUntil("MergeShopMenu");
    }
    EXPECT_EQ(missing.Lines(), std::set<std::string>{});
}

TEST_F(BoardShopTest, AnAdThatOutlastsTheDayUsesUpNothingOfTheNext) {
    GameManager::Firebase->InitFirebaseApp();
    // The advertisement needs time to load, hence the wait before the shop's button is used.
    GameManager::Ads->RequestAds();
    game.Pass(12);
    const auto& button = Shop().dailyPropUnitArea1->m_MergeShopItemSlots[2]->buyWithAdsButton;
    // In the first round the day changes while the advertisement runs, so the new day's offer must
    // still be there afterwards. In the second it ends on the same day and uses the offer up.
    for (const bool outlastsTheDay : {true, false}) {
        Shop().tabs->JumpTo(MergeShopMenu::FreeReward);
        game.Pass(1);
        ASSERT_TRUE(visitor.Tap(*button));
        // The advertisement does not start within the tap; it stays open until the test calls
        // Finish.
        ASSERT_TRUE(game.Until([&] { return game.GetServices().ads->IsShowing(); }));
        if (outlastsTheDay) game.Sleep(4 * 3600);
        game.GetServices().ads->Finish();
        game.Pass(4);
        visitor.SettleUntil("MergeShopMenu");
        EXPECT_EQ(button->GetObject().IsActive(), outlastsTheDay);
    }
    // The total of both rounds.
    EXPECT_EQ(credited["1|1007"], 60);
}

TEST_F(BoardShopTest, AHotSaleForAnAdIsPaidOnceAndReportedAsAHotSale) {
    GameManager::Firebase->InitFirebaseApp();
    GameManager::Ads->RequestAds();
    game.Pass(12);
    MergeShopItemSlot& slot = *Shop().dailyPropUnitArea2->m_MergeShopItemSlots[0];
    // Fills the slot by hand with three items for an advertisement, so that the test does not
    // depend on what the draw put there.
    slot.InitWithNonIAP(2, 0, MergeItemData::AccelerateItemData(3), ShopPriceType::Ad);
    Shop().tabs->JumpTo(MergeShopMenu::HotSales);
    game.Pass(1);
    ASSERT_TRUE(visitor.Tap(*slot.buyWithAdsButton));
    ASSERT_TRUE(game.Until([&] { return game.GetServices().ads->IsShowing(); }));
    game.GetServices().ads->Finish();
    game.Pass(4);
    visitor.SettleUntil("MergeShopMenu");
    EXPECT_EQ(credited["1|1007"], 3);
    // The report is counted by its name, so one sent under another shelf's name would leave this
    // at 0.
    EXPECT_EQ(game.GetServices().CountOf("Shop_Buy_HotSales"), 1);
    EXPECT_FALSE(slot.buyWithAdsButton->GetObject().IsActive());
}

TEST_F(BoardShopTest, TooFewDiamondsBuyNothingAndLeadToTheOffers) {
    HaveDiamonds(0);
    const MergeShopItemSlot& slot = *Shop().dailyPropUnitArea2->m_MergeShopItemSlots[0];
    // 0, not -1: the button was there and was tapped, but nothing was paid.
    EXPECT_EQ(Pay(MergeShopMenu::HotSales, slot.buyWithDiaButton), 0);
    EXPECT_TRUE(credited.empty());
    EXPECT_EQ(Shop().tabs->CurrentSection(), MergeShopMenu::Offers);
    const auto& offer = Shop().mergeShopDiamondUnit->m_MergeShopItemUnits[0];
    EXPECT_LT(Pay(MergeShopMenu::Offers, offer->buyWithIAPButton), 0);
    // Needed beside the check above, since a missing button also gives a value below 0.
    EXPECT_GT(Diamonds(), 0);
}

TEST_F(BoardShopTest, TabsAndScrollFollowEachOther) {
    SectionTabs& tabs = *Shop().tabs;
    visitor.Tap(*tabs.AllToggles[MergeShopMenu::FixedGoods]);
    game.Pass(1);
    // A normalised height of 0 is the lower end of the scroll, where the fixed goods are.
    EXPECT_LT(tabs.shopScrollRect->GetNormalized().y, 0.01f);
    EXPECT_EQ(std::ranges::count_if(tabs.AllToggles, [](auto& tab) { return tab->IsOn(); }), 1);
    std::vector<int> passed{tabs.CurrentSection()};
    while (tabs.shopScrollRect->GetNormalized().y < 0.999f) {
        // Small steps upwards, so that no section is leapt over on the way to the top.
        tabs.shopScrollRect->SetNormalized({0, tabs.shopScrollRect->GetNormalized().y + 0.02f});
        game.Pass(0.1);
        // Notes a section only when it differs from the last one, so a tab that flickers back and
        // forth would appear twice in the list.
        if (passed.back() != tabs.CurrentSection()) passed.push_back(tabs.CurrentSection());
    }
    EXPECT_EQ(passed, (std::vector{3, 2, 1, 0}));
}

TEST_F(BoardShopTest, ItLeadsBackToTheEnergyMenuOnce) {
    // Asks for the way back that a player takes who came from the energy menu.
    Shop().SetBackToMergeNoEnergyMenu();
    visitor.Tap(*Shop().closeButton);
    game.Pass(1);
    EXPECT_TRUE(GameManager::UI->IsShown<MergeNoEnergyMenu>());
    visitor.Tap(*GameManager::UI->GetUIForm<MergeNoEnergyMenu>()->closeButton);
    game.Pass(1);
    EXPECT_EQ(Visitor::TopForm()->UIFormName, "MergeMainBoard")
        << "offers are for who lacks energy";
    visitor.Settle();
    // The second visit does not ask for it again, so closing has to lead elsewhere: the request
    // was used up by the first.
    Open();
    visitor.Tap(*Shop().closeButton);
    game.Pass(1);
    EXPECT_FALSE(GameManager::UI->IsShown<MergeNoEnergyMenu>());
}

TEST_F(BoardShopTest, ShelvesWithoutRowsAreEmptyAndTheRestStillSells) {
    // The fixture has already opened the shop with full tables, so it is closed before they are
    // cut down and opened again to fill its shelves from them.
    visitor.Tap(*Shop().closeButton);
    TableOf<DTShopRandomGoods>()->ShopRandomGoods.clear();
    // Keeps the first row only, which leaves the unit at index 1 without one.
    TableOf<DTShopNormalBar>()->shopNormalBarData.resize(1);
    visitor.Settle();
    Open();
    for (const auto& slot : Shop().dailyPropUnitArea2->m_MergeShopItemSlots)
        EXPECT_FALSE(slot->GetObject().IsActiveSelf());
    EXPECT_FALSE(Shop().dailyPropUnitArea2->refreshWithDiaButton->IsActive());
    const auto& bar = dynamic_cast<MergeShopNormalBar&>(*Shop().normalBar102);
    EXPECT_FALSE(bar.m_MergeShopNormalBarUnitList[1]->GetObject().IsActiveSelf());
    EXPECT_EQ(Pay(MergeShopMenu::FreeReward,
                  Shop().dailyPropUnitArea1->m_MergeShopItemSlots[0]->buyFreeButton),
              0);
    // The gift is the only thing credited, so the emptied shelves gave nothing.
    EXPECT_EQ(credited.size(), 1u);
}

TEST_F(BoardShopTest, WithNothingToShowAPurchaseLeavesNoMask) {
    // Deriving and naming HandOver in a struct makes it public, so that the test can call it
    // directly with an empty list of goods.
    struct Stall : ShopStall {
        using ShopStall::HandOver;
    };
    Stall::HandOver({}, "ShopBuy_Dia");
    game.Pass(1);
    EXPECT_FALSE(Screens::IsMasked());
}

struct ShopGuestTest : OfferTest {
    MergeShopMenu& Open() {
        // Throws because a function that returns a reference cannot use a fatal assertion;
        // googletest reports the exception as a failure.
        if (!visitor.Open("shopButton", "MergeShopMenu")) throw std::runtime_error("no shop");
        return *MergeShopMenu::Find();
    }
};

TEST_F(ShopGuestTest, TheTutorialHandsOverTheFirstGift) {
    Wake({"Shop", "Guide"});
    // The lesson is set before the shop opens, as the opening is what starts it.
    TutorialFront::Get().RestartTargetGuide(static_cast<int>(MergeGuideType::MergeGuide_35_2));
    visitor.Tap("shopButton");
    game.Pass(2);
    EXPECT_TRUE(TutorialFront::Get().IsIn(MergeGuideType::MergeGuide_35_2));
    // The visitor follows the lesson to its end, which is what takes the gift.
    visitor.Settle();
    EXPECT_FALSE(GameManager::PlayerData->FreeDailyPropAvailable());
    EXPECT_EQ(credited.size(), 1u);
}

// As when somebody taps the diamonds' plus sign just after that of the speed cards.
TEST_F(ShopGuestTest, ShownAnewBeforeItsLessonItTakesTouches) {
    Wake({"Shop", "Guide"});
    TutorialFront::Get().RestartTargetGuide(static_cast<int>(MergeGuideType::MergeGuide_35_2));
    GameManager::UI->ShowUIForm<MergeShopMenu>();
    ASSERT_TRUE(game.Until([] { return MergeShopMenu::Find(); }));
    MergeShopMenu::Find()->ExternalFocusOnFreeReward();
    // Shows the shop a second time while it is already up and its lesson has not begun; neither
    // showing may leave a mask behind.
    GameManager::UI->ShowUIForm<MergeShopMenu>();
    game.Pass(3);
    EXPECT_FALSE(Screens::IsMasked()) << GameManager::UI->PrintGlobalMaskState();
}

TEST_F(ShopGuestTest, FromLevelNineDiamondsComeWithCardsWhileThatEventRuns) {
    Wake({"Shop", "Cards", "ExtraCardShop"}, DateTime::Of(2026, 5, 24, 5));
    // The event is running, but the new player is below level nine, so the cards stay hidden.
    EXPECT_FALSE(Open().mergeShopDiamondUnit->extraCardPackRoot->IsActive());
    visitor.Settle();
    MainBoard::SetLevel(game, 9);
    visitor.Settle();
    // Taken anew from the second opening, after the level was raised.
    MergeShopMenu& shop = Open();
    shop.ExternalChangeToIAPTab();
    game.Pass(1);
    EXPECT_TRUE(shop.mergeShopDiamondUnit->extraCardPackRoot->IsActive());
    visitor.Tap(*shop.mergeShopDiamondUnit->m_MergeShopItemUnits[0]->buyWithIAPButton);
    // The expected cards are the second item of the package itself, so the test follows its
    // contents; at throws if there is no second item.
    const MergeItemData cards = PackageContents(ProductNameType::DiamondsPack499).at(1);
    EXPECT_EQ(credited[KeyOf(cards)], cards.itemNum);
}

TEST_F(ShopGuestTest, TheSeasonalPackIsTakenOnceAVisit) {
    Wake({"Shop", "SeasonalPack"});
    ABTestModel::Instance().Data.playerIsIAPScheme = 1;
    // Sets up a player who has reached level five and is done with the welcome pack before the
    // shop is opened.
    PlayerBehaviorModel::Instance().RecordPlayerReachLv5TimeStamp();
    PlayerBehaviorModel::Instance().RecordWelcomPackEverBought();
    SeasonalPackData& season = TableOf<DTSeasonalPack>()->seasonalPackData.emplace_back();
    // The season has to enclose the date of the test's clock, otherwise there is no unit to find.
    season.startDay = "2026/5/1";
    season.endDay = "2026/5/5";
    season.productSeriesName = "Normal";
    MergeShopMenu& shop = Open();
    shop.ExternalChangeToIAPTab();
    // Searched for beneath its parent, and required to exist before it is tapped.
    const auto* unit = shop.seasonalPackParent->FindBeneath<MergeShopPackUnit>();
    ASSERT_TRUE(unit && visitor.Tap(*unit->purchaseButton));
    EXPECT_FALSE(credited.empty());
    EXPECT_FALSE(unit->GetObject().IsActive());
}
}  // namespace
