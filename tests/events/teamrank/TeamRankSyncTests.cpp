// What the team rank sends to the shared database, and what it accepts from there.
#include <chrono>
#include <thread>

#include "engine/services/postgres/PostgresClients.h"
#include "engine/services/postgres/PostgresConnection.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "services/account/PlayerLoginModel.h"
#include "tests/events/teamrank/TeamRankTest.h"
#include "tests/harness/PostgresServer.h"

namespace {
using TeamRankSync = TeamRankTest;

// Runs the function of each transaction, and then fails before the commit.
struct BreakingStore : RealtimeStore {
    explicit BreakingStore(std::shared_ptr<RealtimeStore> real) : real(std::move(real)) {}
    void Read(const std::string& path, Action<ServiceAnswer, Json> answer) override {
        real->Read(path, answer);
    }
    void Write(const std::string& path, Json value, Action<ServiceAnswer> answer) override {
        real->Write(path, value, answer);
    }
    void Transact(const std::string& path, Change change, Action<ServiceAnswer> answer) override {
        // The change runs on the real current value, so whatever it notes on the side does happen.
        // Returning nothing then makes the real store write nothing, and its own answer is
        // replaced by a failure.
        const auto runAndDrop = [change](const Json& current) -> std::optional<Json> {
            change(current);
            return std::nullopt;
        };
        real->Transact(path, runAndDrop,
                       Always([answer] { answer(ServiceAnswer::Failed("the line broke")); }));
    }
    std::shared_ptr<RealtimeStore> real;
};

// Each player has a save and, on PostgreSQL, an account of their own.
struct TeamRankOnEitherClient : TeamRankTest, testing::WithParamInterface<std::string> {
    void PlayAs(const std::string& player) {
        // The leaving player's data is stored before the cache is cleared and the next save is
        // loaded. A player seen for the first time starts from an empty save.
        saves[current] = Rank().Data;
        Rank().ClearCache();
        Rank().Data = saves[current = player];
        if (!server) return;
        // The second argument is built from the name, so a player who returns connects to the same
        // account and others to different ones.
        Services::Get().realtime = Postgres::MakeRealtime(std::make_shared<PostgresConnection>(
            server->Address(), player + std::string(32, '!'), 30));
    }
    void SetUp() override {
        if (GetParam() != "Postgres") return;
        const std::string missing = PostgresServer::Missing();
        if (!missing.empty()) GTEST_SKIP() << missing;
        // Exists only in the PostgreSQL run, and PlayAs goes by that to decide whether to connect.
        server.emplace();
    }
    std::optional<PostgresServer> server;
    std::map<std::string, WC26RankModelData> saves;
    std::string current;
};

TEST_P(TeamRankOnEitherClient, SeveralPlayersPointsAndHeadsSumExactly) {
    PlayAs("watcher");
    // The database may already hold figures, so the test compares differences.
    const std::int64_t points = Get("rank/5"), people = Get("population/5"), other = Get("rank/6");
    // Team 5 gains 300 + 41 + 8 + 0 + 2 = 351, because ben's later wish for team 9 does not move
    // him. It gains two heads, as ada and ben count once each however often they come.
    const std::tuple<const char*, int, int> visits[] = {{"ada", 5, 300}, {"ben", 5, 41},
                                                        {"cy", 6, 77},   {"ada", 5, 8},
                                                        {"ben", 5, 0},   {"ben", 9, 2}};
    for (const auto& [player, team, score] : visits) {
        PlayAs(player);
        Join(team);
        Rank().AddScore(score);
        Sync();
    }
    PlayAs("watcher");
    Sync();
    EXPECT_EQ(Rank().GetGroupScore(5), points + 351);
    EXPECT_EQ(Rank().GetGroupScore(6), other + 77);
    EXPECT_EQ(Rank().GetPopulation(5), people + 2);
}

TEST_P(TeamRankOnEitherClient, AFailedUploadIsMadeUpForAndARepeatedOneAddsNothing) {
    PlayAs("ada");
    Join(5);
    const std::int64_t before = Get("rank/5");
    Rank().AddScore(300);
    // Taken when the 300 points are earned but not yet uploaded. Put back later, it acts as a save
    // that knows nothing of the upload, and the stored score must keep the points from counting
    // twice.
    const WC26RankModelData olderSave = Rank().Data;

    const auto sound = Services::Get().realtime;
    Services::Get().realtime = std::make_shared<BreakingStore>(sound);
    Sync();
    EXPECT_EQ(Get("rank/5"), before);
    Services::Get().realtime = sound;
    Sync();
    EXPECT_EQ(Get("rank/5"), before + 300);

    Rank().Data = olderSave;
    Sync();
    EXPECT_EQ(Get("rank/5"), before + 300);
    EXPECT_EQ(Rank().Data.recordedScore, 300);

    // Two uploads that are on their way at once.
    Rank().AddScore(50);
    // Both start before either is answered and see the same 50 points missing, so the second has
    // to notice from the stored score that they are already in.
    Rank().SyncScoreToOnlineIfNeeded();
    Rank().SyncScoreToOnlineIfNeeded();
    Drain();
    EXPECT_EQ(Get("rank/5"), before + 350);
}

TEST_P(TeamRankOnEitherClient, ADevelopersCopyLeavesTheLiveTeamsAlone) {
    PlayAs("ada");
    const std::int64_t before = Get("rank/5");
    Rank().SetDebugModel(3);
    Join(5);
    Rank().AddScore(40);
    Sync();
    EXPECT_EQ(Rank().Data.recordedScore, 40);
    EXPECT_EQ(Get("rank/5"), before);
    // Get answers -1 where no whole number is stored, so the player's node has stayed without a
    // score as well.
    EXPECT_EQ(Get(Node() + "/score"), -1);
}
INSTANTIATE_TEST_SUITE_P(Of, TeamRankOnEitherClient, testing::Values("BuiltIn", "Postgres"),
                         [](auto& info) { return info.param; });

struct TeamRankOnAServer : TeamRankTest {
    void SetUp() override {
        const std::string missing = PostgresServer::Missing();
        if (!missing.empty()) GTEST_SKIP() << missing;
        server.emplace();
        Services::Get().realtime = Postgres::MakeRealtime(
            std::make_shared<PostgresConnection>(server->Address(), std::string(43, 'a'), 30));
    }
    // Returns the server's reply: empty when the list is accepted, otherwise the text of the
    // refusal.
    std::string NameTeams(std::size_t count) {
        return server->Sql(Format("SELECT kept.announce('country_codes', '{0}')",
                                  Json(Json::List(count, "Fox")).Write()));
    }
    std::optional<PostgresServer> server;
};

TEST_F(TeamRankOnAServer, WhatTheOperatorAnnouncesReachesTheGame) {
    EXPECT_THAT(NameTeams(31), testing::HasSubstr("names_32_teams"));
    EXPECT_EQ(NameTeams(32), "");
    // The second announcement replaces the first, so the game must read 100,000.
    for (const int pool : {5, 100'000})
        EXPECT_EQ(server->Sql(Format("SELECT kept.announce('reward', '{0}')", pool)), "");
    Sync();
    EXPECT_TRUE(Rank().DataIsReady());
    EXPECT_EQ(Rank().RewardNumber(), 100'000);
    Join(5);
    Rank().AddScore(300);
    Sync();
    // The server refuses a reward of 10,001, a value that the game rejects as well.
    EXPECT_THAT(server->Sql("SELECT kept.end_team_rank(10001, 100000)"),
                testing::HasSubstr("refused"));
    EXPECT_EQ(server->Sql("SELECT kept.end_team_rank(200, 100000)"), "");
    Sync();
    EXPECT_EQ(Rank().GetGroupScore(5), 300);
    EXPECT_EQ(Rank().ClaimFinalReward(), WC26RankModel::FinalReward::Won);
}

TEST_F(TeamRankOnAServer, APassThatTheServerDiesInFailsAndTheNextOneMakesUpForIt) {
    AllowErrors("database: ");
    NameTeams(32);
    Join(5);
    Rank().AddScore(300);
    // Frozen first, so the four requests of the pass are surely still open when the server stops
    // 200 milliseconds later.
    server->Freeze(true);
    Rank().ForceSyncData();
    std::jthread powerCut([this] {
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
        server->Stop();
    });
    EXPECT_EQ(Rank().LoadingCount(), 4);
    game.Pass(1);
    EXPECT_EQ(Rank().LoadingCount(), 0);
    EXPECT_FALSE(Rank().DataIsReady());
    // The points still count as not uploaded, which is what lets the next pass send them.
    EXPECT_EQ(Rank().Data.recordedScore, 0);

    // Without the join, the thread's Stop could still come after Start.
    powerCut.join();
    server->Start();
    Sync();
    EXPECT_TRUE(Rank().DataIsReady());
    EXPECT_EQ(Rank().GetGroupScore(5), 300);
}

TEST_F(TeamRankSync, TheTimeSinceTheLastPassCapsWhatATeamGains) {
    // The team gains the difference between local and stored score, up to a cap that grows with
    // the time passed: of 300 points 250 count after 10 seconds and all after 100,000. The node
    // takes the full 800 either way, so what was cut off is not added later. A clock set back
    // gives no gain, and a higher stored score replaces the local record.
    const struct {
        int online, local, elapsed, gain, node;
    } cases[] = {{500, 800, 10, 250, 800},
                 {500, 800, 100'000, 300, 800},
                 {0, 30'000, 2000, 9000, 30'000},
                 {500, 800, -60, 0, 800},
                 {1200, 800, 600, 0, 1200}};
    Join(2);
    for (const auto& each : cases) {
        SCOPED_TRACE(Format("{0} to {1} after {2} s", each.online, each.local, each.elapsed));
        Put(Node() + "/score", each.online);
        const std::int64_t before = Get("rank/2");
        Rank().Data.recordedScore = 0;
        Rank().Data.score = each.local;
        Rank().Data.lastRankUpdateTimestamp =
            TimeUtil::GetRecentTimeStampInSeconds() - each.elapsed;
        Rank().SyncScoreToOnlineIfNeeded();
        Drain();
        EXPECT_EQ(Get("rank/2") - before, each.gain);
        EXPECT_EQ(Get(Node() + "/score"), each.node);
        EXPECT_EQ(Rank().Data.recordedScore, each.node);
    }
}

TEST_F(TeamRankSync, WithoutAServerTheStandingsBecomeTheResultAfterTheLastDay) {
    constexpr int Leader = 14;
    Join(Leader);
    // Works out the wait from the present clock each time, since every Sync lets some time pass
    // itself.
    const auto syncAfterTheEndBy = [&](int seconds) {
        const std::int64_t end = Rank().RankData()->EndDayTimeStamp();
        game.Sleep(static_cast<double>(end + seconds - TimeUtil::GetRecentTimeStampInSeconds()));
        Sync();
    };
    syncAfterTheEndBy(-60);
    EXPECT_FALSE(Rank().FinalResultIsVaild());
    syncAfterTheEndBy(60);
    ASSERT_TRUE(Rank().FinalResultIsVaild());
    EXPECT_EQ(Rank().RewardNumber(), Rank().RankData()->defaultRewardNumber);
    const int energy = GameManager::PlayerData->GetEnergy();
    EXPECT_EQ(Rank().ClaimFinalReward(), WC26RankModel::FinalReward::Won);
    EXPECT_GT(GameManager::PlayerData->GetEnergy(), energy);
}

TEST_F(TeamRankSync, AStoredTeamIsAdoptedOnlyWhenItIsOneOfTheTeams) {
    // Valid teams run from 0 to 31. Any other stored value leaves the player without a team, and
    // the wish for team 9 is not carried out instead.
    for (const Json& stored : {Json(32), Json(-1), Json("../reward")}) {
        Put(Node() + "/group", stored);
        Join(9);
        EXPECT_FALSE(Rank().HasTeam()) << stored.Write();
    }
    const std::int64_t people = Get("population/5");
    Put(Node() + "/group", 5);
    Join(9);
    EXPECT_EQ(Rank().MySupportGroupID(), 5);
    Rank().AddScore(1);
    Sync();
    // The stored team 5 wins over the wish for 9, and its player was counted when the team was
    // stored, so no head is added.
    EXPECT_EQ(Get("population/5"), people);
    EXPECT_EQ(game.GetServices().CountOf("CardFlipRank_TeamChose"), 1);
}

TEST_F(TeamRankSync, ANodeFromATamperedSaveIsReplaced) {
    for (const std::string& node : {Event + "users/../rank", Event + "rank/7", std::string()}) {
        // None of these is a node directly below users. The new one is built from the short id, of
        // which only plain letters and digits are kept, followed by more digits.
        Rank().Data.myDataAddr = node;
        PlayerLoginModel::Instance().Data.guidShort = "../rank/7 ä";
        EXPECT_THAT(Rank().MyDataAddr(), testing::MatchesRegex("activity/wc26/users/rank7[0-9]+"));
    }
}

TEST_F(TeamRankSync, AFinalResultOutOfRangeChangesNothing) {
    ExpectError("final result is out of range");
    // In turn: a reward below and above the range, one that is no number, a score list one team
    // short, and a result not marked as valid. Team 4 would show 500 if one of them were taken
    // over.
    for (const Json::Object& result : {FinalResult(-5), FinalResult(10'001), FinalResult("many"),
                                       FinalResult(200, 31), FinalResult(200, 32, 0)}) {
        Put("final_result", result);
        Sync();
        EXPECT_FALSE(Rank().Data.finalResult) << Json(result).Write();
        EXPECT_NE(Rank().GetGroupScore(4), 500);
    }
    Put("final_result", FinalResult());
    Sync();
    EXPECT_TRUE(Rank().FinalResultIsVaild());
    // Zero makes the interval long over, so only the accepted final result can be what stops
    // further passes.
    Rank().Data.lastRankUpdateTimestamp = 0;
    EXPECT_FALSE(Rank().CanTrySyncData());
}

TEST_F(TeamRankSync, ThirtyOneCodesLeaveTheDataUnready) {
    Put("country_codes", Json::List(31, "Fox"));
    Sync();
    EXPECT_FALSE(Rank().DataIsReady());
    // Scores must be answered even while the data is not ready.
    EXPECT_GE(Rank().GetGroupScore(0), 0);
}

TEST_F(TeamRankSync, APassWaitsForTheIntervalUnlessTheLastOneFailed) {
    Sync();
    EXPECT_TRUE(Rank().DataIsReady());
    EXPECT_FALSE(Rank().Data.finalResult);
    game.Sleep(290);
    EXPECT_FALSE(Rank().CanTrySyncData());
    game.Sleep(10);
    EXPECT_TRUE(Rank().CanTrySyncData());

    ExpectError("no answer");
    // A failed pass leaves the earlier data ready and allows another try at once, without the 300
    // seconds that a good pass imposes. Only a missing network still forbids it.
    script->Fail("realtime.Read", "no answer");
    Sync();
    EXPECT_TRUE(Rank().DataIsReady());
    EXPECT_TRUE(Rank().CanTrySyncData());
    Device::PretendNetwork(false);
    EXPECT_FALSE(Rank().CanTrySyncData());
}

TEST_F(TeamRankSync, APassThatAClockWeeksAheadHasNotedHoldsNoneBack) {
    // The time since the last pass is negative now, and waiting for it to reach the interval would
    // take four weeks.
    Rank().Data.lastRankUpdateTimestamp = TimeUtil::GetRecentTimeStampInSeconds() + 28 * 86'400;
    Sync();
    EXPECT_TRUE(Rank().DataIsReady());
}

TEST_F(TeamRankSync, RepliesThatComeAfterAResetDoNotBlockLaterPasses) {
    script->Hold("realtime.Read");
    Rank().TrySyncData();
    game.Pass(1);
    EXPECT_EQ(Rank().LoadingCount(), 4);
    // Sets the count to 0 while four replies are still open. When they arrive they must not push
    // it below zero, or the next pass would never be seen as complete.
    Rank().ResetLoadingCount();
    script->Release("realtime.Read");
    Drain();
    EXPECT_EQ(Rank().LoadingCount(), 0);
    Sync();
    EXPECT_TRUE(Rank().DataIsReady());
}
}  // namespace
