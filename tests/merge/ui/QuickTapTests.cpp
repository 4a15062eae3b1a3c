// Somebody taps a generator quickly, and goes on when it has nothing more to give.
#include "rewards/RewardManager.h"
#include "rewards/RewardPanel.h"
#include "tests/harness/Belongings.h"
#include "tests/merge/ui/BarTest.h"

namespace {
struct QuickTaps : BarTest, testing::WithParamInterface<double> {
    static GameRun::Settings WithTheOffer() {
        GameRun::Settings settings = OnTheMap();
        settings.features.names = {"TurboPack"};
        settings.screen = {1080, 2400};
        return settings;
    }
    QuickTaps() : BarTest(WithTheOffer()) {
        SetLevel(5);
        SetDiamonds(100);
    }
    std::function<void()> beforeTaps = [] {};

    // The popup's button comes up over this square. Tells what the player owns of something after
    // ten taps, and after one more that follows a moment's rest.
    std::string Tap(int row, int column, int usesLeft, const char* place, const char* thing) {
        const auto owned = [=] { return Belongings::Now().things[place][thing]; };
        Put(BreadBasket, row, column)->curManualCapacity = usesLeft;
        TapSquare(row, column);
        beforeTaps();
        const Vector2 finger = PointOf(row, column);
        for (int i = 0; i < 10; ++i) {
            game.Tap(finger);
            game.Pass(GetParam() - 0.05);
        }
        game.Pass(1);
        const double before = owned();
        game.Tap(finger);
        Settle();
        return Format("{0}, then {1}", before, owned());
    }
};

TEST_P(QuickTaps, BuyNoEnergy) {
    Player().UseEnergy(Player().GetEnergy() - 2);
    EXPECT_EQ(Tap(4, 4, 20, "purse", "diamonds"), "100, then 90");
}

// No click reaches the board then, which asks the finger itself.
TEST_P(QuickTaps, BuyNoEnergyWhileAClaimedRewardFlies) {
    Player().UseEnergy(Player().GetEnergy());
    beforeTaps = [this] {
        auto& rewards = RewardManager::Instance();
        rewards.AddNeedGetReward(MergeItemData::CointItemData(5), "test");
        rewards.ShowNeedGetRewards(RewardPanelType::ShopRewardPanel);
        game.Pass(2);
        game.TapOn(rewards.CurrentRewardPanel()->claimButton->GetObject());
        game.Pass(0.5);
    };
    EXPECT_EQ(Tap(4, 4, 20, "purse", "diamonds"), "100, then 90");
}

TEST_P(QuickTaps, BuyNoStopwatch) {
    EXPECT_EQ(Tap(6, 3, 2, "waiting", "Stopwatch_1(102255)"), "0, then 1");
}

INSTANTIATE_TEST_SUITE_P(AtAnyPace, QuickTaps, testing::Values(0.1, 0.2, 0.35, 0.6));
}  // namespace
