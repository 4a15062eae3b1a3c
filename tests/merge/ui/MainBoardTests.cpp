#include <unistd.h>

#include <filesystem>

#include "engine/assets/Layout.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/scene/Scene.h"
#include "framework/assets/SceneComponent.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessComponent.h"
#include "guide/hints/WeakHintMenu.h"
#include "merge/board/model/MergeModel.h"
#include "merge/props/Prop.h"
#include "merge/props/PropsManager.h"
#include "merge/props/views/effects/SquareCloud.h"
#include "merge/ui/board/MergeBoardComposedBackground.h"
#include "merge/ui/board/MergeBoardLayoutController.h"
#include "merge/ui/board/RightEntrances.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardPanel.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/Screens.h"
#include "tests/merge/PlayTest.h"
#include "ui/UIExtension.h"
#include "ui/bars/CurrencyBars.h"
#include "ui/bars/EnergyBar.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/CenterForm.h"

namespace {
// Two rolls merge into one bagel, which is how the tests below tell a merge from a mere move.
constexpr int Roll = 101581, Bagel = 101582;

struct ScreenOverTheBoard : CenterForm {};

struct MainBoardScreen : PlayTest {
    using PlayTest::PlayTest;
    static bool IsOpen() { return GameManager::UI->IsShown<MergeMainBoard>(); }
    static auto& Content() { return CustomContentBehaviourCollection::Instance(); }
    void Quit() {
        game.TapOn(Form().quitButton->GetObject());
        Settle();
    }
    // Listeners may start animations or close the screen, so half a second passes before the
    // result is read.
    void Fire(CommonEventType type) {
        GameManager::Event->Fire(type);
        game.Pass(0.5);
    }
    // The form has to be registered before it can be opened. It has no layout among the assets,
    // hence the allowance for its name.
    void Cover() {
        Scene::Register<ScreenOverTheBoard>();
        missing.Allow("ScreenOverTheBoard");
        Screens::Open<ScreenOverTheBoard>(game);
    }
    void Uncover() {
        GameManager::UI->HideUIForm<ScreenOverTheBoard>();
        game.Pass(0.1);
    }
    // The pictures of the cover, the frame and a square.
    static std::string Theme() {
        // An image without a picture is written as "none", so a failed load shows up in the text
        // and does not end in a null access.
        std::string addresses;
        for (auto& image : {Form().boardLayout->background->topCover, Form().chessBoardBgImg,
                            At(0, 1).squareBgImg})
            addresses += (image->GetPicture() ? image->GetPicture()->address : "none") + " ";
        return addresses;
    }
};

TEST_F(MainBoardScreen, AMergeOutlivesLeavingAndARestart) {
    ClearBoard();
    Put(Roll, 4, 2);
    Put(Roll, 0, 6);
    DragSquare(4, 2, 0, 6);
    EXPECT_EQ(Text(), Format("{0} at 0,6", Bagel));

    Quit();
    EXPECT_TRUE(GameManager::UI->IsInMapTopPanel());
    EXPECT_EQ(GameManager::Scene->GameToMapTimes, 1);
    EXPECT_TRUE(Board().GetAllProps().empty());
    EXPECT_FALSE(GameManager::ObjectPool->HasObjectPool("PropEffectPool"));
    OpenBoard();
    EXPECT_EQ(Text(), Format("{0} at 0,6", Bagel));

    // The board is not left before this restart, so the move itself must already have been saved.
    DragSquare(0, 6, 8, 0);
    Restart();
    EXPECT_EQ(Text(), Format("{0} at 8,0", Bagel));
}

TEST_F(MainBoardScreen, CountersHoldTheLargestAmountInOneLine) {
    for (CountUpBar* bar : {static_cast<CountUpBar*>(Form().energyBar.Get()),
                            static_cast<CountUpBar*>(Form().daimondBar.Get())}) {
        auto& number = *bar->numText;
        number.SetText("2147483647");
        EXPECT_EQ(number.GetLineCount(), 1);
        // The preferred size is measured at the full font size, while the text may be shown
        // smaller to fit. For example, 200 wide at size 40 and shown at 30 gives 200 * 30 / 40 =
        // 150. One unit is allowed for rounding.
        const float width =
            number.GetPreferredSize().x * number.GetShownSize() / number.GetFontSize();
        EXPECT_LE(width, number.GetTransform().GetWidth() + 1);
    }
}

TEST_F(MainBoardScreen, HasItsEffectsReadyAndLeavesNothingBehind) {
    const auto visit = [&] {
        game.Back();
        Settle();
        OpenBoard();
        Settle();
        return Scene::Root().FindAllBeneath<Transform>(true).size();
    };
    // The first visit sets the measure, with inactive objects counted too. If the second ends with
    // more, something from the earlier visit was left in the scene.
    const std::size_t objects = visit();
    EXPECT_EQ(visit(), objects);
    // Effects that wait in their pool cannot be seen.
    const auto& waiting = GameManager::ObjectPool->GetObject().GetChildren();
    EXPECT_GE(waiting.size(), 35u);
    for (const SceneObject* effect : waiting) EXPECT_FALSE(effect->IsActive()) << effect->GetName();
}

TEST_F(MainBoardScreen, HiddenWhileItStillLoadsItLosesNothing) {
    const std::string before = Text();
    Quit();
    // Hides the form after 0, 1, 2 and 3 frames, to catch the loading at different stages. The
    // mask must be lifted each time, and an unfinished board must not be saved over the real one.
    for (int frames = 0; frames < 4; ++frames) {
        GameManager::UI->ShowUIFormWithGlobalMask<MergeMainBoard>();
        for (int i = 0; i < frames; ++i) game.Frame();
        GameManager::UI->HideUIForm<MergeMainBoard>();
        Settle();
        EXPECT_FALSE(Screens::IsMasked()) << frames << GameManager::UI->PrintGlobalMaskState();
        OpenBoard();
        EXPECT_EQ(Text(), before) << frames;
        Quit();
    }
}

TEST_F(MainBoardScreen, APropDroppedOnTheFrameGoesToTheNearestSquare) {
    ClearBoard();
    Put(Roll, 4, 3);
    // Released 90 units to the left of the first column's centre, beyond the squares.
    game.Drag(PointOf(4, 3), PointOf(2, 0) - Vector2(90, 0));
    Settle();
    EXPECT_EQ(Text(), Format("{0} at 2,0", Roll));
}

TEST_F(MainBoardScreen, ACoveredBoardKeepsItsPropsAndTakesNoTouches) {
    ClearBoard();
    Put(Roll, 4, 3);
    Cover();
    EXPECT_FALSE(Form().body->IsActive());
    EXPECT_FALSE(Form().coinBar->IsActive());
    // This drag goes to the covered board and must do nothing. The same drag succeeds after
    // uncovering, which shows that the cover was what stopped it.
    DragSquare(4, 3, 6, 3);
    Uncover();
    EXPECT_EQ(Text(), Format("{0} at 4,3", Roll));
    EXPECT_TRUE(Form().coinBar->IsActive());
    DragSquare(4, 3, 6, 3);
    EXPECT_EQ(Text(), Format("{0} at 6,3", Roll));
}

TEST_F(MainBoardScreen, ARewardPanelKeepsTouchesFromTheBoardUntilItIsClaimed) {
    ClearBoard();
    Put(Roll, 4, 2);
    Put(Roll, 4, 4);
    auto& rewards = RewardManager::Instance();
    rewards.AddNeedGetReward(MergeItemData::CointItemData(5), "test");
    rewards.ShowNeedGetRewards(RewardPanelType::ShopRewardPanel);
    game.Pass(2);
    DragSquare(4, 2, 4, 4);
    EXPECT_EQ(Text(), "101581 at 4,2; 101581 at 4,4");
    game.TapOn(rewards.CurrentRewardPanel()->claimButton->GetObject());
    game.Pass(0.5);
    // The claim frees the board before the panel has closed. Without this check the drag might
    // only succeed because the panel was already gone.
    ASSERT_TRUE(rewards.CurrentRewardPanel()) << "its icons still fly";
    DragSquare(4, 2, 4, 4);
    EXPECT_EQ(Text(), "101582 at 4,4");
}

TEST_F(MainBoardScreen, TapsCountWhileAClaimedRewardFlies) {
    constexpr int BreadBasket = 101554;
    ClearBoard();
    Put(BreadBasket, 4, 3);
    // The first tap only selects the basket. From then on, each tap that reaches it makes one
    // prop.
    TapSquare(4, 3);
    auto& rewards = RewardManager::Instance();
    rewards.AddNeedGetReward(MergeItemData::CointItemData(5), "test");
    rewards.ShowNeedGetRewards(RewardPanelType::ShopRewardPanel);
    game.Pass(2);
    game.Tap(PointOf(4, 3));
    EXPECT_EQ(Text(), "101554 at 4,3") << "the panel is open";
    game.TapOn(rewards.CurrentRewardPanel()->claimButton->GetObject());
    game.Pass(0.5);
    game.Tap(PointOf(4, 3));
    ASSERT_TRUE(rewards.CurrentRewardPanel()) << "its icons still fly";
    EXPECT_EQ(Text(), "101580 at 3,3; 101554 at 4,3");
    Settle();
    // Adds exactly one more prop, so the tap made under the open panel was not kept and replayed
    // later.
    game.Tap(PointOf(4, 3));
    EXPECT_EQ(Text(), "101580 at 2,3; 101580 at 3,3; 101554 at 4,3") << "once a tap";
}

TEST_F(MainBoardScreen, TheHintAtSomethingNewWaitsUntilItCanBeSeen) {
    constexpr int Baguette = 101584;
    ClearBoard();
    MergeModel::Instance().SetFinishedMergeTaskIds("10303");
    const Ref<PropLogic> gift = Board().GenerateProp(
        {.propId = Baguette, .square = &At(4, 3), .movementState = PropMovementState::Hidden});
    game.Pass(1);
    EXPECT_FALSE(GameManager::UI->IsShown<WeakHintMenu>());
    gift->GetProp()->SetMovementState(PropMovementState::Static);
    game.Pass(0.5);
    EXPECT_TRUE(GameManager::UI->IsShown<WeakHintMenu>());
}

TEST_F(MainBoardScreen, LeavingWaitsForAMergeAndIsRefusedWithAPropInHand) {
    ClearBoard();
    Put(Roll, 4, 2);
    Put(Roll, 4, 4);
    game.Press(PointOf(4, 2));
    game.Move(PointOf(4, 3));
    // With the roll in hand the back key is refused, not postponed: two seconds later the board is
    // still open.
    game.Back();
    game.Pass(2);
    ASSERT_TRUE(IsOpen());

    game.Move(PointOf(4, 4));
    game.Release();
    // Back comes directly after the release, before the merge has finished. The bagel found after
    // reopening shows that the merge was completed and saved before the screen closed.
    game.Back();
    game.Pass(2);
    EXPECT_FALSE(IsOpen());
    EXPECT_FALSE(Screens::IsMasked());
    OpenBoard();
    EXPECT_EQ(Text(), Format("{0} at 4,4", Bagel));
}

TEST_F(MainBoardScreen, APropThatNeverRestsDelaysLeavingOnlySixTimes) {
    ClearBoard();
    // Stores the state without the motion that would end it, so the prop counts as moving for
    // good. Without a limit on the retries, the screen would stay masked for ever.
    Put(Roll, 4, 2)->GetProp()->StoreMovementState(PropMovementState::NewBouncing);
    game.Back();
    // The last retry falls between 1.1 and 1.4 seconds: at the first time the board is open under
    // its mask, at the second both are gone.
    game.Pass(1.1);
    EXPECT_TRUE(IsOpen());
    EXPECT_TRUE(Screens::IsMasked());
    game.Pass(0.3);
    EXPECT_FALSE(IsOpen());
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(MainBoardScreen, AHintAboutASquareDoesNotFollowThePlayerToTheMap) {
    const auto isHinting = [] { return GameManager::UI->IsShown("WeakHintMenu"); };
    UIExtension::ShowWeakHint("new_items", At(4, 3).GetTransform().GetPosition());
    // The hint has to be seen first, as its absence at the end would otherwise prove nothing.
    ASSERT_TRUE(game.Until(isHinting, 0.3));
    game.Back();
    ASSERT_TRUE(game.Until([] { return !IsOpen(); }, 0.5));
    EXPECT_FALSE(isHinting());
}

TEST_F(MainBoardScreen, ANewDaySendsOnlyAnUndisturbedPlayerToTheMap) {
    SetLevel(2);
    // Three cases follow: level 2 stays on the board, level 3 stays while a popup is open, and
    // level 3 without one goes to the map.
    Fire(CommonEventType::HeartBeatFailedAndPassDay);
    EXPECT_TRUE(IsOpen());
    SetLevel(3);
    Screens::Open(game, "GeneralConfirmPopup");
    Fire(CommonEventType::HeartBeatFailedAndPassDay);
    EXPECT_TRUE(IsOpen());
    GameManager::UI->HideUIForm("GeneralConfirmPopup");
    Settle();
    // The refused attempts must not have used up the login that is due, or the last event would
    // have no reason to close the board.
    ASSERT_TRUE(Player().NeedPopLogin());
    Fire(CommonEventType::HeartBeatFailedAndPassDay);
    EXPECT_FALSE(IsOpen());
}

TEST_F(MainBoardScreen, TheShopsNewGiftIsMarkedAsSoonAsItsDayBegins) {
    // Recording the purchase takes away the mark for today's gift, so that its return can be
    // noticed.
    Player().RecordDailyPropBuy(1, 0);
    Settle();
    EXPECT_FALSE(Form().shopButtonRedPoint->IsActiveSelf());
    game.Sleep(4 * 3600 - 60);  // from noon until a minute before the day's turn
    // The sleep stops 60 seconds short, and these 62 run in frames across the turn of the day. The
    // mark must appear on the open board, without reopening it.
    game.Pass(62);
    EXPECT_TRUE(Form().shopButtonRedPoint->IsActiveSelf());
}

TEST_F(MainBoardScreen, SeveralLevelsAtOnceBlowAllTheirCloudsAway) {
    // Looks beneath the prop on the square, so there has to be a prop there.
    const auto hasCloud = [](int row, int column) {
        return PropAt(row, column)->GetProp()->GetObject().FindBeneath<SquareCloud>() != nullptr;
    };
    EXPECT_FALSE(Form().storageButton->IsActive());
    Quit();
    // The levels rise while the board is closed. On opening it must catch up with each level that
    // was passed, not only the last, and leave the cloud of level 6 in place.
    SetLevel(5);
    OpenBoard();
    Settle();
    EXPECT_FALSE(hasCloud(4, 1));  // level 2
    EXPECT_FALSE(hasCloud(8, 5));  // 4
    EXPECT_FALSE(hasCloud(8, 1));  // 5
    EXPECT_TRUE(hasCloud(2, 3));   // 6
    EXPECT_TRUE(Form().storageButton->IsActive());
}

TEST_F(MainBoardScreen, DiamondsAndCardsTakeTurnsInOnePlace) {
    // The bars change places by moving off the screen, so being active says nothing here. One with
    // a centre at or below 0 is out of sight.
    const auto isSeen = [](const Component& bar) {
        return GameRun::PointOf(bar.GetObject()).y > 0;
    };
    Fire(CommonEventType::SwitchToShowAccelerateCardBar);
    EXPECT_TRUE(isSeen(*Form().accelerateBar));
    EXPECT_FALSE(isSeen(*Form().daimondBar));
    // The switches follow each other before the movement of the one before has ended. The last
    // event must win, with neither bar stuck halfway.
    GameManager::Event->Fire(CommonEventType::SwitchToShowDiamondBar);
    game.Pass(0.1);
    GameManager::Event->Fire(CommonEventType::SwitchToShowAccelerateCardBar);
    Fire(CommonEventType::SwitchToShowDiamondBar);
    EXPECT_FALSE(isSeen(*Form().accelerateBar));
    EXPECT_TRUE(isSeen(*Form().daimondBar));
}

// ---- What features plug in

struct NotedPopup : MainBoardPopupBehaviour {
    NotedPopup(ProcessType type, int priority) : type(type), priority(priority) {}
    bool Active() const override { return true; }
    int Priority() const override { return priority; }
    ProcessType Type() const override { return type; }
    void MainBoardPopup() override { ++begun; }
    ProcessType type;
    int priority, begun = 0;
};

TEST_F(MainBoardScreen, PopupsComeByPriorityAndAreNotQueuedTwice) {
    auto& late = Content().Add<NotedPopup>(ProcessType::RaceActivityRoundFailed, -1);
    auto& early = Content().Add<NotedPopup>(ProcessType::MainBoard_MergeMastersEndPopup, 13);
    Quit();
    OpenBoard();
    EXPECT_EQ(GameRun::OpenStep(), "MainBoard_MergeMastersEndPopup");
    // Uncovering asks for the popups again while both are still queued. The count of 1 further
    // down shows that they were not added a second time.
    Cover();
    Uncover();
    GameManager::Process->EndProcess(early.type);
    game.Pass(0.1);
    // The tutorial's step, which lies between them, has ended by itself.
    EXPECT_EQ(GameRun::OpenStep(), "RaceActivityRoundFailed");
    GameManager::Process->EndProcess(late.type);
    game.Pass(0.1);
    EXPECT_EQ(GameManager::Process->Count(), 0);
    EXPECT_EQ(early.begun, 1);

    // The queue is empty now, so the same uncovering starts the popup once more. Only waiting or
    // running steps are kept from doubling.
    Cover();
    Uncover();
    EXPECT_EQ(early.begun, 2);
}

TEST_F(MainBoardScreen, AFinishedOrderBringsItsPopups) {
    Content().Add<AfterTaskFinishPopupBehaviour>(
        PopupRow{.type = ProcessType::RaceActivityRoundFailed, .panelName = "GeneralConfirmPopup"});
    Fire(CommonEventType::StartMainBoardFinishTaskProcess);
    EXPECT_TRUE(GameManager::UI->IsShown("GeneralConfirmPopup"));
    // Closing the panel has to end its step, or whatever is queued behind it would never begin.
    GameManager::UI->HideUIForm("GeneralConfirmPopup");
    Settle();
    EXPECT_EQ(GameManager::Process->Count(), 0);
}

TEST_F(MainBoardScreen, AnEntrancesGlowBreathesUntilItIsEnded) {
    SceneObject& object = *Layout::Build(
        R"(<MainBoardRightEntranceBreathEffect cycleTime="2"><GroupAlpha name="canvasGroup"/>
           </MainBoardRightEntranceBreathEffect>)",
        "test", &Form().GetObject());
    auto& glow = *object.Find<MainBoardRightEntranceBreathEffect>();
    glow.StartBreathe();
    game.Pass(0.5);
    // The second start begins the cycle anew. With a cycle of 2 seconds the glow is lowest at 0, 2
    // and 4 and fullest at 1 and 3, counted from here. Counted from the first start, the checks
    // would fall halfway between, at 3.5 and 4.5.
    glow.StartBreathe();
    game.Pass(3);
    EXPECT_NEAR(glow.canvasGroup->alpha, 1, 0.05);
    game.Pass(1);
    EXPECT_NEAR(glow.canvasGroup->alpha, 0.2, 0.1);
    glow.EndBreathe();
    game.Pass(0.5);
    EXPECT_EQ(glow.canvasGroup->alpha, 0);
}

// Either throws when it is started or logs the column that it was given, the release and the
// number of updates.
struct NotedEntrance : MainBoardRightEntranceBehaviour {
    explicit NotedEntrance(bool fails) : fails(fails) {}
    bool Active() const override { return true; }
    void OnInit(SceneObject& column) override {
        if (fails) throw std::runtime_error("a broken event");
        log += column.GetName();
    }
    void OnUpdate(float, float) override { ++updates; }
    void OnRelease() override { log += " released"; }
    bool fails;
    std::string log;
    int updates = 0;
};

TEST_F(MainBoardScreen, EntrancesLiveAsLongAsTheScreenWhateverTheirNeighboursDo) {
    ExpectError("an entrance's start: a broken event");
    Quit();
    // The failing entrance is added before the good one, so its exception must be caught for each
    // entrance separately. Otherwise the second would never be started.
    Content().Add<NotedEntrance>(true);
    auto& entrance = Content().Add<NotedEntrance>(false);
    OpenBoard();
    const int before = entrance.updates;
    game.Frame();
    EXPECT_EQ(entrance.updates, before + 1);
    // The log is read after the release, through the collection that still owns the entrance when
    // the screen is gone.
    Quit();
    EXPECT_EQ(entrance.log, "entranceRootTrans released");
}

// ---- Themes

TEST_F(MainBoardScreen, TheThemeChangesOnlyWithAnOpening) {
    const std::string day = "board_bg1_Day UIMainBoardAA_Day[Board] UIMainBoardAA_Day[Odd] ";
    EXPECT_EQ(Theme(), day);
    // Nine hours after noon it is night, but the open board keeps its day pictures until it is
    // opened again.
    game.Sleep(9 * 3600);
    Settle();
    EXPECT_EQ(Theme(), day);
    Quit();
    OpenBoard();
    EXPECT_EQ(Theme(), "board_bg1_Night UIMainBoardAA_Night[Board] UIMainBoardAA_Night[Odd] ");
}

// The real assets, but for those whose names begin so.
struct LostPictures {
    // The process id keeps test runs that go on at the same time out of each other's folders.
    static inline const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("lost-pictures" + std::to_string(getpid()));
    // Builds a folder of links to the asset files and leaves out those whose names begin with one
    // of the given texts. Only the file name is compared, not its path. The clock is set to 22:00,
    // so the night theme is asked for.
    static GameRun::Settings Without(const std::vector<std::string>& beginnings) {
        namespace fs = std::filesystem;
        GameRun::Settings settings = PlayTest::OnTheMap();
        for (auto& file : fs::recursive_directory_iterator(settings.assets)) {
            const auto isLost = [&](const std::string& begin) {
                return file.path().filename().string().starts_with(begin);
            };
            if (file.is_directory() || std::any_of(beginnings.begin(), beginnings.end(), isLost))
                continue;
            // Keeps each file's place beneath the root, so assets/a/b.png becomes a/b.png in the
            // new folder. Directories are skipped by the loop and made here as they are needed.
            // The link points to the path as it was walked, which must be absolute to be found
            // from the new place.
            const fs::path link = folder / file.path().lexically_relative(settings.assets);
            fs::create_directories(link.parent_path());
            fs::create_symlink(file, link);
        }
        settings.assets = folder;
        settings.start = DateTime::Of(2026, 5, 4, 22);
        return settings;
    }
    ~LostPictures() { std::filesystem::remove_all(folder); }
};

// LostPictures stands first among the bases, so it is destroyed last. The linked files are removed
// only after the game that reads them has ended.
struct HalfANightBackground : LostPictures, MainBoardScreen {
    HalfANightBackground() : MainBoardScreen(Without({"board_bg2_Night"})) {
        missing.Allow("board_bg2_Night");
    }
};
TEST_F(HalfANightBackground, IncompleteNightThemeIsReplacedByTheDays) {
    ExpectError("Failed to load main board background");
    // One missing half makes the whole background fall back to the day, as two halves of different
    // themes would not match. The frame has its own pictures and stays with the night.
    EXPECT_THAT(Theme(), testing::StartsWith("board_bg1_Day UIMainBoardAA_Night"));
}

struct NoPicturesOfTheBoard : LostPictures, MainBoardScreen {
    // The shorter beginning also covers the day's background, so there is nothing left to fall
    // back on. The props must still be movable on a board without pictures.
    NoPicturesOfTheBoard() : MainBoardScreen(Without({"board_bg", "UIMainBoardAA"})) {
        missing.Allow("picture board_bg");
        missing.Allow("picture UIMainBoardAA");
    }
};
TEST_F(NoPicturesOfTheBoard, BoardCanStillBePlayed) {
    ExpectError("Failed to load main board background");
    ClearBoard();
    Put(Roll, 4, 2);
    DragSquare(4, 2, 5, 5);
    EXPECT_EQ(Text(), Format("{0} at 5,5", Roll));
}
}  // namespace
