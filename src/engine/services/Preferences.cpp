/*
 * Holds all preferences in a map in memory and mirrors the changes to a table in an SQLite file.
 * Getters and setters work on the map alone; a change also notes its key, and Save writes the
 * noted keys in one transaction and forgets them only after it succeeded. The constructor decides
 * how the run goes: a readable file is loaded, a damaged one is salvaged and written anew, and one
 * that takes no writing leaves the run in memory, where Save tries now and then to begin after
 * all. The static functions pass on to one shared store.
 */
#include "engine/services/Preferences.h"

#include <sqlite3.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <variant>

#include "engine/base/EngineLog.h"
#include "engine/services/DamagedStore.h"

namespace fs = std::filesystem;

namespace {
using Entry = std::variant<std::string, std::int32_t, float>;

// What SQLite answered when it was not "done".
class StoreError : public std::runtime_error {
public:
    // SQLite keeps the primary code in the low byte and details above it: 778, a failed write,
    // becomes 10, which is SQLITE_IOERR.
    StoreError(int code, const std::string& message)
        : std::runtime_error(message), code(code & 255) {}
    bool IsDamage() const { return IsStoreDamage(code, what()); }
    bool IsLackOfRoom() const { return code == SQLITE_FULL || code == SQLITE_IOERR; }

private:
    int code;
};

// Owns a connection. Statements on it must be gone first, because sqlite3_close refuses to close
// while one is still prepared.
class Database {
public:
    explicit Database(const std::string& address) {
        const int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_URI;
        const int code = sqlite3_open_v2(address.c_str(), &handle, flags, nullptr);
        if (code != SQLITE_OK) {
            // SQLite usually gives a handle even when opening fails. The message belongs to that
            // handle, so it is copied before the close, and the close is done here because no
            // destructor runs after a throwing constructor.
            const StoreError error(code, handle ? sqlite3_errmsg(handle) : "out of memory");
            sqlite3_close(handle);
            throw error;
        }
        // Waits up to a second for a lock that another connection holds, instead of failing at
        // once.
        sqlite3_busy_timeout(handle, 1000);
    }
    ~Database() { sqlite3_close(handle); }
    Database(const Database&) = delete;

    void Run(const char* sql) { Check(sqlite3_exec(handle, sql, nullptr, nullptr, nullptr)); }
    void Check(int code) {
        if (code != SQLITE_OK && code != SQLITE_ROW && code != SQLITE_DONE)
            throw StoreError(code, sqlite3_errmsg(handle));
    }
    // Rolls back unless it was committed.
    class Transaction {
    public:
        // IMMEDIATE asks for the write lock at the start, so a store that cannot be written fails
        // here and not halfway through the changes.
        explicit Transaction(Database& in) : in(in) { in.Run("BEGIN IMMEDIATE"); }
        ~Transaction() {
            // Does not go through Run, which can throw: an exception from a destructor would end
            // the program. A failed COMMIT leaves the flag unset and is rolled back as well.
            if (!committed) sqlite3_exec(in.handle, "ROLLBACK", nullptr, nullptr, nullptr);
        }
        void Commit() {
            in.Run("COMMIT");
            committed = true;
        }

    private:
        Database& in;
        bool committed = false;
    };

    sqlite3* handle = nullptr;
};

class Statement {
public:
    Statement(Database& in, const char* sql) : in(in) {
        in.Check(sqlite3_prepare_v2(in.handle, sql, -1, &handle, nullptr));
    }
    ~Statement() { sqlite3_finalize(handle); }
    Statement(const Statement&) = delete;

    Statement& Bind(int place, const std::string& text) {
        // SQLITE_STATIC means that SQLite keeps only the pointer. The text must stay alive and
        // unchanged until the statement has run.
        in.Check(sqlite3_bind_text64(handle, place, text.data(), text.size(), SQLITE_STATIC,
                                     SQLITE_UTF8));
        return *this;
    }
    // The value column has no declared type, so SQLite keeps the kind that is bound here: a float
    // of 1 stays a float and does not come back as a whole number.
    Statement& Bind(int place, const Entry& entry) {
        if (auto* text = std::get_if<std::string>(&entry)) return Bind(place, *text);
        if (auto* whole = std::get_if<std::int32_t>(&entry)) {
            in.Check(sqlite3_bind_int(handle, place, *whole));
        } else {
            in.Check(sqlite3_bind_double(handle, place, std::get<float>(entry)));
        }
        return *this;
    }
    // Whether there is a further row.
    bool Step() {
        const int code = sqlite3_step(handle);
        in.Check(code);
        return code == SQLITE_ROW;
    }
    void RunOnce() {
        Step();
        // Without the reset the next Bind would be refused; the prepared statement then serves for
        // key after key.
        in.Check(sqlite3_reset(handle));
    }
    std::string Text(int column) const {
        // The text is fetched before its length, since fetching may convert the value and change
        // the byte count. Using the length keeps zero bytes inside a text.
        auto* text = reinterpret_cast<const char*>(sqlite3_column_text(handle, column));
        return text ? std::string(text,
                                  static_cast<std::size_t>(sqlite3_column_bytes(handle, column)))
                    : std::string();
    }
    // Goes by the kind stored in the row, not by the caller's wish. Whatever is not a number is
    // read as text, and NULL becomes an empty one.
    Entry Read(int column) const {
        switch (sqlite3_column_type(handle, column)) {
            case SQLITE_INTEGER:
                return sqlite3_column_int(handle, column);
            case SQLITE_FLOAT:
                return static_cast<float>(sqlite3_column_double(handle, column));
            default:
                return Text(column);
        }
    }

private:
    Database& in;
    sqlite3_stmt* handle = nullptr;
};

// A file name as SQLite's addresses take it.
std::string AddressOf(const std::string& file) {
    // The address form is needed for options such as the one in LoadOnly. Signs with a meaning in
    // it are escaped: "a#1?" becomes "file:a%231%3F".
    std::string address = "file:";
    for (const char sign : file) {
        char escaped[4] = {sign};
        if (sign == '%' || sign == '?' || sign == '#')
            std::snprintf(escaped, sizeof escaped, "%%%02X", sign);
        address += escaped;
    }
    return address;
}

// The rows that can still be read from a damaged store. It is read from a copy whose header names
// a known schema format, so that the original stays as it was found.
std::unordered_map<std::string, Entry> Salvage(const std::string& file) {
    constexpr int SchemaFormatOffset = 44;
    constexpr char SchemaFormat[] = {0, 0, 0, 4};
    const std::string copy = file + ".salvage";
    std::unordered_map<std::string, Entry> entries;
    // Errors in copying are passed over, as there is often no write log. The log's copy is named
    // after the copied file, so that SQLite finds it there.
    std::error_code ignored;
    for (const char* ending : {"", "-wal"})
        fs::copy_file(file + ending, copy + ending, fs::copy_options::overwrite_existing, ignored);
    // Opening with both in and out changes these bytes in place; out alone would empty the file.
    std::fstream(copy, std::ios::in | std::ios::out | std::ios::binary)
        .seekp(SchemaFormatOffset)
        .write(SchemaFormat, sizeof SchemaFormat);
    try {
        Database database(AddressOf(copy));
        Statement rows(database, "SELECT key, value FROM entries");
        while (rows.Step()) entries[rows.Text(0)] = rows.Read(1);
    } catch (const StoreError&) {
        // The rows before the damage count.
    }
    // The connection was closed at the end of the try block, so its files can be removed now.
    for (const char* ending : {"", "-wal", "-shm"}) fs::remove(copy + ending, ignored);
    return entries;
}
}  // namespace

// The entries are the truth during the run, and the database only follows them. With no database
// the changes simply gather until one can be begun.
struct PreferenceStore::Body {
    std::string file;
    std::unique_ptr<Database> database;  // none: nothing is written in this run
    std::unordered_map<std::string, Entry> entries;
    // Keys set or deleted since the last successful save; a deleted one is here but no longer
    // among the entries.
    std::unordered_set<std::string> changed;
    bool allDeleted = false;
    bool failing = false;  // the last save failed, and that was said
    std::string whyNotStored;
    // Of a file that could only be read.
    bool mayBeginLate = false;
    std::uintmax_t sizeWhenRead = 0;
    int savesInVain = 0;

    void Begin() {
        // A bare file name has an empty parent, which create_directories would reject.
        if (const auto folder = fs::path(file).parent_path(); !folder.empty())
            fs::create_directories(folder);
        database = std::make_unique<Database>(AddressOf(file));
        // With a log beside the file a save needs no wait for the disk, and a cut one is undone.
        database->Run(
            "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = "
            "100;"
            "CREATE TABLE IF NOT EXISTS entries(key TEXT PRIMARY KEY, value) WITHOUT ROWID");
    }

    void Load() {
        // Checks before any row is taken, so that damage is reported as such and leads to the
        // salvage.
        Statement check(*database, "PRAGMA quick_check(1)");
        if (check.Step() && check.Text(0) != "ok") {
            const std::string report = check.Text(0);  // its last line says what is wrong
            // For "a\nb" this gives "b". Without a line break rfind returns npos, and adding 1
            // wraps to 0, which keeps the whole text.
            throw StoreError(SQLITE_CORRUPT, report.substr(report.rfind('\n') + 1));
        }
        Statement rows(*database, "SELECT key, value FROM entries");
        while (rows.Step()) entries[rows.Text(0)] = rows.Read(1);
    }

    // Bytes in the file or its write log; 0 where there is none.
    std::uintmax_t SizeOf(const char* ending) const {
        std::error_code absent;
        const auto size = fs::file_size(file + ending, absent);
        return absent ? 0 : size;
    }

    // A place that takes no writing can still be read.
    void LoadOnly(const std::string& reason) {
        // A load that broke off may have left some entries behind.
        entries.clear();
        database.reset();
        // A missing or empty file has nothing to lose, so it counts as read.
        bool isRead = SizeOf("") == 0;
        if (!isRead)
            isRead = Safely("preferences", [this] {
                // The option tells SQLite that the file cannot change, so it takes no locks and
                // makes no files beside it.
                database = std::make_unique<Database>(AddressOf(file) + "?immutable=1");
                Load();
            });
        // An immutable read leaves out what only the write-ahead log holds.
        GoOnInMemory(reason, isRead && SizeOf("-wal") == 0);
    }

    // With what was read so far.
    void GoOnInMemory(const std::string& reason, bool mayBegin) {
        database.reset();
        // False for good when the stored entries were not all read: a late start could then write
        // over values this run never saw.
        mayBeginLate = mayBegin;
        sizeWhenRead = SizeOf("");
        whyNotStored = Format("{0} cannot be written ({1}); this run will not be stored{2}", file,
                              reason, mayBeginLate ? " before that changes" : "");
        EngineLog::Error("preferences: {0}", whyNotStored);
    }

    // Once a full disk has room again, what the run has changed so far follows.
    bool BeginLate() {
        constexpr int SavesBetweenTries = 60;
        // Only saves 60, 120 and so on get past the count; the others fail at once without
        // touching the disk. A different size means that somebody else wrote the file since, and
        // then it is left alone.
        if (!mayBeginLate || ++savesInVain % SavesBetweenTries != 0 || SizeOf("") != sizeWhenRead)
            return false;
        try {
            Begin();
            Database::Transaction(*database).Commit();  // takes it only where it can be written
            return true;
        } catch (const std::exception&) {
            // Save takes a present database as one it can write to.
            database.reset();
            return false;
        }
    }

    // Moves the damaged file away and begins a new one. Nothing is ever overwritten.
    void BeginAnew(const std::string& damage) {
        // The file has to be closed before it is moved.
        database.reset();
        KeepDamagedStoreAside(file, damage);
        Begin();
    }

    // The general delete comes first, so that keys set after DeleteAll survive it. The statements
    // are declared after the transaction and thus finalized before a rollback. The notes of what
    // changed are left for Save to clear.
    void WriteChanges() {
        Database::Transaction transaction(*database);
        if (allDeleted) database->Run("DELETE FROM entries");
        Statement put(*database, "INSERT OR REPLACE INTO entries VALUES(?, ?)");
        Statement remove(*database, "DELETE FROM entries WHERE key = ?");
        for (auto& key : changed) {
            const auto found = entries.find(key);
            // Noted but not among the entries means deleted. Removing a row that was never stored
            // does no harm.
            if (found == entries.end()) {
                remove.Bind(1, key).RunOnce();
            } else {
                put.Bind(1, key).Bind(2, found->second).RunOnce();
            }
        }
        transaction.Commit();
    }

    // All is still in memory, so that a file damaged during the run costs nothing.
    void WriteAllAnew(const std::string& damage) {
        BeginAnew(damage);
        // The new file is empty, so each entry counts as changed, whether or not this run touched
        // it.
        for (auto& [key, value] : entries) changed.insert(key);
        WriteChanges();
    }

    // Kinds are not converted: a key set to the whole number 5 gives GetFloat its fallback.
    template <class T>
    T Get(const std::string& key, const T& fallback) const {
        const auto found = entries.find(key);
        const T* value = found == entries.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : fallback;
    }
    void Set(const std::string& key, Entry value) {
        // A new place starts as an empty text. Without the test of isNew, a new key set to an
        // empty text would look unchanged and never be saved.
        const auto [place, isNew] = entries.try_emplace(key);
        if (!isNew && place->second == value) return;
        place->second = std::move(value);
        changed.insert(key);
    }
};

PreferenceStore::PreferenceStore() : body(std::make_unique<Body>()) {}

PreferenceStore::PreferenceStore(const std::string& file) : PreferenceStore() {
    body->file = file;
    // The inner block repairs damage; the outer one takes every other failure, including one
    // during the repair, and falls back to reading only.
    try {
        try {
            body->Begin();
            body->Load();
            // SQLite opens a file that it may only read without a word.
            if (sqlite3_db_readonly(body->database->handle, "main") == 1)
                body->GoOnInMemory("it is read-only", true);
        } catch (const StoreError& error) {
            if (!error.IsDamage()) throw;
            // Closes the damaged file before it is copied and moved.
            body->database.reset();
            body->entries = Salvage(file);
            body->WriteAllAnew(error.what());
        }
    } catch (const std::exception& error) {
        body->LoadOnly(error.what());
    }
}

PreferenceStore::~PreferenceStore() = default;

const std::string& PreferenceStore::WhyNotStored() const {
    return body->whyNotStored;
}

std::string PreferenceStore::GetText(const std::string& key, const std::string& fallback) const {
    return body->Get(key, fallback);
}
std::int32_t PreferenceStore::GetInt(const std::string& key, std::int32_t fallback) const {
    return body->Get(key, fallback);
}
float PreferenceStore::GetFloat(const std::string& key, float fallback) const {
    return body->Get(key, fallback);
}
void PreferenceStore::SetText(const std::string& key, std::string text) {
    body->Set(key, std::move(text));
}
void PreferenceStore::SetInt(const std::string& key, std::int32_t number) {
    body->Set(key, number);
}
void PreferenceStore::SetFloat(const std::string& key, float number) {
    body->Set(key, number);
}

bool PreferenceStore::Has(const std::string& key) const {
    return body->entries.contains(key);
}

void PreferenceStore::Delete(const std::string& key) {
    // A key that does not exist leaves nothing to save.
    if (body->entries.erase(key)) body->changed.insert(key);
}

void PreferenceStore::DeleteAll() {
    body->entries.clear();
    // The general delete covers the earlier changes; keys set from now on are noted again.
    body->changed.clear();
    body->allDeleted = true;
}

bool PreferenceStore::Save() {
    const bool unchanged = body->changed.empty() && !body->allDeleted;
    // A store without a file has nothing to write and reports success.
    if (body->file.empty() || unchanged) return true;
    if (!body->database && !body->BeginLate()) return false;
    try {
        try {
            body->WriteChanges();
        } catch (const StoreError& error) {
            if (error.IsDamage()) {
                body->WriteAllAnew(error.what());
            } else if (error.IsLackOfRoom()) {
                // The write log may be what fills the disk.
                body->database->Run("PRAGMA wal_checkpoint(TRUNCATE)");
                // A second failure goes to the outer catch, and the changes wait for the next
                // save.
                body->WriteChanges();
            } else {
                throw;
            }
        }
    } catch (const std::exception& error) {
        // The exchange returns the former state, so three failed saves in a row log one error, and
        // the next success logs one message.
        if (!std::exchange(body->failing, true))
            EngineLog::Error("preferences: {0} cannot be written now ({1})", body->file,
                             error.what());
        return false;
    }
    if (std::exchange(body->failing, false)) EngineLog::Info("preferences: written again");
    // Reached only after a commit, so a failed save loses no change.
    body->changed.clear();
    body->allDeleted = false;
    return true;
}

namespace {
std::shared_ptr<PreferenceStore>& Running() {
    static auto store = std::make_shared<PreferenceStore>();
    return store;
}
}  // namespace

// Does not save the former store, and must not be given null, since Store dereferences it.
void Preferences::Use(std::shared_ptr<PreferenceStore> store) {
    Running() = std::move(store);
}
PreferenceStore& Preferences::Store() {
    return *Running();
}
