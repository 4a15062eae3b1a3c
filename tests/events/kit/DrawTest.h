// For events that draw prizes: counts many draws, and compares them with what the player is shown.
#pragma once

#include <algorithm>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "engine/draw/Text.h"
#include "events/kit/draws/PrizeOddsPanel.h"
#include "tests/events/kit/MapEventTest.h"
#include "tests/harness/Screens.h"
#include "tests/harness/Visitor.h"
#include "ui/widgets/countdown/CountdownTimer.h"

struct DrawTest : MapEventTest {
    static constexpr int ManyDraws = 10'000;

    using MapEventTest::MapEventTest;

    // Within four standard deviations; an impossible prize never came.
    static void ExpectShares(const std::map<int, int>& hits, std::span<const double> chances) {
        for (int i = 0; i < std::ssize(chances); ++i) {
            const double expected = ManyDraws * chances[i];
            const double spread = 4 * std::sqrt(std::max(expected * (1 - chances[i]), 0.0)) + 1e-6;
            EXPECT_NEAR(hits.contains(i) ? hits.at(i) : 0, expected, spread) << "prize " << i;
        }
    }
    // The rows of a list of chances, from the top: "12.50%", or "won".
    std::vector<std::string> ShownOdds(const std::string& form) {
        std::vector<std::string> rows;
        for (const auto* row : Screens::Open(game, form).GetObject().FindAllBeneath<PrizeOddsRow>())
            rows.push_back(row->alreadyGotMark->IsActive() ? "won"
                                                           : row->probabilityText->GetText());
        return rows;
    }
    // What the clock of an open screen reads.
    static std::string TimeLeftOn(const std::string& form) {
        const UIForm* shown = Visitor::FindShown(form);
        return shown ? shown->GetObject().FindBeneath<CountdownTimer>()->timeText->GetText() : "";
    }
};
