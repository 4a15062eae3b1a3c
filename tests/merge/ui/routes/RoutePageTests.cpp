/*
 * Plays the page that tells where a prop comes from, what it merges into and where it can be found
 * or bought. The tests open it from the info button, from an order's card or with arguments, then
 * tap slots and buttons and compare the props that can be seen. PropPage brings a board with
 * orders and borrows the reading helpers of RouteTest. Animations run on game time, so a test has
 * to let the game settle or pass some time before it reads the page again. The last tests ask the
 * shop's prices directly and open the smaller menu for items that are not props.
 */
#include "engine/draw/Image.h"
#include "merge/board/model/MergeModel.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/bottombar/MergeBottomBarCookingArea.h"
#include "merge/ui/routes/MergeItemInfoMenu.h"
#include "merge/ui/routes/PropShelf.h"
#include "merge/ui/routes/page/FindOnBoard.h"
#include "merge/ui/routes/page/HotSales.h"
#include "merge/ui/routes/page/MergeRouteMenu.h"
#include "merge/ui/routes/page/PropDescArea.h"
#include "merge/ui/routes/page/RecipeArea.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/fronts/DailyGoods.h"
#include "rewards/RewardPanel.h"
#include "tests/merge/orders/OrderPlayTest.h"
#include "tests/merge/ui/routes/RouteTest.h"

namespace {
// PropPage derives from OrderPlayTest and not from RouteTest, so the helpers are taken as pointers
// to static functions.
constexpr auto PropsIn = RouteTest::PropsIn;
constexpr auto SlotOf = RouteTest::SlotOf;
constexpr auto Sees = RouteTest::Sees;

struct PropPage : OrderPlayTest {
    enum { Wheat = 101580, Basket = 101554, Herb = 100061, Bun = 200036, Wrap = 200037 };
    enum { BunOrder = 10701, WrapOrder = 10702 };

    PropPage() { TutorialFront::Install<SeasonedPlayer>(); }
    static MergeRouteMenu& Page() { return RouteTest::Shown<MergeRouteMenu>(); }
    static bool IsOpen() { return GameManager::UI->IsShown<MergeRouteMenu>(); }
    static RecipeArea& Recipe() { return *Page().productionMethodRoot; }

    // The assertion leaves just this function: for a hidden button the test is marked as failed,
    // the tap is skipped and the test body goes on.
    void Press(const Ref<DelayButton>& button) {
        ASSERT_TRUE(Sees(button)) << button->GetName();
        game.TapOn(button->GetObject());
        Settle();
    }
    void TapSlot(const Component& area, int propId) { Press(SlotOf(area, propId).clickButton); }
    // The tap on the square selects the prop, and the info button then opens the page for what is
    // selected. Square (4, 3) is used for this, so a test should not need it for something else.
    void LookUp(int propId) {
        Put(propId, 4, 3);
        TapSquare(4, 3);
        Press(Form().gameBottomBar->infoButton);
    }
    // Taps the first target on the order's card, so the page shows that one prop whatever else the
    // order asks for.
    void OpenFrom(int orderId) {
        game.Pass(2);
        game.TapOn(Card(orderId).taskTargets[0]->GetObject());
        Settle();
    }
    // The star that has landed there and the rings around it make two.
    static int EffectsAt(const Transform& place) {
        return std::ranges::count_if(
            PropsManager::Instance->effectRoot->GetObject().GetChildren(),
            [&](SceneObject* effect) {
                // Both offsets are added up, and less than 0.05 in sum counts as being there. An
                // effect still on its way is therefore left out.
                const Vector2 off = effect->GetTransform().GetPosition() - place.GetPosition();
                return effect->IsActive() && std::abs(off.x) + std::abs(off.y) < 0.05f;
            });
    }
    // Waits up to 3 for the effects to arrive at the place and expects the page to have closed
    // itself by then. The 2.5 at the end let them fade, so that they are not counted in the next
    // search.
    void FindAndExpectAt(const Transform& place) {
        game.TapOn(Page().findButton->GetObject());
        EXPECT_TRUE(game.Until([&] { return EffectsAt(place) == 2; }, 3));
        EXPECT_FALSE(IsOpen());
        game.Pass(2.5);
    }
};

TEST_F(PropPage, AGeneratorInTheShowcaseIsFoundInTheStorage) {
    constexpr int BestBasket = 101558, ItsWave = 92;
    // The wave is set before the basket is saved to the special page. The save is asserted, since
    // without it the search would look through an empty storage.
    GameManager::PlayerData->SetOrderSingleWaveRewardIndexAndProgress(ItsWave, 0);
    ASSERT_TRUE(MergeModel::Instance().TrySaveToStorageSpecialPage(
        PropSavedData(Format("ID|{0}", BestBasket))));
    // Two baskets are asked for and one exists, so a single target comes back, and it names the
    // storage as its place.
    const auto targets = FindOnBoard::TargetsOf({Basket, BestBasket});
    ASSERT_EQ(targets.size(), 1u);
    EXPECT_EQ(targets[0].where, FindTargetInfo::Where::Storage);
    EXPECT_EQ(targets[0].propId, BestBasket);
}

TEST_F(PropPage, TheInfoButtonShowsTheChainAsFarAsItIsKnown) {
    Put(Wheat, 0, 0);
    Put(Wheat, 0, 1);
    LookUp(101582);
    const Component& chain = *Page().mergeRouteRoot;
    // Wheat and 101582 have been on the board, but 101581 between them has not, so it stays a
    // question mark like the six places after 101582. That makes nine places in the chain.
    EXPECT_EQ(PropsIn(chain), (Ids{Wheat, 0, 101582, 0, 0, 0, 0, 0, 0}));
    EXPECT_EQ(SlotOf(chain, Wheat).numText->GetText(), "2");
    EXPECT_EQ(Page().levelText->MainTranslation(), "Level 3");
    EXPECT_EQ(PropsIn(*Page().obtainedFromRoot), Ids{Basket});

    // A slot behind a question mark still knows its prop, so SlotOf finds it, but the tap must
    // leave the page where it is.
    TapSlot(chain, 101588);
    EXPECT_EQ(Page().GetPropId(), 101582);
    TapSlot(chain, Wheat);
    EXPECT_EQ(Page().GetPropId(), Wheat);

    TapSlot(*Page().obtainedFromRoot, Basket);
    EXPECT_EQ(Page().titleText->MainTranslation(), "Bread Basket");
    EXPECT_EQ(PropsIn(*Page().canProduceRoot), Ids{Wheat});
    // PropsIn also gives an empty list for an area that is switched off, so this holds whether the
    // area is hidden or merely has no slots.
    EXPECT_EQ(PropsIn(*Page().obtainedFromRoot), Ids{});

    // Wheat was reached within the chain and the basket by stepping out of it. Back therefore
    // skips Wheat and returns to 101582, with which the page was opened.
    game.Back();
    Settle();
    EXPECT_EQ(Page().GetPropId(), 101582);
    game.Tap({540, 1900});  // beside the panel
    Settle();
    EXPECT_FALSE(IsOpen());
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(PropPage, ToolsAndBoxesSayWhatTheyDo) {
    LookUp(102354);
    EXPECT_THAT(Page().propDescriptionLocalize->MainTranslation(), testing::HasSubstr("cut it"));
    EXPECT_TRUE(Page().propDescArea->descImage->GetObject().IsActive());
    Press(Page().closeButton);

    Screens::Open<MergeRouteMenu>(game, PropRouteArguments{100755});
    EXPECT_EQ(PropsIn(*Page().mayContainRoot), (Ids{100500, 100510, 100520}));
    Settle();
    // Stepping from the box to one of its props keeps a line of description, but the area that
    // held the tool's picture must be gone.
    TapSlot(*Page().mayContainRoot, 100500);
    EXPECT_TRUE(Page().propDescriptionLocalize->GetObject().IsActive());
    EXPECT_FALSE(Page().propDescArea->GetObject().IsActive());
}

TEST_F(PropPage, AnOrdersPropIsFoundOnTheBoardInStorageOrInTheBar) {
    OpenFrom(10301);
    EXPECT_EQ(Page().tastPropCountText->GetText(), "0/1");
    FindAndExpectAt(*Bar().GetAdditionalPropUnitTrans());  // the first parts of the basket

    // A whole basket in the storage comes before the parts in the bar, so the same order now leads
    // to the storage button.
    Store("ID|101554");
    OpenFrom(10301);
    FindAndExpectAt(Form().storageButton->GetTransform());

    // A basket at hand on the board comes before the stored one. The next better basket, 101555,
    // is passed over because its web keeps it from use.
    Put(Basket, 6, 1);
    Put(101555, 6, 5, 2001);  // in a web
    OpenFrom(10301);
    FindAndExpectAt(At(6, 1).GetTransform());

    LookUp(Roll);
    EXPECT_FALSE(Sees(Page().findButton));
}

TEST_F(PropPage, ARecipeTellsHowFarThePlayerIs) {
    // Sets up two ingredients in different states: the roll is dragged into the oven and the herb
    // lies in the storage.
    ComeTo(WrapOrder);
    Put(Oven, 4, 3);
    Put(Roll, 4, 2);
    Put(Basket, 0, 0);
    DragSquare(4, 2, 4, 3);
    Store("ID|100061");
    OpenFrom(WrapOrder);
    // A recipe lists its ingredients first, then the oven and last the dish. The chain is empty
    // here, as the recipe takes its place.
    EXPECT_EQ(PropsIn(Recipe()), (Ids{Roll, Herb, Oven, Wrap}));
    EXPECT_EQ(PropsIn(*Page().mergeRouteRoot), Ids{});
    const MergeRouteSlot &putIn = SlotOf(Recipe(), Roll), &stored = SlotOf(Recipe(), Herb);
    EXPECT_TRUE(putIn.highlightImage->GetObject().IsActive());
    // The colour of the highlight tells an ingredient that is already in the oven from one that is
    // merely owned.
    EXPECT_NE(putIn.highlightImage->GetColour(), stored.highlightImage->GetColour());
    EXPECT_FALSE(putIn.inStorageMark->IsActive());
    EXPECT_TRUE(stored.inStorageMark->IsActive());

    Press(Page().questionMarkButton);
    game.Back();  // closes the explanation alone
    Settle();
    // Stepping to an ingredient leaves the order's prop, so the heading of the order goes away.
    // The first press on the close button leads back to the dish and its heading, and the second
    // closes the page.
    TapSlot(Recipe(), Roll);
    EXPECT_FALSE(Page().taskTitleRoot->IsActive());
    EXPECT_TRUE(Sees(Page().findButton));
    Press(Page().closeButton);
    EXPECT_EQ(Page().GetPropId(), Wrap);
    EXPECT_TRUE(Page().taskTitleRoot->IsActive());
    Press(Page().closeButton);
    EXPECT_FALSE(IsOpen());
}

TEST_F(PropPage, AFinishedDishIsTakenOutFromItsRecipe) {
    ComeTo(BunOrder);
    Put(Oven, 4, 3);
    Put(Wheat, 4, 2);
    DragSquare(4, 2, 4, 3);
    Press(Form().gameBottomBar->cookingArea->startCookButton);
    // The sleep outlasts the cooking, so the oven holds a finished bun when the page opens.
    game.Sleep(600);
    Settle();
    Screens::Open<MergeRouteMenu>(game, PropRouteArguments{Bun, true});
    Settle();
    // On a finished dish, a tap on the oven's slot takes the bun out onto the board and closes the
    // page.
    TapSlot(Recipe(), Oven);
    EXPECT_FALSE(IsOpen());
    EXPECT_NE(Board().FindFirstPropByPropID(Bun), nullptr);
}

TEST_F(PropPage, TodaysPropsAreSoldUpToTheirLimit) {
    constexpr int Baguette = 101584, Price = 12;  // once a day
    ComeTo(10805);
    PlayerBehaviorModel::Instance().Data.ShopData.area2PropIDArray = {Roll,   Baguette, 100062,
                                                                      100063, 100064,   100065};
    // Looks the slot up anew at each call, because the page may show other slots after it was
    // opened again or a prop was bought.
    const auto key = [] { return SlotOf(*Page().mergeRouteRoot, Baguette).buyWithDiaBtn; };
    const auto owned = [&] {
        return std::ranges::count(Player().GetAllAdditionalPropIds(), Baguette);
    };
    // Baguette is on sale today, yet a page opened with false offers no key for it. The same page
    // opened with true does.
    Screens::Open<MergeRouteMenu>(game, PropRouteArguments{Baguette, false});
    Settle();
    EXPECT_FALSE(Sees(key()));
    Press(Page().closeButton);

    Screens::Open<MergeRouteMenu>(game, PropRouteArguments{Baguette, true});
    Settle();
    // The player gets exactly the price, so a single purchase must leave 0 diamonds.
    RouteTest::SetDiamonds(Price);
    const Ref<DelayButton> buy = key();
    Press(buy);
    game.Pass(2);
    game.TapOn(
        *RewardManager::Instance().CurrentRewardPanel()->GetObject().FindNamed("claimButton"));
    game.Pass(3);
    EXPECT_EQ(Player().GetDiamondNum(), 0);
    EXPECT_EQ(owned(), 1);
    // The one sale of the day is used up, so the key goes. Roll keeps its key although no diamonds
    // are left, so a lack of diamonds does not hide a key.
    EXPECT_FALSE(Sees(key()));
    EXPECT_TRUE(Sees(SlotOf(*Page().mergeRouteRoot, Roll).buyWithDiaBtn));

    // A key that still shows its price does not sell beyond the limit.
    RouteTest::SetDiamonds(Price);
    // The key is switched on by hand because Press refuses a button that cannot be seen. The tap
    // must then leave all 12 diamonds.
    buy->GetObject().SetActive(true);
    Press(buy);
    EXPECT_EQ(Player().GetDiamondNum(), Price);
}

TEST_F(PropPage, AMarketThatChangesUnderAnOpenPageBringsItsOwnPrices) {
    constexpr int Baguette = 101584;
    // Takes the place of the daily draw, so that the next goods are known beforehand: Roll in the
    // first place, and 0 in the five others.
    struct Market : DailyGoods, Singleton<Market> {
        std::vector<int> DrawArea2() const override { return {Roll, 0, 0, 0, 0, 0}; }
    };
    ComeTo(10805);
    PlayerBehaviorModel::Instance().Data.ShopData.area2PropIDArray = {Baguette, 0, 0, 0, 0, 0};
    DailyGoods::Install<Market>();
    Screens::Open<MergeRouteMenu>(game, PropRouteArguments{Baguette, true});
    Settle();
    const auto isSold = [](int prop) {
        return Sees(SlotOf(*Page().mergeRouteRoot, prop).buyWithDiaBtn);
    };
    EXPECT_TRUE(isSold(Baguette));
    EXPECT_FALSE(isSold(Roll));
    // Six hours bring the next draw while the page stays open. The keys have to follow it without
    // the page being opened again.
    game.Sleep(6 * 3600);
    Settle();
    EXPECT_FALSE(isSold(Baguette));
    EXPECT_TRUE(isSold(Roll));
}

TEST_F(PropPage, APropWithTwoPlacesInTheShopIsSoldFromBoth) {
    constexpr int Baguette = 101584, Price = 12;  // once a day from each place
    ComeTo(10805);
    PlayerBehaviorModel::Instance().Data.ShopData.area2PropIDArray = {Baguette, Roll,   Baguette,
                                                                      100063,   100064, 100065};
    RouteTest::SetDiamonds(2 * Price);
    // Each round uses up one place and 12 of the 24 diamonds. After the second there is no price
    // left, although the prop still stands in the shop's list twice.
    for (int place = 0; place < 2; ++place) {
        EXPECT_TRUE(HotSales::PriceOf(Baguette));
        HotSales::Buy(Baguette, {});
    }
    EXPECT_FALSE(HotSales::PriceOf(Baguette));
    EXPECT_EQ(Player().GetDiamondNum(), 0);
}

TEST_F(PropPage, ItemsAndJokersHaveAFewWords) {
    // The number in a joker's term is not simply the number in its data: 3 gives rule 3, but 5
    // gives rule 6.
    const std::pair<MergeItemData, const char*> cases[] = {
        {MergeItemData::AccelerateItemData(1), "Item.AccelerateCard.About"},
        {{MergeItemDataType::JokerCard, 3, 1}, "UI.Card.JokerRule.3"},
        {{MergeItemDataType::JokerCard, 5, 1}, "UI.Card.JokerRule.6"},
    };
    for (const auto& [item, term] : cases) {
        auto& menu = Screens::Open<MergeItemInfoMenu>(game, item);
        EXPECT_EQ(menu.descriptionLocalize->GetTerm(), term);
        Press(menu.closeButton);
    }
    // Nothing of the item before stays.
    auto& menu = Screens::Open<MergeItemInfoMenu>(game, MergeItemData::PackItemData(1));
    EXPECT_FALSE(menu.descriptionLocalize->GetObject().IsActive());
}
}  // namespace
