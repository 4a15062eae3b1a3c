// Steps that come long after the first orders.
#include <gmock/gmock.h>

#include "debug/tools/DressUpRehearsal.h"
#include "engine/draw/text/Lines.h"
#include "engine/scene/Scene.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "guide/hints/MergeWeakHintManager.h"
#include "map/decoration/DecorationModel.h"
#include "map/decoration/DecorationTables.h"
#include "map/top/MapTopResourceLayoutController.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/bottombar/MergeBottomBar.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tests/guide/LessonTest.h"
#include "tests/harness/EagerPlayer.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Screens.h"
#include "ui/GameUIComponent.h"
#include "ui/bars/EnergyBar.h"
#include "ui/buttons/DelayButton.h"

using enum MergeGuideType;

namespace {
struct LaterSteps : LessonTest {
    static WeakHintState Hint() { return MergeWeakHintManager::Instance().GetState(); }
};
}  // namespace

TEST_F(LaterSteps, StoryCoinsAreIntroducedFromLevelEightWithTenCoinsOnce) {
    Forget({MergeGuide_48_1});
    // Level 7 is one short, so the same offer is refused here and taken at level 8.
    GameManager::PlayerData->SetAnimLevel(7);
    EXPECT_FALSE(Tutorial().CheckAndShow(MergeGuide_48_1, {}));
    GameManager::PlayerData->SetAnimLevel(8);
    ASSERT_TRUE(Tutorial().CheckAndShow(MergeGuide_48_1, {}));
    ExpectLessons({MergeGuide_48_1});
    // A stored step is refused, and the coins below must still be ten, not twenty.
    EXPECT_FALSE(Tutorial().CheckAndShow(MergeGuide_48_1, {}));
    EXPECT_EQ(GameManager::PlayerData->GetCurMurmelCoin(), 10);
}

TEST_F(LaterSteps, TheDressUpsTwoButtonsCanBeTaught) {
    ComeBackWith({"Story", "StoryCoins", "DressUp"}, 8);
    Forget({MergeGuide_48_3, MergeGuide_48_4});
    // Waits for the button and for the mask to go before it offers the step, since the button is
    // handed over as the target. An ASSERT in here leaves only the lambda.
    const auto teach = [this](MergeGuideType step, const char* button) {
        ASSERT_TRUE(game.Until([&] { return Scene::Find(button) && !Screens::IsMasked(); }));
        game.Pass(1);
        ASSERT_TRUE(Tutorial().CheckAndShow(step, {.at = &Scene::Find(button)->GetTransform()}));
        ExpectLessons({step});
    };
    DressUpRehearsal::Start();
    game.Pass(2);
    ASSERT_TRUE(visitor.SettleUntil("MurmelMainPanel"));
    // The lessons have the player spend these coins; one must be left at the end.
    visitor.Credit(MergeItemData::MurmelCoinData(5));
    teach(MergeGuide_48_3, "dressUpButton");
    teach(MergeGuide_48_4, "decorateButton");
    EXPECT_EQ(GameManager::PlayerData->GetMurmelCoin(), 1);
}

// Its finger comes up to level 4, and the order that pays the coins leads to level 5.
TEST_F(LaterSteps, ADecorationIsTaughtAfterTheLevelUpThatCameWithItsCoins) {
    ComeBackWith({"RoyalPass"}, 4, 1);
    // With 1001 and 1002 built, 1003 is the decoration whose price counts below.
    for (const int done : {1001, 1002})
        DecorationModel::Instance().SetDecorationType(done, DecorationState::Decorated);
    Forget({MergeGuide_9_1, MergeGuide_9_2});
    PlayerDataComponent& player = *GameManager::PlayerData;
    // One point short of level 5, so that serving the order brings the level-up.
    player.SetExp(MainBoard::ExpOfLevel(5) - 1);
    const int price = DecorationModel::GetTargetDecorationItem(1003)->Price();
    // Tops the coins up to one less than the price: at a price of 100 with 30 in hand it credits
    // 69. The order's coins then make the decoration affordable together with the level-up.
    visitor.Credit(MergeItemData::CointItemData(price - 1 - player.GetCoinNum()));
    visitor.ServeOrder();
    // The player has to get through the level-up and the lesson without being told which steps to
    // expect.
    EagerPlayer(game).GetBackToTheBoard();
    EXPECT_EQ(player.GetAnimLevel(), 5);
    EXPECT_TRUE(Tutorial().IsFinished(MergeGuide_9_1));
}

TEST_F(LaterSteps, TheFirstRefillOfEnergyIsFree) {
    Forget({MergeGuide_30_0, MergeGuide_30_1});
    PlayerDataComponent& player = *GameManager::PlayerData;
    visitor.SpendEnergy(1);
    // Uses up all that is left, so the menu opens at zero energy.
    player.UseEnergy(player.GetEnergy());
    GameManager::UI->ShowNoEnergyMenu(false, false);
    ExpectLessons({MergeGuide_30_0, MergeGuide_30_1});
    visitor.Settle();
    EXPECT_GT(player.GetEnergy(), 10);
}

TEST_F(LaterSteps, TheWholeEnergyCounterThatIsLitTakesTheTap) {
    const EnergyBar& bar = *Form().energyBar;
    // Icon, number and plus button are lit as one counter, so a tap on any of the three has to
    // lead on to 30_1.
    for (const SceneObject* part :
         {&bar.icon->GetObject(), &bar.numText->GetObject(), &bar.addButton->GetObject()}) {
        SCOPED_TRACE(part->GetName());
        Forget({MergeGuide_30_0, MergeGuide_30_1});
        // The round before ended with a refill, so the energy is emptied anew each time.
        GameManager::PlayerData->UseEnergy(GameManager::PlayerData->GetEnergy());
        GameManager::UI->ShowNoEnergyMenu(false, false);
        ASSERT_TRUE(game.Until([] { return Tutorial().IsIn(MergeGuide_30_0); }));
        game.Pass(1);
        game.TapOn(*part);
        ASSERT_TRUE(game.Until([] { return Tutorial().IsIn(MergeGuide_30_1); }));
        // Plays the lesson to its end, or the next round would start with a step still running.
        ExpectLessons({MergeGuide_30_1});
        visitor.Settle();
    }
}

TEST_F(LaterSteps, ATapBesideTheLitInfoButtonOpensItsPageAndBuysNothing) {
    // Spent, so that the bar also sells a refill.
    MainBoard::Put(game, 100004, 4, 3)->Debug_SetManualAndAutoCapacity(0);
    const int diamonds = GameManager::PlayerData->GetDiamondNum();
    const MergeBottomBar& bar = *Form().gameBottomBar;
    // The describing text and the refill button lie next to the lit info button. While the step
    // runs, a tap on either must count as a tap on the info button.
    for (const SceneObject* part :
         {&bar.propDescribeText->GetObject(), &bar.skipByDiamondButton->GetObject()}) {
        SCOPED_TRACE(part->GetName());
        Forget({MergeGuide_8_1});
        ASSERT_TRUE(Tutorial().CheckAndShow(MergeGuide_8_1));
        game.Pass(2);
        // Both parts must really be on screen, or the tap would prove nothing about them.
        ASSERT_TRUE(part->IsActive());
        game.TapOn(*part);
        EXPECT_TRUE(game.Until([] { return Visitor::FindShown("MergeRouteMenu"); }, 2));
        EXPECT_TRUE(Tutorial().IsFinished(MergeGuide_8_1));
        visitor.Settle();
    }
    // Checked after both rounds, so a refill bought along with the opened page would show here.
    EXPECT_EQ(GameManager::PlayerData->GetDiamondNum(), diamonds);
}

TEST_F(LaterSteps, TheFreeRefillIsStoredAlsoWhenItsLessonGaveWay) {
    Forget({MergeGuide_30_0, MergeGuide_30_1});
    PlayerDataComponent& player = *GameManager::PlayerData;
    player.UseEnergy(player.GetEnergy());
    // With true as its first argument the lesson starts at 30_1; the tests above pass false and
    // start at 30_0.
    GameManager::UI->ShowNoEnergyMenu(true, false);
    ASSERT_TRUE(game.Until([] { return Tutorial().IsIn(MergeGuide_30_1); }));
    game.Pass(1);
    // Leaving does not store the step. Taking the free refill has to do that, or it would be
    // offered for free again.
    Tutorial().Leave(MergeGuide_30_1);
    visitor.Tap("lowerBuyFreeInGuideButton");
    EXPECT_GT(player.GetEnergy(), 10);
    EXPECT_TRUE(Tutorial().IsFinished(MergeGuide_30_1));
}

TEST_F(LaterSteps, ASpentGeneratorIsRefilledOnceForEachKind) {
    // Each kind has a step of its own, so having learnt the one must not hold back the other.
    for (const auto& [kind, step] :
         {std::pair{100006, MergeGuide_31_1}, {101557, MergeGuide_31_2}}) {
        Forget({step});
        const auto generator = MainBoard::Put(game, kind, 4, 3);
        // One prop is left for two taps: the first can take it, and the second meets a spent
        // generator.
        generator->Debug_SetManualAndAutoCapacity(1);
        for (int i = 0; i < 2; ++i) {
            game.Tap(MainBoard::PointOf(4, 3));
            game.Pass(0.5);
        }
        ExpectLessons({step});
        EXPECT_TRUE(generator->CanGenerate());
    }
}

TEST_F(LaterSteps, TheFirstBubbleOpensForNothingByHandOrByItself) {
    visitor.BecomePlayer(8, 6);
    visitor.GoToBoard();
    // Sets up each round alike: the steps are forgotten, the board is cleared of what the last
    // round left, and merging two 100360 brings the bubble.
    const auto makeBubble = [this] {
        Forget({MergeGuide_36_1, MergeGuide_36_2});
        MainBoard::Clear(game);
        MainBoard::Put(game, 100360, 4, 2);
        MainBoard::Put(game, 100360, 4, 3);
        DragSquare(4, 2, 4, 3);
    };
    const int diamonds = GameManager::PlayerData->GetDiamondNum();
    makeBubble();
    ExpectLessons({MergeGuide_36_1, MergeGuide_36_2});
    Settle();
    EXPECT_THAT(Text(), testing::HasSubstr("101615 at 4,3"));

    makeBubble();
    ASSERT_TRUE(game.Until([] { return Tutorial().IsIn(MergeGuide_36_1); }));
    // The game is killed in the middle of the lesson, and the bubble is then left alone for a
    // minute.
    game.KillAndRestart();
    visitor.GoToBoard();
    game.Pass(60);
    EXPECT_TRUE(Tutorial().IsFinished(MergeGuide_36_1)) << "else the next one is free as well";

    makeBubble();
    ASSERT_TRUE(game.Until([] { return Tutorial().IsIn(MergeGuide_36_1); }));
    // A whole day asleep, 86,400 seconds, takes the bubble past its time while its lesson is still
    // open.
    game.Sleep(86'400);
    game.Pass(2);
    EXPECT_FALSE(Tutorial().HasCurrentStep());
    EXPECT_TRUE(Tutorial().IsFinished(MergeGuide_36_1));
    // The bubble went by itself, so the second step was not played and may not be stored.
    EXPECT_FALSE(Tutorial().IsFinished(MergeGuide_36_2));
    // Covers all three rounds: by hand, after a restart and after the day asleep.
    EXPECT_EQ(GameManager::PlayerData->GetDiamondNum(), diamonds);
}

TEST_F(LaterSteps, TheFirstChestOpensAtOnce) {
    Forget({MergeGuide_40_1, MergeGuide_40_2, MergeGuide_40_3});
    const auto chest = MainBoard::Put(game, 100750, 4, 3);
    // Putting the chest on the board is enough to bring the first step; nothing offers it here.
    ExpectLessons({MergeGuide_40_1, MergeGuide_40_2, MergeGuide_40_3});
    EXPECT_FALSE(chest->isLocked);
}

TEST_F(LaterSteps, TheFirstChestStillOpensForNothingAfterTheGameWasClosedInItsLesson) {
    // 40_1 stays finished, so the test taps the chest itself to get to the unlock button.
    Forget({MergeGuide_40_2, MergeGuide_40_3});
    MainBoard::Put(game, 100750, 4, 3);
    game.Tap(MainBoard::PointOf(4, 3));
    visitor.Tap("unlockButton");
    ASSERT_TRUE(game.Until([] { return Tutorial().IsIn(MergeGuide_40_3); }));
    game.KillAndRestart();
    visitor.GoToBoard();
    // After the restart the chest has to be tapped again before its last step can come back.
    game.Tap(MainBoard::PointOf(4, 3));
    ExpectLessons({MergeGuide_40_3});
    EXPECT_FALSE(MainBoard::At(4, 3).GetFilledProp()->isLocked);
}

TEST_F(LaterSteps, TheFirstDishIsStillHurriedAfterTheGameWasClosedInItsLesson) {
    constexpr int Oven = 101654, Flatbread = 101581, Herbs = 100061;
    MainBoard::Put(game, Oven, 4, 3);
    // Each material is put beside the oven and dragged into it. The steps are forgotten only
    // afterwards, so that filling the oven does not start the lesson.
    for (const int material : {Flatbread, Herbs}) {
        MainBoard::Put(game, material, 4, 4);
        DragSquare(4, 4, 4, 3);
    }
    Forget({MergeGuide_12_5, MergeGuide_12_6, MergeGuide_12_7});
    // Kills the game, returns to the board and selects the oven again, since its button is needed
    // next.
    const auto comeBack = [&] {
        game.Pass(0.1);
        game.KillAndRestart();
        visitor.GoToBoard();
        game.Tap(MainBoard::PointOf(4, 3));
        game.Pass(0.5);
    };
    // The game is closed twice, once before the cooking starts and once while it runs. The last
    // step has to come through both.
    comeBack();
    visitor.Tap("startCookButton");
    comeBack();
    ExpectLessons({MergeGuide_12_7});
    // No cooking time is left, so the dish was really hurried and the step not merely shown.
    EXPECT_EQ(MainBoard::At(4, 3).GetFilledProp()->GetRestCookingTime(), 0);
}

TEST_F(LaterSteps, WhileOneChestOpensNoOtherIsAskedFor) {
    // Starts this chest before the steps are forgotten, so the first chest cannot bring the lesson
    // itself.
    MainBoard::Put(game, 100750, 4, 3)->StartUnlock();
    Forget({MergeGuide_40_1, MergeGuide_40_2, MergeGuide_40_3});
    const auto chest = MainBoard::Put(game, 100751, 4, 4);
    game.Pass(1);
    EXPECT_FALSE(Tutorial().HasCurrentStep());
    // Coming back to the board is another moment at which a step could be offered, so it is tried
    // as well.
    visitor.GoToMap();
    MainBoard::Open(game);
    game.Pass(1);
    EXPECT_FALSE(Tutorial().HasCurrentStep());
}

TEST_F(LaterSteps, EachMultiplierIsExplainedWhenItIsThePlayersOwn) {
    // A lent value of 1 means that nothing is lent. At levels 15 and 34 the step comes only then,
    // while a loan of 4 holds it back.
    const struct {
        int level, lent;
        MergeGuideType step;
        bool comes;
    } cases[] = {{15, 1, MergeGuide_42_0, true},
                 {15, 4, MergeGuide_42_0, false},
                 {34, 4, MergeGuide_43_0, false},
                 {34, 1, MergeGuide_43_0, true}};
    ComeBackWith({"MultiEnergy"}, 15);
    for (const auto& [level, lent, step, comes] : cases) {
        SCOPED_TRACE(Format("level {0}, {1} lent", level, lent));
        visitor.GoToMap();
        SetLevel(level);
        // The order matters: 42_0 is marked first so that it cannot get in the way of 43_0, and
        // Forget then opens it again in the rounds that test 42_0 itself.
        Tutorial().MarkFinished(MergeGuide_42_0);
        Forget({step});
        MergeModel& model = MergeModel::Instance();
        model.SetLastFreeTempMultiEnergyStartTimestamp(TimeUtil::GetRecentTimeStampInSeconds());
        model.SetTempMultiEnergyTarget(lent);
        // A loan of 4 runs for another 600 seconds, well past the wait below; without a loan the
        // end is 0.
        model.SetTempMultiEnergyEndTimestamp(
            lent > 1 ? TimeUtil::GetRecentTimeStampInSeconds() + 600 : 0);
        visitor.Tap("playButton");
        // The copy in the capture is there because not every compiler lets a lambda capture a
        // structured binding directly. Where the step must not come, the full wait passes and
        // Until gives false.
        EXPECT_EQ(game.Until([step = step] { return Tutorial().IsIn(step); }, 5), comes);
        // Holds in every round: a step held back by a loan must not be stored, or the player would
        // miss it later.
        EXPECT_FALSE(Tutorial().IsFinished(step)) << "it still comes";
        visitor.Settle();
    }
}

TEST_F(LaterSteps, ABatteryAndTheDailySupplyAreExplained) {
    Forget({MergeGuide_45_0, MergeGuide_56_0});
    // An empty board leaves room for the props taken from the reward area.
    MainBoard::Clear(game);
    TakeFromRewardArea(100774);
    ExpectLessons({MergeGuide_45_0});
    TakeFromRewardArea(114500);
    ExpectLessons({MergeGuide_56_0});
}

TEST_F(LaterSteps, AJokerIsExplained) {
    Forget({MergeGuide_47_0});
    MainBoard::Clear(game);
    TakeFromRewardArea(100777);
    ExpectLessons({MergeGuide_47_0});
}

TEST_F(LaterSteps, TheListOfWaitingPropsIsExplainedAtLevelFifteenOnly) {
    // At 15 the step is played. At 16 it must not appear, yet it has to end up stored, so that it
    // does not come later.
    for (const int level : {15, 16}) {
        SetLevel(level);
        visitor.Settle();
        MainBoard::Clear(game);
        Forget({MergeGuide_46_0});
        // Two different props, so that there is a list to explain and not a single waiting prop.
        for (const int propId : {101581, 101582})
            visitor.Credit(MergeItemData::FromSinglePropID(propId));
        game.Pass(2);
        visitor.Tap("AdditionalPropUnit");
        if (level == 15) ExpectLessons({MergeGuide_46_0});
        game.Pass(1);
        EXPECT_FALSE(Tutorial().HasCurrentStep());
        EXPECT_TRUE(Tutorial().IsFinished(MergeGuide_46_0));
        game.Tap(PointOf(8, 3));
    }
}

TEST_F(LaterSteps, ADishThatNobodyWantsBringsAPotion) {
    Forget({MergeGuide_49_0, MergeGuide_50_1, MergeGuide_50_2});
    MainBoard::Clear(game);
    // The dish is handed over as the target of the first step. The potion then comes through the
    // steps that follow.
    Tutorial().CheckAndShow(MergeGuide_50_1, {.prop = MainBoard::Put(game, 200036, 4, 3)});
    ExpectLessons({MergeGuide_50_1, MergeGuide_50_2, MergeGuide_49_0});
    EXPECT_TRUE(GameManager::Merge->FindFirstPropByPropID(102451));
}

TEST_F(LaterSteps, TheLevelBarLeadsToAPresentThatWasLeft) {
    // Sets the level and the points at which it begins, so the bar stands at its start, then fires
    // the event that announces the change.
    const auto reach = [](int level) {
        GameManager::PlayerData->SetAnimLevel(level);
        GameManager::PlayerData->SetExp(MainBoard::ExpOfLevel(level));
        GameManager::Event->Fire(ExpNumRefreshEventArgs{});
    };
    // Both groups are forgotten at once, so the second must also hold back until level 3 is
    // reached.
    Forget({MergeGuide_7_1, MergeGuide_7_2, MergeGuide_7_3, MergeGuide_10_1, MergeGuide_10_2});
    reach(2);
    ExpectLessons({MergeGuide_7_1, MergeGuide_7_2, MergeGuide_7_3});
    visitor.GoToBoard();
    reach(3);
    ExpectLessons({MergeGuide_10_1, MergeGuide_10_2});
}

TEST_F(LaterSteps, TheTaskPassIsShownFromItsEntranceToItsSecondRow) {
    ComeBackWith({"TaskPass"}, 7);
    Forget({MergeGuide_33_0, MergeGuide_33_1, MergeGuide_33_2, MergeGuide_33_4, MergeGuide_33_5});
    visitor.Tap("playButton");
    ASSERT_TRUE(game.Until([] { return Visitor::FindShown("TaskPassOpenEndMenuV2"); }));
    // The popup belongs to 33_0, and its button is pressed here by hand, so the expected lessons
    // begin with 33_1.
    visitor.Tap("confirmButton");
    ExpectLessons({MergeGuide_33_1, MergeGuide_33_2, MergeGuide_33_4, MergeGuide_33_5});
}

TEST_F(LaterSteps, TheBoardStaysPlayableWhenASaveHasLostTheFirstStepsOfTheTaskPass) {
    ComeBackWith({"TaskPass"}, 7);
    // Builds a save in which just one later step is stored and 33_0 is missing, first with 33_1
    // and then with 33_2.
    for (const MergeGuideType kept : {MergeGuide_33_1, MergeGuide_33_2}) {
        SCOPED_TRACE(EnumName(kept));
        Forget({MergeGuide_33_0, MergeGuide_33_1, MergeGuide_33_2});
        Tutorial().MarkFinished(kept);
        visitor.GoToMap();
        visitor.Tap("playButton");
        game.Pass(5);
        // The popup may come or not; either is fine as long as the board is free afterwards.
        if (Visitor::FindShown("TaskPassOpenEndMenuV2")) visitor.Tap("confirmButton");
        game.Pass(5);
        ClearBoard();
        // Moving a single prop to an empty square shows that no leftover step or mask catches the
        // drag.
        Put(101581, 4, 2);
        DragSquare(4, 2, 5, 3);
        EXPECT_EQ(Text(), "101581 at 5,3");
    }
}

TEST_F(LaterSteps, AFingerLeadsToTheShopWhereAnyTapTakesTheGift) {
    ComeBackWith({"Shop"}, 7, 4);
    // TWH_2 is forgotten along with the step, so that the finger to the shop can show again.
    Forget({MergeGuide_35_2, TWH_2});
    visitor.GoToBoard();
    EXPECT_EQ(Hint(), WeakHintState::TWH_PointShopButton);
    visitor.Tap("shopButton");
    ExpectLessons({MergeGuide_35_2});
    // The gift must be gone, not just its lesson finished, and then the finger has no reason to
    // return.
    EXPECT_FALSE(GameManager::PlayerData->FreeDailyPropAvailable());
    visitor.GoToBoard();
    EXPECT_EQ(Hint(), WeakHintState::None);
}

TEST_F(LaterSteps, TheFirstCardPackLeadsIntoTheAlbum) {
    ComeBackWith({"Cards"}, 7);
    visitor.GoToBoard();
    visitor.Credit(MergeItemData::PackItemData(3));
    ASSERT_TRUE(visitor.Open("AdditionalPropUnit", "CardRewardMenu"));
    // Gives the cards time to be shown before the button that collects them is tapped.
    game.Pass(4);
    visitor.Tap("collectButton");
    ExpectLessons({CardCollection_G2_S1, CardCollection_G3_S1, CardCollection_G3_S2});
    // The way back out of the album has to be open once the lessons are done.
    visitor.GoToBoard();
}

TEST_F(LaterSteps, InTheSecondAreaTheStoriesCanBeReadAgain) {
    ComeBackWith({"Story"}, 7);
    DecorationModel& village = DecorationModel::Instance();
    // The second area needs the first one complete: its steps decorated, its reward taken and the
    // current area moved on.
    for (const DecorateItem* step : DecorationModel::StepsOf(1))
        village.SetDecorationType(step->ID, DecorationState::Decorated);
    village.SetTargetAreaGetReward(1, true);
    village.SetDecorationAreaID(2);
    const auto steps = {MergeGuide_StoryReview_41_0, MergeGuide_StoryReview_41_1,
                        MergeGuide_StoryReview_41_2, MergeGuide_StoryReview_41_3};
    Forget(steps);
    // Restarts with the steps forgotten, so that the game itself offers them as it loads in the
    // second area.
    game.Restart();
    ExpectLessons(steps);
    visitor.GoToBoard();
}

TEST_F(LaterSteps, BasketsAreOnlyAskedForWhenTwoCanBeMerged) {
    for (const int row : {1, 4}) {  // the tip leaves both free
        Forget({MergeGuide_5_4});
        MainBoard::Clear(game);
        MainBoard::Put(game, 101554, row, 3);
        // One basket has no partner, so the step is refused. The second one below brings it
        // without being offered.
        EXPECT_FALSE(Tutorial().CheckAndShow(MergeGuide_5_4));
        MainBoard::Put(game, 101554, row, 4);
        ExpectLessons({MergeGuide_5_4});
        visitor.Settle();
    }
}

TEST_F(LaterSteps, AStepThatCannotBeDoneGivesWay) {
    Forget({MergeGuide_8_2});
    ASSERT_TRUE(
        Tutorial().CheckAndShow(MergeGuide_8_2, {.at = &MainBoard::At(4, 3).GetTransform()}));
    // The pupil does what it is shown up to twenty times. If the step did not give way, it would
    // still be there afterwards.
    for (int i = 0; i < 20; ++i) Pupil::Follow(game);
    EXPECT_FALSE(Tutorial().HasCurrentStep());
    // Giving way is not finishing, so the step can still be taught when it can be done.
    EXPECT_FALSE(Tutorial().IsFinished(MergeGuide_8_2));
}
