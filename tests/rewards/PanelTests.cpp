/*
 * Plays reward panels from opening to claim in a game with laid-out screens. Rewards are queued,
 * ShowNeedGetRewards opens a panel of the given type, game.Pass lets its animations run, and a
 * press or the passing of time claims it, after which the callback writes into `told`.
 * Replacements for the ads and the decoration records let the tests offer an ad, fill star boxes
 * and count what follows a decoration step. The parameterised tests at the end repeat the same two
 * checks for a list of panel types.
 */
#include "engine/ui/Button.h"
#include "framework/core/Singleton.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/fronts/AdsFront.h"
#include "player/fronts/DecorationRecords.h"
#include "rewards/panels/ChestScreens.h"
#include "rewards/panels/DishScreens.h"
#include "tests/rewards/RewardTest.h"
#include "ui/BlackBgManager.h"
#include "ui/buttons/DelayButton.h"

namespace {
// One flag decides both whether an ad is loaded and whether the star chest may offer it. The type
// of the ad shown is kept, so that a test can fire the event that belongs to it.
struct TestAds : AdsFront, Singleton<TestAds> {
    bool isOffered = false;
    std::string shown;
    bool CheckRewardedAdIsLoaded() const override { return isOffered; }
    bool ShowRewardedAd(const std::string& type) override { return shown = type, true; }
    bool AllowDecorationStarChest() const override { return isOffered; }
};

// Two boxes: ten stars for 100 coins, twenty for 200.
struct TwoBoxes : DecorationRecords, Singleton<TwoBoxes> {
    int index = 1, progress = 0;
    int areaChecks = 0;  // the last link of what follows a decoration step
    std::optional<StarBox> GetStarTreasureBox(int box) const override {
        // An empty result marks the end of the boxes, so an index of 3 means that all have been
        // opened.
        if (box > 2) return std::nullopt;
        return StarBox{10 * box, {MergeItemData::CointItemData(100 * box)}};
    }
    int GetStarTreasureBoxIndex() const override { return index; }
    int GetStarTreasureBoxProgress() const override { return progress; }
    void SetStarTreasureBoxIndexAndProgress(int box, int stars) override {
        index = box;
        progress = stars;
    }
    // The method is const, so it counts through Instance(). It reports false, an area that is not
    // complete.
    bool CheckTargetAreaIsComplete(int) const override { return ++Instance().areaChecks, false; }
};

struct Panels : LaidOutRewardTest {
    Panels() { AdsFront::Install<TestAds>(); }

    // Queues 100 coins, opens the panel and gives it five seconds to settle. The cast to a
    // reference throws if the panel is of another class, so a wrong mapping from type to panel
    // fails here.
    template <class Panel>
    Panel& Open(RewardPanelType type) {
        Rewards().AddNeedGetReward(Coins(100), "test");
        Rewards().ShowNeedGetRewards(type, false, Tell("taken"));
        game.Pass(5);
        return dynamic_cast<Panel&>(*Rewards().CurrentRewardPanel());
    }
};

TEST_F(Panels, ACoveredDishIsOpenedBeforeItIsClaimed) {
    auto& panel = Open<DishPanel>(RewardPanelType::SilverDishRewardPanel);
    EXPECT_TRUE(Rewards().BlocksBoard());
    // A tap on the background while the dish is covered must not claim anything.
    panel.blackBg->clickButton->Press();
    game.Pass(5);
    EXPECT_TRUE(Rewards().CurrentRewardPanel()) << "it was claimed unopened";
    // This press lifts the cover. The same tap on the background then claims.
    panel.fullScreenButton->Press();
    game.Pass(5);
    panel.blackBg->clickButton->Press();
    game.Pass(5);
    EXPECT_EQ(told, "taken ");
    EXPECT_FALSE(Rewards().BlocksBoard());
}

TEST_F(Panels, TouchesWaitForTheIconsAlsoAfterALongLook) {
    auto& panel = Open<RewardPanel>(RewardPanelType::DefaultRewardPanel);
    game.Pass(10);
    panel.blackBg->clickButton->Press();
    // Half a second after the tap the icons are still on their way, so the callback has not run
    // and ClearBg is active.
    game.Pass(0.5);
    EXPECT_EQ(told, "");
    EXPECT_TRUE(panel.ClearBg->IsActive());
    game.Pass(5);
    EXPECT_EQ(told, "taken ");
}

TEST_F(Panels, TheRaysOfAnOpenChestLieBehindTheButtonThatClaims) {
    auto& panel = Open<ClaimChestPanel>(RewardPanelType::FarmActivityChestRewardPanel);
    const SceneObject& tip = *panel.claimButton->GetObject().GetParent();
    // The later sibling is drawn in front, so the parent of the button needs the higher index.
    EXPECT_GT(tip.SiblingIndex(), panel.chestRoot->GetObject().SiblingIndex());
}

TEST_F(Panels, TheStarBoxIsTakenByItselfWithoutAnAdOnOffer) {
    Rewards().AddNeedGetReward(Coins(100), "test");
    Rewards().ShowNeedGetRewards(RewardPanelType::MergeDecorationChestRewardPanel, false,
                                 Tell("taken"));
    // Nothing is pressed: the panel claims by itself within these 12 seconds.
    game.Pass(12);
    EXPECT_EQ(told, "taken ");
}

TEST_F(Panels, AnAdDoublesTheStarBoxOnce) {
    TestAds::Instance().isOffered = true;
    DecorationRecords::Install<TwoBoxes>();
    // Ten stars just fill the first box, which is worth 100 coins.
    TwoBoxes::Instance().progress = 10;
    Player().CheckStarTreasureBoxRewardAndAreaFinished();
    game.Pass(5);
    auto& panel = dynamic_cast<MergeDecorationChestRewardPanel&>(*Rewards().CurrentRewardPanel());
    // An event for an ad of another type must not double the box.
    GameManager::Event->Fire(RewardAdEarnedRewardEventArgs{true, "AnotherAd"});
    game.Pass(1);
    EXPECT_EQ(Player().GetCoinNum(), 100);

    panel.watchAdsButton->Press();
    game.Pass(1);
    // The event arrives twice, but the coins go from 100 to 200, not to 300.
    for (int i = 0; i < 2; ++i)
        GameManager::Event->Fire(RewardAdEarnedRewardEventArgs{true, TestAds::Instance().shown});
    game.Pass(8);
    EXPECT_EQ(Player().GetCoinNum(), 200);
    EXPECT_EQ(Rewards().NeedGetRewardCount(), 0) << "the next panel would show them again";
    // What follows the decoration step runs once, although the panel was held up by the ad.
    EXPECT_EQ(TwoBoxes::Instance().areaChecks, 1);
}

TEST_F(Panels, AStarBoxTakenWithoutItsAdIsNotPaidByThatOfALaterReward) {
    DecorationRecords::Install<TwoBoxes>();
    TwoBoxes::Instance().progress = 10;
    Player().CheckStarTreasureBoxRewardAndAreaFinished();
    // Long enough for the panel of the star box to close untouched, which the next line asserts.
    game.Pass(12);
    ASSERT_FALSE(Rewards().CurrentRewardPanel());
    Open<RewardPanel>(RewardPanelType::DefaultRewardPanel);
    // The box paid 100 and Open another 100. Doubling now must add nothing, as the box is gone and
    // the later reward has no ad of its own.
    Rewards().DoubleReward();
    EXPECT_EQ(Player().GetCoinNum(), 200);
}

TEST_F(Panels, StarBoxesOpenOneAtAStepAndAllAtOneClick) {
    DecorationRecords::Install<TwoBoxes>();
    // A plain step opens one box at most: 35 stars pay for box 1 and leave 25, though box 2 needs
    // just 20. One click goes on while the stars last: 99 - 10 - 20 = 69 left, 100 + 200 = 300
    // coins and index 3. With 25 stars it stops after box 1, as the 15 left are too few for box 2.
    const struct {
        bool isOneClick;
        int stars, coins, nextBox, starsLeft;
    } cases[] = {{false, 9, 0, 1, 9},
                 {false, 35, 100, 2, 25},
                 {true, 9, 0, 1, 9},
                 {true, 25, 100, 2, 15},
                 {true, 99, 300, 3, 69}};
    TwoBoxes& boxes = TwoBoxes::Instance();
    for (auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        // Coins add up over the cases, so each compares the difference. The records are shared as
        // well and are set back below.
        const int coins = Player().GetCoinNum();
        boxes.SetStarTreasureBoxIndexAndProgress(1, each.stars);
        boxes.areaChecks = 0;
        if (each.isOneClick) {
            Player().CheckStarTreasureBoxRewardAndAreaFinished_OneClick();
        } else {
            Player().CheckStarTreasureBoxRewardAndAreaFinished();
        }
        EXPECT_EQ(Player().GetCoinNum() - coins, each.coins);
        EXPECT_EQ(boxes.index, each.nextBox);
        EXPECT_EQ(boxes.progress, each.starsLeft);
        // With no box to show, the check has run already (1). Otherwise it is held back (0) until
        // the panel has closed.
        EXPECT_EQ(boxes.areaChecks, each.coins == 0) << "what follows waits for the panel";
        game.Pass(12);
        EXPECT_EQ(boxes.areaChecks, 1);
    }
}

// Each panel of the class's own kind opens and is claimed with one tap.
struct EachPanel : Panels, testing::WithParamInterface<RewardPanelType> {};

TEST_P(EachPanel, IsClaimedWithOneTap) {
    auto& panel = Open<RewardPanel>(GetParam());
    // Some of the types have a button for claiming; the others are claimed with a tap on the
    // background.
    if (panel.claimButton) {
        panel.claimButton->Press();
    } else {
        panel.blackBg->clickButton->Press();
    }
    game.Pass(8);
    EXPECT_EQ(told, "taken ");
    EXPECT_EQ(Player().GetCurCoin(), 100);
}

TEST_P(EachPanel, MakesWayForTheNextOneAtAnyMoment) {
    // Interrupts the panel after 0.2, 0.4 and so on up to 2.2 seconds. Counting in whole tenths
    // keeps rounding errors from piling up.
    for (int tenths = 2; tenths < 24; tenths += 2) {
        told.clear();
        Rewards().AddNeedGetReward(Coins(1), "test");
        Rewards().ShowNeedGetRewards(GetParam(), false, Tell("taken"));
        game.Pass(tenths / 10.0);
        Rewards().AddNeedGetReward(Coins(1), "test");
        // Asks for the next reward while the first may still be opening, waiting or flying. Both
        // callbacks must run, once each and in this order.
        Rewards().ShowNeedGetRewards(RewardPanelType::None, true, Tell("next"));
        game.Pass(8);
        EXPECT_EQ(told, "taken next ");
        // The interrupted panel must not be left behind beneath the reward manager.
        EXPECT_EQ(Rewards().GetObject().FindAllBeneath<RewardPanel>(true).size(), 0u) << tenths;
    }
}
// A type belongs in this list if a single tap claims it. SilverDishRewardPanel does not, since it
// has to be opened first.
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
