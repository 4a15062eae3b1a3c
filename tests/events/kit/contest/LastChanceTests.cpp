// The rule that all contests share: a round that runs when the days are over is played to its end.
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/contest/ContestEntrances.h"
#include "events/park/AmusementParkManager.h"
#include "events/penguin/PenguinContestManager.h"
#include "events/race/RaceActivityV2Manager.h"
#include "events/streak/StreakContestManager.h"
#include "tests/events/kit/contest/ContestTest.h"

namespace {
// One contest with the calls that the shared test needs. The function pointers ask for the manager
// on each call, so they read the state of the game as it is then.
struct LastDay {
    const char* name;
    DateTime evening;  // an hour before the end
    void (*start)();   // of a round, unless the popups have done so
    ContestPhase (*phase)();
    int (*points)();
    int tokenId;
};

auto& Park() {
    return AmusementParkManager::Instance();
}
auto& Penguin() {
    return PenguinContestManager::Instance();
}
auto& Race() {
    return RaceActivityV2Manager::Instance();
}
auto& Streak() {
    return StreakContestManager::Instance();
}

// Each row starts at 15:00, so the days are over at 16:00. The lambdas capture nothing, which lets
// them convert to plain function pointers.
const LastDay Days[] = {
    {"Park", DateTime::Of(2026, 5, 18, 15), [] { Park().ConfirmDifficultySelection(1); },
     [] { return Park().Phase(); }, [] { return Park().Data().tokenNum; }, 1701},
    {"Penguin", DateTime::Of(2026, 5, 11, 15), [] { Penguin().StartContest(); },
     [] { return Penguin().Phase(); }, [] { return Penguin().Model().Data.contestScore; }, 10901},
    {"Race", DateTime::Of(2026, 5, 4, 15), [] { Race().StartRound(); },
     [] { return Race().Phase(); }, [] { return Race().PlayerPoint(); }, 1301},
    {"Streak", DateTime::Of(2026, 5, 25, 15), [] { Streak().StartContest(); },
     [] { return Streak().Phase(); }, [] { return Streak().Model().Data.playerPoint; }, 10801},
};

struct LastChance : ContestTest, testing::WithParamInterface<LastDay> {};

TEST_P(LastChance, StandsOnTheMapAndOrdersStillCountWhileTheRoundOutlivesTheDays) {
    // Only the contest under test is awake, so popups of the others cannot get in the way.
    Begin(GetParam().evening, 3, {GetParam().name});
    Visitor visitor(Game());
    visitor.Settle();
    ASSERT_EQ(GetParam().phase(), ContestPhase::Open);
    GetParam().start();
    // 15:00 plus 1:45 is 16:45, which is 45 minutes after the days are over, while the round begun
    // before still runs.
    visitor.ComeBackAt(GetParam().evening.AddSeconds(Hour + 45 * 60));
    visitor.GoToMap();
    EXPECT_EQ(GetParam().phase(), ContestPhase::LastChance);
    const auto* entrance = Scene::Root().FindBeneath<ContestEntrance>();
    // Fatal, because the next line goes through the pointer.
    ASSERT_TRUE(entrance && entrance->GetObject().IsActive());
    EXPECT_TRUE(entrance->lastChanceGO->IsActive());

    visitor.GoToBoard();
    // Read right before serving, so that points gained on the way do not count.
    const int points = GetParam().points();
    visitor.ServeOrder();
    EXPECT_GT(GetParam().points(), points);
}

// The row's name becomes part of the test's name, so it must be unique and free of spaces and
// dashes.
INSTANTIATE_TEST_SUITE_P(Contests, LastChance, testing::ValuesIn(Days),
                         [](auto& info) { return info.param.name; });
}  // namespace
