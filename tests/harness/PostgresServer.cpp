#include "tests/harness/PostgresServer.h"

#include <unistd.h>

#include <cstdio>
#include <fstream>
#include <stdexcept>

#include "engine/base/Format.h"

namespace fs = std::filesystem;

namespace {
// What the command printed; `succeeded` tells how it ended.
std::string Shell(const std::string& command, bool* succeeded = nullptr) {
    FILE* output = popen((command + " 2>&1").c_str(), "r");
    std::string said;
    for (char line[512]; std::fgets(line, sizeof line, output);) said += line;
    const int status = pclose(output);
    if (succeeded) *succeeded = status == 0;
    while (said.ends_with('\n')) said.pop_back();
    return said;
}
}  // namespace

PostgresServer::PostgresServer() : programs(Shell("ls -dv /usr/lib/postgresql/*/bin | tail -n 1")) {
    char name[] = "/tmp/murmelvale-postgres-XXXXXX";
    folder = mkdtemp(name);
    if (geteuid() == 0) Shell("chown nobody " + folder.string());
    Run("initdb", "--no-sync --auth=trust --username=postgres --encoding=UTF8 --locale=C -D data");
    Start();
    if (const std::string said = Sql("\\i server/setup.sql"); !said.empty())
        throw std::runtime_error("server/setup.sql: " + said);
}

PostgresServer::~PostgresServer() {
    Stop();
    fs::remove_all(folder);
}

// The server refuses to run as root.
void PostgresServer::Run(const std::string& program, const std::string& arguments) const {
    const char* user =
        geteuid() == 0 ? "setpriv --reuid=nobody --regid=nogroup --clear-groups " : "";
    bool succeeded = false;
    const std::string said = Shell(Format("cd {0} && {1}{2} {3}", folder.string(), user,
                                          (programs / program).string(), arguments),
                                   &succeeded);
    if (!succeeded) throw std::runtime_error(program + ": " + said);
}

void PostgresServer::Start() const {
    Run("pg_ctl",
        Format("-D data -l log -w start -o \"-k {0} -c listen_addresses='' -c fsync=off\"",
               folder.string()));
}

void PostgresServer::Stop() const {
    Signal("QUIT");
    Signal("CONT");
    for (int looks = 0; looks < 1000 && fs::exists(folder / "data/postmaster.pid"); ++looks)
        usleep(10'000);
}

void PostgresServer::Freeze(bool isFrozen) const {
    Signal(isFrozen ? "STOP" : "CONT");
}

void PostgresServer::Signal(const char* name) const {
    int leader = 0;
    if (!(std::ifstream(folder / "data/postmaster.pid") >> leader)) return;
    Shell(Format("kill -{0} {1} $(pgrep -P {1})", name, leader));
}

std::string PostgresServer::GameConnection() const {
    return Format("host={0} dbname=postgres user=murmelvale_game", folder.string());
}

std::string PostgresServer::Sql(const std::string& statement, const std::string& role) const {
    std::ofstream(folder / "statement.sql") << statement;
    return Shell(Format("{0} -X -q -A -t -h {1} -U {2} -d postgres -f {1}/statement.sql",
                        (programs / "psql").string(), folder.string(), role));
}
