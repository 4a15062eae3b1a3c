// Whatever goes wrong while rewards are shown: they belong to the player, the counters say so, the
// caller hears of the end, and touches get through again.
#include <fstream>

#include "engine/ui/Button.h"
#include "rewards/RewardArea.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/rewards/RewardTest.h"
#include "ui/BlackBgManager.h"
#include "ui/flights/FlyReward.h"
#include "ui/fronts/RewardFront.h"

namespace {
// Names the one place where things go wrong in the current test. It is global because the scene
// creates the panels and icons, so a test has no other way to hand it to them.
std::string trouble;
void Meet(const std::string& place) {
    if (trouble == place) throw std::runtime_error(place);
}

// Stands for a panel of some feature.
struct JackpotRewardPanel : RewardPanel {
    // Throws before the base has set anything up, so the code that cleans up meets a panel that
    // was never initialised.
    void OnInit(bool autoGetReward) override { Meet("begin"), RewardPanel::OnInit(autoGetReward); }
    void OnShow(RewardArea& area, Action<> shown) override {
        Meet("show");
        RewardPanel::OnShow(area, std::move(shown));
        // The object goes after the base has taken over the callback, so the caller can no longer
        // count on hearing from the panel that it is shown.
        if (trouble == "gone while shown") GetObject().Destroy();
    }
    void OnHide(bool quick, Action<> hidden, Action<> fades) override {
        // A quick hide is spared from both troubles, which strike the ordinary way out. In the
        // second one neither callback is ever called, so the end of the showing must not depend on
        // them.
        if (!quick) Meet("hide");
        if (!quick && trouble == "never hidden") return;
        RewardPanel::OnHide(quick, std::move(hidden), std::move(fades));
    }
    void OnRelease() override { Meet("release"); }
};

struct TroubledIcon : FlyReward {
    std::string Name() const override { return "LotteryWheelV2TicketPanelFlyReward"; }
    void OnInit(const MergeItemData& item, int count, bool automatic, RewardArea* area) override {
        Meet("icon begins");
        FlyReward::OnInit(item, count, automatic, area);
    }
    void HideRewardBgEffect() override { Meet("icon hides its glow"); }
    bool CheckInitCompleted() const override { return trouble != "icon never loads"; }
    Routine Fly(std::shared_ptr<Landing> landing) override {
        // Much longer than the 25 seconds that the test allows, so the showing has to go on
        // without this icon. The landing is not used in this routine: an untroubled icon simply
        // returns.
        if (trouble == "icon never lands") co_await Seconds(1000);
        Meet("icon flies");
    }
};

// Generated screens, but for the icon of tickets, which is a TroubledIcon.
struct WithTroubledTickets : LaidOut {
    // The old layouts are removed first, so the one written here is the only file in the folder.
    // It bears the name that TroubledIcon gives as its own.
    WithTroubledTickets() {
        std::filesystem::remove_all(assets / "layout");
        std::filesystem::create_directory(assets / "layout");
        std::ofstream(assets / "layout/LotteryWheelV2TicketPanelFlyReward.xml")
            << "<TroubledIcon/>";
    }
};

// The order of the bases matters: the layout file is written by the first one before the second
// one starts the game with these assets.
struct Showing : WithTroubledTickets, RewardTest {
    Showing() : RewardTest(Settings()) {
        // The variable outlives each test, so a trouble left by the previous one is removed before
        // anything is shown.
        trouble.clear();
        Scene::Register<JackpotRewardPanel, TroubledIcon>();
    }
    // The three callbacks write into one string, which shows their order as well as their number.
    // A showing without trouble tells "there flying taken ", which is the reverse of the
    // parameters.
    void Show(RewardPanelType type, const std::string& name = "", bool automatic = false) {
        Rewards().ShowNeedGetRewards(type, automatic, Tell(name + "taken"), Tell(name + "flying"),
                                     Tell(name + "there"));
    }
    // Does nothing while there is no panel, so tests may tap at any moment.
    void Tap() {
        if (RewardPanel* panel = Rewards().CurrentRewardPanel())
            panel->blackBg->clickButton->Press();
    }
    bool IsAtRest() {
        return !RewardFront::Get().IsBusy() && !Screens::IsMasked() &&
               Rewards().GettingRewardCount() == 0;
    }
};

TEST_F(Showing, WaitsForTheTapAndCountsWhenIconsLand) {
    Rewards().PrepareSimpleTopResourceBar();
    game.Pass(0.5);
    Rewards().AddNeedGetReward(Coins(250), "test");
    Show(RewardPanelType::JackpotRewardPanel);
    EXPECT_TRUE(Screens::IsMasked());
    EXPECT_TRUE(RewardFront::Get().IsBusy());
    game.Pass(3);
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_EQ(told, "there ");
    Tap();
    // The second tap falls on a panel that is already on its way out. It must not start the flight
    // again, so "flying" appears once.
    Tap();
    EXPECT_EQ(told, "there flying ");
    game.Pass(6);
    EXPECT_EQ(told, "there flying taken ");
    EXPECT_EQ(Player().GetCurCoin(), 250);
    EXPECT_TRUE(IsAtRest());
    EXPECT_EQ(Rewards().GetObject().FindAllBeneath<RewardPanel>(true).size(), 0u);
    EXPECT_EQ(Rewards().GetObject().FindAllBeneath<FlyReward>(true).size(), 0u);
}

TEST_F(Showing, CountersThatRefreshMeanwhileLeaveOutWhatIsStillToBeTaken) {
    const int energy = Player().GetEnergy();
    Rewards().AddNeedGetReward(MergeItemData::EnergyItemData(25), "test");
    Show(RewardPanelType::JackpotRewardPanel);
    game.Pass(3);
    // The counter may show energy that comes from elsewhere, but not the 25 on the panel. Neither
    // this gain nor the refresh after it may give them away early.
    Player().AddEnergy(1, PlayerDataComponent::EnergySource::Recovery);
    EXPECT_EQ(Player().GetCurEnergy(), energy + 1);
    Player().SyncAllItemData();  // something else has been presented
    EXPECT_EQ(Player().GetCurEnergy(), energy + 1);
    Rewards().DoubleReward();
    Player().AddAdditionalEnergy(25);
    EXPECT_EQ(Player().GetCurEnergy(), energy + 1);
    // The 51 are the 25 on the panel, the 1 recovered and the 25 added for doubling. All are owned
    // already, while the counter stays at one more than before until the icons have landed.
    EXPECT_EQ(Player().GetEnergy(), energy + 51) << "owned at once";
    Tap();
    game.Pass(6);
    EXPECT_EQ(Player().GetCurEnergy(), energy + 51);
}

struct Trouble : Showing, testing::WithParamInterface<const char*> {};

TEST_P(Trouble, ShowingEndsAndItsRewardsArePaid) {
    AllowErrors("");  // each trouble has its own
    trouble = GetParam();
    Rewards().AddNeedGetReward({Coins(250), MergeItemData::LotteryWheelV2Ticket(1)}, "test");
    // The first trouble needs a panel type for which the fixture registers nothing; the others use
    // the panel that can be told to fail.
    Show(trouble == "no such panel" ? RewardPanelType::CardSetFinishRewardPanel
                                    : RewardPanelType::JackpotRewardPanel);
    // Taps once a second, because the moment at which a tap is awaited differs with the trouble,
    // and some showings end just by running out of time.
    for (int i = 0; i < 25; ++i) {
        game.Pass(1);
        Tap();
    }
    // Each callback comes exactly once and in the usual order, and the coins are paid even if the
    // icon of the ticket beside them failed.
    EXPECT_EQ(told, "there flying taken ");
    EXPECT_EQ(Player().GetCurCoin(), 250);
    EXPECT_TRUE(IsAtRest());

    // A second showing, without trouble and without taps, finds out whether the first left behind
    // a lock, a mask or a panel that blocks later ones.
    trouble.clear();
    told.clear();
    Rewards().AddNeedGetReward(Coins(5), "test");
    Show(RewardPanelType::JackpotRewardPanel, "", true);
    game.Pass(8);
    EXPECT_EQ(told, "there flying taken ") << "the next one is as ever";
}
INSTANTIATE_TEST_SUITE_P(Showing, Trouble,
                         testing::Values("no such panel", "begin", "show", "hide", "release",
                                         "gone while shown", "never hidden", "icon begins",
                                         "icon never loads", "icon flies", "icon never lands",
                                         "icon hides its glow"));

TEST_F(Showing, NothingToShowIsTakenAtOnce) {
    // With nothing queued the answer is false, but the completion is still called, and before the
    // function returns. Callers may rely on it to go on.
    EXPECT_FALSE(Rewards().ShowNeedGetRewards(RewardPanelType::None, true, Tell("taken")));
    EXPECT_EQ(told, "taken ");
}

TEST_F(Showing, TwoAtOnceShareThePanelUntilItIsSeen) {
    Rewards().AddNeedGetReward(Coins(1), "test");
    Show(RewardPanelType::JackpotRewardPanel, "first ");
    Rewards().AddNeedGetReward({Coins(2), Diamonds(3)}, "test");
    Show(RewardPanelType::JackpotRewardPanel, "second ");
    // No time has passed, so the first panel was never seen. Its callbacks are all called at once,
    // "there" included, and the count of two below is the coins and diamonds of the second
    // showing.
    EXPECT_EQ(told, "first there first flying first taken ");
    EXPECT_EQ(Rewards().GettingRewardCount(), 2);
    game.Pass(3);
    EXPECT_EQ(Rewards().GetObject().FindAllBeneath<RewardPanel>().size(), 1u);
}

TEST_F(Showing, SecondShowingClaimsTheFirstAndKeepsItsOwnPanel) {
    Rewards().AddNeedGetReward(Coins(1), "test");
    Show(RewardPanelType::JackpotRewardPanel, "first ");
    game.Pass(3);
    // Three seconds in, the first panel has been seen and its "there" told. That is dropped here,
    // so the string shows what the second call brings about.
    told.clear();
    Rewards().AddNeedGetReward(Diamonds(3), "test");
    Show(RewardPanelType::DefaultRewardPanel, "second ");
    EXPECT_EQ(told, "first flying first taken ");
    game.Pass(10);
    // The first panel is still being put away when the second is made. Its end must remove its own
    // panel and not whichever is current.
    ASSERT_TRUE(Rewards().CurrentRewardPanel()) << "the first one's end took it along";
    EXPECT_EQ(Rewards().GetObject().FindAllBeneath<RewardPanel>(true).size(), 1u);
    Tap();
    game.Pass(6);
    EXPECT_EQ(told, "first flying first taken second there second flying second taken ");
    EXPECT_TRUE(IsAtRest());
}

TEST_F(Showing, NothingIsLeftWhenTheSaveIsReplaced) {
    // The reset is tried before the panel has appeared and again while it waits for a tap. In both
    // cases no callback may come later, since it would act on a save that is gone.
    for (const double seconds : {0.0, 3.0}) {
        Rewards().AddNeedGetReward(Coins(1), "test");
        Show(RewardPanelType::JackpotRewardPanel);
        game.Pass(seconds);
        told.clear();
        Rewards().OnReset();
        EXPECT_TRUE(IsAtRest());
        game.Pass(3);
        EXPECT_EQ(told, "");
        EXPECT_EQ(Rewards().GetObject().ChildCount(), 0);
    }
}

// The completion may show the next rewards.
TEST_F(Showing, RewardsQueuedByTheEndOfAShowingAreShownNext) {
    Rewards().AddNeedGetReward(Coins(1), "test");
    // The first completion is not written into the string, so what is told comes from the showing
    // it queues. That works only if the completion is called when the manager can already take new
    // rewards.
    Rewards().ShowNeedGetRewards(RewardPanelType::None, true, On(&ear, [this] {
                                     Rewards().AddNeedGetReward(Diamonds(1), "test");
                                     Show(RewardPanelType::None, "", true);
                                 }));
    game.Pass(10);
    EXPECT_EQ(told, "there flying taken ");
}

TEST_F(Showing, ManyRewardsStayOnTheScreen) {
    Rewards().AddNeedGetReward(std::vector(20, MergeItemData::FromSinglePropID(100101)), "test");
    Show(RewardPanelType::JackpotRewardPanel);
    game.Pass(3);
    const auto icons = Rewards().GetObject().FindAllBeneath<FlyReward>();
    ASSERT_EQ(icons.size(), 20u);
    // Accepts places from 80 to 1000 across.
    for (const FlyReward* icon : icons)
        EXPECT_NEAR(GameRun::PointOf(icon->GetObject()).x, 540, 460);
}

TEST(RewardPlaces, AreApartAndBalanced) {
    for (int count = 1; count <= 25; ++count) {
        float sum = 0;
        for (int i = 0; i < count; ++i) {
            sum += RewardPlace(i, count).x;
            // Comparing with the earlier ones is enough to cover each pair once. A distance over
            // 100 keeps the icons apart, and a sum of zero means that they are centred.
            for (int j = 0; j < i; ++j)
                EXPECT_GT((RewardPlace(i, count) - RewardPlace(j, count)).Length(), 100)
                    << i << " and " << j << " of " << count;
        }
        EXPECT_NEAR(sum, 0, 0.01f) << count;
    }
    // Index 5 of 13 has seven places after it and begins a row of eight. Centred, such a row
    // starts at -3.5, and with 150 between places that is -525. The cosine bends the row, which
    // puts its first place at about -447.
    EXPECT_EQ(RewardPlace(5, 13), Vector2(-525, 200 * std::cos(-3.5f) - 260));
}
}  // namespace
