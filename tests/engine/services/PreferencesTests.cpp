/*
 * Tests the store for player preferences against real files and real trouble: damage, a full disk,
 * withdrawn permissions and a killed process. A store reads its file when it is built, keeps
 * changes in memory and writes them with Save, so the tests mostly change something, save, and
 * open a second store on the same file to see what arrived. The fixture gives each test a folder
 * of its own and collects the errors logged, whose number is often part of the check. What would
 * disturb the test process itself runs in a forked child.
 */
#include "engine/services/Preferences.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <random>

#include "engine/base/EngineLog.h"
#include "tests/harness/ExpectedErrors.h"

namespace fs = std::filesystem;

namespace {
class PreferenceFile : public testing::Test {
protected:
    PreferenceFile() {
        // An array and not a pointer to a literal, because mkdtemp writes the name it chose over
        // the six X.
        char name[] = "/tmp/preferences-XXXXXX";
        folder = mkdtemp(name);
        file = folder / "player.db";
        // mkdtemp opens the folder to its owner alone. The children that give up the superuser's
        // rights act as another user and need to write here too.
        fs::permissions(folder, fs::perms::all);
        // The listener holds its own share of the list, so the list lives as long as either of
        // them does.
        EngineLog::Heard().Add(Always([log = log](LogLevel level, const std::string& line) {
            if (level == LogLevel::Error) log->push_back(line);
        }));
    }
    ~PreferenceFile() override {
        // The listeners belong to the whole process, so this one would otherwise go on hearing the
        // tests that follow.
        EngineLog::Heard().Clear();
        fs::remove_all(folder);
    }
    // The errors logged so far.
    const std::vector<std::string>& Errors() const { return *log; }
    std::vector<fs::path> Aside() const {
        std::vector<fs::path> found;
        for (auto& each : fs::directory_iterator(folder))
            if (each.path().string().find(".damaged-") != std::string::npos)
                found.push_back(each.path());
        return found;
    }
    // Runs in a child process that is not the superuser, whom no permission stops.
    static bool TrueForAPlayer(const std::function<bool()>& check) {
        const pid_t child = fork();
        if (child == 0) {
            // The group is changed first, since a process that has given up the superuser may no
            // longer change it. A failure ends with 2, which the parent takes for false like any
            // status but 0.
            if (geteuid() == 0 && (setegid(65534) != 0 || seteuid(65534) != 0)) _exit(2);
            // Ends without destructors or exit handlers, so the copied fixture doesn't delete the
            // folder the parent still uses. Only the status gets back: an EXPECT that failed in
            // the child would go unnoticed by the parent, so checks return a bool.
            _exit(check() ? 0 : 1);
        }
        int status = 0;
        waitpid(child, &status, 0);
        return WIFEXITED(status) && WEXITSTATUS(status) == 0;
    }

    fs::path folder;
    std::string file;
    std::shared_ptr<std::vector<std::string>> log = std::make_shared<std::vector<std::string>>();
};
}  // namespace

TEST_F(PreferenceFile, KeepsWhatWasSaved) {
    // The length is given because the second byte is a zero, at which a plain C string would end.
    // The ten bytes also hold both kinds of quotes, a line break and one character of four bytes.
    const std::string odd("a\0b'\"\n\xF0\x9F\xA7\x80", 10);
    {
        PreferenceStore store(file);
        store.SetText("name", odd);
        // The smallest int, written as a difference because 2147483648 doesn't fit an int before
        // the minus is applied.
        store.SetInt("count", -2147483647 - 1);
        store.SetFloat("part", 0.1f);
        store.SetFloat("whole", 2);
        store.SetInt("gone", 1);
        EXPECT_TRUE(store.Save());
        // The entry is already in the file, so the second save has to take the row out and not
        // merely skip it.
        store.Delete("gone");
        EXPECT_TRUE(store.Save());
        // Never saved, and dropped when the store is destroyed at the end of the block:
        // destruction doesn't save.
        store.SetInt("unsaved", 1);
    }
    PreferenceStore store(file);
    EXPECT_EQ(store.GetText("name"), odd);
    EXPECT_EQ(store.GetInt("count"), -2147483647 - 1);
    EXPECT_EQ(store.GetFloat("part"), 0.1f);
    EXPECT_EQ(store.GetFloat("whole"), 2);
    EXPECT_FALSE(store.Has("gone") || store.Has("unsaved"));
    EXPECT_EQ(store.GetInt("name", 7), 7) << "an entry of another kind";
    EXPECT_TRUE(Errors().empty());
}

TEST_F(PreferenceFile, DeletingAllReachesTheFileWithTheSave) {
    PreferenceStore store(file);
    store.SetInt("old", 1);
    store.Save();
    store.DeleteAll();
    store.SetInt("new", 2);
    // A second store reads the file while the first still holds unsaved changes, and finds the old
    // entry there. Clearing memory leaves the file alone until Save.
    EXPECT_TRUE(PreferenceStore(file).Has("old"));
    store.Save();
    PreferenceStore read(file);
    EXPECT_FALSE(read.Has("old"));
    EXPECT_EQ(read.GetInt("new"), 2);
}

TEST_F(PreferenceFile, ADamagedFileIsKeptAside) {
    ExpectError("is damaged (file is not a database); kept as");
    const std::string junk(5000, 'x');
    // The second round damages the store that the first one rebuilt. Each damaged file needs a
    // name of its own, so one file is set aside after the first round and two after the second.
    for (int round = 1; round <= 2; ++round) {
        std::ofstream(file) << junk;
        PreferenceStore store(file);
        EXPECT_FALSE(store.Has("a"));
        store.SetInt("a", 1);
        EXPECT_TRUE(store.Save());
        EXPECT_EQ(PreferenceStore(file).GetInt("a"), 1);
        ASSERT_EQ(Aside().size(), round) << "the earlier one stays";
        // One error for each round, so opening the rebuilt file just above reports nothing more.
        EXPECT_EQ(Errors().size(), round);
    }
    for (auto& aside : Aside()) EXPECT_EQ(fs::file_size(aside), junk.size());
}

TEST_F(PreferenceFile, DamageInsideAPageIsNoticed) {
    ExpectError("player.db is damaged (");
    {
        PreferenceStore store(file);
        // 500 texts of 100 bytes come to 50,000 bytes, more than twelve pages of 4096, so the
        // damage to one page leaves rows to be saved on others.
        for (int i = 0; i < 500; ++i)
            store.SetText("key" + std::to_string(i), std::string(100, 'a'));
        store.Save();
    }
    std::fstream bytes(file, std::ios::in | std::ios::out | std::ios::binary);
    // The beginning of the fourth page, at byte 12288. The store before it was closed by its
    // block, so its data is in the file and isn't written over the damage later.
    bytes.seekp(4096 * 3);
    bytes << std::string(200, '\x7F');
    bytes.close();
    PreferenceStore store(file);
    EXPECT_EQ(Aside().size(), 1u);
    int kept = 0;
    for (int i = 0; i < 500; ++i) kept += store.Has("key" + std::to_string(i));
    // Some rows are lost with the page and some are carried over into the new file. Either extreme
    // would mean that the damage went unnoticed or that everything was given up.
    EXPECT_THAT(kept, testing::AllOf(testing::Gt(0), testing::Lt(500)));
}

TEST_F(PreferenceFile, AFlippedBitInTheHeaderCostsNoRowAndSavingGoesOn) {
    AllowErrors("is damaged");
    for (const int byte : {39, 47}) {  // the count of free pages; the schema format
        SCOPED_TRACE(byte);
        {
            PreferenceStore store(file);
            // Saves the position itself as the value, 39 and then 47, so a 100 left from the round
            // before can't be mistaken for it.
            store.SetInt("coins", byte);
            store.Save();
        }
        std::fstream bytes(file, std::ios::in | std::ios::out | std::ios::binary);
        const char flipped = static_cast<char>(bytes.seekg(byte).get() ^ 1);
        // The stream stays open while the store reads the file, so the changed byte has to be
        // flushed to reach it.
        bytes.seekp(byte).put(flipped).flush();
        {
            PreferenceStore store(file);
            EXPECT_EQ(store.GetInt("coins"), byte);
            store.SetInt("coins", 100);
            EXPECT_TRUE(store.Save());
        }
        EXPECT_EQ(PreferenceStore(file).GetInt("coins"), 100);
    }
}

TEST_F(PreferenceFile, SavingGoesOnWhenTheWriteLogHasFilledTheDisk) {
    EXPECT_TRUE(TrueForAPlayer([this] {
        // A write past the limit normally kills the process with this signal. Ignored, it makes
        // the write fail with an error instead, just as a full disk would.
        signal(SIGXFSZ, SIG_IGN);
        const rlimit room{64 * 1024, 64 * 1024};
        setrlimit(RLIMIT_FSIZE, &room);
        PreferenceStore store(file);
        // At 4096 bytes a page, a log of 64 KiB has room for about 16 pages, and 200 saves need
        // far more. They succeed only if the log is emptied into the database and used again.
        for (int save = 0; save < 200; ++save) {
            store.SetInt("coins", save);
            if (!store.Save()) return false;
        }
        return true;
    }));
}

TEST_F(PreferenceFile, AFullDiskIsSaidOnceAndTheNextSaveTakesAll) {
    ExpectError("preferences");
    PreferenceStore store(file);
    store.SetInt("before", 1);
    store.Save();

    signal(SIGXFSZ, SIG_IGN);
    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    // Lowers only the soft limit and keeps the hard one, since an ordinary user couldn't raise
    // that again. 20,000 bytes hold the first save but not the text of a million.
    const rlimit full{20'000, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    store.SetText("large", std::string(1'000'000, 'a'));
    // The results are kept and checked after the limit is lifted, because a failure reported to a
    // file would run into the same limit.
    const bool first = store.Save(), second = store.Save();
    setrlimit(RLIMIT_FSIZE, &usual);

    EXPECT_FALSE(first || second);
    EXPECT_EQ(Errors().size(), 1u);
    EXPECT_EQ(PreferenceStore(file).GetInt("before"), 1);
    // The failed saves took nothing from memory, so the next save can write all that is still
    // pending.
    EXPECT_EQ(store.GetText("large").size(), 1'000'000u);
    EXPECT_TRUE(store.Save());
    EXPECT_EQ(PreferenceStore(file).GetText("large").size(), 1'000'000u);
}

TEST_F(PreferenceFile, ARunThatBeginsOnAFullDiskIsStoredOnceThereIsRoom) {
    {
        PreferenceStore store(file);
        store.SetInt("level", 12);
        store.SetInt("coins", 5);
        store.Save();
        EXPECT_EQ(store.WhyNotStored(), "");
    }
    ExpectError("this run will not be stored before that changes");
    signal(SIGXFSZ, SIG_IGN);
    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    // No file may grow at all here, so the store has to be opened and read without writing a byte.
    const rlimit full{0, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    PreferenceStore store(file);
    const auto saveForSomeFrames = [&] {
        bool isSaved = false;
        // Counts one success among 200 calls, as the store need not try again with each save. Save
        // is called each time, since this operator doesn't stop once the result is true.
        for (int frame = 0; frame < 200; ++frame) isSaved |= store.Save();
        return isSaved;
    };
    store.SetInt("level", store.GetInt("level") + 1);
    const bool isSavedWithoutRoom = saveForSomeFrames();
    setrlimit(RLIMIT_FSIZE, &usual);

    EXPECT_FALSE(isSavedWithoutRoom);
    // The reason stands even though there is room again, until a later save finds that out.
    EXPECT_THAT(store.WhyNotStored(), testing::HasSubstr("this run will not be stored"));
    EXPECT_TRUE(saveForSomeFrames());
    // 13 is the stored 12 plus one, so the old value was read in spite of the limit. The coins,
    // untouched in this run, must come through as well.
    EXPECT_EQ(PreferenceStore(file).GetInt("level"), 13);
    EXPECT_EQ(PreferenceStore(file).GetInt("coins"), 5);
}

TEST_F(PreferenceFile, WhatCannotBeWrittenIsStillRead) {
    {
        PreferenceStore store(file);
        store.SetInt("level", 12);
        store.Save();
    }
    // The rights for others serve a child that gave up the superuser, those for the owner a child
    // that was never one. Without the right to write in the folder, no side file can be created
    // beside the database either.
    fs::permissions(file, fs::perms::owner_read | fs::perms::others_read);
    fs::permissions(folder, fs::perms::others_read | fs::perms::others_exec |
                                fs::perms::owner_read | fs::perms::owner_exec);
    EXPECT_TRUE(TrueForAPlayer([this] {
        PreferenceStore store(file);
        store.SetInt("level", store.GetInt("level") + 1);
        // The child counts in its own copy of the list, which was empty at the fork. The same
        // holds for the next child, so both expect one error and not two.
        return store.GetInt("level") == 13 && !store.Save() && Errors().size() == 1;
    }));
    EXPECT_TRUE(TrueForAPlayer([this] {
        // The folder "new" can't be created in here, so this store lives in memory alone and still
        // answers what it was told.
        PreferenceStore store((folder / "new" / "player.db").string());
        store.SetInt("level", 1);
        return !store.Save() && store.GetInt("level") == 1 && Errors().size() == 1;
    }));
    // Has to come before the end of the test, since the destructor couldn't empty a folder it may
    // not write to.
    fs::permissions(folder, fs::perms::all);
    EXPECT_EQ(PreferenceStore(file).GetInt("level"), 12);
}

TEST_F(PreferenceFile, AKilledRunsFileThatBecameReadOnlyIsReadWholeAndSaysSo) {
    const pid_t child = fork();
    if (child == 0) {
        PreferenceStore store(file);
        store.SetInt("level", 12);
        // Leaving without destructors keeps the database from being closed, which would move the
        // log into the main file and delete it.
        _exit(store.Save() ? 0 : 1);  // what it saved is still in the write log
    }
    waitpid(child, nullptr, 0);
    // Takes the write right from the log's files too, so the reader has to find the 12 there
    // without changing anything.
    for (auto& each : fs::directory_iterator(folder))
        fs::permissions(each, fs::perms::owner_read | fs::perms::others_read);
    fs::permissions(folder, fs::perms::others_read | fs::perms::others_exec |
                                fs::perms::owner_read | fs::perms::owner_exec);
    EXPECT_TRUE(TrueForAPlayer([this] {
        PreferenceStore store(file);
        const bool isWhole = store.GetInt("level") == 12;
        store.SetInt("level", 13);
        return isWhole && !store.WhyNotStored().empty() && !store.Save() && Errors().size() == 1;
    }));
    fs::permissions(folder, fs::perms::all);
}

// A child saves the same number under all keys again and again, and tells each save that is done.
TEST_F(PreferenceFile, AKilledProcessLeavesTheLastSaveWhole) {
    constexpr int Keys = 79;
    // A fixed seed gives the same waits in each run of the test, though where the kill strikes
    // still depends on the machine.
    std::mt19937 random(7);
    // The highest number known to be saved. A file found later with less than this has lost a
    // finished save.
    int least = 0;
    for (int round = 0; round < 50; ++round) {
        int told[2];
        ASSERT_EQ(pipe(told), 0);
        const pid_t child = fork();
        if (child == 0) {
            PreferenceStore store(file);
            // Counts on from what the last round left in the file, so numbers only rise over the
            // 50 rounds.
            for (int number = store.GetInt("key0") + 1;; ++number) {
                for (int i = 0; i < Keys; ++i) store.SetInt("key" + std::to_string(i), number);
                // The text changes its size with each save, from 0 to 18,000 bytes, so pages are
                // taken up and freed as well. Number 12 gives 12 % 7 = 5 and so 15,000 bytes.
                store.SetText("text",
                              std::string(static_cast<std::size_t>(number % 7) * 3000, 'a'));
                if (!store.Save() || write(told[1], &number, sizeof number) < 0) _exit(1);
            }
        }
        // The parent's own writing end has to be closed, or the reading loop after the kill would
        // wait forever for an end that never comes.
        close(told[1]);
        // Waits for 1 to 8 finished saves and then up to 1.5 milliseconds more, so the kill falls
        // at different points within a save.
        for (auto saves = random() % 8 + 1; saves > 0; --saves)
            ASSERT_EQ(read(told[0], &least, sizeof least), static_cast<ssize_t>(sizeof least));
        usleep(random() % 1500);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        // Takes in what the child told between the last wait and its death; the last number read
        // is the newest.
        for (int number; read(told[0], &number, sizeof number) == sizeof number;) least = number;
        close(told[0]);

        PreferenceStore store(file);
        const int number = store.GetInt("key0");
        // The number may be higher than the last one told, if the child was killed after a save
        // and before it could tell.
        EXPECT_GE(number, least) << "a save that was done is lost";
        // A single number under all keys, together with the text length that belongs to it, shows
        // that no save arrived in part.
        for (int i = 0; i < Keys; ++i) ASSERT_EQ(store.GetInt("key" + std::to_string(i)), number);
        ASSERT_EQ(store.GetText("text").size(), static_cast<std::size_t>(number % 7) * 3000);
    }
    // An interrupted save is part of normal running: it is neither reported as damage nor a cause
    // to set the file aside.
    EXPECT_TRUE(Errors().empty());
    EXPECT_TRUE(Aside().empty());
}

TEST(Preferences, TheGamesStoreCanBeReplaced) {
    Preferences::SetInt("a", 1);
    // A store built without a path has no file behind it, and saving it still counts as a success.
    // The value set before stays with the store that was replaced.
    Preferences::Use(std::make_shared<PreferenceStore>());
    EXPECT_FALSE(Preferences::Has("a"));
    EXPECT_TRUE(Preferences::Save());
}
