/*
 * Recognises SQLite's answers that mean a damaged file, and renames such a file together with its
 * companions, which frees its name for a new store.
 */
#include "engine/services/DamagedStore.h"

#include <sqlite3.h>

#include <cstdio>
#include <filesystem>

#include "engine/base/DateTime.h"
#include "engine/base/EngineLog.h"

namespace fs = std::filesystem;

namespace {
std::string NameAside(const std::string& file) {
    const DateTime now = DateTime::FromUnixSeconds(std::time(nullptr));
    char date[32];
    std::snprintf(date, sizeof date, "%04d%02d%02d-%02d%02d%02d", now.Year(), now.Month(),
                  now.Day(), now.Hour(), now.Minute(), now.Second());
    const std::string plain = file + ".damaged-" + date;
    std::string name = plain;
    // A second damaged file within the same second gets "-2" at the end, the next "-3".
    for (int i = 2; fs::exists(name); ++i) name = plain + "-" + std::to_string(i);
    return name;
}
}  // namespace

void KeepDamagedStoreAside(const std::string& file, const std::string& damage) {
    const std::string aside = NameAside(file);
    // This rename throws when it fails; those of the companions do not, since either may be
    // absent.
    fs::rename(file, aside);
    for (const char* companion : {"-wal", "-shm"}) {
        std::error_code absent;
        fs::rename(file + companion, aside + companion, absent);
    }
    EngineLog::Error("{0} is damaged ({1}); kept as {2}, a new store begins", file, damage, aside);
}

bool IsStoreDamage(int code, std::string_view message) {
    // Extended codes hold the primary one in their low eight bits: 267 & 255 = 11, SQLITE_CORRUPT.
    const int primary = code & 255;
    // A wrong schema number in the header has no code of its own.
    return primary == SQLITE_CORRUPT || primary == SQLITE_NOTADB ||
           message == "unsupported file format";
}
