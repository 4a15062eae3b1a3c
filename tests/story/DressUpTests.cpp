/*
 * Plays the dress-up story through the game's own screens and checks what remains: coins, the
 * current order, the progress held in the model's Data and the panel on show. The fixture brings
 * the player to the map, gives the rehearsal tables and empties Data. A test then either earns its
 * way by serving orders on the board or writes Data fields to begin further on. Screens change
 * over game time, so a check on one follows a game.Pass long enough for the change before it.
 */
#include "debug/tools/DressUpRehearsal.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Scene.h"
#include "engine/services/Preferences.h"
#include "framework/events/GameEvents.h"
#include "map/MapDecorationBGPanel.h"
#include "merge/board/model/MergeModel.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "story/chat/ChatWidgets.h"
#include "story/chat/MurmelStoryPanel.h"
#include "story/coins/ChangeNoticeScreens.h"
#include "story/coins/StoryCoinTables.h"
#include "story/coins/StoryOrders.h"
#include "story/dressup/DressUpScreens.h"
#include "story/dressup/MurmelChooseChapterPanel.h"
#include "story/dressup/MurmelDressUpModel.h"
#include "story/dressup/MurmelDressUpPanel.h"
#include "story/dressup/UIDressUpArea.h"
#include "tests/harness/GiveTable.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/MissingContent.h"
#include "tests/harness/Screens.h"
#include "tests/offers/OfferTest.h"
#include "ui/GameUIComponent.h"

namespace {
struct DressUpTest : OfferTest {
    DressUpTest() {
        Wake({"Story", "StoryCoins", "DressUp"});
        MainBoard::SetLevel(game, 8);
        visitor.GoToMap();
        DressUpRehearsal::GiveTables();
        // The model is a shared instance, so its progress goes back to the defaults here; a test
        // then sets just the fields it needs.
        Model().Data = {};
    }
    static MurmelDressUpModel& Model() { return MurmelDressUpModel::Instance(); }
    static MergeModel& Board() { return MergeModel::Instance(); }
    static int Coins() { return GameManager::PlayerData->GetMurmelCoin(); }
    static CustomContentBehaviourCollection& Content() {
        return CustomContentBehaviourCollection::Instance();
    }
    // Fills the current order and claims it: the props are laid side by side from column 0 on a
    // cleared board, and the order's card is tapped after a wait. The props must be what the order
    // asks for. ASSERT_TRUE returns from this helper alone, so the calling test still runs on
    // after a failed claim.
    void Serve(const std::vector<int>& props) {
        MainBoard::Clear(game);
        for (int column = 0; const int prop : props) MainBoard::Put(game, prop, 0, column++);
        game.Pass(2);
        SceneObject* card = Scene::Find("MurmelTaskUnit");
        ASSERT_TRUE(card && visitor.Tap(*card->Find<MurmelTaskUnit>()->m_ClaimButton));
        game.Pass(6);
    }
};

TEST_F(DressUpTest, StoryOrdersPayForAStepAndTheBarLeadsToIt) {
    // Stands before the first action, so that content missed anywhere in the run is caught by the
    // check at the end.
    MissingContent missing;
    StoryOrders::GetCustomContentBehaviour(Content());
    visitor.GoToBoard();
    // The first order takes three items and pays 10; the second takes one and pays 20, which makes
    // 30.
    Serve({101581, 101581, 101582});
    EXPECT_EQ(Coins(), 10);
    Serve({101583});
    EXPECT_EQ(Coins(), 30);
    // With its last order served the chain rests at -2, the same id the next test starts from.
    EXPECT_EQ(Board().GetCurrentMurmelTaskID(), -2);

    ASSERT_TRUE(visitor.Open("MurmelMergeBarUnit", "MurmelDressUpConfirmMenu"));
    visitor.Tap("decorateButton");
    game.Pass(6);
    // The step costs 4, so 30 - 4 = 26.
    EXPECT_EQ(Coins(), 26);
    const UIDressUpArea& area = *GameManager::UI->GetUIForm<MurmelDressUpPanel>()->GetArea();
    EXPECT_EQ(area.figure->GetCurrent().GetClip(), "idle2");
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_EQ(missing.Lines(), std::set<std::string>{});
}

TEST_F(DressUpTest, TheChainWaitsForItsWaveAndGoesOnWhenTheTableGrows) {
    auto& orders = TableOf<DTMurmelTaskData>()->murmelTaskDatas;
    Board().SetCurrentMurmelTaskID(-2);
    EXPECT_FALSE(StoryOrders::CheckAndShowMurmelTask());
    EXPECT_FALSE(StoryOrders::CheckAndShowMurmelTaskComingSoon());
    // The chain has stopped after the second row. Giving that row a follower is enough to make it
    // go on, without touching the saved id of -2.
    orders[1].nextTaskID = 3;
    orders.push_back({3, "1|3", 99, 5, -1});
    EXPECT_FALSE(StoryOrders::CheckAndShowMurmelTask());
    EXPECT_TRUE(StoryOrders::CheckAndShowMurmelTaskComingSoon());
    // The recipe text "1|3" of the added row is read as a count of 3 for its first item.
    EXPECT_EQ(StoryOrders::FindCurrent()->RecipeItemDataList().at(0).itemNum, 3);
}

TEST_F(DressUpTest, OnlyTheNextStepIsSoldAndOnlyForItsPrice) {
    const auto steps = Model().GetDressUpSteps(1);
    visitor.Credit(MergeItemData::MurmelCoinData(8));
    // Eight coins pay for the first step at 4, but what is left does not reach for the second, so
    // one step can be finished.
    EXPECT_EQ(Model().GetCanFinishStepNum(), 1);
    // Three refusals for three reasons: here the second step is not yet next, then the first is
    // already bought, and at last the second is next but dearer than the 4 coins left. A refused
    // purchase takes nothing, hence 4 at the end.
    EXPECT_FALSE(Model().Buy(*steps[1]));
    EXPECT_TRUE(Model().Buy(*steps[0]));
    EXPECT_FALSE(Model().Buy(*steps[0]));
    EXPECT_FALSE(Model().Buy(*steps[1]));
    EXPECT_EQ(Coins(), 4);
}

TEST_F(DressUpTest, TheMapHearsThatAChapterBeginsAndAResetBeginsWithTheFirst) {
    // The handler writes to a local by reference, so it is bound to hearer, which lives in the
    // same scope.
    const Living hearer;
    int begun = 0;
    GameManager::Event->Subscribe<ChangeDecorationAreaEventArgs>(
        On(&hearer, [&](const ChangeDecorationAreaEventArgs& args) { begun = args.NewAreaID; }));
    // The next chapter stays closed until the current one's id is in areaGetRewardList.
    EXPECT_FALSE(Model().AdvanceDataToNextArea());
    Model().Data.areaGetRewardList = {1};
    EXPECT_TRUE(Model().AdvanceDataToNextArea());
    game.Pass(1);
    EXPECT_EQ(begun, 2);

    Model().ResetProgress();
    game.Frame();
    EXPECT_EQ(Model().Data.recentAreaID, 1);
    EXPECT_TRUE(Model().Data.areaGetRewardList.empty());
    EXPECT_FALSE(Preferences::Has(Model().MemoryPackPrefName()));
}

TEST_F(DressUpTest, OfTwoChaptersOnTheirWayTheLaterOneIsShown) {
    Model().Data.recentAreaID = 2;
    Model().Data.finishedAreaStoryIntro = 1;
    DressUpScreens::Enter();
    game.Pass(4);
    auto* panel = GameManager::UI->GetUIForm<MurmelDressUpPanel>();
    ASSERT_TRUE(panel);
    const std::string before = panel->GetArea()->GetName();
    // Two chapters are asked for one frame apart, so the second request comes before the first has
    // had time to settle. The area shown must end up the one that was there before both.
    Model().StartArea(2);
    game.Frame();
    Model().StartArea(1);
    game.Pass(1);
    EXPECT_EQ(panel->GetArea()->GetName(), before);
    // A second child would be an area that arrived late and was left under the root.
    EXPECT_EQ(panel->decorationAreaRoot->ChildCount(), 1);
}

TEST_F(DressUpTest, TheVillageIsThereAgainWhenThePlayerComesBack) {
    Model().Data.finishedAreaStoryIntro = 1;
    DressUpScreens::Enter();
    game.Pass(6);
    ASSERT_TRUE(GameManager::UI->IsShown<MurmelDressUpPanel>());
    DressUpScreens::LeaveToMap();
    game.Pass(6);
    ASSERT_TRUE(MapDecorationBGPanel::Find());
    // Finding the panel is not enough: its decoration root has to be active again after the visit.
    EXPECT_TRUE(MapDecorationBGPanel::Find()->decorationAreaRoot->IsActive());
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(DressUpTest, OrdersThatWereLeftArePaidOnce) {
    MurmelNotifyBehaviours::GetCustomContentBehaviour(Content());
    // 30 is the pay of both orders, 10 and 20, given without serving them. The second round must
    // find the same 30, since going back and forth may not pay again.
    for (int visit = 0; visit < 2; ++visit) {
        visitor.GoToBoard();
        visitor.GoToMap();
        EXPECT_EQ(Coins(), 30);
    }
    EXPECT_EQ(Board().GetCurrentMurmelTaskID(), -55);
}

TEST_F(DressUpTest, ATapFinishesASentenceAndTheNextOneGoesOn) {
    bool isTold = false;
    MurmelStoryPanel::Tell({1, DTMurmelDialogue::TestStoryID}, Always([&] { isTold = true; }));
    // Stops in the middle of the first sentence, where a tap completes the text instead of moving
    // on.
    game.Pass(1.6);
    const MurmelStoryPanel& panel = *GameManager::UI->GetUIForm<MurmelStoryPanel>();
    EXPECT_TRUE(panel.IsPlaying());
    visitor.Tap("fullScreenClicker");
    // -1 means no limit on the characters shown, so the whole sentence is visible.
    EXPECT_EQ(panel.boxes[0]->contentText->GetVisibleCharacters(), -1);

    std::vector<std::string> told;
    // Notes the sentence, then taps past it. The long wait lets the next one finish, or the next
    // tap would merely complete it. The limit of 9 ends the loop if the story never calls back.
    for (int taps = 0; taps < 9 && !isTold; ++taps) {
        told.push_back(panel.CurrentSentence()->dialogue);
        visitor.Tap("fullScreenClicker");
        game.Pass(6);
    }
    EXPECT_EQ(told, (std::vector<std::string>{"DressUp.Chat.1", "DressUp.Chat.2", "DressUp.Chat.3",
                                              "Story.Finished", "Story.Finished"}));
}

// The outline takes the spot's shape; stars keep their size on the screen and fill the spot.
TEST_F(DressUpTest, AHighlightTakesTheShapeOfItsSpot) {
    DressUpScreens::Enter();
    game.Pass(6);
    const UIDressUpArea& area = *GameManager::UI->GetUIForm<MurmelDressUpPanel>()->GetArea();
    UIDressUpParticle& effect = *area.decorateHighlightEffects[0];
    const Particles& stars = *effect.starParticleSystem;
    struct Case {
        Vector2 spot, shape;
        int stars;
    };
    // The shape is the spot divided by its shorter side: {50, 200} / 50 gives {1, 4}, and {300,
    // 150} / 150 gives {2, 1}. One effect serves all cases, so SetScale3D must set its values
    // afresh and not build on the last call.
    for (const Case& each :
         {Case{{50, 200}, {1, 4}, 5}, {{300, 150}, {2, 1}, 10}, {{400, 400}, {1, 1}, 20}}) {
        effect.SetScale3D(each.spot.x, each.spot.y);
        EXPECT_EQ(effect.circleShapeTrans->GetScale(), each.spot / 1000);
        EXPECT_EQ(stars.shape, each.shape);
        EXPECT_EQ(stars.burst, each.stars);
        // Start size times scale stays at 64, so a larger scale needs a smaller start size.
        EXPECT_NEAR(stars.startSize * stars.GetTransform().GetScale().x, 64, 0.01);
    }
}

TEST_F(DressUpTest, AStepWithoutZoomOrSpotsEndsWithItsChange) {
    Model().Data.finishedAreaStoryIntro = 1;
    DressUpScreens::Enter();
    game.Pass(6);
    UIDressUpArea& area = *GameManager::UI->GetUIForm<MurmelDressUpPanel>()->GetArea();
    UIDressUpStepInfo& view = *area.steps[0];
    // A factor of 1 with no offset leaves nothing to zoom, and no rectInfos leaves no spots to
    // light up. The end callback must come all the same.
    view.scaleFactor = 1;
    view.scalePositionOffset = {};
    view.rectInfos.clear();
    bool isDone = false;
    area.DressUp(*Model().GetTargetDecorationItem(1, 0), Always([&] { isDone = true; }));
    // Leaves 0.1 s to spare, so a wait for the absent zoom or spots would be noticed.
    game.Pass(0.8);  // the clip takes 0.7 s
    EXPECT_TRUE(isDone);
}

TEST_F(DressUpTest, ARequiredStepUnlocksTheNextOne) {
    // A copy, so that the changed requirement stays out of the table.
    DressUpStepData second = *Model().GetTargetDecorationItem(1, 1);
    second.requireID = Model().GetTargetDecorationItem(1, 0)->ID;
    EXPECT_FALSE(Model().GetTargetDecorationItemIsUnlocked(second));
    Model().Data.finishedDressUpStepID = second.requireID;
    EXPECT_TRUE(Model().GetTargetDecorationItemIsUnlocked(second));
    // A finished step no longer counts as unlocked; the state holds just between the required step
    // and the step itself.
    Model().Data.finishedDressUpStepID = second.ID;
    EXPECT_FALSE(Model().GetTargetDecorationItemIsUnlocked(second));
    // Steps are counted from 0, so index 2 is past the end of chapter 1 and gives null.
    EXPECT_EQ(Model().GetTargetDecorationItem(1, 2), nullptr);
}

TEST_F(DressUpTest, TheAdForAStarBoxDoublesAChaptersChestOnce) {
    const int before = GameManager::PlayerData->GetDiamondNum();
    // With step 102 done chapter 1 is complete, and the check brings up the chest and its claim
    // button.
    Model().Data.finishedDressUpStepID = 102;
    bool isPaid = false;
    Model().CheckDressUpChapterFinish(Always([&](bool wasPaid) { isPaid = wasPaid; }));
    game.Pass(5);
    ASSERT_TRUE(Scene::Find("claimButton"));
    // The same reward is reported twice in a row. The chest gives 10 in all; a second doubling
    // would go beyond that.
    for (int ads = 0; ads < 2; ++ads)
        GameManager::Event->Fire(
            RewardAdEarnedRewardEventArgs{true, std::string("DoubleDecoChest")});
    game.Pass(5);
    EXPECT_TRUE(isPaid);
    EXPECT_EQ(GameManager::PlayerData->GetDiamondNum(), before + 10);
}

TEST_F(DressUpTest, TheChooserLeadsToTheNewChaptersView) {
    Model().Data.finishedDressUpStepID = 102;
    Model().Data.areaGetRewardList = {1};
    Model().Data.finishedAreaStoryIntro = 1;
    // Moves on because chapter 1 is in areaGetRewardList; without that entry the call is refused.
    Model().AdvanceDataToNextArea();
    Model().FinishChangeAreaAnim();
    DressUpScreens::Enter();
    game.Pass(6);
    GameManager::UI->ShowUIFormWithGlobalMask<MurmelChooseChapterPanel>();
    game.Pass(2);
    visitor.Tap("startButton");
    game.Pass(2);
    // Taps through the new chapter's story, however many sentences it has. The limit of 30 turns a
    // story that never closes into a failed check and not a hang.
    for (int taps = 0; taps < 30 && GameManager::UI->IsShown<MurmelStoryPanel>(); ++taps) {
        visitor.Tap("fullScreenClicker");
        game.Pass(1);
    }
    game.Pass(2);
    const UIDressUpArea& area = *GameManager::UI->GetUIForm<MurmelDressUpPanel>()->GetArea();
    EXPECT_EQ(area.figure->address, "dress2");
    EXPECT_FALSE(GameManager::UI->IsShown<MurmelChooseChapterPanel>());
    EXPECT_FALSE(Screens::IsMasked());
}
}  // namespace
