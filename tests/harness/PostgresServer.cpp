/*
 * Runs a PostgreSQL server and its gateway as processes beside the test, with all their files in
 * one scratch folder. The order matters: the database is created, started and filled before the
 * gateway connects to it, and at the end the gateway goes first and the folder last. Signals find
 * the database through its pid file, so it can be stopped and started again while the gateway
 * stays. Paths such as `server` are relative, so the tests must run from the folder that holds it.
 */
#include "tests/harness/PostgresServer.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <fstream>
#include <regex>
#include <sstream>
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

// `ls -v` sorts by version number, so 16 comes after 9 and the last line is the newest. Empty when
// none is installed.
fs::path DatabasePrograms() {
    return Shell("ls -dv /usr/lib/postgresql/*/bin 2>/dev/null | tail -n 1");
}

std::string TextOf(const fs::path& file) {
    std::ostringstream whole;
    whole << std::ifstream(file).rdbuf();
    return whole.str();
}
}  // namespace

std::string PostgresServer::Missing() {
    if (DatabasePrograms().empty()) return "there is no PostgreSQL here (tools/setup tests)";
    if (!fs::exists("server/node_modules/.bin/postgraphile"))
        return "there is no gateway here (tools/setup tests)";
    return "";
}

PostgresServer::PostgresServer() : programs(DatabasePrograms()) {
    char name[] = "/tmp/murmelvale-postgres-XXXXXX";
    folder = mkdtemp(name);
    // Run then works as nobody, who must be able to write here.
    if (geteuid() == 0) Shell("chown nobody " + folder.string());
    Run("initdb", "--no-sync --auth=trust --username=postgres --encoding=UTF8 --locale=C -D data");
    Start();
    // psql is told to be quiet, so anything it still prints counts as a failure.
    if (const std::string said = Sql("\\i server/setup.sql"); !said.empty())
        throw std::runtime_error("server/setup.sql: " + said);
    StartGateway();
}

PostgresServer::~PostgresServer() {
    // A pid of 0 would make kill strike the test's own process group.
    if (gateway > 0) {
        kill(gateway, SIGKILL);
        waitpid(gateway, nullptr, 0);
    }
    Stop();
    fs::remove_all(folder);
}

// It takes a free port and tells which, and ends with the test however that ends.
void PostgresServer::StartGateway() {
    const std::string log = folder / "gateway.log", host = "PGHOST=" + folder.string();
    // setpriv and env replace themselves with the next program, so the spawned pid is that of node
    // itself, and the destructor's kill reaches it.
    const char* command[] = {"setpriv",
                             "--pdeathsig=KILL",
                             "env",
                             "NODE_ENV=production",
                             "PGDATABASE=postgres",
                             "PGUSER=murmelvale_game",
                             host.c_str(),
                             "node",
                             "node_modules/.bin/postgraphile",
                             "--port=0",
                             nullptr};
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    // The gateway's program is given relative to `server`; the log's path is absolute, so the move
    // does not change it.
    posix_spawn_file_actions_addchdir_np(&actions, "server");
    posix_spawn_file_actions_addopen(&actions, 1, log.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600);
    posix_spawn_file_actions_adddup2(&actions, 1, 2);
    const int failed =
        posix_spawnp(&gateway, command[0], &actions, nullptr, const_cast<char**>(command), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (failed) throw std::runtime_error("the gateway cannot be started");

    const std::regex listening("listening on port ([0-9]+)");
    for (int looks = 0; looks < 3000; ++looks) {
        const std::string said = TextOf(log);
        if (std::smatch port; std::regex_search(said, port, listening)) {
            address = Format("http://127.0.0.1:{0}/graphql", port[1].str());
            return;
        }
        // 0 means that it still runs. Anything else ends the wait of up to about thirty seconds
        // early, and the error carries the log.
        if (waitpid(gateway, nullptr, WNOHANG) != 0) break;
        usleep(10'000);
    }
    throw std::runtime_error("the gateway does not start: " + TextOf(log));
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
    // -w returns only when the server takes connections. Its socket lies in the folder and no
    // network port is opened, so servers of several tests do not collide.
    Run("pg_ctl",
        Format("-D data -l log -w start -o \"-k {0} -c listen_addresses='' -c fsync=off\"",
               folder.string()));
}

void PostgresServer::Stop() const {
    // Sent before CONT, so that a frozen server finds QUIT waiting when it wakes, rather than
    // first going back to work.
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
    // The file begins with the pid of the main process. Without the file no server runs, and there
    // is nothing to signal.
    if (!(std::ifstream(folder / "data/postmaster.pid") >> leader)) return;
    // With the leader 100 and its children 101 and 102, STOP becomes "kill -STOP 100 101 102".
    Shell(Format("kill -{0} {1} $(pgrep -P {1})", name, leader));
}

std::string PostgresServer::Sql(const std::string& statement, const std::string& role) const {
    // Handed over as a file, so that the shell does not touch quotes or dollar signs in it.
    std::ofstream(folder / "statement.sql") << statement;
    return Shell(Format("{0} -X -q -A -t -h {1} -U {2} -d postgres -f {1}/statement.sql",
                        (programs / "psql").string(), folder.string(), role));
}

std::string PostgresServer::Node(const std::string& script) const {
    std::ofstream(folder / "script.js") << "const address = \"" << address << "\";\n" << script;
    return Shell("node " + (folder / "script.js").string());
}

std::string PostgresServer::Logs() const {
    return TextOf(folder / "gateway.log") + TextOf(folder / "log");
}
