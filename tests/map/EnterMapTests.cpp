/*
 * Checks what happens when the player enters the map: a queue of steps in GameManager::Process
 * brings up popups one after another, while the play button, the entrance column and the banners
 * have to work around it. A typical test adds popups with AddPack, goes to the board and back so
 * that the queue is registered anew, then closes what comes with LeaveAllPopups and compares the
 * names of the steps. Popups must be added before the map is entered, since the queue is filled at
 * that moment. The later tests look at the column, the resource bars and the banners directly.
 */
#include "engine/draw/Image.h"
#include "engine/frame/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/ui/ScrollView.h"
#include "framework/steps/ProcessComponent.h"
#include "map/MapFronts.h"
#include "map/MapTopPanelManager.h"
#include "map/top/EntranceColumn.h"
#include "map/top/MapTopPopupBannerManager.h"
#include "map/top/MapTopResourceLayoutController.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "player/profile/DateModel.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/MapBehaviours.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Screens.h"
#include "tests/map/MapTest.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/FormFaults.h"

namespace {
using Names = std::vector<std::string>;
using enum ProcessType;

struct EnterMapTest : MapTest {
    EnterMapTest() { Start(); }

    // Looks the panel up at each call, so no reference goes stale. The map must exist, as the
    // result of Find() is not checked.
    static MapTopPanelManager& Map() { return *MapTopPanelManager::Find(); }
    // All packs share one panel, LanguageMenu, because the tests tell the steps apart by the name
    // of their type and not by what is on the screen.
    static void AddPack(ProcessType type, int priority) {
        CustomContentBehaviourCollection::Instance().Add<GeneralMapTopPopupBehaviour>(
            PopupRow{.type = type,
                     .priority = priority,
                     .panelName = "LanguageMenu",
                     .isPack = true,
                     .maxPackPopupLimit = 2,
                     .maxPopupLimit = 2});
    }
    // Tap already waits a second after the quit button. The further second gives the queue time to
    // show its first popup, because LeaveAllPopups looks at once and does not wait for one.
    void VisitTheBoard() {
        MainBoard::Open(*game);
        Tap("quitButton");
        game->Pass(1);
    }
    // Closes what comes up, and returns the steps that showed something.
    Names LeaveAllPopups() {
        Names steps;
        // Back passes a second, in which the next popup can come up. The limit of ten ends the
        // loop when a popup refuses to close, and the comparison in the test then fails on the
        // repeated names.
        while (!GameRun::OpenStep().empty() && steps.size() < 10) {
            steps.push_back(GameRun::OpenStep());
            Back();
        }
        return steps;
    }
    // Without a priority the entrance gets no provider component, which lets a test see the
    // default. The column is rebuilt with a delay, so a test passes some time before it looks.
    static void AddEntrance(const std::string& name, std::optional<int> priority) {
        SceneObject& entrance = SceneObject::Create(name, Map().Right_Root.Get());
        entrance.Add<Image>().GetTransform().SetSize({150, 176});
        if (priority) entrance.Add<ExternalMapTopSortPriorityProvider>().priority = *priority;
        Map().DelayUpdateEntranceRoot();
    }
};

// Priorities 900 and 800 come up in falling order, and 5 would be the third, one more than the
// limit of two. The second round gives the same two names, so the count starts again with each
// visit.
TEST_F(EnterMapTest, PopupsComeByPriorityAndOnlyTwoEachVisit) {
    AddPack(CheckSeasonalPack, 5);
    AddPack(ClimbingPackPopup, 900);
    AddPack(CheckSeasonalPack_NoDia, 800);
    for (int visit = 0; visit < 2; ++visit) {
        VisitTheBoard();
        EXPECT_EQ(LeaveAllPopups(), (Names{"ClimbingPackPopup", "CheckSeasonalPack_NoDia"}));
        EXPECT_EQ(GameManager::Process->Count(), 0);
    }
}

TEST_F(EnterMapTest, AReturningPlayerIsSparedLimitedPopupsUntilBackFromTheBoard) {
    AddPack(ClimbingPackPopup, 900);
    Player().SetReturnPlayerFlag(true);
    // Registers the queue without leaving the map, which is what tells this entry apart from the
    // one after VisitTheBoard.
    Map().RegisterEnterMapProcess();
    game->Pass(1);
    EXPECT_EQ(LeaveAllPopups(), Names{});
    VisitTheBoard();
    EXPECT_EQ(LeaveAllPopups(), Names{"ClimbingPackPopup"});
}

TEST_F(EnterMapTest, AQuickTapWhileTheMapComesInIsNotCoveredByTheQueue) {
    AddPack(ClimbingPackPopup, 900);
    MainBoard::Open(*game);
    // TapOn does not wait, unlike Tap. The test needs the moment in which the map is still coming
    // in, and a whole second would miss it.
    game->TapOn("quitButton");
    ASSERT_TRUE(game->Until([] { return Map().IsEntering(); }));
    GameManager::UI->ShowUIForm("MapSettingMenuPanel");
    game->Pass(2);
    EXPECT_EQ(GameRun::OpenStep(), "");
    // The queue was only held back, not dropped: once the settings are gone the popup still comes.
    Back();
    game->Pass(1);
    EXPECT_EQ(LeaveAllPopups(), Names{"ClimbingPackPopup"});
}

TEST_F(EnterMapTest, PlayOpensNoBoardBeneathAPopupThatComesRightAfterTheTap) {
    LeaveAllPopups();
    // The tap and the form follow each other with no frame passed between them, so the popup is
    // there before the tap has opened anything. The second tap on the same button shows that it
    // was not left blocked.
    game->TapOn(Map().Merge_Btn->GetObject());
    GameManager::UI->ShowUIForm("MapSettingMenuPanel");
    game->Pass(2);
    EXPECT_FALSE(IsShown<MergeMainBoard>());
    Back();
    Tap(Map().Merge_Btn);
    game->Pass(1);
    EXPECT_TRUE(IsShown<MergeMainBoard>());
}

TEST_F(EnterMapTest, AGameThatSleptOnTheMapGreetsTheNewDay) {
    // A full 24 hours, so the date changes at whatever hour the game began.
    constexpr double Night = 86'400;
    LeaveAllPopups();
    AddPack(ClimbingPackPopup, 900);
    game->Sleep(60);
    game->Pass(2);
    EXPECT_EQ(LeaveAllPopups(), Names{}) << "on the same day";

    OpenSettings();
    game->Sleep(Night);
    game->Pass(2);
    EXPECT_EQ(GameRun::OpenStep(), "") << "the player still reads something";
    Back();
    game->Pass(1);
    EXPECT_EQ(LeaveAllPopups(), Names{"ClimbingPackPopup"});
    // The day has been greeted already, so more time on the map must not fill the queue again.
    game->Pass(1);
    EXPECT_EQ(LeaveAllPopups(), Names{}) << "once";
}

TEST_F(EnterMapTest, ADayThatBeginsOverTheOpenMapIsGreeted) {
    LeaveAllPopups();
    AddPack(ClimbingPackPopup, 900);
    const double left = DateModel::Instance().Data.TodayEndTime.SecondsSince(Clock::UtcNow());
    // Wakes one second before the day ends, when nothing may come yet. The two seconds passed
    // below then cross the end of the day while the map is open.
    game->Sleep(left - 1);
    EXPECT_EQ(LeaveAllPopups(), Names{});
    game->Pass(2);
    EXPECT_EQ(LeaveAllPopups(), Names{"ClimbingPackPopup"});
}

TEST_F(EnterMapTest, PlayWorksAfterTheDaysTurnWhileTheBoardLoads) {
    VisitTheBoard();
    MainBoard::SetLevel(*game, 5);
    LeaveAllPopups();
    game->TapOn("playButton");
    // Long enough for the board to be asked for and short enough that it is still loading. The
    // assertion below makes sure the moment was met.
    game->Pass(0.07);
    ASSERT_TRUE(GameManager::UI->GetUIForm("MergeMainBoard")->IsInitialising());
    game->Sleep(86'400);
    game->Pass(3);
    // Either outcome is allowed here, the board open or the map back. What counts is that the
    // board can be opened afterwards.
    if (GameManager::UI->IsInMainBoard()) Tap("quitButton");
    LeaveAllPopups();
    MainBoard::Open(*game);
    EXPECT_TRUE(GameManager::UI->IsInMainBoard());
}

TEST_F(EnterMapTest, DisableProcessSkipsExactlyOneVisit) {
    AddPack(ClimbingPackPopup, 900);
    Map().DisableProcess();
    VisitTheBoard();
    EXPECT_EQ(LeaveAllPopups(), Names{});
    VisitTheBoard();
    EXPECT_EQ(LeaveAllPopups(), Names{"ClimbingPackPopup"});
}

TEST_F(EnterMapTest, TheThirdTapOnPlayClearsAStuckQueueAndTheFourthOpensTheBoard) {
    // The action is empty and reports no end, so the step stays in the queue for good.
    GameManager::Process->Register("stuck", 1, [] {});
    GameManager::Process->ExecuteProcess();
    for (int tap = 1; tap <= 3; ++tap) {
        // Checked before each tap, so the step is known to survive the first two. The third tap
        // still leaves the player on the map, and only the next one opens the board.
        EXPECT_EQ(GameManager::Process->Count(), 1);
        Tap("playButton");
        EXPECT_TRUE(GameManager::UI->IsInMapTopPanel());
    }
    Tap("playButton");
    EXPECT_TRUE(GameManager::UI->IsInMainBoard());
}

TEST_F(EnterMapTest, PlayWorksAgainAfterTheBoardFailedToOpen) {
    for (const int memory : {8192, 1024}) {  // a weak device opens it behind a curtain
        Device::PretendMemory(memory);
        // Just the first attempt fails. The second tap must succeed, which it could not if the
        // failed opening had left a mask or a pending state behind.
        FormFaults::FailOnce({"MergeMainBoard"});
        AllowErrors("MergeMainBoard");
        Tap("playButton");
        game->Pass(3);
        EXPECT_TRUE(GameManager::UI->IsInMapTopPanel());
        EXPECT_FALSE(Screens::IsMasked());
        Tap("playButton");
        game->Pass(3);
        EXPECT_TRUE(GameManager::UI->IsInMainBoard());
        // Leaves the board, so that the round with less memory begins on the map as well.
        Back();
    }
}

// In falling order come high with 1500, then b with 1000, then a, and low with 980 last. As a has
// no priority and stands between b and low, right after its equal by name, it counts as 1000.
TEST_F(EnterMapTest, EntrancesStandByPriorityAndEqualOnesByNameDescending) {
    AddEntrance("low", 980);
    AddEntrance("a", std::nullopt);
    AddEntrance("high", 1500);
    AddEntrance("b", 1000);
    game->Pass(0.3);
    Names column;
    for (const SceneObject* entrance : Map().Right_Root->GetChildren())
        if (entrance->IsActive()) column.push_back(entrance->GetName());
    EXPECT_EQ(column, (Names{"high", "b", "a", "low"}));
    EXPECT_FALSE(Map().rightColumn->backing->IsActive());
}

TEST_F(EnterMapTest, AFullColumnScrollsAndItsArrowsPointToTheRest) {
    // Ten entrances of height 176 need at least 1760 units, more than the column shows, so its
    // backing and arrows come into use.
    for (int i = 0; i < 10; ++i) AddEntrance("entrance", i);
    game->Pass(0.3);
    const EntranceColumn& column = *Map().rightColumn;
    EXPECT_TRUE(column.backing->IsActive());
    EXPECT_FALSE(column.topArrow->IsActive());
    EXPECT_TRUE(column.bottomArrow->IsActive());

    // Dragging up by 1000 brings the list to its end, and the arrows change places.
    game->Drag({990, 1300}, {990, 300});
    game->Pass(2);
    EXPECT_TRUE(column.topArrow->IsActive());
    EXPECT_FALSE(column.bottomArrow->IsActive());
}

TEST_F(EnterMapTest, AScrolledColumnThatFitsAgainGoesBackToItsTopEvenUnderTheFinger) {
    const Transform& entrances = *Map().rightColumn->scrollRect->content;
    for (int i = 0; i < 10; ++i) AddEntrance("entrance", i);
    game->Pass(0.3);
    const float home = entrances.GetLocalPosition().y;
    game->Drag({990, 1300}, {990, 300});
    game->Pass(2);
    // The finger stays down from here until Release, so the entrances vanish in the middle of a
    // drag.
    game->Press({990, 900});
    game->Move({990, 850});
    game->Pass(0.3);
    ASSERT_GT(entrances.GetLocalPosition().y, home + 100);

    int gone = 0;
    // Walks over a copy of the children, because destroying one may change the list itself. Six of
    // ten go, and the four that stay are 704 high without gaps.
    for (SceneObject* entrance : std::vector(Map().Right_Root->GetChildren()))
        if (entrance->GetName() == "entrance" && ++gone <= 6) entrance->Destroy();
    Map().DelayUpdateEntranceRoot();
    game->Pass(0.3);
    // The finger moves on after the column has shrunk. A column that fits must not follow it away
    // from its top.
    game->Move({990, 800});
    game->Release();
    game->Pass(0.3);
    EXPECT_FALSE(Map().rightColumn->backing->IsActive());
    EXPECT_NEAR(entrances.GetLocalPosition().y, home, 0.5f);
}

// Steps without a popup, each with a feature that fails.
struct FailingLogin : SevenDayOnMap {
    static FailingLogin& Instance() {
        static FailingLogin instance;
        return instance;
    }
    void TryUpdateLoginTask() override { throw std::runtime_error("no login task"); }
};
// Active, so that the queue asks it, and otherwise empty: the only thing it does is throw when it
// should let something fly.
struct FailingEntrance : MapTopEntranceBehaviour {
    bool Active() const override { return true; }
    CustomContentMapTopEntrancePosition Position() const override { return {}; }
    void OnInit(IMapTopPanel&, SceneObject&) override {}
    void TryInitObject(bool) override {}
    void OnRelease() override {}
    bool StartFlyObject() override { throw std::runtime_error("nothing flies"); }
};

// Reports each time it is asked to set itself up, and replaces the throwing StartFlyObject so that
// it disturbs nothing.
struct QuietEntrance : FailingEntrance {
    explicit QuietEntrance(Action<> asked) : asked(std::move(asked)) {}
    void TryInitObject(bool) override { asked(); }
    bool StartFlyObject() override { return false; }
    Action<> asked;
};

TEST_F(EnterMapTest, EntrancesAreAskedAgainAfterTheQueueWhosePopupsBeginEvents) {
    bool hasBegun = false, wasAskedSince = false;
    auto& content = CustomContentBehaviourCollection::Instance();
    content.Add<GeneralMapTopPopupBehaviour>(
        PopupRow{.type = ClimbingPackPopup,
                 .priority = 900,
                 .panelName = "LanguageMenu",
                 .onPopupReady = Always([&hasBegun] { hasBegun = true; })});
    // Copies hasBegun at each asking. The flag therefore becomes true only if an asking follows
    // the moment the popup was ready, and an earlier asking leaves it false.
    content.Add<QuietEntrance>(Always([&] { wasAskedSince = hasBegun; }));
    VisitTheBoard();
    EXPECT_FALSE(wasAskedSince);
    EXPECT_EQ(LeaveAllPopups(), Names{"ClimbingPackPopup"});
    EXPECT_TRUE(wasAskedSince);
}

// Two features fail in the same visit. The popup must come all the same, and the empty queue at
// the end shows that neither step was left open.
TEST_F(EnterMapTest, AFeatureThatFailsInAStepWithoutAPopupDoesNotHoldTheQueue) {
    SevenDayOnMap::Install<FailingLogin>();
    CustomContentBehaviourCollection::Instance().Add<FailingEntrance>();
    AddPack(ClimbingPackPopup, 900);
    ExpectError("nothing flies");
    VisitTheBoard();
    EXPECT_EQ(LeaveAllPopups(), Names{"ClimbingPackPopup"});
    EXPECT_EQ(GameManager::Process->Count(), 0);
}

TEST(MapTopResourceLayout, FollowsTheScreenButNeverTouchesABarThatIsAway) {
    GameRun game;
    SceneObject& top = SceneObject::Create("top");
    const auto add = [&](Vector2 place) -> Transform& {
        Transform& bar = SceneObject::Create("bar", &top).GetTransform();
        bar.SetLocalPosition(place);
        return bar;
    };
    Transform &level = add({-450, 90}), &energy = add({-200, 0}), &coin = add({0, 0}),
              &diamond = add({200, 0}), &shop = add({450, 90});
    Merge::MapTopResourceLayoutController layout(top.GetTransform(), top.GetTransform(), level,
                                                 energy, coin, diamond, shop);
    // Positions are divided by the scale: the level at -450, 90 goes to -500, 100. The shop keeps
    // to the right edge: 1440 / 2 - 90 = 630, and 630 / 0.9 = 700.
    EXPECT_TRUE(layout.Apply(0.9f, 1440));
    // The same numbers again change nothing, which the result tells. A scale of zero is refused as
    // well, and the old scale of 0.9 stays.
    EXPECT_FALSE(layout.Apply(0.9f, 1440));
    EXPECT_FALSE(layout.Apply(0, 1440));
    EXPECT_EQ(top.GetTransform().GetScale(), Vector2(0.9f, 0.9f));
    EXPECT_EQ(level.GetLocalPosition(), Vector2(-500, 100));
    EXPECT_EQ(energy.GetLocalPosition(), Vector2(-200, 0));
    EXPECT_EQ(shop.GetLocalPosition(), Vector2(700, 100));  // 90 from the edge

    // With one bar taken out of its parent the layout refuses to act. Once the bar is back, the
    // numbers of the first call are applied anew.
    coin.GetObject().SetParent(nullptr);
    EXPECT_FALSE(layout.Apply(1, 1080));
    coin.GetObject().SetParent(&top);
    EXPECT_TRUE(layout.Apply(0.9f, 1440));
}

struct CountingBanner : MapTopPopupBanner {
    // Static, because the manager creates the banners by name and the test holds none of them. It
    // outlives a test, so each user clears it first.
    static inline std::vector<int> shown;
    void OnInit(const Values& taskData) override { shown.push_back(taskData.at(0).Or(0)); }
};

TEST_F(EnterMapTest, BannersWaitForTheMapAndForEachOther) {
    Scene::Register<CountingBanner>();
    CountingBanner::shown.clear();
    MapTopPopupBannerManager& banners = *MapTopPopupBannerManager::Instance;
    // The game already stands on the map, so readiness is taken back to make the banners wait.
    banners.ResetMapReady();
    banners.AddTask({"CountingBanner", {1}});
    banners.AddTask({"CountingBanner", {2}});
    game->Pass(1);
    EXPECT_TRUE(CountingBanner::shown.empty());

    banners.NotifyMapReady();
    game->Pass(1);
    EXPECT_EQ(CountingBanner::shown, std::vector{1});
    auto* banner = banners.bannerRoot->FindBeneath<CountingBanner>();
    ASSERT_TRUE(banner && banner->IsActive());
    // Ends the animation by hand. The second banner comes within this very call, without a frame,
    // and the child count below shows that one object served both.
    banner->OnAnimFinish();
    EXPECT_EQ(CountingBanner::shown, (std::vector{1, 2}));
    banner->OnAnimFinish();
    EXPECT_FALSE(banner->IsActive());
    EXPECT_EQ(banners.bannerRoot->ChildCount(), 1);
}

TEST_F(EnterMapTest, BannersQueuedOnTheBoardOrLeftWaitingComeAtTheNextVisitToTheMap) {
    Scene::Register<CountingBanner>();
    CountingBanner::shown.clear();
    MapTopPopupBannerManager& banners = *MapTopPopupBannerManager::Instance;
    MainBoard::Open(*game);
    for (int news : {3, 4}) banners.AddTask({"CountingBanner", {news}});
    game->Pass(1);
    EXPECT_TRUE(CountingBanner::shown.empty());

    Tap("quitButton");
    game->Pass(1);
    EXPECT_EQ(CountingBanner::shown, std::vector{3});
    // Banner 3 ends while the board is open, and 5 joins the queue behind 4. The return to the map
    // brings just 4, and 5 follows when 4 is finished.
    MainBoard::Open(*game);
    banners.bannerRoot->FindBeneath<CountingBanner>(true)->OnAnimFinish();
    banners.AddTask({"CountingBanner", {5}});
    Tap("quitButton");
    game->Pass(1);
    EXPECT_EQ(CountingBanner::shown, (std::vector{3, 4}));
    banners.bannerRoot->FindBeneath<CountingBanner>()->OnAnimFinish();
    EXPECT_EQ(CountingBanner::shown, (std::vector{3, 4, 5}));
}
}  // namespace
