#include "debug/tools/DressUpRehearsal.h"
#include "engine/draw/Text.h"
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
        Model().Data = {};
    }
    static MurmelDressUpModel& Model() { return MurmelDressUpModel::Instance(); }
    static MergeModel& Board() { return MergeModel::Instance(); }
    static int Coins() { return GameManager::PlayerData->GetMurmelCoin(); }
    static CustomContentBehaviourCollection& Content() {
        return CustomContentBehaviourCollection::Instance();
    }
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
    MissingContent missing;
    StoryOrders::GetCustomContentBehaviour(Content());
    visitor.GoToBoard();
    Serve({101581, 101581, 101582});
    EXPECT_EQ(Coins(), 10);
    Serve({101583});
    EXPECT_EQ(Coins(), 30);
    EXPECT_EQ(Board().GetCurrentMurmelTaskID(), -2);

    ASSERT_TRUE(visitor.Open("MurmelMergeBarUnit", "MurmelDressUpConfirmMenu"));
    visitor.Tap("decorateButton");
    game.Pass(6);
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
    orders[1].nextTaskID = 3;
    orders.push_back({3, "1|3", 99, 5, -1});
    EXPECT_FALSE(StoryOrders::CheckAndShowMurmelTask());
    EXPECT_TRUE(StoryOrders::CheckAndShowMurmelTaskComingSoon());
    EXPECT_EQ(StoryOrders::FindCurrent()->RecipeItemDataList().at(0).itemNum, 3);
}

TEST_F(DressUpTest, OnlyTheNextStepIsSoldAndOnlyForItsPrice) {
    const auto steps = Model().GetDressUpSteps(1);
    visitor.Credit(MergeItemData::MurmelCoinData(8));
    EXPECT_EQ(Model().GetCanFinishStepNum(), 1);
    EXPECT_FALSE(Model().Buy(*steps[1]));
    EXPECT_TRUE(Model().Buy(*steps[0]));
    EXPECT_FALSE(Model().Buy(*steps[0]));
    EXPECT_FALSE(Model().Buy(*steps[1]));
    EXPECT_EQ(Coins(), 4);
}

TEST_F(DressUpTest, TheMapHearsThatAChapterBeginsAndAResetBeginsWithTheFirst) {
    const Living hearer;
    int begun = 0;
    GameManager::Event->Subscribe<ChangeDecorationAreaEventArgs>(
        On(&hearer, [&](const ChangeDecorationAreaEventArgs& args) { begun = args.NewAreaID; }));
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
    Model().StartArea(2);
    game.Frame();
    Model().StartArea(1);
    game.Pass(1);
    EXPECT_EQ(panel->GetArea()->GetName(), before);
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
    EXPECT_TRUE(MapDecorationBGPanel::Find()->decorationAreaRoot->IsActive());
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(DressUpTest, OrdersThatWereLeftArePaidOnce) {
    MurmelNotifyBehaviours::GetCustomContentBehaviour(Content());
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
    game.Pass(1.6);
    const MurmelStoryPanel& panel = *GameManager::UI->GetUIForm<MurmelStoryPanel>();
    EXPECT_TRUE(panel.IsPlaying());
    visitor.Tap("fullScreenClicker");
    EXPECT_EQ(panel.boxes[0]->contentText->GetVisibleCharacters(), -1);

    std::vector<std::string> told;
    for (int taps = 0; taps < 9 && !isTold; ++taps) {
        told.push_back(panel.CurrentSentence()->dialogue);
        visitor.Tap("fullScreenClicker");
        game.Pass(6);
    }
    EXPECT_EQ(told, (std::vector<std::string>{"DressUp.Chat.1", "DressUp.Chat.2", "DressUp.Chat.3",
                                              "Story.Finished", "Story.Finished"}));
}
}  // namespace
