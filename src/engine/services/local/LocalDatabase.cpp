#include "engine/services/local/LocalDatabase.h"

#include <sqlite3.h>

#include <stdexcept>

LocalDatabase::LocalDatabase(const std::string& file) {
    if (sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &database) != SQLITE_OK) {
        const std::string error = database ? sqlite3_errmsg(database) : "out of memory";
        sqlite3_close(database);
        throw std::runtime_error("cannot open " + file + ": " + error);
    }
    sqlite3_busy_timeout(database, 2000);
    Run("PRAGMA journal_mode = WAL");
    Run("PRAGMA synchronous = NORMAL");
    Run("CREATE TABLE IF NOT EXISTS entries (key TEXT PRIMARY KEY, value TEXT NOT NULL)");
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
        sqlite3_exec(database, "ROLLBACK", nullptr, nullptr, nullptr);
        throw;
    }
}

// The first column of the first row, if there is one.
std::optional<std::string> LocalDatabase::Run(const char* command, const std::string* key,
                                              const std::string* value) {
    sqlite3_stmt* statement = nullptr;
    std::optional<std::string> found;
    int result = sqlite3_prepare_v2(database, command, -1, &statement, nullptr);
    int place = 0;
    for (auto* text : {key, value}) {
        ++place;
        if (text && result == SQLITE_OK) {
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
    const std::string error = sqlite3_errmsg(database);
    sqlite3_finalize(statement);
    if (result != SQLITE_ROW && result != SQLITE_DONE) throw std::runtime_error(error);
    return found;
}
