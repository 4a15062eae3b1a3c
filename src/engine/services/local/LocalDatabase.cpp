/*
 * Keeps texts by key in one SQLite table. Statements go through Run, which binds up to two texts,
 * takes one step and turns bad results into exceptions. Run does not lock, so the public methods
 * take `lock` before they call it; the constructor needs none, as no other thread has the object
 * yet. Damage found while opening leads to a second try with a new file.
 */
#include "engine/services/local/LocalDatabase.h"

#include <sqlite3.h>

#include <stdexcept>
#include <utility>

#include "engine/base/EngineLog.h"
#include "engine/services/DamagedStore.h"

namespace {
// Only this kind of error makes the constructor put the file aside; after others, such as a full
// disk, it stays where it is.
struct Damage : std::runtime_error {
    using std::runtime_error::runtime_error;
};
}  // namespace

LocalDatabase::LocalDatabase(const std::string& file, WithoutFile without) {
    try {
        try {
            Open(file);
        } catch (const Damage& damage) {
            KeepDamagedStoreAside(file, damage.what());
            Open(file);
        }
    } catch (const std::exception& error) {
        EngineLog::Error("{0}; the game goes on without it", error.what());
        // Otherwise `database` stays null, and Run throws at each call.
        if (without == WithoutFile::UseMemory) Open("");
    }
}

// The handler covers the whole body, so a failed Open leaves `database` null for the next try.
// SQLite may hand out a connection even when opening fails, and that too has to be closed.
void LocalDatabase::Open(const std::string& file) try {
    if (sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &database) != SQLITE_OK)
        throw std::runtime_error(database ? sqlite3_errmsg(database) : "out of memory");
    // Waits up to two seconds for another program's lock before a call fails.
    sqlite3_busy_timeout(database, 2000);
    Run("PRAGMA journal_mode = WAL");
    Run("PRAGMA synchronous = NORMAL");
    Run("CREATE TABLE IF NOT EXISTS entries (key TEXT PRIMARY KEY, value TEXT NOT NULL)");
    const std::string report = Run("PRAGMA quick_check(1)").value_or("ok");
    // A report of one line has no "\n": npos + 1 is 0, and the whole text stays.
    if (report != "ok") throw Damage(report.substr(report.rfind('\n') + 1));  // what is wrong
} catch (const std::exception& error) {
    sqlite3_close(std::exchange(database, nullptr));
    if (dynamic_cast<const Damage*>(&error)) throw;
    throw std::runtime_error("cannot open " + file + ": " + error.what());
}

LocalDatabase::~LocalDatabase() {
    sqlite3_close(database);
}

std::optional<std::string> LocalDatabase::Read(const std::string& key) {
    std::lock_guard hold(lock);
    return Run("SELECT value FROM entries WHERE key = ?1", &key);
}

void LocalDatabase::Write(const std::string& key, const std::string& value) {
    std::lock_guard hold(lock);
    Run("INSERT OR REPLACE INTO entries (key, value) VALUES (?1, ?2)", &key, &value);
}

void LocalDatabase::Delete(const std::string& key) {
    std::lock_guard hold(lock);
    Run("DELETE FROM entries WHERE key = ?1", &key);
}

// IMMEDIATE takes the write lock before the read, so no other program can write in between.
// `change` runs while `lock` is held and must not call this database, or it would wait for itself.
bool LocalDatabase::Change(const std::string& key, const NewValue& change) {
    std::lock_guard hold(lock);
    Run("BEGIN IMMEDIATE");
    try {
        const auto changed = change(Run("SELECT value FROM entries WHERE key = ?1", &key));
        if (changed)
            Run("INSERT OR REPLACE INTO entries (key, value) VALUES (?1, ?2)", &key, &*changed);
        Run("COMMIT");
        return changed.has_value();
    } catch (...) {
        // Not through Run, whose own exception would replace the one under way.
        sqlite3_exec(database, "ROLLBACK", nullptr, nullptr, nullptr);
        throw;
    }
}

std::optional<Json> LocalDatabase::Parse(const std::optional<std::string>& entry) {
    if (!entry) return std::nullopt;
    try {
        return Json::Parse(*entry);
    } catch (const JsonError& error) {
        EngineLog::Error("an entry of the services is damaged: {0}", error.what());
        return std::nullopt;
    }
}

// The first column of the first row, if there is one.
std::optional<std::string> LocalDatabase::Run(const char* command, const std::string* key,
                                              const std::string* value) {
    if (!database) throw std::runtime_error("the store could not be opened");
    sqlite3_stmt* statement = nullptr;
    std::optional<std::string> found;
    int result = sqlite3_prepare_v2(database, command, -1, &statement, nullptr);
    int place = 0;
    for (auto* text : {key, value}) {
        // Counts a missing text too, so that the key is ?1 and the value ?2.
        ++place;
        if (text && result == SQLITE_OK) {
            // SQLITE_STATIC makes no copy: the texts must live until the statement is finalized
            // below.
            result = sqlite3_bind_text64(statement, place, text->data(), text->size(),
                                         SQLITE_STATIC, SQLITE_UTF8);
        }
    }
    if (result == SQLITE_OK) result = sqlite3_step(statement);
    if (result == SQLITE_ROW) {
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, 0));
        found.emplace(text ? text : "",
                      static_cast<std::size_t>(sqlite3_column_bytes(statement, 0)));
    }
    // Copied before finalizing, as later calls may change SQLite's message.
    const std::string error = sqlite3_errmsg(database);
    sqlite3_finalize(statement);
    if (IsStoreDamage(result, error)) throw Damage(error);
    if (result != SQLITE_ROW && result != SQLITE_DONE) throw std::runtime_error(error);
    return found;
}
