// A server of a test's own: PostgreSQL in a scratch folder, with server/setup.sql loaded, and the
// gateway in front of it, set up as on a real one. What cannot be done throws.
#pragma once

#include <sys/types.h>

#include <filesystem>
#include <string>

class PostgresServer {
public:
    // Why there can be none on this machine; "" when there can.
    static std::string Missing();

    PostgresServer();
    ~PostgresServer();
    PostgresServer(const PostgresServer&) = delete;

    const std::string& Address() const { return address; }  // the gateway's, for `database`
    // Runs SQL as the operator, or as another role; returns what it printed, errors included.
    std::string Sql(const std::string& statement, const std::string& role = "postgres") const;
    // Runs JavaScript, for questions that the game cannot ask; `address` is the gateway's there.
    std::string Node(const std::string& script) const;
    std::string Logs() const;  // the gateway's and the database's

    // The database behind the gateway.
    void Start() const;
    void Stop() const;                 // at once, as in a power cut
    void Freeze(bool isFrozen) const;  // it keeps its connections, and answers none

private:
    void StartGateway();
    void Run(const std::string& program, const std::string& arguments) const;
    void Signal(const char* name) const;  // to all processes of the database
    std::filesystem::path folder, programs;
    pid_t gateway = 0;
    std::string address;
};
