// A player who travels, or whose clock changes to or from summer time, while the game is closed.
#include "engine/frame/Clock.h"
#include "player/energy/MergeEnergyComponent.h"
#include "player/saves/SaveDataUtil.h"
#include "tests/harness/TimeZone.h"
#include "tests/merge/PlayTest.h"

namespace {
struct Journey : PlayTest {
    // Energy that came back within an hour, with these time zones before and after it.
    int EnergyAfterAnHour(const char* before, const char* after) {
        const TimeZone home(before);
        GameManager::MergeEnergy->Initialize();
        Player().UseEnergy(Player().GetEnergy());
        game.Pass(1);
        const TimeZone abroad(after);
        game.RestartAfter(3600);
        return Player().GetEnergy();
    }
};

TEST_F(Journey, EnergyComesBackAsLongAsItReallyTook) {
    constexpr const char *West = "PST8", *Home = "CET-1", *East = "JST-9";
    const int usual = EnergyAfterAnHour(Home, Home);
    EXPECT_GE(usual, 30);
    EXPECT_EQ(EnergyAfterAnHour(Home, West), usual);
    EXPECT_EQ(EnergyAfterAnHour(Home, East), usual);
}

TEST_F(Journey, EnergyComesBackAsLongOnAnotherDeviceFarAway) {
    for (const char* abroad : {"CET-1", "PST8", "JST-9"}) {
        std::string save;
        {
            const TimeZone home("CET-1");
            GameManager::MergeEnergy->Initialize();
            Player().UseEnergy(Player().GetEnergy());
            game.Pass(1);
            save = SaveDataUtil::SaveToString();
        }
        const TimeZone there(abroad);
        game.Sleep(3600);
        EXPECT_TRUE(SaveDataUtil::LoadFromString(save, SaveDataUtil::GameTime::Keep,
                                                 SaveDataUtil::StoreRest::Delete));
        EXPECT_EQ(Player().GetEnergy(), 30) << abroad;
    }
}
}  // namespace
