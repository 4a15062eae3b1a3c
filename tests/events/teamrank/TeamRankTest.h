// The game on the map in the team rank's week, with the real table and the built-in database.
#pragma once

#include "engine/frame/Device.h"
#include "engine/services/Services.h"
#include "engine/services/Stores.h"
#include "events/teamrank/WC26RankModel.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/ScriptedServices.h"

struct TeamRankTest : testing::Test {
    // Put and Get add this prefix themselves, so tests name paths below it.
    static inline const std::string Event = "activity/wc26/";

    explicit TeamRankTest(bool isAwake = false) : game(InTheWeek(script, isAwake)) {}
    // The pretended device state is global and would otherwise reach the next test.
    ~TeamRankTest() override { Device::StopPretending(); }

    static GameRun::Settings InTheWeek(std::shared_ptr<ServiceScript> script, bool isAwake) {
        GameRun::Settings with;
        with.begin = GameRun::Begin::Map;
        with.assets = Device::AssetFolder();
        with.start = DateTime::Of(2027, 2, 23, 12);
        with.script = std::move(script);
        if (isAwake) with.features.names = {"TeamRank", "Bingo"};
        return with;
    }

    static WC26RankModel& Rank() { return WC26RankModel::Instance(); }

    // Until the client has answered all that it was asked, and the replies are flushed.
    void Drain() {
        // Each Get waits for its own reply, which gives earlier requests three rounds to be
        // answered before time passes for the replies.
        for (int round = 0; round < 3; ++round) Get("reward");
        game.Pass(0.3);
    }
    void Put(const std::string& path, Json value) {
        Services::Get().realtime->Write(Event + path, std::move(value), [] {});
        Drain();
    }
    std::int64_t Get(const std::string& path) {
        // Shared with the callback, because a reply may come after the wait of 2 seconds has ended
        // and this function has returned. The result is -2 without a reply and -1 when the value
        // is no whole number.
        const auto read = std::make_shared<std::optional<std::int64_t>>();
        Services::Get().realtime->Read(Event + path,
                                       Always([read](const ServiceAnswer&, const Json& value) {
                                           *read = value.AsWhole().value_or(-1);
                                       }));
        game.Until([&] { return read->has_value(); }, 2);
        return read->value_or(-2);
    }
    std::string Node() { return Rank().MyDataAddr().substr(Event.size()); }
    void Join(int team) {
        Rank().TrySelectGroup(team);
        Drain();
    }
    void Sync() {
        Rank().ForceSyncData();
        Drain();
    }

    // Teams 4 and 7 share the highest score.
    static Json::Object FinalResult(Json rewardSingle = 200, std::size_t teams = 32, int flag = 1) {
        Json::List scores(teams, 10);
        // Needs at least 8 teams. The population list keeps 32 entries whatever the count, so a
        // test can make the score list alone too short.
        scores[4] = scores[7] = 500;
        return {{"finalResultIsVaild", flag},
                {"rewardSingle", std::move(rewardSingle)},
                {"rewardTotal", 6000},
                {"populationList", Json::List(32, 3)},
                {"savedScoreList", scores}};
    }

    // Must stay above game, whose construction already uses it: members are initialized in the
    // order of their declaration.
    std::shared_ptr<ServiceScript> script = std::make_shared<ServiceScript>();
    GameRun game;
};
