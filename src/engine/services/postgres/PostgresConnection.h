// One connection to the shared database (server/setup.sql), opened when it is first needed and again
// after it was lost. Any thread may use it; calls wait for each other.
#pragma once

#include <chrono>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

struct pg_conn;

class PostgresConnection {
public:
    using Text = std::optional<std::string>;  // none: SQL's null
    using Clock = std::chrono::steady_clock;

    // `secret` proves the account. A call gives up after `timeLimitSeconds`.
    PostgresConnection(std::string connectionString, std::string secret, int timeLimitSeconds = 6);
    ~PostgresConnection();
    PostgresConnection(const PostgresConnection&) = delete;

    // Calls a function of the schema murmelvale with the secret and these bound arguments, and
    // returns its result. Throws when it is refused, or the server does not answer in time. What was
    // asked before such a time-out fails at once, so a server that hangs costs one time limit and not
    // one for each question that waits.
    Text Call(const char* function, std::vector<Text> arguments = {},
              Clock::time_point asked = Clock::now());

private:
    void Connect();
    void WaitForResult();
    [[noreturn]] void Fail(const std::string& why);
    [[noreturn]] void GiveUp(const std::string& why);  // also on what waits

    const std::string connectionString, secret;
    const int timeLimitSeconds;
    std::mutex lock;
    pg_conn* connection = nullptr;
    Clock::time_point gaveUp{};
};
