// One connection to the shared database (server/setup.sql), opened when it is first needed and again
// after it was lost. Any thread may use it; calls wait for each other.
#pragma once

#include <mutex>
#include <optional>
#include <string>
#include <vector>

struct pg_conn;

class PostgresConnection {
public:
    using Text = std::optional<std::string>;  // none: SQL's null

    // `secret` proves the account. A call gives up after `timeLimitSeconds`.
    PostgresConnection(std::string connectionString, std::string secret, int timeLimitSeconds = 6);
    ~PostgresConnection();
    PostgresConnection(const PostgresConnection&) = delete;

    // Calls a function of the schema murmelvale with the secret and these bound arguments, and
    // returns its result. Throws when it is refused, or the server does not answer in time.
    Text Call(const char* function, std::vector<Text> arguments = {});

private:
    void Connect();
    void WaitForResult();
    [[noreturn]] void Fail(const std::string& why);

    const std::string connectionString, secret;
    const int timeLimitSeconds;
    std::mutex lock;
    pg_conn* connection = nullptr;
};
