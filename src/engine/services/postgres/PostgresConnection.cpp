#include "engine/services/postgres/PostgresConnection.h"

#include <poll.h>
#include <postgresql/libpq-fe.h>

#include <memory>
#include <stdexcept>

#include "engine/frame/Answers.h"

namespace {
using Result = std::unique_ptr<PGresult, decltype(&PQclear)>;

// "SELECT murmelvale.read_value($1, $2)"
std::string QueryFor(const char* function, std::size_t argumentCount) {
    std::string query = std::string("SELECT murmelvale.") + function + "(";
    for (std::size_t i = 1; i <= argumentCount; ++i)
        query += (i > 1 ? ", $" : "$") + std::to_string(i);
    return query + ")";
}

std::string FirstLineOf(const std::string& message) {
    return message.substr(0, message.find('\n'));
}
}  // namespace

PostgresConnection::PostgresConnection(std::string connectionString, std::string secret,
                                       int timeLimitSeconds)
    : connectionString(std::move(connectionString)),
      secret(std::move(secret)),
      timeLimitSeconds(timeLimitSeconds) {}

PostgresConnection::~PostgresConnection() {
    PQfinish(connection);
}

PostgresConnection::Text PostgresConnection::Call(const char* function, std::vector<Text> arguments,
                                                  Clock::time_point asked) {
    const std::lock_guard hold(lock);
    if (asked < gaveUp) Fail("the server does not answer");
    Connect();
    std::vector<const char*> values{secret.c_str()};
    for (const Text& argument : arguments) values.push_back(argument ? argument->c_str() : nullptr);
    if (!PQsendQueryParams(connection, QueryFor(function, values.size()).c_str(),
                           static_cast<int>(values.size()), nullptr, values.data(), nullptr,
                           nullptr, 0))
        Fail(PQerrorMessage(connection));

    WaitForResult();
    const Result result(PQgetResult(connection), PQclear);
    if (PQresultStatus(result.get()) != PGRES_TUPLES_OK) Fail(PQerrorMessage(connection));
    // The call is committed only when the server has ended it.
    WaitForResult();
    if (Result(PQgetResult(connection), PQclear)) Fail(PQerrorMessage(connection));
    return PQgetisnull(result.get(), 0, 0) ? Text() : Text(PQgetvalue(result.get(), 0, 0));
}

void PostgresConnection::Connect() {
    // A server that has gone since the last call has left its goodbye and the end of the stream.
    if (connection && PQconsumeInput(connection) && PQconsumeInput(connection)) return;
    PQfinish(std::exchange(connection, nullptr));
    if (Answers::IsStopping()) Fail("the game is ending");

    // libpq would quote a malformed string, password and all.
    PQconninfoOption* options = PQconninfoParse(connectionString.c_str(), nullptr);
    if (!options) Fail("the connection string cannot be read");
    PQconninfoFree(options);

    const std::string limit = std::to_string(timeLimitSeconds);
    const char* names[] = {"connect_timeout", "client_encoding", "dbname", nullptr};
    const char* values[] = {limit.c_str(), "UTF8", connectionString.c_str(), nullptr};
    connection = PQconnectdbParams(names, values, 1);
    if (PQstatus(connection) != CONNECTION_OK) GiveUp(PQerrorMessage(connection));
    PQsetNoticeProcessor(
        connection, [](void*, const char*) {}, nullptr);
    PQsetnonblocking(connection, 1);
}

void PostgresConnection::WaitForResult() {
    const auto deadline = Clock::now() + std::chrono::seconds(timeLimitSeconds);
    for (;;) {
        const int unsent = PQflush(connection);
        if (unsent < 0 || !PQconsumeInput(connection)) Fail(PQerrorMessage(connection));
        if (unsent == 0 && !PQisBusy(connection)) return;
        if (Clock::now() > deadline || Answers::IsStopping()) GiveUp("the server does not answer");
        pollfd socket{PQsocket(connection), static_cast<short>(unsent ? POLLIN | POLLOUT : POLLIN),
                      0};
        poll(&socket, 1, 100);
    }
}

// The connection may be in the middle of a call, so the next one takes a new connection.
void PostgresConnection::Fail(const std::string& why) {
    PQfinish(std::exchange(connection, nullptr));
    throw std::runtime_error("database: " + FirstLineOf(why));
}

void PostgresConnection::GiveUp(const std::string& why) {
    gaveUp = Clock::now();
    Fail(why);
}
