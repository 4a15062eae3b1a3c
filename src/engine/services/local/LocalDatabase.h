// What the built-in services keep: texts by key, in one SQLite file or in memory. Any thread may
// use it, and errors are ordinary ones.
#pragma once

#include <functional>
#include <mutex>
#include <optional>
#include <string>

#include "engine/data/Json.h"

struct sqlite3;

class LocalDatabase {
public:
    // What becomes of it when its file cannot be opened: on a full disk, in a read-only folder.
    enum class WithoutFile { UseMemory, FailEveryCall };
    // "": in memory. A damaged file is kept aside, and a new one begins.
    explicit LocalDatabase(const std::string& file, WithoutFile without = WithoutFile::UseMemory);
    ~LocalDatabase();
    LocalDatabase(const LocalDatabase&) = delete;
    LocalDatabase& operator=(const LocalDatabase&) = delete;

    std::optional<std::string> Read(const std::string& key);
    void Write(const std::string& key, const std::string& value);
    void Delete(const std::string& key);
    // Reads, decides and writes in one step. False when `change` gives nothing, and all stays.
    using NewValue = std::function<std::optional<std::string>(const std::optional<std::string>&)>;
    bool Change(const std::string& key, const NewValue& change);

    // An entry as JSON; none when it is absent or damaged, so that what it held begins anew.
    static std::optional<Json> Parse(const std::optional<std::string>& entry);

private:
    void Open(const std::string& file);
    std::optional<std::string> Run(const char* command, const std::string* key = nullptr,
                                   const std::string* value = nullptr);
    std::mutex lock;
    sqlite3* database = nullptr;
};
