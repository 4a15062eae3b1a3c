// The player made of chance with every feature awake and a restless second hand on the device, in
// each of the eight weeks after which the calendar of events begins anew. After each burst of moves
// the game must still answer. tools/soak lets it play far longer.
#include <gtest/gtest.h>

#include "engine/base/DateTime.h"
#include "tests/harness/Visitor.h"
#include "tests/merge/chance/ChancePlayer.h"
#include "tests/merge/chance/Dice.h"
#include "tests/merge/chance/WatchedGame.h"

namespace {
constexpr int Weeks = 8, MovesOfAGame = 250, MovesOfABurst = 25;

int GamesOfAWeek() {
    const char* asked = std::getenv("CHANCE_MOVES");
    return asked ? std::max(std::atoi(asked) / Weeks / MovesOfAGame, 1) : 1;
}

using ChanceInWeek = testing::TestWithParam<int>;

TEST_P(ChanceInWeek, NothingFailsOnAnyScreen) {
    const DateTime monday = DateTime::Of(2026, 5, 4, 12).AddDays(7 * GetParam());
    Tally tally;
    for (int round = 0; round < GamesOfAWeek(); ++round) {
        const auto seed = static_cast<std::uint64_t>(GetParam() * 100 + round);
        Dice dice(seed);
        // Most events are on from Thursday to Sunday.
        const DateTime start = monday.AddDays((3 + round) % 7);
        WatchedGame game(seed, start, [&](GameRun& run) {
            const auto [level, wave] =
                dice.AnyOf({std::pair(41, 101), {34, 88}, {26, 64}, {16, 48}, {8, 7}});
            Visitor(run).BecomePlayer(level, wave);
        });
        ChancePlayer player(game, dice, tally, ChancePlayer::Taste::Everything);
        for (int made = 0; made < MovesOfAGame; made += MovesOfABurst) {
            game.WakeOtherHand();
            ASSERT_EQ(player.MakeMoves(MovesOfABurst), "") << "Seed " << seed;
            ASSERT_NO_THROW(game.ExpectAnswers()) << "Seed " << seed << ", move " << made;
        }
    }
    for (auto& [kind, count] : tally) std::printf("%6d %s\n", count, kind.c_str());
}

INSTANTIATE_TEST_SUITE_P(OfTheCalendar, ChanceInWeek, testing::Range(0, Weeks));
}  // namespace
