// An event costs nothing while it sleeps: with every feature awake, its pictures are not even
// looked up outside its days.
#include <gmock/gmock.h>

#include "engine/draw/AtlasUse.h"
#include "engine/frame/Device.h"
#include "tests/lives/Life.h"

namespace {
using Names = std::vector<std::string>;

struct Sleeper {
    const char* life;  // tells the days of one run
    Names atlases;
    bool isPersonal = false;  // begins on any date
};

const Sleeper Sleepers[] = {
    {"Farm", {"FarmAtlas", "FBAtlas"}},
    {"Cake", {"CakeAtlas", "CBAtlas"}},
    {"Wish", {"WishAtlas", "WBAtlas"}},
    {"Colossal", {"ColossalAtlas", "CoBAtlas"}},
    {"Rebate", {"RebateAtlas", "RBAtlas"}},
    {"Excavation", {"CellarAtlas", "EXCVBAtlas"}},
    {"SmallBoard", {"MeadowAtlas"}},
    {"GateBoard", {"SewingAtlas"}},
    {"BoardPass", {"BoardPassAtlas"}},
    {"Penguin", {"PenguinAtlas", "PenguinIconAtlas"}},
    {"Streak", {"StreakAtlas", "StreakIconAtlas"}},
    {"Race", {"RaceAtlas", "RaceIconAtlas", "UIRaceActivityV2"}},
    {"Park", {"ParkAtlas"}},
    {"Bingo", {"BingoAtlas"}},
    {"TeamRank", {"TeamRankAtlas", "TeamFlagAtlas"}},
    {"Wheel", {"LotteryWheelAtlas"}},
    {"WheelV2", {"LotteryWheelV2Atlas"}},
    {"RockParty", {"RockPartyAtlas"}},
    {"AirDrop", {"AirDropAtlas"}},
    {"SevenDay", {"SevenDayAtlas"}},
    {"TimedOrder", {"TimedOrderAtlas"}},
    {"RecycleV2", {"RecycleAtlas"}},
    {"EnergyChallenge", {"WindmillAtlas"}, true},
    {"PackChallenge", {"StampClubAtlas"}},
    {"Jungle", {"JungleAtlas"}},
    {"CatRescue", {"CatRescueAtlas"}},
    {"Crayon", {"CrayonAtlas"}},
    {"Petal", {"PetalAtlas"}},
    {"Cooking", {"SoupAtlas"}},
    {"Jigsaw", {"JigsawAtlas"}},
    {"Parrot", {"ParrotAtlas"}},
    {"BubbleSale", {"WashingAtlas"}},
    {"EndlessTreasureType2", {"ShellAtlas"}},
    {"ClimbingPack", {"AppleAtlas"}},
    {"ComboFivePack", {"BasketAtlas"}},
    {"OnePlusTwoPack",
     {"SunFeastAtlas", "RabbitFeastAtlas", "PumpkinFeastAtlas", "SnowFeastAtlas"}},
    {"SpirePack", {"SpireAtlas"}},
    {"BlackFridayPack", {"MarketAtlas"}},
    {"StackedPack", {"CakePackAtlas"}},
    {"MatrixPack", {"HamperAtlas"}},
    {"PiggyBank", {"PiggyAtlas"}, true},
    {"EndlessEnergy", {"LadderAtlas"}},
};

struct SleepingEvents : testing::Test {
    static GameRun::Settings Settings() {
        GameRun::Settings with;
        with.begin = GameRun::Begin::Map;
        with.assets = Device::AssetFolder();
        with.start = DateTime::Of(2024, 1, 8, 12);  // before the calendar begins
        return with;
    }

    void Wake(int level, int wave) {
        visitor.BecomePlayer(level, wave);
        game.WakeAtNextStart(Features::Choice::Everything());
    }

    // Starts the game, and walks over the map and the board.
    void VisitAt(DateTime moment) {
        visitor.ComeBackAt(moment);
        visitor.GoToBoard();
        visitor.GoToMap();
    }

    static Names InUse(const Sleeper& sleeper) {
        const std::set<std::string> inUse = Pictures::AtlasesInUse();
        Names own = sleeper.atlases;
        std::erase_if(own, [&](const std::string& atlas) { return !inUse.contains(atlas); });
        return own;
    }

    GameRun game{Settings()};
    Visitor visitor{game};
};

TEST_F(SleepingEvents, OpenNoAtlasBeforeTheCalendarBegins) {
    Wake(37, 90);
    VisitAt(visitor.Now());
    visitor.GoToBoard();
    visitor.MergeTwo();
    visitor.ServeOrder();
    visitor.Settle();
    EXPECT_THAT(Pictures::AtlasesInUse(), testing::Contains("PropAtlas"));
    for (const Sleeper& each : Sleepers)
        if (!each.isPersonal) EXPECT_EQ(InUse(each), Names{}) << each.life;
    // The lives of these name no day on which they are over.
    const Names others{"FeverAtlas", "FrostAtlas", "MastersAtlas", "UIMainBoardAA_Masters"};
    EXPECT_EQ(InUse({"", others}), Names{});
}

// Passes that follow one another without a pause.
TEST_F(SleepingEvents, PassesOpenNoAtlasBeforeThePlayerReachesThem) {
    Wake(4, 1);
    VisitAt(visitor.Now());
    const Names passes{"TaskPassAtlas", "PassAtlas", "WeeklyAtlas", "AdPassAtlas"};
    EXPECT_EQ(InUse({"", passes}), Names{});
}

struct SleepingAgain : SleepingEvents, testing::WithParamInterface<Sleeper> {};

TEST_P(SleepingAgain, AnEventThatIsOverOpensNoAtlas) {
    const Life* life = Life::Find(GetParam().life);
    ASSERT_TRUE(life && life->end);
    Wake(std::max(life->level, 30), std::max(life->wave, 48));
    visitor.answers = life->answers;
    if (life->arrange) game.afterFrame = life->arrange;
    VisitAt(life->begin);
    for (const Life::Station& station : life->stations)
        if (InUse(GetParam()).empty()) station.play(visitor);
    EXPECT_NE(InUse(GetParam()), Names{}) << "it did not run";
    VisitAt(life->end->AddSeconds(13 * 3600));  // settles it
    VisitAt(visitor.Now());
    EXPECT_EQ(InUse(GetParam()), Names{});
}
INSTANTIATE_TEST_SUITE_P(Of, SleepingAgain, testing::ValuesIn(Sleepers),
                         [](auto& info) { return info.param.life; });
}  // namespace
