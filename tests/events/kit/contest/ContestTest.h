// The real game with the real content and the contests asleep, for tests of a contest's rules.
#pragma once

#include <gtest/gtest.h>

#include "events/kit/contest/ContestWidgets.h"
#include "events/kit/contest/Contests.h"
#include "rewards/RewardManager.h"
#include "tables/DataTableComponent.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/Visitor.h"

class ContestTest : public testing::Test {
protected:
    static constexpr int Hour = 3600, Day = 24 * Hour;
    // What a short visit brings in a duel or a regatta; in tools/season three of four bring more.
    static constexpr int TokensOfAShortVisit = 66;

    // A player of level 7 stands on the map at that moment. The contests sleep, so that no popup acts
    // before the test does, unless one is named.
    void Begin(DateTime moment, int wave = 3, std::vector<std::string> awake = {});
    GameRun& Game() { return *game; }
    // Turns the clock on, as when the game was closed meanwhile.
    void Wait(int seconds);
    void WaitUntil(std::int64_t moment) { Wait(static_cast<int>(moment - Contests::Now())); }
    // The time from one of four daily visits (at 8, 12, 16 and 20 o'clock) to the next.
    static int GapAfterVisit(int visit) { return visit % 4 == 3 ? 12 * Hour : 4 * Hour; }
    static int PointsIn(const PointsBubble& bubble);  // as they are shown

    std::unique_ptr<GameRun> game;
    std::map<std::string, int> paid;  // the number of credited items, by source
    Living listening;
};
