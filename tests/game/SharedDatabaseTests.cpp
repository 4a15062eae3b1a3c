// The stores that players share: what holds for the built-in clients and for a real server alike, and
// what the server refuses.
#include <chrono>
#include <fstream>
#include <thread>

#include "engine/services/Services.h"
#include "engine/services/SignIn.h"
#include "engine/services/Stores.h"
#include "engine/services/postgres/PostgresClients.h"
#include "engine/services/postgres/PostgresConnection.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/PostgresServer.h"

namespace {
const std::string Event = "activity/wc26/";

struct Device {
    std::shared_ptr<DocumentStore> documents;
    std::shared_ptr<RealtimeStore> realtime;
    std::string savePath;
};

struct SharedDatabase : testing::Test {
    static GameRun::Settings WithBuiltInServices() {
        GameRun::Settings with;
        with.script = nullptr;
        return with;
    }
    GameRun game{WithBuiltInServices()};
    std::optional<PostgresServer> server;

    static std::string SecretOf(const std::string& player) { return player + std::string(32, '!'); }
    Postgres::Connection Connect(const std::string& player, int timeLimit = 30) {
        return std::make_shared<PostgresConnection>(server->Address(), SecretOf(player), timeLimit);
    }
    Device OnPostgres(const std::string& player, int timeLimit = 30) {
        const auto connection = Connect(player, timeLimit);
        return {Postgres::MakeDocuments(connection), Postgres::MakeRealtime(connection),
                "AllUsers/" + *connection->Call("sign_in").AsText()};
    }

    // Asks, and waits for the answer: "done", "cancelled", the error, or the value as JSON.
    template <class... Value, class Question>
    std::string Ask(Question question) {
        const auto said = std::make_shared<std::optional<std::string>>();
        question(Action<ServiceAnswer, Value...>(
            Always([said](const ServiceAnswer& answer, const Value&... value) {
                *said = answer.IsDone() ? TextOf(value...) : answer.error;
            })));
        EXPECT_FALSE(*said) << "an answer came inside the call";
        game.Until([&] { return said->has_value(); });
        return said->value_or("no answer");
    }
    static std::string TextOf() { return "done"; }
    static std::string TextOf(const Json& value) { return value.Write(); }
    static std::string TextOf(const std::optional<Json::Object>& fields) {
        return fields ? Json(*fields).Write() : "none";
    }

    std::string Save(const Device& on, const std::string& path, const std::string& text) {
        return Ask([&](auto answer) { on.documents->Write(path, {{"save", text}}, answer); });
    }
    std::string Load(const Device& on, const std::string& path) {
        return Ask<std::optional<Json::Object>>(
            [&](auto answer) { on.documents->Read(path, answer); });
    }
    std::string Write(const Device& on, const std::string& path, const Json& value) {
        return Ask([&](auto answer) { on.realtime->Write(Event + path, value, answer); });
    }
    std::string Read(const Device& on, const std::string& path) {
        return Ask<Json>([&](auto answer) { on.realtime->Read(Event + path, answer); });
    }
};

struct EitherClient : SharedDatabase, testing::WithParamInterface<std::string> {
    void SetUp() override {
        device = {Services::Get().documents, Services::Get().realtime, "AllUsers/ada"};
        if (GetParam() == "BuiltIn") return;
        const std::string missing = PostgresServer::Missing();
        if (!missing.empty()) GTEST_SKIP() << missing;
        server.emplace();
        device = OnPostgres("ada");
    }
    std::string Replace(const std::string& stamp, const std::string& next) {
        return Ask([&](auto answer) {
            device.documents->Write(device.savePath, {{"TimeStamp", std::stoi(next)}}, answer,
                                    DocumentStore::Condition{"TimeStamp", stamp});
        });
    }
    Device device;
};

struct OnAServer : SharedDatabase {
    void SetUp() override {
        const std::string missing = PostgresServer::Missing();
        if (!missing.empty()) GTEST_SKIP() << missing;
        server.emplace();
    }
    // What the operator's page has typed, from its first words on.
    static std::string FromPage(const std::string& begin) {
        std::ostringstream page;
        page << std::ifstream("server/README.md").rdbuf();
        const std::string text = page.str();
        const std::size_t start = text.find("\n" + begin);
        EXPECT_NE(start, std::string::npos) << begin;
        return start == std::string::npos ? ""
                                          : text.substr(start, text.find(';', start) + 1 - start);
    }
};

TEST_P(EitherClient, ADocumentIsReplacedWholeAndCanBeDeleted) {
    EXPECT_EQ(Load(device, device.savePath), "none");
    EXPECT_EQ(Save(device, device.savePath, std::string(2'000'000, 'x')), "done");
    EXPECT_EQ(Save(device, device.savePath, "'); DROP TABLE kept.documents; -- ä"), "done");
    EXPECT_EQ(Load(device, device.savePath), R"({"save":"'); DROP TABLE kept.documents; -- ä"})");
    EXPECT_EQ(Ask([&](auto answer) { device.documents->Delete(device.savePath, answer); }), "done");
    EXPECT_EQ(Load(device, device.savePath), "none");
}

TEST_P(EitherClient, AnUploadReplacesOnlyTheVersionThatItNames) {
    EXPECT_EQ(Replace("5", "6"), "cancelled") << "there is none";
    EXPECT_EQ(Replace("", "10"), "done");
    EXPECT_EQ(Replace("", "11"), "cancelled");
    EXPECT_EQ(Replace("10", "12"), "done");
    EXPECT_EQ(Replace("10", "13"), "cancelled");
    EXPECT_EQ(Load(device, device.savePath), R"({"TimeStamp":12})");
}

TEST_P(EitherClient, TheFirstChoiceOfATeamStaysAndIncrementsAddUp) {
    const auto choose = [&](int team) {
        const auto ifEmpty = [=](const Json& now) {
            return now.IsNull() ? std::optional<Json>(team) : std::nullopt;
        };
        return Ask([&](auto answer) {
            device.realtime->Transact(Event + "users/ada/group", ifEmpty, answer);
        });
    };
    EXPECT_EQ(choose(5), "done");
    EXPECT_EQ(choose(9), "cancelled");
    EXPECT_EQ(Read(device, "users/ada/group"), "5");

    EXPECT_EQ(Write(device, "users/ada/score", 800), "done");
    const auto raise = [](const Json& now) {
        return RealtimeStore::NewValue(int(*now.AsWhole()) + 100, Event + "rank/5", 70);
    };
    EXPECT_EQ(Ask([&](auto answer) {
                  device.realtime->Transact(Event + "users/ada/score", raise, answer);
              }),
              "done");
    EXPECT_EQ(Read(device, "users/ada/score"), "900");
    for (const int points : {250, 0, 300})
        EXPECT_EQ(Write(device, "rank/5", IncrementBy(points)), "done");
    EXPECT_EQ(Read(device, "rank/5"), "620");
    EXPECT_EQ(Read(device, "final_result"), "null");
}
INSTANTIATE_TEST_SUITE_P(Of, EitherClient, testing::Values("BuiltIn", "Postgres"),
                         [](auto& info) { return info.param; });

TEST_F(OnAServer, SixtyFourPlayersUploadingAtOnceGiveExactTeamSums) {
    constexpr int Players = 64, Teams = 4, Uploads = 5;
    std::vector<std::jthread> players;
    for (int i = 0; i < Players; ++i) {
        players.emplace_back([i, connection = Connect(Format("player {0}", i))] {
            const std::string node = Format("{0}users/p{1}/", Event, i);
            const int team = i % Teams;
            connection->Call("swap_value", {{"path", node + "group"}, {"wanted", team}});
            connection->Call("add_to_team",
                             {{"path", Format("{0}population/{1}", Event, team)}, {"amount", 1}});
            Json score;
            for (int upload = 1; upload <= Uploads; ++upload) {
                const Json next = upload * (i + 1);
                connection->Call("swap_value", {{"path", node + "score"},
                                                {"expected", std::exchange(score, next)},
                                                {"wanted", next},
                                                {"sum", Format("{0}rank/{1}", Event, team)},
                                                {"amount", i + 1}});
            }
        });
    }
    players.clear();

    const Device watcher = OnPostgres("watcher");
    EXPECT_THAT(Read(watcher, "population"), testing::StartsWith("[16,16,16,16,0,"));
    EXPECT_THAT(Read(watcher, "rank"), testing::StartsWith("[2480,2560,2640,2720,0,"));
    server->Sql("SELECT kept.end_team_rank(200, 100000)");
    EXPECT_EQ(Read(watcher, "final_result/savedScoreList/3"), "2720");
}

TEST_F(OnAServer, WhatIsAnotherPlayersOrTheOperatorsIsRefused) {
    const Device ada = OnPostgres("ada"), eve = OnPostgres("eve");
    Save(ada, ada.savePath, "mine");
    for (const auto& [device, name] : {std::pair(&ada, "ada"), std::pair(&eve, "eve")}) {
        Write(*device, Format("users/{0}/group", name), device == &ada ? 1 : 2);
        Write(*device, Format("users/{0}/score", name), device == &ada ? 50 : 20'000);
    }
    Write(eve, "rank/2", IncrementBy(9000));
    Write(eve, "rank/2", IncrementBy(9000));

    const auto refused = testing::HasSubstr("refused");
    EXPECT_THAT(Load(eve, ada.savePath), refused);
    EXPECT_THAT(Save(eve, ada.savePath, "gone"), refused);
    EXPECT_THAT(Ask([&](auto answer) { eve.documents->Delete(ada.savePath, answer); }), refused);
    EXPECT_THAT(Read(eve, "users"), refused);
    const std::pair<const char*, Json> writes[] = {
        {"users/eve/group", 3},           {"users/eve/score", 19'999},
        {"users/eve2/group", 32},         {"reward", 5},
        {"final_result/rewardSingle", 5}, {"rank/2", 5},
        {"rank/1", IncrementBy(5)},       {"rank/2", IncrementBy(-5)},
        {"rank/2", IncrementBy(2001)},    {"rank/32", IncrementBy(1)},
        {"population/2", IncrementBy(2)}, {"reward", IncrementBy(1)},
        {"../rank/2", IncrementBy(1)}};
    for (const auto& [path, value] : writes) EXPECT_THAT(Write(eve, path, value), refused) << path;
    for (int again = 0; again < 2; ++again) Write(eve, "population/2", IncrementBy(1));

    // Whether a name is taken by somebody is no secret that can be asked for.
    EXPECT_EQ(Read(eve, "users/ada/score"), Read(eve, "users/nobody/score"));
    EXPECT_EQ(Write(eve, "users/ada/score", 1), Write(eve, "users/nobody/score", 1));

    EXPECT_EQ(Load(ada, ada.savePath), R"({"save":"mine"})");
    EXPECT_EQ(Read(ada, "users/ada/score"), "50");
    EXPECT_THAT(Read(ada, "rank"), testing::StartsWith("[0,0,18000,0,"));
    EXPECT_EQ(Read(ada, "population/2"), "1");
}

TEST_F(OnAServer, AnAccountKeepsOneSaveOfALimitedSize) {
    const Device eve = OnPostgres("eve");
    const std::string id = eve.savePath.substr(eve.savePath.find('/'));
    for (const std::string& path : {"users" + id, "AllUsers2" + id, eve.savePath + "/more", id})
        EXPECT_THAT(Save(eve, path, "x"), testing::HasSubstr("refused")) << path;
    EXPECT_THAT(Save(eve, eve.savePath, std::string(2'200'000, 'x')),
                testing::HasSubstr("too large"));
    EXPECT_THAT(Save(eve, eve.savePath, std::string(9'000'000, 'x')),
                testing::HasSubstr("too large"));
    EXPECT_EQ(server->Sql("SELECT count(*) FROM kept.documents"), "0");
}

TEST_F(OnAServer, TheGatewayAnswersNothingButTheGamesOwnQuestions) {
    const std::string signIn =
        "signIn(input: {secret: \\\"" + SecretOf("eve") + "\\\"}) { string }";
    const std::string requests[] = {
        R"({"query": "{ __schema { types { name } } }"})",
        R"({"query": "mutation { )" + signIn + R"( }"})",
        R"({"query": "mutation { a: )" + signIn + " b: " + signIn + R"( }", "documentId": "x"})",
        R"([{"documentId": "sign_in", "variables": {"secret": ")" + SecretOf("eve") + R"("}}])",
        R"({"documentId": "../package"})",
        "SELECT 1"};
    HttpSession session;
    for (const std::string& request : requests) {
        const HttpAnswer answer = session.Post(server->Address(), request, 10);
        EXPECT_GE(answer.status, 400) << request << answer.body;
    }
    EXPECT_EQ(server->Sql("SELECT count(*) FROM kept.accounts"), "0");
}

TEST_F(OnAServer, AFloodOfPackedQuestionsHoldsUpNobodysSave) {
    const Device ada = OnPostgres("ada", 6);
    std::string answers;
    std::atomic<bool> isOver = false;
    std::jthread flood([&] {
        // Each is some kilobytes on the line, and five megabytes of empty lists once it is unpacked.
        answers = server->Node(R"(
            const question = { documentId: "unknown", variables: { secret: "eve's own", lists: [] } };
            for (let i = 0; i < 1.7e6; ++i) question.variables.lists.push([]);
            const body = require("zlib").gzipSync(JSON.stringify(question));
            const headers = { "Content-Type": "application/json", "Content-Encoding": "gzip" };
            for (let i = 0; i < 100; ++i)
                require("http").request(address, { method: "POST", headers, agent: false },
                    (answer) => process.stdout.write(`${answer.statusCode} `)).end(body);)");
        isOver = true;
    });
    while (!isOver) ASSERT_EQ(Save(ada, ada.savePath, "mine"), "done");
    flood.join();
    EXPECT_THAT(answers, testing::StartsWith("400 400 "));
}

TEST_F(OnAServer, NoLogHoldsWhatPlayersSend) {
    const Device eve = OnPostgres("eve");
    const std::string secret = R"("secret": ")" + SecretOf("eve") + "\"";
    const std::string questions[] = {
        R"({"documentId": "unknown", "variables": {)" + secret + "}}",
        R"({"documentId": "read_document", "variables": {"path": 5, )" + secret + "}}",
        R"({"documentId": "sign_in", "variables": {)" + secret + "}",
        R"({"documentId": "write_document", "variables": {"path": ")" + eve.savePath +
            R"(", "fields": "{\"save\": eve's}", )" + secret + "}}",
        R"({"documentId": "read_document", "variables": {"path": "AllUsers/eve's", )" + secret +
            "}}"};
    HttpSession session;
    for (const std::string& question : questions)
        EXPECT_THAT(session.Post(server->Address(), question, 10).body,
                    testing::HasSubstr("errors"));
    EXPECT_THAT(server->Logs(),
                testing::AllOf(testing::HasSubstr("refused: this document is not yours"),
                               testing::Not(testing::ContainsRegex("eve[!']"))));
}

TEST_F(OnAServer, TheOperatorsCheckBeforeThePayoutShowsACheatFirst) {
    const Device ada = OnPostgres("ada"), eve = OnPostgres("eve"), tim = OnPostgres("tim");
    Write(ada, "users/ada/group", 1);
    Write(ada, "users/ada/score", 8000);
    Write(ada, "rank/1", IncrementBy(8000));
    Write(tim, "users/tim/group", 1);  // has no score yet
    // Many small players, as nobody has who only plays, and a high score where it counts for nothing.
    for (int i = 0; i < 5; ++i) {
        Write(eve, Format("users/eve{0}/group", i), 2);
        Write(eve, Format("users/eve{0}/score", i), 7000);
        Write(eve, "rank/2", IncrementBy(7000));
        Write(eve, Format("users/eve{0}/score", i), 0);
    }
    const auto developer = Connect("tim");
    const std::string copy = "debug/1/" + Event;
    developer->Call("swap_value", {{"path", copy + "users/tim/score"}, {"wanted", 90'000}});
    for (int i = 0; i < 5; ++i)
        developer->Call("add_to_team", {{"path", copy + "rank/1"}, {"amount", 9000}});

    EXPECT_THAT(server->Sql(FromPage("SELECT account, sum(points_given)")),
                testing::StartsWith(eve.savePath.substr(eve.savePath.find('/') + 1) + "|35000\n"));
}

TEST_F(OnAServer, TheJudgeTakesTheManyAccountsOfOneCheatAndNobodyElses) {
    const auto join = [&](int team, const char* address, int accounts, int points,
                          const char* first, const char* pause) {
        EXPECT_EQ(server->Sql(Format(
                      "WITH made AS (INSERT INTO kept.accounts SELECT '{0} {4} ' || i, "
                      "sha256(('{0} {4} ' || i)::bytea), timestamptz '{4}' + i * interval '{5}', "
                      "{1} FROM generate_series(1, {2}) i RETURNING id) INSERT INTO kept.players "
                      "SELECT 'activity/wc26', 'x', id, {0}, {3}, {3} FROM made",
                      team, address, accounts, points, first, pause)),
                  "");
    };
    // One point each, so that the team's honest players seem to be a part of the crowd.
    join(9, "'203.0.113.9'", 600, 1, "2027-02-23 02:00:30", "50 seconds");
    join(9, "'198.51.100.' || i", 200, 3000, "2027-02-23 02:00", "50 seconds");
    join(9, "'203.0.113.9'", 20, 3000, "2027-02-22 09:00", "5 minutes");
    join(3, "'192.0.2.1'", 40, 3000, "2027-02-23 02:00", "2 minutes");
    // Of an older server, which kept no times, or no addresses.
    join(5, "'192.0.2.1'", 200, 3000, "2026-12-28 10:00", "0 seconds");
    join(7, "''", 90, 3000, "2027-02-23 02:00", "1 second");
    EXPECT_EQ(server->Sql("SELECT * FROM kept.crowds() WHERE accounts > 1"),
              "9|203.0.113.9|620|60600\n3|192.0.2.1|40|120000");
    EXPECT_THAT(
        server->Sql(FromPage("SELECT date_trunc('hour', made) AS hour, count(DISTINCT made), min")),
        testing::AllOf(testing::HasSubstr("|9|3000|3000\n"), testing::HasSubstr("|72|1|1\n")));
    EXPECT_EQ(server->Sql(FromPage("DELETE FROM kept.players WHERE team")), "");
    EXPECT_EQ(server->Sql("SELECT team, count(*) FROM kept.players GROUP BY 1 ORDER BY 1"),
              "3|40\n5|200\n7|90\n9|220");
}

TEST_F(OnAServer, AnAccountKeepsItsFirstAddressUntilTheTeamRankEnds) {
    const auto signIn = [&](const std::string& player, const std::string& address) {
        server->Node(
            R"(const headers = { "Content-Type": "application/json", "Murmelvale-Player": ")" +
            address + R"(" }, variables = { secret: ")" + SecretOf(player) + R"(" };
            const body = JSON.stringify({ documentId: "sign_in", variables });
            fetch(address, { method: "POST", headers, body });)");
    };
    const auto addresses = [&] {
        return server->Sql("SELECT string_agg(address, ' ' ORDER BY made) FROM kept.accounts");
    };
    OnPostgres("tim");  // of an older server
    signIn("ada", "203.0.113.9");
    signIn("eve", "2001:db8:1:2345::9");
    EXPECT_EQ(addresses(), " 203.0.113.9 2001:db8:1:2300::/56");
    for (const char* player : {"tim", "ada"}) signIn(player, "192.0.2.7");
    EXPECT_EQ(addresses(), "192.0.2.7 203.0.113.9 2001:db8:1:2300::/56");

    EXPECT_EQ(server->Sql("SELECT kept.end_team_rank(200, 100000)"), "");
    for (const char* player : {"ada", "new"}) signIn(player, "192.0.2.7");
    EXPECT_EQ(addresses(), "   ");
}

TEST_F(OnAServer, AFloodOfSavesIsDeletedAndNobodysPoints) {
    const Device ada = OnPostgres("ada");
    Save(ada, ada.savePath, "mine");
    EXPECT_EQ(
        server->Sql("UPDATE kept.accounts SET made = '2027-01-05 02:30', address = '192.0.2.7';"
                    "INSERT INTO kept.accounts SELECT i, i::text::bytea, '2027-01-05 02:00', "
                    "'203.0.113.9' FROM generate_series(1, 800) i;"
                    "INSERT INTO kept.documents SELECT i, i, '{}' FROM generate_series(1, 800) i;"
                    "INSERT INTO kept.players SELECT 'activity/wc26', 'x', id FROM kept.accounts;" +
                    FromPage("DELETE FROM kept.documents")),
        "");
    EXPECT_EQ(server->Sql("SELECT count(*) FROM kept.documents"), "1");
    EXPECT_EQ(server->Sql("SELECT count(*) FROM kept.players"), "801");
    EXPECT_EQ(Load(ada, ada.savePath), R"({"save":"mine"})");
}

TEST_F(OnAServer, AFloodOfAccountsIsDeletedWithinSeconds) {
    EXPECT_EQ(
        server->Sql(
            "INSERT INTO kept.accounts SELECT i, i::text::bytea FROM generate_series(1, 30000) i;"
            "INSERT INTO kept.documents SELECT i, i, '{}' FROM generate_series(1, 30000) i;"
            "SET statement_timeout = '10s'; DELETE FROM kept.accounts;"),
        "");
    EXPECT_EQ(server->Sql("SELECT count(*) FROM kept.documents"), "0");
}

TEST_F(OnAServer, TheGatewaysRoleCanNeitherReadTablesNorPlantFunctions) {
    const std::string plant =
        "CREATE FUNCTION public.jsonb_build_object(text, int, text, int, text, int, text, jsonb, "
        "text, jsonb) RETURNS jsonb LANGUAGE sql AS 'SELECT ''\"planted\"''::jsonb'";
    for (const std::string& statement : {std::string("SELECT * FROM kept.documents"),
                                         std::string("SELECT address FROM kept.accounts"),
                                         std::string("SELECT kept.end_team_rank(1, 1)"), plant})
        EXPECT_THAT(server->Sql(statement, "murmelvale_game"),
                    testing::HasSubstr("permission denied"));

    // One that was planted while everybody could.
    EXPECT_EQ(server->Sql(plant), "");
    EXPECT_EQ(server->Sql("SELECT kept.end_team_rank(200, 100000)"), "");
    EXPECT_EQ(Read(OnPostgres("ada"), "final_result/rewardSingle"), "200");
    EXPECT_THAT(server->Sql("SELECT encode(secret_hash, 'escape') FROM kept.accounts"),
                testing::Not(testing::HasSubstr("ada!")));
}

TEST_F(OnAServer, SettingUpAgainKeepsAllData) {
    const Device ada = OnPostgres("ada");
    Save(ada, ada.savePath, "mine");
    Write(ada, "users/ada/score", 50);
    server->Sql("ALTER TABLE kept.accounts DROP COLUMN made, DROP COLUMN address");  // an older one
    EXPECT_EQ(server->Sql("\\i server/setup.sql"), "");
    EXPECT_EQ(Load(ada, ada.savePath), R"({"save":"mine"})");
    EXPECT_EQ(Read(ada, "users/ada/score"), "50");
}

TEST_F(OnAServer, AnAccountThatTheServerLostIsTheSameWhenItComesBack) {
    const Device ada = OnPostgres("ada");
    Save(ada, ada.savePath, "mine");
    server->Sql("DELETE FROM kept.accounts");
    EXPECT_EQ(Load(ada, ada.savePath), "none");
    EXPECT_EQ(Save(ada, ada.savePath, "again"), "done");
}

TEST_F(OnAServer, AServerThatHangsOrDiesGivesFailuresAndIsUsedAgainWhenItIsBack) {
    const Device ada = OnPostgres("ada", 3);
    ASSERT_EQ(Save(ada, ada.savePath, "first"), "done");

    // What waits behind the first question fails with it.
    server->Freeze(true);
    const auto begin = std::chrono::steady_clock::now();
    int failures = 0;
    for (int question = 0; question < 5; ++question)
        ada.realtime->Read(Event + "rank", Always([&](const ServiceAnswer& answer, const Json&) {
                               failures +=
                                   answer.error.find("does not answer") != std::string::npos;
                           }));
    game.Until([&] { return failures == 5; });
    EXPECT_EQ(failures, 5);
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(6));
    server->Freeze(false);
    EXPECT_EQ(Read(ada, "rank/0"), "0");

    // It dies while a question waits.
    server->Freeze(true);
    std::jthread powerCut([this] {
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
        server->Stop();
    });
    EXPECT_THAT(Load(ada, ada.savePath), testing::StartsWith("database: "));
    powerCut.join();
    EXPECT_EQ(Save(ada, ada.savePath, "lost"), "database: The server cannot answer now.");

    server->Start();
    EXPECT_EQ(Load(ada, ada.savePath), R"({"save":"first"})");
}

TEST_F(OnAServer, AFullDiskIsAnsweredLikeADatabaseThatIsDown) {
    const Device ada = OnPostgres("ada");
    EXPECT_EQ(
        server->Sql("CREATE FUNCTION kept.fail() RETURNS trigger LANGUAGE plpgsql AS $$ BEGIN "
                    "RAISE disk_full USING MESSAGE = 'could not extend file \"base/5/16412\"'; "
                    "END $$; CREATE TRIGGER fail BEFORE INSERT ON kept.documents "
                    "EXECUTE FUNCTION kept.fail()"),
        "");
    EXPECT_EQ(Save(ada, ada.savePath, "mine"), "database: The server cannot answer now.");
}

TEST_F(SharedDatabase, AnAddressThatWouldTellTheSecretIsNotAskedNorQuoted) {
    for (const char* address : {"host=example.org password=sesame", "http://example.org/graphql",
                                "http://localhost.example.org/graphql", ""}) {
        const auto connection = std::make_shared<PostgresConnection>(address, "");
        EXPECT_EQ(Read({.realtime = Postgres::MakeRealtime(connection)}, "rank"),
                  "database: the setting \"database\" is no https address");
    }
}
}  // namespace
