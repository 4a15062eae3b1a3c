// Side boards played by touch with the real content: to their end, and with mishaps on the way.
#include <random>

#include "engine/draw/Text.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "events/gateboard/GateboardOpenGateMenu.h"
#include "events/kit/board/LiveBoard.h"
#include "events/kit/edition/EditionBoardScreen.h"
#include "events/kit/edition/EditionEntrances.h"
#include "events/kit/edition/EditionPropGenerator.h"
#include "events/kit/edition/EditionScreens.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/board/Square.h"
#include "merge/props/PropLogic.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tests/events/kit/board/SideBoardTest.h"
#include "tests/harness/MissingContent.h"
#include "tests/harness/ScriptedServices.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/FormFaults.h"
#include "ui/widgets/countdown/CountdownTimer.h"

namespace {
using enum MergeGuideType;

// What about 7500 energy bring in a week.
constexpr int SeedlingsOfAWeek = 630, PinsOfAWeek = 1050;

// The prop above the first stage's last one is the key.
void OpenTheDoor(BoardRun& run) {
    // Credits the key, then taps the generator once for each prop that waits, the key included.
    // The number is read once at the start, so a tap that brings nothing cannot make the loop
    // endless. The assertion at the end only leaves this helper, which is why callers wrap it in
    // ASSERT_NO_FATAL_FAILURE.
    constexpr int SunHat = 501009;
    run.player.Enter();
    run.visitor.Credit({MergeItemDataType::GateBoardProp, SunHat, 1});
    for (int waiting = Rooms().GetNewPropNum(); waiting > 0; --waiting) {
        run.game.Pass(1);
        run.visitor.Tap("bubbleButton");
    }
    ASSERT_TRUE(run.game.Until([] { return Visitor::FindShown<GateboardOpenGateMenu>(); }));
}

// Taps the open door and says yes.
void EnterGate(BoardRun& run) {
    // Needs a door on the board, since the result of the search is dereferenced unchecked. If the
    // question does not come up, this returns without a complaint, so callers check the stage
    // themselves.
    run.player.Tap(*GameManager::Merge->FindGatePropOnBoard());
    if (run.visitor.SettleUntil("GeneralConfirmPopup")) run.visitor.Tap("confirmButton");
}

void ExpectFinished(std::initializer_list<MergeGuideType> steps) {
    for (const MergeGuideType step : steps)
        EXPECT_TRUE(TutorialFront::Get().IsFinished(step)) << static_cast<int>(step);
}

// The player merges whatever it gets and is given more when it runs out, until the last prop of
// the chain has been made once. How much had to be given is then held against what a week brings.
TEST(SideBoards, AnEagerPlayerBuildsTheQueensHiveWithinAWeek) {
    const MissingContent missing;
    BoardRun run(Meadow, {"Guide", "EndlessTreasure", "EndlessTreasureType2"});
    run.player.Enter();
    int seedlings = 0;
    // Each call hands out ten seedlings and counts them. With a limit of 630 the player may ask 63
    // times, and the 64th time makes the test fail.
    run.player.supply = [&] {
        run.visitor.Credit({MergeItemDataType::SmallBoardProp, 301001, 10});
        seedlings += 10;
    };
    run.player.PlayUntil([] { return Bees().PropEverGet(301012); });

    EXPECT_EQ(run.game.GetServices().CountOf("DoubleChain_Completed"), 1);
    EXPECT_LE(seedlings, SeedlingsOfAWeek);
    ExpectFinished({ActivityGuide_A1_G1_S1, ActivityGuide_A1_G1_S3, ActivityGuide_A1_G1_S4});
    run.ExpectTheMainBoardUnharmed();
    EXPECT_THAT(missing.Lines(), testing::IsEmpty());
}

TEST(SideBoards, AnEagerPlayerPassesAllDoorsAndSewsTheGownWithinAWeek) {
    const MissingContent missing;
    BoardRun run(Sewing, {"Guide", "BoardPass", "EndlessTreasure", "EndlessTreasureType2"});
    run.player.Enter();
    int pins = 0;
    // One supply is five props of level 1, three of level 2 and one of level 3. In pins that is 5
    // + 3 * 2 + 1 * 4 = 15, so 70 supplies use up the 1050 of a week.
    run.player.supply = [&] {
        for (int level = 0; level < 3; ++level)
            run.visitor.Credit({MergeItemDataType::GateBoardProp, 501001 + level, 5 - 2 * level});
        pins += 5 + 3 * 2 + 4;
    };
    // Keeps the player from merging props that the model counts as beyond the current stage.
    run.player.mayMerge = [](int propID) { return !Rooms().IsBeyondStage(propID); };
    // Passes the three doors from stage 1 to stage 4. The seven seconds let the door finish
    // opening before it is tapped, and the assertion stops the test if the next stage is not
    // reached.
    for (int stage = 1; stage < 4; ++stage) {
        run.player.PlayUntil([] { return Rooms().RecentStageGateUnlocked(); });
        run.game.Pass(7);
        EnterGate(run);
        ASSERT_TRUE(run.game.Until([&] { return Rooms().StageID() == stage + 1; }));
    }
    // The gown alone does not end the game: the player goes on until every prop of the book has
    // been found as well.
    run.player.PlayUntil([] {
        return Rooms().PropEverGet(501014) &&
               Rooms().Book().FoundCount() == std::ssize(Rooms().Book().AllProps());
    });

    EXPECT_LE(pins, PinsOfAWeek);
    EXPECT_EQ(run.game.GetServices().CountOf("Fashion_Flower13"), 2);
    ExpectFinished({GateboardGuide_A2_G1_S1, GateboardGuide_A2_G1_S3, GateboardGuide_A2_G2_S1});
    run.ExpectTheMainBoardUnharmed();
    EXPECT_THAT(missing.Lines(), testing::IsEmpty());
}

// The menu with the opening door is a form of its own above the board, so its picture of the door
// has to lie exactly over the real one.
TEST(SideBoards, TheKeyOpensTheDoorWhereItStandsOnTheBoard) {
    BoardRun run(Sewing);
    ASSERT_NO_FATAL_FAILURE(OpenTheDoor(run));
    run.game.Pass(1);

    const auto* scene = Visitor::FindShown<GateboardOpenGateMenu>();
    ASSERT_TRUE(scene);
    const Vector2 door = LiveBoard::PositionOf(*GameManager::Merge->FindGatePropOnBoard());
    EXPECT_NEAR(scene->gateProp->GetPosition().x, door.x, 0.01);
    EXPECT_NEAR(scene->gateProp->GetPosition().y, door.y, 0.01);
}

TEST(SideBoards, OneTapGoesThroughTheDoorThatTheTutorialPointsAt) {
    BoardRun run(Sewing, {"Guide"});
    // With the earlier steps marked as finished, the tutorial has nothing left to show before the
    // step at the door.
    for (const MergeGuideType earlier : {GateboardGuide_A2_G1_S1, GateboardGuide_A2_G1_S3})
        TutorialFront::Get().MarkFinished(earlier);
    ASSERT_NO_FATAL_FAILURE(OpenTheDoor(run));
    ASSERT_TRUE(
        run.game.Until([] { return TutorialFront::Get().IsIn(GateboardGuide_A2_G2_S1); }, 20));
    run.game.Pass(2);
    const PropLogic& door = *GameManager::Merge->FindGatePropOnBoard();
    // A single touch at the door's square, sent through the game and not through the player, has
    // to be enough to bring up the question.
    run.game.Tap(GameRun::PointOf(door.GetSquare()->GetObject()));
    EXPECT_TRUE(run.game.Until([] { return Visitor::FindShown("GeneralConfirmPopup"); }));
}

// Each popup gets a run of its own, because the edition ends in each of them.
TEST(SideBoards, WhatLiesOverTheSewingRoomsClosesWithThemAtTheirEnd) {
    for (const std::string popup : {"GeneralConfirmPopup", "GateBoardCollectionPanel"}) {
        BoardRun run(Sewing);
        ASSERT_NO_FATAL_FAILURE(OpenTheDoor(run));
        run.visitor.SettleUntil(Sewing.screen);
        // Wakes up three seconds before the end. The popup must be open within two of them, so
        // that the end comes while it lies over the rooms, and the rooms must be gone within five.
        run.game.Sleep(Sewing.end.SecondsSince(run.visitor.Now()) - 3);
        if (popup == "GeneralConfirmPopup") {
            run.player.Tap(*GameManager::Merge->FindGatePropOnBoard());
        } else {
            run.visitor.Tap("collectionEntrance");
        }
        ASSERT_TRUE(run.game.Until([&] { return Visitor::FindShown(popup); }, 2)) << popup;
        EXPECT_TRUE(run.game.Until([] { return !Visitor::FindShown(Sewing.screen); }, 5));
        EXPECT_FALSE(Visitor::FindShown(popup)) << popup;
    }
}

// Strikes, merges and is given pickaxes until the shaft is used up, each stage's reward is taken
// and each find is in the book. The depth and the tutorial steps are checked only after that.
TEST(SideBoards, AnEagerPlayerDigsToTheBottomWinsAllStagesAndFindsEverything) {
    const MissingContent missing;
    BoardRun run(Cellar, {"Guide", "BoardPass", "EndlessTreasure", "EndlessTreasureType2"});
    run.player.Enter();
    // The player strikes only while it has pickaxes. When it can do nothing more, the supply below
    // brings ten.
    run.player.mayDig = [] { return Dig().Data.pickaxeNum > 0; };
    run.player.supply = [&] { run.visitor.Credit(Dig().Pickaxes(10)); };
    run.player.PlayUntil([] {
        // The number of strokes is compared for equality, so all three conditions have to meet at
        // exactly 404 used pickaxes, the count that StrokesOfCellar also takes into account stroke
        // by stroke.
        return Dig().Data.recordedPickaxeUsedNum == 404 && !Dig().GetCurrentRewardInfo() &&
               Dig().Book().FoundCount() == std::ssize(Dig().Book().AllProps());
    });

    EXPECT_EQ(Dig().GetCurrDepth(), 3700);
    EXPECT_EQ(run.game.GetServices().CountOf("Excavation_Clear"), 1);
    EXPECT_GT(run.game.GetServices().CountOf("Excavation_PropMerge"), 0);
    ExpectFinished(
        {ExcavationActivity_A1_G1_S4, ExcavationActivity_A1_G2_S1, ExcavationActivity_A1_G2_S2});
    run.ExpectTheMainBoardUnharmed();
    EXPECT_THAT(missing.Lines(), testing::IsEmpty());
}

TEST(SideBoards, PickaxesThatAreLeftAfterTheLastDayCanBeUsedUntilTheMapSettlesTheRun) {
    BoardRun run(Cellar);
    run.player.Enter();
    // May be called only while the dig's screen is shown, since the form found is dereferenced at
    // once. That is why the screen is asserted before the second call.
    const auto invitesToEarnMore = [] {
        return Visitor::FindShown(Cellar.screen)
            ->GetObject()
            .FindNamed("gotoBoardButton")
            ->IsActive();
    };
    EXPECT_TRUE(invitesToEarnMore());
    // The end is spent on the main board, so the dig is closed when the door is tapped. The screen
    // must open all the same, but without the button that invites the player to earn more.
    run.PassOnTheMainBoard(Dig().EndTime());
    ASSERT_FALSE(Dig().ActivityIsNowOpen());
    ASSERT_TRUE(run.visitor.Tap(Cellar.door));
    run.game.Pass(2);
    ASSERT_TRUE(Visitor::FindShown(Cellar.screen));
    EXPECT_FALSE(invitesToEarnMore());
}

TEST(SideBoards, ADigThatWasNeverAnnouncedOpensAfterTheLastDayWithoutItsStory) {
    BoardRun run(Cellar);
    run.PassOnTheMainBoard(Dig().EndTime());
    // Makes the dig look as if its start had never been announced. This is set only after the end,
    // so that nothing on the way there can set it back.
    Dig().Data.startPanelPoped = false;
    ASSERT_TRUE(run.visitor.Tap(Cellar.door));
    run.game.Pass(2);
    EXPECT_TRUE(Visitor::FindShown(Cellar.screen));
    EXPECT_FALSE(Visitor::FindShown("MergeStoryPanel"));
}

// ---- The edition's first and last moment

TEST(SideBoards, TheMapEntranceStaysWhenTheEditionOpensAndGoesWithItsEnd) {
    // For each edition the run begins at noon of the preview day, four hours before the edition
    // opens. The countdown shows 3h 59m because a moment has already passed by the time it is
    // read.
    const struct {
        const EventBoard& board;
        const char *entrance, *menu;
        DateTime previewDay;
    } cases[] = {{Meadow, "MapTopSmallBoardActivityEntrance", "SmallBoardActivityOpenEndMenu",
                  DateTime::Of(2026, 4, 29, 12)},
                 {Sewing, "GateBoardActivityEntrance", "GateboardActivityOpenEndMenu",
                  DateTime::Of(2026, 4, 1, 12)}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.entrance);
        EventBoard early = each.board;
        early.begin = each.previewDay;
        BoardRun run(early);
        run.visitor.GoToMap();
        // The pointer is kept through the whole case. It must be this same entrance that is still
        // active after the opening and inactive after the end, not a new one in its place.
        const auto* entrance = Scene::Root().FindBeneath<EditionMapEntrance>();
        ASSERT_TRUE(entrance);
        ASSERT_TRUE(run.visitor.Open(each.entrance, each.menu));
        const auto* menu = dynamic_cast<EditionOpenEndMenu*>(Visitor::TopForm());
        EXPECT_EQ(menu->countdownTimer->timeText->GetText(), "3h 59m");
        run.game.Sleep(4 * 3600);
        run.game.Pass(2);
        // The beginning is announced in place of how long there was to wait.
        ASSERT_TRUE(run.visitor.SettleUntil(each.menu));
        // The menu is fetched again, since the form that came up after the sleep need not be the
        // one from before.
        menu = dynamic_cast<EditionOpenEndMenu*>(Visitor::TopForm());
        EXPECT_NE(menu->countdownTimer->timeText->GetText(), "3h 59m");
        run.visitor.GoToMap();
        EXPECT_TRUE(entrance->GetObject().IsActive());

        run.game.Sleep(7 * 24 * 3600);
        run.game.Pass(2);
        EXPECT_FALSE(entrance->GetObject().IsActive());
        // The number of entrances may change when the edition ends, but not again and again
        // afterwards. So the events are counted only from here, and three seconds must pass
        // without one. The counter is declared before the listener and therefore outlives it.
        int changes = 0;
        Living listener;
        GameManager::Event->Subscribe<MapTopEntranceNumberChangeEventArgs>(
            On(&listener, [&](const MapTopEntranceNumberChangeEventArgs&) { ++changes; }));
        run.game.Pass(3);
        EXPECT_EQ(changes, 0);
    }
}

TEST(SideBoards, TheOrderBarClosesUpWhenAnEditionEnds) {
    for (const EventBoard& board : {Meadow, Sewing}) {
        BoardRun run(board);
        // Stops one minute before the end, so that the unit is still in the bar when it is looked
        // up. The 60 seconds below then reach the end itself.
        run.PassOnTheMainBoard(board.end.UnixSeconds() - 60);
        const auto* unit = Scene::Root().FindBeneath<EditionBarUnit>();
        ASSERT_TRUE(unit) << board.name;
        // Looks at the container and not at the unit: if only the unit went, a gap would stay in
        // the bar.
        const SceneObject& place = unit->GetContainer()->GetObject();
        EXPECT_TRUE(place.IsActive()) << board.name;
        run.game.Pass(60);
        EXPECT_FALSE(place.IsActive()) << board.name;
    }
}

TEST(SideBoards, AnEditionThatBeginsWhileTheGameSleepsOnTheMapGreetsWhoWakesItUp) {
    EventBoard early = Meadow;
    // Starts the run on a day when the edition has no entrance on the map yet. The sleep then
    // lasts exactly until the true beginning, so that the opening happens while nobody is looking.
    early.begin = DateTime::Of(2026, 4, 20, 12);
    BoardRun run(early);
    run.visitor.GoToMap();
    EXPECT_FALSE(Scene::Root().FindBeneath<EditionMapEntrance>());
    run.game.Sleep(static_cast<double>(Meadow.begin.SecondsSince(run.visitor.Now())));
    EXPECT_TRUE(run.visitor.SettleUntil("SmallBoardActivityOpenEndMenu"));
    run.visitor.GoToMap();
    const auto* entrance = Scene::Root().FindBeneath<EditionMapEntrance>();
    EXPECT_TRUE(entrance && entrance->GetObject().IsActive());
}

TEST(SideBoards, AnEditionThatEndsDuringItsStoryOpensNoBoard) {
    BoardRun run(Meadow);
    run.visitor.GoToMap();
    ASSERT_TRUE(run.visitor.Open("MapTopSmallBoardActivityEntrance", "MergeStoryPanel"));
    // The story is still running when the game falls asleep, and the edition is over when it wakes
    // up.
    run.game.Sleep(6 * 24 * 3600);
    // Arms a fault that the board's screen would use up if it were opened. Taking it back
    // afterwards succeeds only if it is still there, which proves that the screen was never asked
    // for, not even for a moment.
    FormFaults::FailOnce({Meadow.screen});
    run.visitor.Settle();
    EXPECT_TRUE(FormFaults::TakeFault(Meadow.screen)) << "the board was asked for";
    EXPECT_TRUE(GameManager::PlayerData->GetTargetStoryIsFinished(101001));
    run.ExpectTheMainBoardUnharmed();
}

// Sets up one of each case: a prop that holds rewards, one in a box, coins, and one that already
// waits in the queue. After the door all but the boxed one must be found in the queue.
TEST(SideBoards, ADoorTakesAlongAllThatIsFreeWithWhatItHolds) {
    BoardRun run(Sewing);
    run.player.Enter();
    MainBoard::Clear(run.game);
    MainBoard::Put(run.game, 501500, 0, 2);
    MainBoard::Put(run.game, 501009, 3, 0);
    // The key has to open the door before anything else is laid out, and that takes its time.
    run.game.Pass(7);
    MainBoard::Put(run.game, 501003, 1, 0)->notYetGetRewardList = {
        MergeItemData::EnergyItemData(5), MergeItemData::DiamondItemData(2)};
    MainBoard::Put(run.game, 501004, 1, 1, MainBoard::Box);
    LiveBoard::Put({MergeItemDataType::Item, MergeItemData::COIN_ID, 7},
                   {.square = &MainBoard::At(1, 2)});
    // Replaces the queue with one known entry, so that the list below can be compared in full.
    GateboardActivityModel::Instance().Data.waitingMIDStringList = {"14|501001|1"};
    EnterGate(run);
    ASSERT_TRUE(run.game.Until([] { return Rooms().StageID() == 2; }));
    // An entry reads type, id and amount. The key 501009 comes along, 501003 comes with its 5
    // energy and 2 diamonds as entries of their own, and the coins keep their amount of 7. The
    // boxed 501004 is absent. The order is left open, but an entry too many or too few fails.
    EXPECT_THAT(GateboardActivityModel::Instance().Data.waitingMIDStringList,
                testing::UnorderedElementsAre("14|501001|1", "14|501009|1", "1|1004|5", "1|1003|2",
                                              "14|501003|1", "1|1002|7"));
}

// ---- What comes up by itself

// Where the idle player's finger points, in GameRun's points.
std::optional<Vector2> PointedAt(BoardRun& run) {
    // The finger needs idle time to appear, so 2.5 seconds pass first. Only to be used while the
    // edition's board is open, as the hint manager is not checked for null. No value means that no
    // finger is shown.
    run.game.Pass(2.5);
    const auto* hints = Scene::Root().FindBeneath<EditionWeakHintManager>();
    if (!hints->IsWeakHintShown()) return std::nullopt;
    return GameRun::PointOf(hints->weakHintFinger->GetObject());
}

TEST(SideBoards, TheFingerPointsAtTheOpenDoorFirstAndAtTheGeneratorLast) {
    BoardRun run(Sewing);
    run.player.Enter();
    MainBoard::Clear(run.game);
    const auto* generator = Scene::Root().FindBeneath<EditionPropGenerator>();
    // False also when there is no finger at all; otherwise the finger may be up to 100 points off.
    const auto isNear = [](std::optional<Vector2> point, Vector2 target) {
        return point && (*point - target).Length() < 100;
    };
    EXPECT_TRUE(isNear(PointedAt(run), GameRun::PointOf(generator->bubbleButton->GetObject())));

    MainBoard::Put(run.game, 501104, 2, 2);
    // A touch in the corner before each new look makes the player idle anew, so that the hint is
    // chosen for the board as it now is.
    run.game.Tap({20, 20});
    EXPECT_TRUE(isNear(PointedAt(run), MainBoard::PointOf(2, 2)))
        << "the finished jewelled buttons";

    for (const int column : {0, 1}) MainBoard::Put(run.game, 501001, 4, column);
    run.game.Tap({20, 20});
    EXPECT_FALSE(PointedAt(run)) << "the board's own hint shows the merge";

    // Nothing is taken away between the steps: the finished prop and the pair to merge still lie
    // there, and the open door must win over both.
    MainBoard::Put(run.game, 501500, 0, 2);
    MainBoard::Put(run.game, 501009, 3, 0);
    run.game.Pass(7);
    run.game.Tap({20, 20});
    EXPECT_TRUE(isNear(PointedAt(run), MainBoard::PointOf(0, 2)));
}

TEST(SideBoards, TheTreasureIsOfferedWhenTheLastPropIsOutButAtMostOnceAnHour) {
    BoardRun run(Sewing, {"EndlessTreasure", "EndlessTreasureType2"});
    // The time away is slept before each visit. The second visit gets the offer, the one right
    // after it does not, and 3700 seconds later the hour is over and the offer comes again.
    const struct {
        const char* visit;
        int secondsAway;
        bool isOffered;
    } visits[] = {{"the first of the edition", 0, false},
                  {"the second", 0, true},
                  {"one soon after", 0, false},
                  {"one an hour later", 3700, true}};
    for (const auto& each : visits) {
        run.game.Sleep(each.secondsAway);
        // Every visit needs at least one prop in the queue, because the offer hangs on the moment
        // when the last one is taken out.
        run.visitor.Credit({MergeItemDataType::GateBoardProp, 501001, 1});
        run.player.Enter();
        while (Rooms().GetNewPropNum() > 0) {
            run.visitor.Tap("bubbleButton");
            run.game.Pass(1);
        }
        run.game.Pass(1);
        EXPECT_EQ(Visitor::FindShown("EndlessTreasureMainPanel") != nullptr, each.isOffered)
            << each.visit;
        run.visitor.GoToBoard();
    }
}

TEST(SideBoards, TheWayToTheMainBoardAppearsLateAndOnceAfterTheLastProp) {
    BoardRun run(Sewing);
    run.player.Enter();
    const auto* generator = Scene::Root().FindBeneath<EditionPropGenerator>();
    // Read anew at each call. The button grows as it appears, so its scale tells how far it has
    // come.
    const auto size = [&] { return generator->gotoBoardButton->GetTransform().GetScale().x; };
    while (Rooms().GetNewPropNum() > 0) {
        run.visitor.Tap("bubbleButton");
        run.game.Pass(0.6);
    }
    // Whatever else refreshes the generator meanwhile.
    GameManager::Event->Fire(Rooms().Traits().queueChanged);
    // Shortly after the last prop the button must still be nearly invisible, even though an event
    // has just refreshed the generator. Two seconds later it must have its full size.
    run.game.Pass(0.1);
    EXPECT_LT(size(), 0.2f);
    run.game.Pass(2);
    EXPECT_EQ(size(), 1);
    EXPECT_TRUE(generator->gotoBoardButton->GetObject().IsActive());
}

// ---- Animations that are broken off

void ClearRowsAbove(BoardRun& run, int endRow) {
    // Putting prop 0 empties a square. The end row itself is left alone: 6 clears rows 0 to 5,
    // each with its six columns.
    for (int row = 0; row < endRow; ++row)
        for (int column = 0; column < 6; ++column) MainBoard::Put(run.game, 0, row, column);
}

// One animation to be broken off. Its functions are plain pointers without captures, so whatever
// they need to know is read from the running game. `begin` returns while the animation is still to
// play, and the mishap comes after it.
struct Animation {
    const char* name;
    const EventBoard& board;
    int ownProp;
    void (*begin)(BoardRun&);
    bool (*hasLostNothing)();  // asked on the board, once it is at rest again
};

const Animation Animations[] = {
    {"the last merge of the meadow", Meadow, 301001,
     [](BoardRun& run) {
         // Two props just below the last level lie side by side and are dragged together. Whether
         // the merge was saved before the mishap is open, so the result or what it was made from
         // may be found afterwards.
         for (const int column : {0, 1}) MainBoard::Put(run.game, 301011, 7, column);
         run.game.Drag(MainBoard::PointOf(7, 0), MainBoard::PointOf(7, 1));
     },
     [] { return LiveBoard::FindFree(301012) || LiveBoard::FindFree(301011); }},
    {"the vortex", Sewing, 501001,
     [](BoardRun& run) {
         MainBoard::Put(run.game, 501009, 4, 0);
         run.game.Pass(7);
         EnterGate(run);
     },
     [] {
         // The key must be in the queue once or free on the board, but never both and never
         // neither. The door must be there as well, in the new stage or still in the old one.
         const bool waits =
             std::ranges::count(
                 GateboardActivityModel::Instance().Data.waitingMIDStringList,
                 MergeItemData(MergeItemDataType::GateBoardProp, 501009, 1).ToString()) == 1;
         return GameManager::Merge->FindGatePropOnBoard() &&
                waits != (LiveBoard::FindFree(501009) != nullptr);
     }},
    {"the descent", Cellar, 601101,
     [](BoardRun& run) {
         // Six rows are emptied, leaving a find in the top one and something to strike in the last
         // of them, so that a single tap clears the way down.
         ClearRowsAbove(run, 6);
         MainBoard::Put(run.game, 601106, 0, 0);
         MainBoard::Put(run.game, 601001, 5, 0);
         run.game.Pass(2);
         run.game.Tap(MainBoard::PointOf(5, 0));
         run.game.Pass(0.5);
     },
     [] {
         // If the dig has reached 400, the find from the top row must wait in the list; if it has
         // not, the find must still lie on the board. Any other mixture would mean that it was
         // lost or doubled.
         const bool waits = std::ranges::count(Dig().Data.pendingItemList, 601106) == 1;
         return waits == (Dig().GetCurrDepth() == 400) &&
                waits != (LiveBoard::FindFree(601106) != nullptr);
     }},
    {"a stage's chest", Cellar, 601101,
     [](BoardRun& run) {
         // The 25 complete the first stage and leave a score of 5 towards the next. Stage, score
         // and pickaxes are checked together, so a chest that is paid twice or not at all shows
         // up.
         run.visitor.Credit({MergeItemDataType::Item, 6101, 25});
     },
     [] { return Dig().Data.stage == 1 && Dig().Data.score == 5 && Dig().Data.pickaxeNum == 6; }}};

// What happens to the game in the middle of an animation. After a mishap that ends the event there
// is no side board to return to, so only the main board is checked.
struct Mishap {
    const char* name;
    void (*happen)(GameRun&);
    bool endsTheEvent = false;
};

const Mishap Mishaps[] = {
    {"a kill", [](GameRun& game) { game.KillAndRestart(); }},
    {"the back key", [](GameRun& game) { game.Back(); }},
    {"the event's end", [](GameRun& game) { game.Sleep(6 * 24 * 3600); }, true}};

// Four animations, three mishaps and five moments make 60 runs, each with a game of its own. The
// main board is checked in all of them, the side board wherever the event goes on.
TEST(SideBoards, NoMishapDuringAnAnimationHarmsEitherBoard) {
    for (const Animation& animation : Animations) {
        for (const Mishap& mishap : Mishaps) {
            for (const double seconds : {0.3, 1.4, 2.2, 3.0, 3.8}) {
                SCOPED_TRACE(
                    Format("{0} after {1} s of {2}", mishap.name, seconds, animation.name));
                BoardRun run(animation.board);
                run.player.Enter();
                animation.begin(run);
                // Counted from the moment when `begin` returns, so in the descent the half second
                // it has waited itself comes on top.
                run.game.Pass(seconds);
                mishap.happen(run.game);
                run.ExpectTheMainBoardUnharmed();
                if (mishap.endsTheEvent) continue;

                run.player.Enter();
                // What the mishap broke off may be taken up again on return. It gets six seconds
                // and a rest before anything is counted.
                run.game.Pass(6);
                run.player.WaitForRest();
                EXPECT_TRUE(animation.hasLostNothing());
                run.ExpectTouchesMove(animation.ownProp);
            }
        }
    }
}

// ---- A player made of chance

const MergePropData* RowOf(int propID) {
    // The result may be null, so callers test it before they read the row.
    return TableOf<DTMergePropData>()->GetDataRow(propID, true);
}

// In props of level 1, on the board and in its queue.
int WorthOfChain(int series, std::vector<int> waiting) {
    // Takes the list by value, because the props on the board are appended to it. Two props merge
    // into one of the next level, so the sum stays the same: two of level 3 are worth 4 + 4, one
    // of level 4 is worth 8. Ids without a row and props of another series count nothing.
    for (const PropLogic* prop : LiveBoard::Props()) waiting.push_back(prop->propId);
    int worth = 0;
    for (const int propID : waiting)
        if (RowOf(propID) && RowOf(propID)->Series == series)
            worth += 1 << (RowOf(propID)->Level - 1);
    return worth;
}

int WorthOfMeadow() {
    return WorthOfChain(2001, SmallBoardActivityModel::Instance().Data.waitingPropIdList);
}

int WorthOfSewing() {
    // This queue is saved as text, so each entry is parsed to get its prop. The amount is not
    // looked at: an entry counts as one prop.
    std::vector<int> waiting;
    for (const std::string& item : GateboardActivityModel::Instance().Data.waitingMIDStringList)
        waiting.push_back(MergeItemData(item).itemID);
    return WorthOfChain(3051, waiting);
}

// Those that were made, and those that the stones on the board and below it still need.
int StrokesOfCellar() {
    // The level of a stone is the number of strokes it needs. Anything else, an empty square
    // included, needs none.
    const auto strokesAt = [](int propID) {
        return RowOf(propID) && RowOf(propID)->propType == PropType::Mineral_27
                   ? RowOf(propID)->Level
                   : 0;
    };
    int strokes = Dig().Data.recordedPickaxeUsedNum;
    for (const PropLogic* prop : LiveBoard::Props()) {
        // A stone that already holds its rewards has taken a stroke which its prop does not show
        // yet. That stroke is in the recorded number too, so it is taken off here: a struck stone
        // of level 1 adds 1 as made and 0 as needed.
        const bool isStruck = !prop->notYetGetRewardList.empty() && strokesAt(prop->propId) > 0;
        strokes += strokesAt(prop->propId) - (isStruck ? 1 : 0);
    }
    // Starts below the rows that are on the board, as their stones were counted above, and ends at
    // the first row that the shaft does not have.
    for (int row = Dig().Rows; Dig().ShaftRowAt(row); ++row)
        for (int column = 0; column < Dig().Columns; ++column)
            strokes += strokesAt(Dig().ShaftRowAt(row)->GetCell(column).propID);
    return strokes;
}

// It hardly waits between its touches.
void TouchByChance(BoardRun& run, std::mt19937& dice) {
    // Picks two squares at random, filled or not. Each prop equal to the first then has an even
    // chance to become the target instead, since blind drags would hardly ever merge anything.
    const auto& squares = GameManager::Merge->GetSquares().All();
    const Square& from = *squares[dice() % squares.size()];
    const Square* to = squares[dice() % squares.size()];
    for (const Square* each : squares) {
        const PropLogic *prop = from.GetFilledProp(), *twin = each->GetFilledProp();
        if (prop && twin && prop != twin && prop->propId == twin->propId && dice() % 2) to = each;
    }
    // Of eight throws four are drags, three are taps on a square and one goes to the generator,
    // which lies further to the right while the dig is open.
    if (const auto move = dice() % 8; move < 4) {
        run.game.Drag(GameRun::PointOf(from.GetObject()), GameRun::PointOf(to->GetObject()), 0.1);
    } else if (move < 7) {
        run.game.Tap(GameRun::PointOf(from.GetObject()));
    } else {
        run.game.Tap({Dig().ActivityIsNowOpen() ? 786.0f : 540.0f, 1760});  // the generator
    }
    // Waits between 0 and 0.22 seconds, so most touches fall into animations that are still
    // running.
    run.game.Pass(0.02 * static_cast<double>(dice() % 12));
}

// Merges, strikes and restarts may change where things are, but not what they are worth together.
// That worth is measured once at the start and again after each of 30 visits.
TEST(SideBoards, ChanceWithKillsNeitherLosesNorDoublesAnything) {
    const struct {
        const EventBoard& board;
        MergeItemData stock;
        int (*worth)();
    } cases[] = {{Meadow, {MergeItemDataType::SmallBoardProp, 301001, 300}, WorthOfMeadow},
                 {Sewing, {MergeItemDataType::GateBoardProp, 501001, 60}, WorthOfSewing},
                 {Cellar, {MergeItemDataType::Item, 6001, 400}, StrokesOfCellar}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.board.name);
        BoardRun run(each.board);
        run.visitor.Credit(each.stock);
        run.player.Enter();
        // The first measurement is taken after a restart too, so it rests on what was saved, as
        // the later ones do.
        run.game.Restart();
        run.player.Enter();
        const int worth = each.worth();
        const std::string atFirst = MainBoard::Text();
        // The seed is fixed and set anew for each board, so a visit that fails can be played again
        // with the same throws.
        std::mt19937 dice(13);
        for (int visit = 0; visit < 30; ++visit) {
            // A visit ends early when a touch has left the board or opened something above it,
            // since further touches would not reach the board.
            for (int touch = 0;
                 touch < 60 && Visitor::TopForm() == Visitor::FindShown(each.board.screen); ++touch)
                TouchByChance(run, dice);
            // Visits 0, 3, 6 and so on are left in the regular way, ten in all. The other twenty
            // end with a kill, whatever is under way.
            if (visit % 3) {
                run.game.KillAndRestart();
            } else {
                run.visitor.GoToBoard();
            }
            run.player.Enter();
            ASSERT_EQ(each.worth(), worth) << "after visit " << visit;
        }
        // Guards against a test that proves nothing: if no touch had had an effect, the worth
        // would have stayed the same as well.
        EXPECT_NE(MainBoard::Text(), atFirst);
        run.ExpectTheMainBoardUnharmed();
    }
}
}  // namespace
