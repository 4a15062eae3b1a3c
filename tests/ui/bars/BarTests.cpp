/*
 * Checks that the bars at the top of the screen show the player's numbers at the right moment.
 * Make builds a bar from its layout, and Count moves the game's clock and the bar's own update
 * together. The tests change the player's data first and then let the bar learn of it through a
 * landed icon, an event, a refresh or its own update. Times are chosen to fall in the middle and
 * after the end of a count.
 */
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "framework/core/Singleton.h"
#include "player/fronts/EnergyPasses.h"
#include "player/level/DTMergePlayerLevel.h"
#include "player/level/PlayerLevelModel.h"
#include "tests/harness/GiveTable.h"
#include "tests/ui/flights/FlightTest.h"
#include "ui/bars/CurrencyBars.h"
#include "ui/bars/EnergyBar.h"
#include "ui/bars/PlayerLevelBarManager.h"
#include "ui/buttons/DelayButton.h"

namespace {
struct BarTest : FlightTest {
    // Bound when the fixture is built, after its base, so the player data has to exist by then.
    PlayerDataComponent& player = *GameManager::PlayerData;

    template <class Bar>
    Bar& Make() {
        // Binding comes before OnInit, which may already need the parts that the layout supplies.
        Bar& bar = SceneObject::Create("bar").Add<Bar>();
        Layout::Bind(bar);
        bar.OnInit(nullptr, {}, {});
        return bar;
    }
    // The game goes on for so long, and the bar with it.
    void Count(UIForm& bar, double seconds) {
        // Frame does not update a bar that was made by hand, so the bar gets the same 64th of a
        // second here.
        for (double passed = 0; passed < seconds; passed += 1.0 / 64) {
            Frame();
            bar.OnUpdate(1.0f / 64, 1.0f / 64);
        }
    }
};

TEST_F(BarTest, ACounterCountsUpWhenItsIconLandsAndSpendsAtOnce) {
    player.AddCoin(150);
    // The player already owns all 150, but 50 are still on their way as an icon. The bar leaves
    // them out and starts at 100.
    const int icon = PendingItemPool::Instance().AddTask(MergeItemData::CointItemData(50), 1000);
    auto& bar = Make<CoinBarManager>();
    EXPECT_EQ(bar.numText->GetText(), "100");
    PendingItemPool::Instance().ExecuteTask(icon);
    Count(bar, 0.25);
    // Half of the way from 100 to 150 after half of the time; the tolerance allows for a frame or
    // so.
    EXPECT_NEAR(bar.GetShownNumber(), 125, 4);
    Count(bar, 0.3);
    EXPECT_EQ(bar.numText->GetText(), "150");

    player.AddCoin(1000);
    bar.Refresh(true);
    Count(bar, 0.25);
    // The count is on its way from 150 to 1150 when 1100 are spent. The bar must drop to 50 within
    // two frames and not finish counting up to a sum that is gone.
    player.UseCoin(1100);
    Count(bar, 0.02);
    EXPECT_EQ(bar.numText->GetText(), "50") << "in the middle of a count";

    bar.OnRelease();
    player.UseCoin(50);
    Count(bar, 0.1);
    EXPECT_EQ(bar.numText->GetText(), "50") << "a released bar hears of nothing";
}

TEST_F(BarTest, LargeNumbersAreShort) {
    auto& coins = Make<CoinBarManager>();
    // Thousands begin at 10000 and are rounded to the nearest one, so 12499 gives "12k" and 99999
    // gives "100k". Cards keep one decimal, as the last line shows.
    for (auto [amount, text] :
         {std::pair{9999, "9999"}, {10000, "10k"}, {12499, "12k"}, {99999, "100k"}}) {
        // Adds only the difference, so the total becomes the wanted amount.
        player.AddCoin(amount - player.GetCoinNum());
        coins.Refresh(false);
        EXPECT_EQ(coins.numText->GetText(), text);
    }
    player.SetAccelerateItem(12345);
    EXPECT_EQ(Make<AccelerateCardBarManager>().numText->GetText(), "12.3k");
}

TEST_F(BarTest, AccelerateCardsCountBothWays) {
    player.SetAccelerateItem(30);
    auto& bar = Make<AccelerateCardBarManager>();
    // The new total is set before the event is fired. The bar then counts down from 30 and passes
    // 20 halfway.
    player.SetAccelerateItem(10);
    GameManager::Event->Fire(AccelerateCardNumChangedEventArgs{-20});
    Count(bar, 0.25);
    EXPECT_NEAR(bar.GetShownNumber(), 20, 2);
    Count(bar, 0.4);
    EXPECT_EQ(bar.numText->GetText(), "10");
}

TEST_F(BarTest, EnergyShowsTheTimeUntilTheNextOneWhileSomeIsMissing) {
    player.Init();
    GameManager::MergeEnergy->Initialize();
    auto& bar = Make<EnergyBar>();
    EXPECT_FALSE(bar.m_TimerText->GetObject().IsActive());
    player.UseEnergy(1);
    GameManager::MergeEnergy->StartRestoreEnergy();
    Count(bar, 1.1);
    EXPECT_TRUE(bar.m_TimerTextBack->IsActive());
    // The expected times fit two minutes for one energy: after 1.1 seconds 118.9 are left, shown
    // as 01:58. After 61 more it is 57.9, and 62 more end the wait.
    EXPECT_EQ(bar.m_TimerText->GetText(), "01:58");
    Count(bar, 61);
    EXPECT_TRUE(bar.m_TimerText->GetText().starts_with("00:5")) << bar.m_TimerText->GetText();
    Count(bar, 62);
    EXPECT_FALSE(bar.m_TimerText->GetObject().IsActive());
}

struct EnergyPass : EnergyPasses, Singleton<EnergyPass> {
    int boost = 0;
    int TotalEnergyStorageBoost() const override { return boost; }
};

TEST_F(BarTest, EnergyThatIsFullOnceAPassEndsShowsNoTime) {
    EnergyPasses::Install<EnergyPass>();
    EnergyPass::Instance().boost = 20;
    player.Init();
    GameManager::MergeEnergy->Initialize();
    auto& bar = Make<EnergyBar>();
    EXPECT_TRUE(bar.m_TimerText->GetObject().IsActive());
    // The pass ends without an event and without a change of energy. The bar has to find out in
    // its own update that nothing is missing any more.
    EnergyPass::Instance().boost = 0;
    Count(bar, 1.1);
    EXPECT_FALSE(bar.m_TimerText->GetObject().IsActive());
    EXPECT_FALSE(bar.m_TimerTextBack->IsActive());
}

TEST_F(BarTest, ManyIconsAtOnceMoveTheBarOnce) {
    PunchGate gate(0.15f);
    int passed = 0;
    // The calls come at 0, 0.02 and so on to 0.08, and only the first may pass. The clock then
    // stands at 0.1, and 0.06 more make 0.16 since that pass. If refused calls started the wait
    // anew, the gate would still be shut.
    for (int i = 0; i < 5; ++i, Frame(0.02)) passed += gate.Pass();
    EXPECT_EQ(passed, 1);
    Frame(0.06);
    EXPECT_TRUE(gate.Pass());
}

TEST_F(BarTest, TheLevelBarShowsTheLowestLevelWhoseRewardWaits) {
    DTMergePlayerLevel table;
    table.mergePlayerLevelData.resize(8);
    for (int i = 0; i < 8; ++i) {
        table.mergePlayerLevelData[i].level = i + 1;
        table.mergePlayerLevelData[i].expNeededToLevelUp = 120;
    }
    // The table has to be in place before the bar works out a level from it.
    GiveTable(std::move(table));

    player.SetExp(30);
    auto& bar = Make<PlayerLevelBarManager>();
    EXPECT_EQ(bar.playerLevelText->GetText(), "1");
    EXPECT_FLOAT_EQ(bar.playerEXPFillImage->GetFill(), 0.25f);
    EXPECT_FALSE(bar.canClaimEffect->IsActiveSelf());

    // 660 points at 120 a level are halfway through level 6. With rewards 1 to 3 claimed the bar
    // stays at 4, full and beating, until that reward is fetched.
    player.SetExp(5 * 120 + 60);
    for (int level = 1; level <= 3; ++level) player.SetTargetLevelRewardIsClaimed(level);
    bar.RefreshPlayerLevelAndExp(false);
    Pass(0.6);
    EXPECT_EQ(bar.playerLevelText->GetText(), "4");
    EXPECT_FLOAT_EQ(bar.playerEXPFillImage->GetFill(), 1);
    EXPECT_TRUE(bar.canClaimEffect->IsActiveSelf());
    EXPECT_TRUE(Motion::IsTweening(bar.GetTransform()));
    bar.OnFlyHit({});
    Pass(0.5);
    EXPECT_TRUE(Motion::IsTweening(bar.GetTransform())) << "a star has landed on it";

    for (int level = 4; level <= 5; ++level) player.SetTargetLevelRewardIsClaimed(level);
    // No time passes before the checks, so the refresh has to stop the beat and restore the scale
    // itself.
    bar.RefreshPlayerLevelAndExp(true);
    EXPECT_EQ(bar.playerLevelText->GetText(), "6");
    EXPECT_FALSE(Motion::IsTweening(bar.GetTransform()));
    EXPECT_EQ(bar.GetTransform().GetScale().x, 1)
        << "though it was stopped in the middle of a beat";

    for (int level = 6; level <= 8; ++level) player.SetTargetLevelRewardIsClaimed(level);
    // 990 points are 30 beyond the 960 of all eight levels. There is no ninth entry to measure
    // against, so the bar shows 9 and stays full.
    player.SetExp(8 * 120 + 30);
    bar.RefreshPlayerLevelAndExp(true);
    EXPECT_EQ(bar.playerLevelText->GetText(), "9");
    EXPECT_FLOAT_EQ(bar.playerEXPFillImage->GetFill(), 1) << "no level follows";
}
}  // namespace
