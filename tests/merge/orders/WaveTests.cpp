// Waves of orders pay a silver dish, every fifth a gold dish besides.
#include "account/EvaluationScreens.h"
#include "framework/events/CommonEventArgs.h"
#include "merge/orders/OrderWaveTables.h"
#include "merge/orders/OrderWaves.h"
#include "player/MergeGuideType.h"
#include "rewards/panels/DishScreens.h"
#include "tables/DataTableComponent.h"
#include "tests/harness/GiveSettings.h"
#include "tests/merge/orders/OrderPlayTest.h"

namespace {
// Puts the player one order short of the end of a wave, serves order 10706 and follows the dishes
// until the board is free again. NearEndOf sets the progress, ServeLast taps the card without
// waiting for the outcome, Collect taps a dish away, and ExpectFreeToPlay checks that nothing is
// left in the way. Energy is counted from the level noted by the constructor. The rating test at
// the end does without the fixture and starts a game with settings of its own.
struct Waves : OrderPlayTest {
    int energy = 0;

    Waves() {
        SetLevel(2);  // one order brings no new one
        ComeTo(10706);
        Player().AddEnergy(500, PlayerDataComponent::EnergySource::Other);  // none comes back
        // Has to be read after the 500 are added, or they would count as won.
        energy = Player().GetEnergy();
    }
    int EnergyWon() const { return Player().GetEnergy() - energy; }
    // Takes the first energy item of a dish, and 0 if it holds none.
    static int EnergyIn(const std::vector<MergeItemData>& dish) {
        const auto energy = std::ranges::find_if(dish, &MergeItemData::IsEnergy);
        return energy == dish.end() ? 0 : energy->itemNum;
    }
    // The silver dish of wave 5 and the first gold dish together, read from the tables so that the
    // expected sum follows them.
    static int EnergyOfWave5() {
        return EnergyIn(TableOf<DTOrderSingleWaveReward>()
                            ->GetOrderSingleWaveReward(5)
                            ->RewardItemDataList()) +
               EnergyIn(TableOf<DTOrderMultiWaveReward>()
                            ->GetOrderMultiWaveReward(1)
                            ->RewardItemDataList());
    }
    // One order short of the end of this wave.
    static void NearEndOf(int wave) {
        const auto* row = TableOf<DTOrderSingleWaveReward>()->GetOrderSingleWaveReward(wave);
        Player().SetOrderSingleWaveRewardIndexAndProgress(wave, row->orderNum - 1);
        // The -1 does not act as a count: from here the end of wave 1 leaves a progress of 1, not
        // 0, and the end of wave 5 brings the gold dish.
        MergeModel::Instance().Data.orderMultiWaveRewardProgress = -1;
    }
    void ServeLast() {
        Provide(10706);
        TapServe(10706);
    }
    template <class Panel>
    static bool IsShown() {
        // Also false when no panel is open, since the cast of a null pointer gives null.
        return dynamic_cast<Panel*>(RewardManager::Instance().CurrentRewardPanel());
    }
    template <class Panel>
    void Collect() {
        ASSERT_TRUE(game.Until(IsShown<Panel>));
        // Gives up after 20 rounds, which is 14 seconds of game time, so a panel that never closes
        // fails the test instead of hanging it.
        for (int taps = 0; taps < 20 && IsShown<Panel>(); ++taps) {
            game.Pass(0.7);
            // Asked again because the panel may have closed during the pause, and the tap would
            // then land on whatever lies behind it.
            if (IsShown<Panel>()) game.Tap({540, 1700});
        }
        ASSERT_FALSE(IsShown<Panel>());
    }
    void ExpectFreeToPlay() {
        game.Pass(5);
        EXPECT_FALSE(Screens::IsMasked());
        EXPECT_EQ(RewardManager::Instance().CurrentRewardPanel(), nullptr);
        EXPECT_EQ(GameRun::OpenStep(), "");
        EXPECT_FALSE(Bar().GetDelayRefreshLayout());
        Ids cards = Cards();
        // Sorted because the order of the cards in the bar does not matter here.
        std::ranges::sort(cards);
        ASSERT_EQ(cards, (Ids{10801, 10802, 10803}));
        // A card left at another scale would mean that its entrance never finished.
        EXPECT_EQ(Card(10803).GetContainer()->GetScale(), Vector2(1, 1));
    }
};
}  // namespace

TEST_F(Waves, TheLastOrderOfAWaveBringsItsDish) {
    NearEndOf(1);
    ServeLast();
    ASSERT_TRUE(game.Until(Screens::IsMasked));
    // The expectation sits inside the condition, so it is checked again and again for as long as
    // the mask is up.
    game.Until([&] {
        EXPECT_EQ(Player().GetCurEnergy(), energy) << "the counter waits for the dish";
        return !Screens::IsMasked();
    });
    EXPECT_TRUE(IsShown<SilverDishRewardPanel>()) << "no touch gets in between";
    Collect<SilverDishRewardPanel>();
    ExpectFreeToPlay();
    EXPECT_EQ(EnergyWon(), 20);
    EXPECT_EQ(Player().GetOrderSingleWaveRewardIndex(), 2);
    EXPECT_EQ(Player().GetOrderSingleWaveRewardProgress(), 0);
    EXPECT_EQ(Player().GetOrderMultiWaveRewardProgress(), 1);
}

TEST_F(Waves, TheFifthBringsAGoldDishToo) {
    NearEndOf(5);
    ServeLast();
    Collect<SilverDishRewardPanel>();
    Collect<GoldDishRewardPanel>();
    ExpectFreeToPlay();
    EXPECT_EQ(EnergyWon(), EnergyOfWave5());
    EXPECT_EQ(Player().GetOrderMultiWaveRewardProgress(), 0);
}

TEST_F(Waves, WaveWithoutRewardsLeavesTheBoardPlayable) {
    // The gold table loses its rows, but the silver rows have to stay, because NearEndOf looks up
    // orderNum in them.
    TableOf<DTOrderMultiWaveReward>()->multiWaves.clear();
    for (auto& wave : TableOf<DTOrderSingleWaveReward>()->waves)
        wave.reward = wave.reward_251208 = "";
    NearEndOf(5);
    ServeLast();
    ExpectFreeToPlay();
    // The wave counts as finished even though it had nothing to give.
    EXPECT_EQ(Player().GetOrderSingleWaveRewardIndex(), 6);
}

TEST_F(Waves, WhatWasDueWhenTheGameEndedIsPaidOnceOnTheNextVisit) {
    NearEndOf(5);
    ServeLast();
    game.Pass(0.6);
    const auto comeBack = [this] {
        game.KillAndRestart();
        game.Pass(0.6);  // the map comes in
        game.TapOn("playButton");
    };
    comeBack();
    // The silver dish is seen but not collected before the game is killed again. The next visit
    // goes on with the gold one, and the sum below still holds the silver dish's energy once.
    ASSERT_TRUE(game.Until(IsShown<SilverDishRewardPanel>));
    comeBack();
    Collect<GoldDishRewardPanel>();
    ExpectFreeToPlay();
    EXPECT_EQ(EnergyWon(), EnergyOfWave5());
}

TEST(RatingQuestion, NothingThatFollowsAnOrderOpensOverIt) {
    GameRun::Settings settings = OrderPlayTest::OnTheMap();
    settings.features.names = {"Guide"};
    GameRun game(settings);
    const GiveSettings mailbox("support.mail = help@example.org");
    MainBoard::Open(game);
    Device::PretendNetwork(true);
    PlayerDataComponent& player = *GameManager::PlayerData;
    player.RestartTargetGuide(static_cast<int>(MergeGuideType::Evaluation));
    player.SetOrderSingleWaveRewardIndexAndProgress(5, 0);
    bool goesOn = false;
    Living ear;
    GameManager::Event->Subscribe<CommonEventArgs>(On(&ear, [&](const CommonEventArgs& event) {
        // Once heard it stays true, whatever other events follow.
        goesOn |= event.Type == CommonEventType::StartMainBoardFinishTaskProcess;
    }));

    OrderWaves::Instance().CheckOrderMultiWaveRewardAndTaskPassOpen(true);
    game.Pass(1);
    auto* question = GameManager::UI->GetUIForm<EvaluationMenu>();
    ASSERT_TRUE(question);
    game.TapOn(question->Star_Btns[2]->GetObject());
    game.Pass(0.5);
    game.TapOn(question->rateButton->GetObject());
    game.Pass(1);
    EXPECT_TRUE(GameManager::UI->IsShown<EvaluationContactUsMenu>());
    // The process after an order must stay on hold while the player is busy with the rating and
    // the menu that follows it; going back releases it.
    EXPECT_FALSE(goesOn);
    game.Back();
    game.Pass(1);
    EXPECT_TRUE(goesOn);
}
