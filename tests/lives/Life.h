// The life of a feature, from its announcement to its end. Each feature describes its own in one
// file of the folders beside this one:
//
//   const Life::Row jungle({
//       .feature = "Jungle",
//       .atlases = {"JungleAtlas"},
//       .begin = DateTime::Of(2026, 5, 1, 12),
//       .end = DateTime::Of(2026, 5, 3, 16),
//       .mustShow = {"JungleActivityMainMenu", "JungleActivityFinishMenu"},
//       .stations = {{"announced", [](Visitor& visitor) { visitor.GoToMap(); }},
//                    {"earned", TopUpToTheLastStage},
//                    {"claimed", ClaimAtTheBarUnit}},
//       .openScreen = OpenMenu,
//       .isOver = [] { return !JungleActivityModel::Instance().IsHeld(); },
//       .sources = {"Jungle"},
//       .schedule = {"DTJungleActivity", "jungleActivitySchedules"},
//       .isTaught = true,
//       .progress = OnLadder<JungleActivityModel>});
//
// LifeTests.cpp plays it undisturbed, and then with kills, with forms that fail to load, with the
// end coming while its screen is open, with the device's clock behind, and with its schedule row
// gone. EndingTests.cpp asks what the player loses when something else ends meanwhile. `tools/look`
// (the action "feature") and `tools/screens` play it, too.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "tests/harness/Visitor.h"

struct Life {
    // A station may be broken off by a kill or by a form that fails, and is then played again from
    // wherever the game stands. So it works toward a state ("top up to 900 tokens, claim what can
    // be claimed"), and does not count on a popup coming twice.
    struct Station {
        std::string name;
        std::function<void(Visitor&)> play;
    };
    // A list of rows in a table: its class and member.
    struct Sheet {
        std::string table, rows;
    };
    using Amounts = std::map<std::string, int>;  // by "type|id"
    struct Progress {
        int run = 0;  // 0 or less: none has begun
        double done = 0, whole = 0;
    };

    std::string feature;                            // its name in src/game/Features.cpp
    std::string variant{};                          // tells several lives of one feature apart
    std::vector<std::string> atlases{};             // its own; SleepTests: closed outside its days
    std::vector<std::string> needs{};               // other features that are awake
    DateTime begin = DateTime::Of(2026, 5, 4, 12);  // UTC; not within the first row of `schedule`
    std::optional<DateTime> end{};  // the first moment at which it is over; none: it never ends
    int level = 7;
    int wave = 3;
    // Runs after every frame, also on the way to the map: for a dormant feature's rows or settings.
    std::function<void()> arrange{};

    std::map<std::string, std::string> answers{};  // see Visitor::answers
    std::vector<std::string> mustShow{};           // forms that the undisturbed life meets
    std::vector<Station> stations;                 // the last one claims
    std::function<void(Visitor&)> openScreen{};    // after all stations but the last
    std::function<bool()> isOver{};                // asked at the very end

    // Places further on where something waits to be taken. Only EndingTests play them, after the
    // other stations.
    std::vector<Station> later{};
    // How the player takes what is held there, beyond answering popups.
    std::function<void(Visitor&)> take{};

    // What it pays is what is credited under a source that begins with one of these. Kills and
    // failing forms must not change it; an early end or a lost row must not raise it.
    std::vector<std::string> sources{};
    // Reduces what was paid to something that chance does not change, where rewards are drawn; or
    // reads it from the model, where the feature pays in another way. Must not come out empty.
    std::function<Amounts(const Amounts& paid)> measure{};

    Sheet schedule{};  // all rows of it but the first are taken away in one run
    std::vector<std::string> errorsWithoutSchedule{};  // words of what may be logged then

    // MapEventGuideTests play it with the tutorial awake, too: each of the steps that are named
    // after the feature comes once.
    bool isTaught = false;
    // How far the player is in its current run, for the account of a whole season. A stage that is
    // -1 tells that the run is over; what was reached before then stands.
    std::function<Progress()> progress{};

    std::string Name() const { return feature + variant; }

    struct Row {
        explicit Row(Life life);
    };
    static const std::vector<Life>& All();
    static std::vector<std::string> Names();
    static const Life* Find(const std::string& name);
};

// For stations: throws when something that must hold in every run does not.
void Require(bool condition, const std::string& otherwise);
