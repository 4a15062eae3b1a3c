#include "engine/services/postgres/PostgresClients.h"

#include "engine/services/SignIn.h"
#include "engine/services/Stores.h"
#include "engine/services/local/AskWorker.h"
#include "engine/services/local/LocalDatabase.h"
#include "engine/services/local/Sheet.h"
#include "engine/services/postgres/PostgresConnection.h"

namespace {
using Postgres::Connection;
using Text = PostgresConnection::Text;

// Remembers when it was asked, since it may wait for others.
class Question {
public:
    explicit Question(Connection connection) : connection(std::move(connection)) {}
    Text Call(const char* function, std::vector<Text> arguments = {}) const {
        return connection->Call(function, std::move(arguments), asked);
    }

private:
    Connection connection;
    PostgresConnection::Clock::time_point asked = PostgresConnection::Clock::now();
};

class Documents : public DocumentStore {
public:
    explicit Documents(Connection connection) : connection(std::move(connection)) {}

    void Write(const std::string& path, Json::Object fields,
               Action<ServiceAnswer> answer) override {
        AskWorker(
            [=, server = Question(connection)] {
                server.Call("write_document", {path, Json(fields).Write()});
                return ServiceAnswer();
            },
            answer);
    }
    void Delete(const std::string& path, Action<ServiceAnswer> answer) override {
        AskWorker(
            [=, server = Question(connection)] {
                server.Call("delete_document", {path});
                return ServiceAnswer();
            },
            answer);
    }
    void Read(const std::string& path,
              Action<ServiceAnswer, std::optional<Json::Object>> answer) override {
        AskWorker(
            [=, server = Question(connection)]() -> std::optional<Json::Object> {
                const Text text = server.Call("read_document", {path});
                if (!text) return std::nullopt;
                const Json fields = Json::Parse(*text);
                return fields.AsObject() ? *fields.AsObject() : Json::Object();
            },
            answer);
    }

private:
    Connection connection;
};

class Realtime : public RealtimeStore {
public:
    explicit Realtime(Connection connection) : connection(std::move(connection)) {}

    void Read(const std::string& path, Action<ServiceAnswer, Json> answer) override {
        AskWorker(
            [=, server = Question(connection)] { return Parse(server.Call("read_value", {path})); },
            answer);
    }
    void Write(const std::string& path, Json value, Action<ServiceAnswer> answer) override {
        const Json* special = value.Find(".sv");
        const Json* increment = special ? special->Find("increment") : nullptr;
        if (!increment)
            return Transact(
                path, [=](const Json&) { return value; }, answer);
        // It is tried whatever became of the questions before it, since nobody asks for it again.
        AskWorker(
            [=, amount = increment->Write(), server = connection] {
                server->Call("add_to_team", {path, amount});
                return ServiceAnswer();
            },
            answer);
    }
    // Reads, decides, and writes only if nobody else has written meanwhile; otherwise begins again.
    void Transact(const std::string& path, Change change, Action<ServiceAnswer> answer) override {
        AskWorker(
            [=, server = Question(connection)] {
                for (int tries = 0; tries < MostTries; ++tries) {
                    const Text current = server.Call("read_value", {path});
                    const std::optional<Json> wanted = change(Parse(current));
                    if (!wanted) return ServiceAnswer::Cancelled();
                    if (server.Call("swap_value", {path, current, wanted->Write()}) == "t")
                        return ServiceAnswer();
                }
                return ServiceAnswer::Failed("the value keeps changing");
            },
            answer);
    }

private:
    static constexpr int MostTries = 25;
    static Json Parse(const Text& text) { return text ? Json::Parse(*text) : Json(); }
    Connection connection;
};

// The installation's secret is its account, so there is only one to choose.
class SignIns : public SignInClient, public Living {
public:
    SignIns(Connection connection, const std::string& accountFile)
        : connection(std::move(connection)), device(accountFile) {
        if (const Text id = device.Read(SignedIn)) current = AccountOf(*id);
    }
    void ChooseAccount(Action<ServiceAnswer, std::string> answer) override {
        auto& sheet = Sheet::Open("Sign in", "Your account on the server keeps your game.");
        const auto tell = [answer](ServiceAnswer result) {
            Answers::Later(Always([=] { answer(result, "this installation"); }));
        };
        sheet.AddButton("Continue as " + AccountOf("").name, Always([=] { tell({}); }));
        sheet.AddWayOut("Cancel", Always([=] { tell(ServiceAnswer::Cancelled()); }));
    }
    void ForgetChoice() override {}
    void SignIn(const std::string&, Action<ServiceAnswer, Account> answer) override {
        AskWorker<Account>(
            [server = Question(connection)] { return AccountOf(server.Call("sign_in").value()); },
            On(this, [=, this](const ServiceAnswer& result, const Account& account) {
                if (result.IsDone()) Change(account);
                answer(result, account);
            }));
    }
    std::optional<Account> GetCurrent() const override { return current; }
    void SignOut() override { Change(std::nullopt); }

private:
    static constexpr const char* SignedIn = "account/signed in";
    static Account AccountOf(const std::string& id) { return {id, "Murmel"}; }
    void Change(std::optional<Account> to) {
        Safely("remembering the account", [&] {
            if (to) {
                device.Write(SignedIn, to->id);
            } else {
                device.Delete(SignedIn);
            }
        });
        if (std::exchange(current, to) != to) onChange();
    }
    Connection connection;
    LocalDatabase device;
    std::optional<Account> current;
};
}  // namespace

std::shared_ptr<DocumentStore> Postgres::MakeDocuments(Connection connection) {
    return std::make_shared<Documents>(std::move(connection));
}

std::shared_ptr<RealtimeStore> Postgres::MakeRealtime(Connection connection) {
    return std::make_shared<Realtime>(std::move(connection));
}

std::shared_ptr<SignInClient> Postgres::MakeSignIn(Connection connection,
                                                   const std::string& accountFile) {
    return std::make_shared<SignIns>(std::move(connection), accountFile);
}
