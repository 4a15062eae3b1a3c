// Where one popup leads to the next, the screen stays dark between them.
#include <gtest/gtest.h>

#include <deque>

#include "tests/harness/Darkness.h"
#include "tests/lives/LifeRun.h"

namespace {
// The life to play, and the form that must come up in it.
struct Chain {
    const char *life, *next;
};

struct PopupChains : testing::TestWithParam<Chain> {};

TEST_P(PopupChains, KeepTheScreenDarkUntilTheNextPopupStands) {
    constexpr double Frame = 1.0 / 30;
    constexpr std::size_t WhileOneCloses = 10;
    GameRun::Settings with;
    with.frame = Frame;
    const Life& life = *Life::Find(GetParam().life);
    LifeRun run(life, with);
    std::deque<float> before;
    bool hasCome = false;
    run.game.afterFrame = [&, former = run.game.afterFrame] {
        former();
        // Only the first coming of the popup is judged. Frames off the map are not measured, and
        // leave the earlier measurements in place.
        if (hasCome || !GameRun::IsOnMap()) return;
        // Measured before the popup is looked for, so its first frame counts too and the list is
        // never empty at the minimum.
        before.push_back(DarknessOfScreen());
        if (before.size() > WhileOneCloses) before.pop_front();
        if (!Visitor::FindShown(GetParam().next)) return;
        hasCome = true;
        // A single brighter frame among the last ten fails, even if the screen is dark again when
        // the popup stands.
        EXPECT_GT(*std::ranges::min_element(before), 0.3f);
    };
    for (const Life::Station& station : life.stations) run.Play(station.play);
    run.PlayEnd();
    // The darkness is checked only once the popup has come, so without this a chain that breaks
    // off would pass.
    EXPECT_TRUE(hasCome);
}

INSTANTIATE_TEST_SUITE_P(Of, PopupChains,
                         testing::Values(Chain{"MergeMasters", "RoyalPassMainMenu"},
                                         Chain{"EnergyEmptyPack", "EnergyEmptyPackPopupMenu"},
                                         Chain{"Cards", "CardBatchOpenResultMenu"},
                                         Chain{"Crayon", "CrayonActivityEndMenu"},
                                         Chain{"CatRescue", "CatRescueActivityFinishMenu"},
                                         Chain{"Wheel", "LotteryWheelEndPanel"}),
                         [](auto& info) { return std::string(info.param.life); });
}  // namespace
