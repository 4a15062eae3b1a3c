// What the popups and reward panels of a life show is what they pay.
#include <gmock/gmock.h>

#include "tests/harness/Promises.h"
#include "tests/lives/LifeRun.h"

namespace {
// They pay something besides what they show: a thank-you, or what the last good or line completes.
constexpr const char* Generous[] = {"CardAlbumUpgradeMenu", "LotteryWheelV2ConfirmPanel",
                                    "WC26FlipBingoMenu"};

struct Promised : testing::TestWithParam<std::string> {};

TEST_P(Promised, RewardsAreWhatTheScreensShowed) {
    const Life& life = *Life::Find(GetParam());
    LifeRun run(life);
    const Promises promises(run.game);
    for (const Life::Station& station : life.stations) run.Play(station.play);

    std::set<std::string> surprises = promises.Unannounced();
    for (const std::string popup : Generous)
        std::erase_if(surprises, [&](auto& each) { return each.starts_with(popup); });
    EXPECT_THAT(surprises, testing::IsEmpty());
    EXPECT_THAT(promises.Unpaid(), testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Of, Promised, testing::ValuesIn(Life::Names()),
                         [](auto& info) { return info.param; });
}  // namespace
