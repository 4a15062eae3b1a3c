/*
 * Repairs the village on a running map and checks what the steps cost, pay and show. The fixture
 * starts the game first; its tests then set coins, areas or a small table of steps, and act
 * through taps or direct calls. They let game time pass before they look, because pictures, bars
 * and masks change over several frames. The state lives in singletons of the running game, so it
 * has to be set after the start. The tests without the fixture need either empty tables or nothing
 * but plain calculations.
 */
#include "engine/draw/Image.h"
#include "engine/draw/Pictures.h"
#include "engine/frame/Screen.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Scene.h"
#include "map/MapDecorationBGPanel.h"
#include "map/MapTopPanelManager.h"
#include "map/area/DecorationArea.h"
#include "map/area/DecorationObject.h"
#include "map/decoration/Decorating.h"
#include "map/decoration/DecorationModel.h"
#include "map/decoration/DecorationOneClickHelper.h"
#include "map/menus/DecorationConfirmMenu.h"
#include "map/menus/MergeDecorationNextStepBubble.h"
#include "map/village/DecorationPanel.h"
#include "map/village/DecorationViewPanel.h"
#include "tests/harness/EagerPlayer.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GiveTable.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/MissingContent.h"
#include "tests/harness/Screens.h"
#include "tests/harness/Visitor.h"
#include "tests/map/MapTest.h"
#include "ui/buttons/DelayButton.h"

namespace {
// The game is started in the constructor, so a test body finds the map open. The helpers look
// their object up at each call; ask Area() again after a change of area instead of keeping the
// reference.
struct DecorationTest : MapTest {
    DecorationTest() { Start(); }

    static DecorationModel& Model() { return DecorationModel::Instance(); }
    static MapTopPanelManager& Map() { return *MapTopPanelManager::Find(); }
    static DecorationArea& Area() { return *MapDecorationBGPanel::Find()->GetArea(); }
    static bool ButtonsAreBack() {
        return Map().BottomTrans->GetAnchoredPosition() == Vector2{} && !Screens::IsMasked();
    }
    // The first area's steps, without stories and in any order.
    static std::vector<DecorateItem>& GiveSteps(const std::vector<int>& prices) {
        // Prices {30, 20} become step 1001 for 30 coins and step 1002 for 20, shown by objects 0
        // and 1. Each step also pays two diamonds, which the one-click test counts.
        DTDecorateItem table;
        for (int i = 1; const int price : prices) {
            table.decorateItem.push_back({.ID = 1000 + i,
                                          .VariantID = i,
                                          .IconType = 1,
                                          .CharacterID = 1,
                                          .Belong = 1,
                                          .priceString = Format("1|1002|{0}", price),
                                          .rewardStringAB = "1|1008|1;1|1003|2",
                                          .rewardStringAB_Lower = "1|1008|1;1|1003|2"});
            ++i;
        }
        // This is the table the game now uses, so a test can still alter a step through the
        // reference.
        return GiveTable(std::move(table)).decorateItem;
    }
    // Sets the state directly, without going through Decorating, so no coins are needed.
    static void FinishAreasUpTo(int last) {
        for (int area = 1; area <= last; ++area)
            for (const DecorateItem* step : DecorationModel::StepsOf(area))
                Model().SetDecorationType(step->ID, DecorationState::Decorated);
    }
};

// Otherwise nothing would be fetched, and the map could not open.
TEST(DecorationModelTest, NamesTheAreasToDownloadBeforeAnyTableIsLoaded) {
    // Nothing is started here, so the tables stay empty, which the next line makes sure of.
    GameRun game;
    ASSERT_FALSE(DecorationModel::FindArea(1));
    DecorationModel& model = DecorationModel::Instance();
    model.Data.DecorationAreaID = 2;
    const auto wanted = model.GetNeedDownloadByMenu();
    ASSERT_EQ(wanted.size(), 4);
    EXPECT_EQ(wanted[0], "DecorationArea_2");
    EXPECT_EQ(wanted[2], "DecorationArea_3");
}

TEST_F(DecorationTest, OrdersPayForTheFirstStepAndTheBarLeadsToIt) {
    MissingContent missing;
    MainBoard::Open(*game);
    EagerPlayer(*game).PlayThrough(10303);
    Visitor visitor(*game);
    ASSERT_TRUE(visitor.Open("NewDecorationObjectUnit", "DecorationConfirmMenu"));
    const int coins = Player().GetCoinNum();
    // A look's name holds the area, then 0 for broken or 1 for repaired, then the variant, so
    // Area1_0_1 has to turn into Area1_1_1.
    EXPECT_EQ(Area().FindObject(0)->GetShownVariant(), "Area1_0_1");
    visitor.Tap("decorateButton");
    ASSERT_TRUE(visitor.SettleUntil("MergeStoryPanel"));
    visitor.Settle();
    game->Pass(1);

    EXPECT_EQ(Area().FindObject(0)->GetShownVariant(), "Area1_1_1");
    EXPECT_EQ(Player().GetCoinNum(), coins - 50);
    EXPECT_EQ(Model().GetStarTreasureBoxProgress(), 1);
    EXPECT_TRUE(ButtonsAreBack());
    EXPECT_EQ(missing.Lines(), std::set<std::string>{});
}

TEST_F(DecorationTest, TheBarsUnitLeadsToTheStepAtEveryVisit) {
    Player().AddCoin(50);
    Visitor visitor(*game);
    for (int visit = 0; visit < 3; ++visit) {
        visitor.GoToBoard();
        ASSERT_TRUE(visitor.Open("NewDecorationObjectUnit", "DecorationConfirmMenu")) << visit;
        visitor.Tap("closeButton");
    }
}

TEST_F(DecorationTest, EveryStepOfEveryAreaHasAnObjectWithBothLooks) {
    ASSERT_EQ(DecorationModel::LastArea(), 11);
    for (int area = 1; area <= DecorationModel::LastArea(); ++area) {
        // The first id is how far the player has come, the second the area on show; both are moved
        // so that they agree.
        Model().SetDecorationAreaID(area);
        Model().SetDecorationOperatingAreaID(area);
        game->Pass(0.2);
        ASSERT_EQ(Area().areaId, area);
        for (const DecorateItem* step : DecorationModel::StepsOf(area)) {
            const DecorationObject* object = Area().FindObject(DecorateItem::PositionOf(step->ID));
            ASSERT_TRUE(object) << step->ID;
            // The object shows its broken look, as no step is done; the repaired one is only
            // looked for in the atlas.
            EXPECT_NE(object->GetShownVariant(), "") << step->ID;
            EXPECT_TRUE(
                Pictures::Has(Format("Area{0}Atlas[Area{0}_1_{1}]", area, step->VariantID)));
        }
    }
}

TEST_F(DecorationTest, TheTwoCountsOfAffordableStepsDiffer) {
    // Of 100 coins the two steps at 20 can both be paid, which then leaves too little for the one
    // at 90; the step at 5 waits for 1001. In table order 90 comes first and leaves 10, so the
    // count stops at one.
    GiveSteps({90, 20, 20, 5}).back().RequireString = "1001";
    Player().AddCoin(100);
    EXPECT_EQ(Model().GetOperatingAreaCanDecorateObjectNum(), 2);
    EXPECT_EQ(Model().GetCanDecorateObjectNumSequencely(), 1);
}

TEST_F(DecorationTest, EveryWayOutOfTheMenusBringsTheButtonsBack) {
    const std::vector<std::vector<std::string>> ways = {{"closeButton"},
                                                        {"gotoMergeButton", "closeButton"}};
    for (const auto& taps : ways) {
        Tap("Help_Btn");
        EXPECT_FALSE(ButtonsAreBack());
        for (const std::string& name : taps) {
            Visitor(*game).Tap(name);
            game->Pass(1);
        }
        EXPECT_TRUE(ButtonsAreBack()) << taps.front();
        EXPECT_TRUE(Map().nextStepBubble->IsActive());
    }
}

TEST_F(DecorationTest, CoinsThatGoDuringTheStoryBeforeAStepBuyNothing) {
    DecorateItem& step = GiveSteps({50, 50}).front();
    step.beforeDecorationDialogueID = 1001;
    Player().AddCoin(50);
    Decorating::Begin(step);
    game->Pass(1);
    // The story has begun with 50 coins in hand; now 40 are left, so the price has to be checked
    // again when it ends.
    Player().UseCoin(10);
    Visitor(*game).Settle();
    game->Pass(1);
    EXPECT_FALSE(Model().IsDecorated(1001));
    EXPECT_EQ(Model().GetStarTreasureBoxProgress(), 0);
    EXPECT_TRUE(ButtonsAreBack());
}

TEST_F(DecorationTest, EachKindOfChangeEndsAndALinkedStepWithoutAPictureKeepsItsLook) {
    // Six steps are bought for one coin each, one for each effect from 0 to 5; the seventh stays
    // open, so the area is not completed.
    auto& steps = GiveSteps({1, 1, 1, 1, 1, 1, 1});
    // The second step also changes the first one again, though there is no picture for that.
    steps[1].extraChangeDecorateItem = 1001;
    Player().AddCoin(6);
    for (int i = 0; i < 6; ++i) {
        Area().FindObject(i)->upgradeEffect = static_cast<DecorationObjectUpgradeEffectType>(i);
        Decorating::Begin(steps[i]);
        ASSERT_TRUE(game->Until([] { return !Screens::IsMasked(); }, 12)) << i;
        Visitor(*game).Settle();
        EXPECT_EQ(Area().FindObject(i)->GetShownVariant(), Format("Area1_1_{0}", i + 1));
    }
    EXPECT_EQ(Model().GetTargetDecorationType(1001), DecorationState::ChangedAgain);
    EXPECT_EQ(Area().FindObject(0)->GetShownVariant(), "Area1_1_1");
}

TEST_F(DecorationTest, ACharacterActsItsChangeAndRestsAgain) {
    DecorationObject& object = *Area().FindObject(0);
    object.upgradeEffect = DecorationObjectUpgradeEffectType::CharacterSkeletonStyle_DisableEnable;
    SceneObject* shown = Scene::Find(object.GetShownVariant());
    ASSERT_TRUE(shown);
    const auto& figure = SceneObject::Create("figure", shown).Add<Skeleton>();
    ExpectError("PlaySkeletonCharacterActiveAnim was not expected to be called");
    object.PlaySkeletonCharacterActiveAnim();
    EXPECT_EQ(figure.GetCurrent().GetClip(), "active");
    game->Pass(1);
    EXPECT_EQ(figure.GetCurrent().GetClip(), "idle");
}

TEST_F(DecorationTest, OneClickBuysUpToTheFirstStepThatIsTooDear) {
    const auto& steps = GiveSteps({30, 20, 40, 50, 1});
    // With 1002 already done, 80 coins pay 30 and 40 and leave 10. The step at 50 is too dear and
    // ends the purchase, even though the last one would cost just 1.
    Model().SetDecorationType(1002, DecorationState::Decorated);
    Player().AddCoin(80);
    const int diamonds = Player().GetDiamondNum();
    EXPECT_EQ(DecorationOneClickHelper::CollectPreviewRewardsFrom(steps[0]).at(1).itemNum, 4);

    Screens::Open(*game, "OneClickConfirmMenu", &steps[0]);
    Tap("confirmButton");
    game->Pass(8);
    EXPECT_EQ(Player().GetCoinNum(), 10);
    EXPECT_EQ(Player().GetDiamondNum(), diamonds + 4);
    EXPECT_EQ(Model().GetTargetAreaFinishedDecorationCount(1), 3);
    EXPECT_EQ(Area().FindObject(2)->GetShownVariant(), "Area1_1_3");
    EXPECT_TRUE(ButtonsAreBack());
}

TEST_F(DecorationTest, BehindTheLastStarBoxTheMenuShowsNoBar) {
    Model().SetStarTreasureBoxIndexAndProgress(999, 0);
    Tap("Help_Btn");
    EXPECT_FALSE(Shown<DecorationConfirmMenu>().starBoxRoot->IsActive());
}

TEST_F(DecorationTest, AQuickZoomArrivesInTheSameFrame) {
    bool hasArrived = false;
    // No frame is run after this call, so the callback and the new place must be there when it
    // returns.
    DecorationArea::ZoomIn(Area(), {40, 30}, 1.5f, Always([&] { hasArrived = true; }),
                           /*isQuick=*/true);
    EXPECT_TRUE(hasArrived);
    EXPECT_EQ(Area().GetTransform().GetScale(), (Vector2{1.5f, 1.5f}));
    EXPECT_EQ(Area().GetTransform().GetLocalPosition(), (Vector2{40, 30}));
}

TEST_F(DecorationTest, TheStarBoxStandsStillOnlyOnAWeakDevice) {
    for (const int memory : {8192, 1024}) {
        // The memory is set before a new start, since the fixture has already started one game
        // without it.
        Device::PretendMemory(memory);
        Start();
        Tap("Help_Btn");
        const auto& button = Shown<DecorationConfirmMenu>().chestButton->GetObject();
        const auto height = [&button] {
            return button.FindBeneath<Skeleton>()->FindPart("chest")->place.d;
        };
        const float before = height();
        game->Pass(0.5);
        // Equal values half a second apart mean that the chest does not move, which is right only
        // for the smaller memory.
        EXPECT_EQ(height() == before, memory == 1024);
    }
}

TEST_F(DecorationTest, OfTwoAreasOnTheirWayTheLaterOneIsShown) {
    Model().SetDecorationAreaID(3);
    Model().SetDecorationOperatingAreaID(2);
    // One frame lets the change to area 2 begin without finishing, so that area 3 overtakes it.
    game->Frame();
    Model().SetDecorationOperatingAreaID(3);
    game->Pass(1);
    EXPECT_EQ(Area().areaId, 3);
    EXPECT_EQ(MapDecorationBGPanel::Find()->decorationAreaRoot->ChildCount(), 1);
}

TEST_F(DecorationTest, NightFallsOnTheOpenMap) {
    constexpr double NineHours = 9 * 3600;
    const SceneObject& night = MapDecorationBGPanel::Find()->nightImage->GetObject();
    EXPECT_FALSE(night.IsActive());
    game->Sleep(NineHours);
    game->Pass(0.1);
    EXPECT_TRUE(night.IsActive());
}

TEST_F(DecorationTest, WhatASeasonPutsUpMovesWithTheVillageInARepair) {
    // Sleeps for exactly the time up to noon on 23 December, when the season's lights are up.
    game->Sleep(DateTime::Of(2026, 12, 23, 12).SecondsSince(TimeUtil::Now()));
    game->Pass(0.1);
    const Transform& lights = Area().season->GetTransform();
    ASSERT_TRUE(lights.IsActive());
    // The world length of one local unit, which grows with the scale of whatever the lights hang
    // on.
    const auto width = [&] { return lights.ToWorld({1, 0}).x - lights.ToWorld({0, 0}).x; };
    const float before = width();
    Area().FirstTimeDecorate(1, {});
    game->Pass(0.6);
    EXPECT_GT(width(), before * 1.2f);
}

TEST_F(DecorationTest, TheSunIsGoneWhoeverComesToTheMapAtNight) {
    constexpr double NineHours = 9 * 3600;
    EXPECT_TRUE(Area().sun->IsActive());
    // Night is met in two ways: on the way back from the board, and at a restart.
    MainBoard::Open(*game);
    game->Sleep(NineHours);
    Back();
    EXPECT_FALSE(Area().sun->IsActive());
    game->Restart();
    game->Pass(1.5);
    EXPECT_FALSE(Area().sun->IsActive());
}

TEST_F(DecorationTest, ThePageOfPlacesShowsAHalfMendedOneAsItStands) {
    FinishAreasUpTo(1);
    Model().SetDecorationAreaID(2);
    Model().SetDecorationType(2002, DecorationState::Decorated);
    std::map<int, std::string> looks;  // of a place's first two steps
    const auto& page = Screens::Open<DecorationViewPanel>(*game);
    for (const auto* card : page.cardRoot->FindAllBeneath<DecorationPanel>(true))
        if (const auto* place = card->GetObject().FindBeneath<DecorationArea>(true))
            looks[card->CurrentAreaId()] = place->FindObject(0)->GetShownVariant() + " " +
                                           place->FindObject(1)->GetShownVariant();
    // The first step is still broken and the second repaired, each with its own variant number.
    EXPECT_THAT(looks, testing::ElementsAre(testing::Pair(2, "Area2_0_1 Area2_1_2")));
}

TEST_F(DecorationTest, TheLastAreaPaysOnceAlsoAfterAKillAndOffersNoFurtherOne) {
    const int last = DecorationModel::LastArea();
    FinishAreasUpTo(last);
    Model().SetDecorationAreaID(last);
    game->Frame();
    // Read once before both starts: the first adds 15, and the second must leave the sum as it is.
    const int diamonds = Player().GetDiamondNum();
    for (int start = 0; start < 2; ++start) {
        game->KillAndRestart();
        game->Pass(1.5);
        EXPECT_EQ(GameManager::UI->IsShown("DecorationAreaCompleteMenu"), start == 0);
        Visitor(*game).Settle();
        EXPECT_EQ(Player().GetDiamondNum(), diamonds + 15);
        EXPECT_EQ(Model().DecorationAreaID(), last);
        EXPECT_EQ(GameRun::OpenStep(), "");
    }
}

TEST_F(DecorationTest, AnAreasLandReachesAllEdgesOfTheDisplay) {
    for (const Vector2Int pixels : {Vector2Int{1080, 2640}, {1812, 2176}, {1920, 1080}}) {
        Screen::Resize(pixels);
        game->Pass(0.1);
        const auto width = static_cast<float>(pixels.x), height = static_cast<float>(pixels.y);
        for (const Vector2 edge : {Vector2{1, height / 2},
                                   {width - 1, height / 2},
                                   Vector2{width / 2, 1},
                                   {width / 2, height - 1}}) {
            const auto covers = [edge](const Ref<Image>& land) {
                return land->GetTransform().ContainsScreenPoint(edge);
            };
            EXPECT_TRUE(covers(Area().backdrop) || std::ranges::any_of(Area().sides, covers))
                << edge.x << "," << edge.y << " of " << pixels.x << "x" << pixels.y;
        }
    }
}

TEST(DecorationRules, AZoomNeverUncoversTheScreen) {
    const Vector2 area{1440, 2520}, screen{1080, 1920};
    // At 1.5 the area is 2160 by 3780, so it overlaps the screen by 540 on the left and right. A
    // shift of 100 stays as it is, and 900 is cut to 540. Up and down the overlap is 930, and the
    // limit stays 5 inside it.
    EXPECT_EQ(DecorationArea::ClampZoom({100, -100}, 1.5f, area, screen), (Vector2{100, -100}));
    EXPECT_EQ(DecorationArea::ClampZoom({900, -990}, 1.5f, area, screen), (Vector2{540, -925}));
}

TEST(DecorationRules, OnlyObjectsWithSeveralSlotsNumberTheirVariants) {
    // The last two numbers are the slot, counted from 0, and how many slots there are; slot 1 of 2
    // gets the ending _2, a single slot gets none.
    EXPECT_EQ(DecorationObject::VariantName(3, 1, 7, 0, 1), "Area3_1_7");
    EXPECT_EQ(DecorationObject::VariantName(3, 1, 7, 1, 2), "Area3_1_7_2");
}
}  // namespace
