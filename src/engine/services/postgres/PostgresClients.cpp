/*
 * Turns the calls of the game's stores and sign-in into named operations on the server. Each
 * method packs its arguments, hands a task to AskWorker and translates the returned JSON into an
 * answer; an exception in the task stands for failure. The tasks share one connection through a
 * Question, made on the calling side so that it bears the time of asking. Conditions and swaps are
 * decided by the server, since other devices write there too. Only the sign-in keeps something on
 * the device: the id of the account.
 */
#include "engine/services/postgres/PostgresClients.h"

#include "engine/base/Guard.h"
#include "engine/services/SignIn.h"
#include "engine/services/Stores.h"
#include "engine/services/local/AskWorker.h"
#include "engine/services/local/LocalDatabase.h"
#include "engine/services/local/Sheet.h"
#include "engine/services/postgres/PostgresConnection.h"

namespace {
using Postgres::Connection;

// Remembers when it was asked, since it may wait for others.
class Question {
public:
    explicit Question(Connection connection) : connection(std::move(connection)) {}
    // Passes the time of asking on, so that the connection can turn away questions that were
    // already waiting when the server fell silent.
    Json Call(const char* operation, Json::Object arguments = {}) const {
        return connection->Call(operation, std::move(arguments), asked);
    }

private:
    Connection connection;
    // Set when the Question is made, which is in the capture of the task and so before it waits.
    // Made inside the task instead, it would look new after any wait.
    PostgresConnection::Clock::time_point asked = PostgresConnection::Clock::now();
};

// The fields travel as one JSON text and not as a nested object, so Write packs and Read unpacks
// them.
class Documents : public DocumentStore {
public:
    explicit Documents(Connection connection) : connection(std::move(connection)) {}

    using DocumentStore::Write;
    void Write(const std::string& path, Json::Object fields, Action<ServiceAnswer> answer,
               const std::optional<Condition>& condition) override {
        AskWorker(
            [=, server = Question(connection)] {
                Json::Object arguments{{"path", path}, {"fields", Json(fields).Write()}};
                // Without a condition both arguments are left out, which is not the same as
                // expecting an empty value.
                if (condition) {
                    arguments.emplace_back("stamp", condition->field);
                    arguments.emplace_back("expected", condition->value);
                }
                // Anything but a plain true, null included, is taken as a refusal and cancels the
                // answer. Failures do not get here, since Call throws.
                return server.Call("write_document", std::move(arguments)).AsFlag() == true
                           ? ServiceAnswer()
                           : ServiceAnswer::Cancelled();
            },
            answer, Answers::Lane::Uploads);
    }
    // What the server returns is not looked at: the deletion counts as done once Call comes back
    // without throwing.
    void Delete(const std::string& path, Action<ServiceAnswer> answer) override {
        AskWorker(
            [=, server = Question(connection)] {
                server.Call("delete_document", {{"path", path}});
                return ServiceAnswer();
            },
            answer);
    }
    // An answer that is no text means that there is no such document. A text that cannot be parsed
    // throws, so it becomes a failure and is not mistaken for a missing document.
    void Read(const std::string& path,
              Action<ServiceAnswer, std::optional<Json::Object>> answer) override {
        AskWorker(
            [=, server = Question(connection)]() -> std::optional<Json::Object> {
                const Json text = server.Call("read_document", {{"path", path}});
                if (!text.AsText()) return std::nullopt;
                const Json fields = Json::Parse(*text.AsText());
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
            [=, server = Question(connection)] {
                return server.Call("read_value", {{"path", path}});
            },
            answer);
    }
    // An increment goes to the server as an amount to add, so it needs no reading and cannot lose
    // against other writers. Any other value is swapped in by Transact, whatever stood there
    // before.
    void Write(const std::string& path, Json value, Action<ServiceAnswer> answer) override {
        const Json* special = value.Find(".sv");
        const Json* increment = special ? special->Find("increment") : nullptr;
        if (!increment)
            return Transact(
                path, [=](const Json&) { return value; }, answer);
        AskWorker(
            [=, amount = *increment, server = Question(connection)] {
                server.Call("add_to_team", {{"path", path}, {"amount", amount}});
                return ServiceAnswer();
            },
            answer);
    }
    // Reads, decides, and writes only if nobody else has written meanwhile; otherwise begins again.
    void Transact(const std::string& path, Change change, Action<ServiceAnswer> answer) override {
        // `change` runs on the worker, and once for each try, up to 25 times. It must therefore
        // depend on the value it is given and have no effects of its own.
        AskWorker(
            [=, server = Question(connection)] {
                for (int tries = 0; tries < MostTries; ++tries) {
                    const Json current = server.Call("read_value", {{"path", path}});
                    const std::optional<NewValue> wanted = change(current);
                    if (!wanted) return ServiceAnswer::Cancelled();
                    // The value just read goes back as "expected". If two devices read 4 and both
                    // want 5, the second swap is refused, and its next round decides again from 5.
                    Json::Object arguments{
                        {"path", path}, {"expected", current}, {"wanted", wanted->value}};
                    // The sum travels in the same call as the swap, so a refused swap leaves no
                    // amount that the next try would add a second time.
                    if (!wanted->sumPath.empty()) {
                        arguments.emplace_back("sum", wanted->sumPath);
                        arguments.emplace_back("amount", wanted->amount);
                    }
                    if (server.Call("swap_value", std::move(arguments)).AsFlag() == true)
                        return ServiceAnswer();
                }
                // Failed, not cancelled: cancelled is kept for a `change` that wanted nothing.
                return ServiceAnswer::Failed("the value keeps changing");
            },
            answer);
    }

private:
    static constexpr int MostTries = 25;
    Connection connection;
};

// The installation's secret is its account, so there is only one to choose.
class SignIns : public SignInClient, public Living {
public:
    // The id comes from the device alone, so a start asks the server nothing. If the file cannot
    // be read, the player is signed out. onChange is not told, since nobody can listen yet.
    SignIns(Connection connection, const std::string& accountFile)
        : connection(std::move(connection)), device(accountFile) {
        Safely("signing in", [this] {
            if (const auto id = device.Read(SignedIn)) current = AccountOf(*id);
        });
    }
    // The token is a fixed text that SignIn does not look at; the connection's secret decides the
    // account. The empty id serves only to get the name for the button, as the real one is known
    // after signing in.
    void ChooseAccount(Action<ServiceAnswer, std::string> answer) override {
        auto& sheet = Sheet::Open("Sign in", "Your account on the server keeps your game.");
        const auto tell = [answer](ServiceAnswer result) {
            Answers::Later(Always([=] { answer(result, "this installation"); }));
        };
        sheet.AddButton("Continue as " + AccountOf("").name, Always([=] { tell({}); }));
        sheet.AddWayOut("Cancel", Always([=] { tell(ServiceAnswer::Cancelled()); }));
    }
    void ForgetChoice() override {}
    // The task itself uses just the server; what touches this object is in the answer, which On
    // ties to `this`.
    void SignIn(const std::string&, Action<ServiceAnswer, Account> answer) override {
        AskWorker<Account>(
            [server = Question(connection)] {
                const Json id = server.Call("sign_in");
                // Without an id there is nobody to sign in, so this becomes a failed answer
                // instead of an account with an empty id.
                if (!id.AsText()) throw JsonError("the server names no account");
                return AccountOf(*id.AsText());
            },
            On(this, [=, this](const ServiceAnswer& result, const Account& account) {
                // After a failure whoever was signed in stays so, in memory and on the device.
                // After a success the change comes first, so GetCurrent is right when the caller
                // is answered.
                if (result.IsDone()) Change(account);
                answer(result, account);
            }));
    }
    std::optional<Account> GetCurrent() const override { return current; }
    void SignOut() override { Change(std::nullopt); }

private:
    static constexpr const char* SignedIn = "account/signed in";
    static Account AccountOf(const std::string& id) { return {id, "Murmel"}; }
    // A device that cannot be written does not stop the change; it then lasts for this run only.
    void Change(std::optional<Account> to) {
        Safely("remembering the account", [&] {
            if (to) {
                // The id itself is stored, not a mark, because the constructor rebuilds the
                // account from it.
                device.Write(SignedIn, to->id);
            } else {
                device.Delete(SignedIn);
            }
        });
        // Compares the former value with the new one, so signing in again to the same account
        // tells nobody.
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
