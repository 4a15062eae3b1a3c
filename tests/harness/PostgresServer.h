// A PostgreSQL cluster of a test's own, in a scratch folder and with server/setup.sql loaded. It
// listens on a socket in that folder only. What cannot be done throws.
#pragma once

#include <filesystem>
#include <string>

class PostgresServer {
public:
    PostgresServer();
    ~PostgresServer();

    std::string GameConnection() const;  // the connection string of the game's role
    // Runs SQL as the operator, or as another role; returns what it printed, errors included.
    std::string Sql(const std::string& statement, const std::string& role = "postgres") const;

    void Start() const;
    void Stop() const;                 // at once, as in a power cut
    void Freeze(bool isFrozen) const;  // it keeps its connections, and answers none

private:
    void Run(const std::string& program, const std::string& arguments) const;
    void Signal(const char* name) const;  // to all its processes
    std::filesystem::path folder, programs;
};
