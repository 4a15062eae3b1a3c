// Every life once more with a restless second hand on the device. Whatever that did, the game still
// answers. More of it, from seed 10 on:
//
//   RESTLESS_FROM=10 RESTLESS_GAMES=20 build/test_lives --gtest_filter='*Restless*'
#include "tests/harness/MainBoard.h"
#include "tests/harness/RestlessFinger.h"
#include "tests/harness/Screens.h"
#include "tests/lives/LifeRun.h"

namespace {
int FromEnvironment(const char* name) {
    const char* asked = std::getenv(name);
    return asked ? std::atoi(asked) : 1;
}

struct Restless : testing::TestWithParam<std::string> {
    // The hand takes over after some tap of a station, which then begins anew.
    struct BrokenOff {};
    static constexpr unsigned TapsToABreak = 8;
    static constexpr int MostBreaks = 6;

    static void ExpectAnswers(LifeRun& run) {
        run.visitor.GoToBoard();
        Require(MainBoard::TakesDrags(run.game), "the board takes no touches");
        run.visitor.GoToMap();
    }

    static void Play(LifeRun& run, const std::vector<Life::Station>& stations,
                     RestlessFinger& finger, std::mt19937 chance) {
        int breaks = 0;
        for (auto station = stations.begin(); station != stations.end();) {
            run.atTap = [&](int) {
                if (breaks < MostBreaks && chance() % TapsToABreak == 0) throw BrokenOff();
            };
            bool isBrokenOff = false;
            try {
                run.Play(station->play);
            } catch (const BrokenOff&) {
                isBrokenOff = true;
            } catch (const std::exception&) {
                // The hand has used up or left what the station counts on.
            }
            run.atTap = nullptr;
            if (isBrokenOff) {
                ++breaks;
                finger.isAwake = true;
                run.game.Pass(1 + chance() % 10);
                finger.isAwake = false;
            } else {
                ++station;
            }
            ExpectAnswers(run);
        }
    }
};

TEST_P(Restless, HandsLeaveAGameThatAnswers) {
    const Life& life = *Life::Find(GetParam());
    const int first = FromEnvironment("RESTLESS_FROM");
    for (int seed = first; seed < first + FromEnvironment("RESTLESS_GAMES"); ++seed) {
        LifeRun run(life);
        RestlessFinger finger(run.game, static_cast<std::uint64_t>(seed));
        if (life.end) finger.latest = life.end->AddSeconds(-3600);
        try {
            Play(run, life.stations, finger, std::mt19937(static_cast<unsigned>(seed)));
            run.PlayEnd();
            ExpectAnswers(run);
        } catch (const std::exception& fault) {
            ADD_FAILURE() << "Seed " << seed << ": " << fault.what() << finger.LastMoves();
        }
        EXPECT_FALSE(Screens::IsMasked()) << "Seed " << seed;
        EXPECT_EQ(GameRun::OpenStep(), "") << "Seed " << seed;
    }
}

INSTANTIATE_TEST_SUITE_P(Of, Restless, testing::ValuesIn(Life::Names()),
                         [](auto& info) { return info.param; });
}  // namespace
