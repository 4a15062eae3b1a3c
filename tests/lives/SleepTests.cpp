// An event costs nothing while it sleeps: with every feature awake, its pictures are not even
// looked up outside its days.
#include <gmock/gmock.h>

#include "engine/draw/AtlasUse.h"
#include "engine/frame/Device.h"
#include "tests/lives/Life.h"

namespace {
using Names = std::vector<std::string>;

// These begin on any date.
const std::set<std::string> Personal{"EnergyChallenge", "PiggyBank"};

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

    static Names InUse(Names atlases) {
        const std::set<std::string> inUse = Pictures::AtlasesInUse();
        std::erase_if(atlases, [&](const std::string& atlas) { return !inUse.contains(atlas); });
        return atlases;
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
    for (const Life& life : Life::All())
        if (!Personal.contains(life.feature))
            EXPECT_EQ(InUse(life.atlases), Names{}) << life.Name();
    // The lives of these name no day on which they are over.
    const Names others{"FeverAtlas", "FrostAtlas", "MastersAtlas", "UIMainBoardAA_Masters"};
    EXPECT_EQ(InUse(others), Names{});
}

// Passes that follow one another without a pause.
TEST_F(SleepingEvents, PassesOpenNoAtlasBeforeThePlayerReachesThem) {
    Wake(4, 1);
    VisitAt(visitor.Now());
    const Names passes{"TaskPassAtlas", "PassAtlas", "WeeklyAtlas", "AdPassAtlas"};
    EXPECT_EQ(InUse(passes), Names{});
}

struct SleepingAgain : SleepingEvents, testing::WithParamInterface<std::string> {};

TEST_P(SleepingAgain, AnEventThatIsOverOpensNoAtlas) {
    const Life* life = Life::Find(GetParam());
    ASSERT_TRUE(life->end);
    Wake(std::max(life->level, 30), std::max(life->wave, 48));
    visitor.answers = life->answers;
    if (life->arrange) game.afterFrame = life->arrange;
    VisitAt(life->begin);
    for (const Life::Station& station : life->stations)
        if (InUse(life->atlases).empty()) station.play(visitor);
    EXPECT_NE(InUse(life->atlases), Names{}) << "it did not run";
    VisitAt(life->end->AddSeconds(13 * 3600));  // settles it
    // The last round of a contest may take longer.
    if (life->isOver && !life->isOver()) VisitAt(life->end->AddDays(4));
    VisitAt(visitor.Now());
    EXPECT_EQ(InUse(life->atlases), Names{});
}

Names LivesWithAtlases() {
    Names names;
    for (const Life& life : Life::All())
        if (!life.atlases.empty()) names.push_back(life.Name());
    return names;
}
INSTANTIATE_TEST_SUITE_P(Of, SleepingAgain, testing::ValuesIn(LivesWithAtlases()),
                         [](auto& info) { return info.param; });
}  // namespace
