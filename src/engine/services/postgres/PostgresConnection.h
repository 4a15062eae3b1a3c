// The way to the shared database: asks its functions (server/setup.sql) through the gateway that
// stands in front of it. Any thread may use it; calls wait for each other.
#pragma once

#include <chrono>
#include <mutex>
#include <string>

#include "engine/data/Json.h"
#include "engine/services/Http.h"

class PostgresConnection {
public:
    using Clock = std::chrono::steady_clock;

    // `address` is the gateway's, `secret` proves the account. A call gives up after
    // `timeLimitSeconds`.
    PostgresConnection(std::string address, std::string secret, int timeLimitSeconds = 6);

    // Calls one of server/operations with the secret and these arguments, and returns its result.
    // Throws when it is refused, or the server does not answer in time. What was asked before such a
    // time-out fails at once, so a server that hangs costs one time limit and not one for each
    // question that waits.
    Json Call(const char* operation, Json::Object arguments = {},
              Clock::time_point asked = Clock::now());

private:
    [[noreturn]] void GiveUp(const std::string& why);  // also on what waits

    const std::string address, secret;
    const int timeLimitSeconds;
    std::mutex lock;
    HttpSession session;
    Clock::time_point gaveUp{};
};
