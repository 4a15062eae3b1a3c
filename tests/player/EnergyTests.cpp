/*
 * Checks how energy returns with time: in running frames, over one long frame, while the game is
 * closed, and under passes that speed it up. The fixture installs its own passes and sets up the
 * player and the energy component, in that order, after each start. Without a pass one point takes
 * 120 seconds, and restoring stops at 100.
 */
#include "player/fronts/EnergyPasses.h"
#include "tests/player/PlayerTest.h"

namespace {
// Passes as a test wants them.
class SomePasses : public EnergyPasses {
public:
    static SomePasses& Instance() {
        static SomePasses passes;
        return passes;
    }
    std::vector<Pass> Passes() const override { return passes; }
    std::int64_t LastRefreshTimestamp() const override { return refreshed; }
    std::vector<Pass> passes;
    std::int64_t refreshed = 0;
};

struct Energy : PlayerTest {
    Energy() {
        EnergyPasses::Install<SomePasses>();
        // The passes are static, so they are cleared before each test here and again when it ends.
        SomePasses::Instance() = {};
        Begin();
    }
    ~Energy() override { SomePasses::Instance() = {}; }
    void Begin() {
        Player().Init();
        GameManager::MergeEnergy->Initialize();
        HearCounters();
    }
    void Have(int energy) {
        // Empties the energy first, so the amount is exact; Told then discards the changes this
        // caused.
        Player().UseEnergy(Player().GetEnergy());
        Player().AddEnergy(energy, PlayerDataComponent::EnergySource::Other);
        Told();
    }
    void Away(double seconds) {
        Frame();
        // The engine is gone while the clock advances, so the time can only be made up by the
        // start that follows.
        engine.reset();
        time->Advance(seconds);
        Start();
        Begin();
    }
    // Seconds already gathered towards the next point, out of 120.
    double Timer() const { return 120 - GameManager::MergeEnergy->RemainRestoreTime(); }
};

TEST_F(Energy, ComesBackOneByOneUpToTheMost) {
    Player().UseEnergy(5);
    EXPECT_EQ(Told(), "energy-5 ");
    std::string heard;
    // Five points need 600 of the 700 seconds; after that restoring has to be off.
    for (int second = 0; second < 700; ++second) {
        Frame(1);
        heard += Told();
    }
    EXPECT_EQ(heard, "energy+1 energy+1 energy+1 energy+1 energy+1 ");
    EXPECT_FALSE(GameManager::MergeEnergy->IsRestoring());
    DateTime start;
    EXPECT_FALSE(GameManager::MergePlayerData->GetSavedEnergyDateTime(start));
}

TEST_F(Energy, ComesBackWhileNobodyPlays) {
    Have(40);
    Away(1800);
    // 1800 seconds give 15 points on top of 40. The three days below would give 2160 and are cut
    // at 100.
    EXPECT_EQ(Player().GetEnergy(), 55);
    Away(3 * 86'400);
    EXPECT_EQ(Player().GetEnergy(), 100);
    EXPECT_FALSE(GameManager::MergeEnergy->IsRestoring());
}

TEST_F(Energy, LongFrameRestoresAllEnergyOfItsTime) {
    Have(40);
    const double before = Timer();
    // Brings the gathered time to 250 seconds: two points and 10 seconds over. With the 115 below
    // that makes 125, enough for a third point.
    Frame(250 - before);
    EXPECT_EQ(Player().GetEnergy(), 42);
    EXPECT_NEAR(Timer(), 10, 1);
    Frame(115);
    EXPECT_EQ(Player().GetEnergy(), 43);
}

TEST_F(Energy, RewardsMayExceedTheMost) {
    Player().AddEnergy(20, PlayerDataComponent::EnergySource::Reward);
    Player().UseEnergy(10);
    // 100 + 20 - 10 is 110, still above the most, so nothing is restored; only the next 15, down
    // to 95, start it.
    EXPECT_FALSE(GameManager::MergeEnergy->IsRestoring());
    EXPECT_EQ(Player().GetEnergy(), 110);
    Player().UseEnergy(15);
    EXPECT_TRUE(GameManager::MergeEnergy->IsRestoring());
}

TEST_F(Energy, PassesCountUntilTheyEnd) {
    Have(40);
    const auto& energy = *GameManager::MergeEnergy;
    const DateTime from = DateTime::Of(2026, 5, 4, 12);
    auto& passes = SomePasses::Instance();
    passes.passes = {{from.AddSeconds(1800), 60, 50}};
    // The pass gives a point every 60 seconds for its 1800 seconds, which makes 30, and the other
    // 1800 at 120 seconds make 15. Over a longer time the count stops at 60, the room between 40
    // and 100.
    EXPECT_EQ(energy.CalcEnergyRestoreCount(from, from.AddSeconds(3600)).count, 30 + 15);
    EXPECT_EQ(energy.CalcEnergyRestoreCount(from, from.AddSeconds(1e6)).count, 60);

    passes.passes.clear();
    // Before the last refresh no pass counts, and what was begun then is not carried over.
    passes.refreshed = from.ToUtc().UnixSeconds() + 50;
    // Counting starts 50 seconds late, so 1750 seconds remain: 14 points use 1680 and leave 70.
    const auto split = energy.CalcEnergyRestoreCount(from, from.AddSeconds(1800));
    EXPECT_EQ(split.count, 14);
    EXPECT_EQ(split.remainder, 70);
    // An end before the start counts as no time, not as a loss.
    EXPECT_EQ(energy.CalcEnergyRestoreCount(from, from.AddSeconds(-1)).count, 0);
}
}  // namespace
