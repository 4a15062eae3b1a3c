/*
 * Shows reward panels in a running game, presses their buttons and checks that the claim is
 * reported and the coins are right. Open adds 100 coins, shows the panel of the wanted type and
 * gives it time to come up; from there a test taps, passes time and compares `told`, which is
 * filled when the panel has been taken. TestAds replaces the real ads, so that a test decides
 * whether one is on offer and sends the earned event itself.
 */
#include "engine/ui/Button.h"
#include "framework/core/Singleton.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/fronts/AdsFront.h"
#include "player/rewards/panels/ChestPanels.h"
#include "player/rewards/panels/DishPanels.h"
#include "tests/player/rewards/RewardTest.h"
#include "ui/BlackBgManager.h"
#include "ui/buttons/DelayButton.h"

namespace {
struct TestAds : AdsFront, Singleton<TestAds> {
    bool isOffered = false;
    std::string shown;
    bool CheckRewardedAdIsLoaded() const override { return isOffered; }
    // The comma operator keeps the type and then returns true. AnAdDoublesTheStarBoxOnce sends
    // this type back in its event.
    bool ShowRewardedAd(const std::string& type) override { return shown = type, true; }
    bool AllowDecorationStarChest() const override { return isOffered; }
};

struct Panels : LaidOutRewardTest {
    Panels() { AdsFront::Install<TestAds>(); }

    template <class Panel>
    Panel& Open(RewardPanelType type) {
        Rewards().AddNeedGetReward(Coins(100), "test");
        Rewards().ShowNeedGetRewards(type, false, Tell("taken"));
        game.Pass(5);
        // A cast to a reference throws std::bad_cast if the panel is of another class, so a test
        // does not go on with the wrong one.
        return dynamic_cast<Panel&>(*Rewards().CurrentRewardPanel());
    }
};

TEST_F(Panels, ACoveredDishIsOpenedBeforeItIsClaimed) {
    auto& panel = Open<DishPanel>(RewardPanelType::SilverDishRewardPanel);
    EXPECT_TRUE(Rewards().BlocksBoard());
    // The first tap comes while the dish is covered and must not claim. Only after
    // fullScreenButton has been pressed does the same tap end the panel.
    panel.blackBg->clickButton->Press();
    game.Pass(5);
    EXPECT_TRUE(Rewards().CurrentRewardPanel()) << "it was claimed unopened";
    panel.fullScreenButton->Press();
    game.Pass(5);
    panel.blackBg->clickButton->Press();
    game.Pass(5);
    EXPECT_EQ(told, "taken ");
    EXPECT_FALSE(Rewards().BlocksBoard());
}

TEST_F(Panels, TheStarBoxIsTakenByItselfWithoutAnAdOnOffer) {
    Rewards().AddNeedGetReward(Coins(100), "test");
    Rewards().ShowNeedGetRewards(RewardPanelType::MergeDecorationChestRewardPanel, false,
                                 Tell("taken"));
    game.Pass(12);
    EXPECT_EQ(told, "taken ");
}

TEST_F(Panels, AnAdDoublesTheStarBoxOnce) {
    TestAds::Instance().isOffered = true;
    auto& panel =
        Open<MergeDecorationChestRewardPanel>(RewardPanelType::MergeDecorationChestRewardPanel);
    Rewards().RegisterDoubleRewardAction(
        On(&ear, [] { Rewards().AddRewardWithoutAnim(Coins(100), "test"); }));
    // An event for another ad must not run the action: the count stays at 100.
    GameManager::Event->Fire(RewardAdEarnedRewardEventArgs{true, "AnotherAd"});
    game.Pass(1);
    EXPECT_EQ(Player().GetCoinNum(), 100);

    panel.watchAdsButton->Press();
    game.Pass(1);
    // The event comes twice, yet 100 + 100 = 200 is expected and not 300: the action runs once.
    for (int i = 0; i < 2; ++i)
        GameManager::Event->Fire(RewardAdEarnedRewardEventArgs{true, TestAds::Instance().shown});
    game.Pass(8);
    EXPECT_EQ(Player().GetCoinNum(), 200);
    EXPECT_EQ(told, "taken ");
}

// Each panel of the class's own kind opens and is claimed with one tap.
struct EachPanel : Panels, testing::WithParamInterface<RewardPanelType> {};

TEST_P(EachPanel, IsClaimedWithOneTap) {
    auto& panel = Open<RewardPanel>(GetParam());
    // Panels without a claimButton are claimed through the background.
    panel.claimButton ? panel.claimButton->Press() : panel.blackBg->clickButton->Press();
    game.Pass(8);
    EXPECT_EQ(told, "taken ");
    EXPECT_EQ(Player().GetCurCoin(), 100);
}
INSTANTIATE_TEST_SUITE_P(Rewards, EachPanel,
                         testing::Values(RewardPanelType::DefaultRewardPanel,
                                         RewardPanelType::ChestRewardPanel,
                                         RewardPanelType::NewPlayerPackageRewardPanel,
                                         RewardPanelType::ShopRewardPanel,
                                         RewardPanelType::ShopRewardPanel_IAP,
                                         RewardPanelType::ShopRewardPanel_IAPDiamond,
                                         RewardPanelType::DefaultRewardPanelWithBtn,
                                         RewardPanelType::MergeAreaChestRewardPanel,
                                         RewardPanelType::DefaultRewardPanelWithEffect));
}  // namespace
