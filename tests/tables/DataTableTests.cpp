/*
 * Reads a small table from files in a temporary folder and checks which file serves, who is told
 * and how long the rows live. Put writes a file, Read opens the assets, starts the read on a
 * manager and plays frames until the answer has come. A binary file under MemoryPack is preferred
 * and the JSON text beside it is the fallback. Error lines of the engine gather in a shared log
 * that the tests compare, so an expected error has to be announced before the read that causes it.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/assets/Assets.h"
#include "engine/base/EngineLog.h"
#include "engine/data/RecordBinary.h"
#include "engine/frame/Answers.h"
#include "engine/frame/Clock.h"
#include "engine/scene/Scene.h"
#include "framework/core/FrameworkError.h"
#include "framework/core/Log.h"
#include "tables/DataTableComponent.h"
#include "tests/harness/ExpectedErrors.h"

namespace fs = std::filesystem;

namespace {
// A field missing in the text keeps the default given here; one test below reads a row that has
// only an ID.
struct LetterData {
    int ID = 0;
    std::string Text;
    FIELDS(LetterData, ID, Text)
};
// The name of the vector is also the key in the JSON text, so renaming it means changing the texts
// in the tests.
struct DTLetters {
    std::vector<LetterData> letterData;
    FIELDS(DTLetters, letterData)
};

class Tables : public testing::Test {
protected:
    Tables() {
        // mkdtemp writes the final name over the six X, so this must be an array that can be
        // changed and not a pointer to a literal.
        char name[] = "/tmp/tables-XXXXXX";
        folder = mkdtemp(name);
        // Put does not create folders, and a stream opened in a missing one would write nothing.
        fs::create_directory(folder / "MemoryPack");
        Clock::Start(std::make_shared<HandClock>(DateTime::Of(2026, 1, 1)));
        Log::SetLogHelper(std::make_unique<DefaultLogHelper>());
        // The listener holds its own share of the log, so the vector lives as long as either of
        // them. Lines below the level Error are not recorded.
        EngineLog::Heard().Add(Always([log = log](LogLevel level, const std::string& line) {
            if (level == LogLevel::Error) log->push_back(line);
        }));
    }
    // The listener goes first and the files go last, after the assets are closed. The manager is a
    // member and is destroyed only after this body.
    ~Tables() override {
        EngineLog::Heard().Clear();
        Assets::Close();
        Answers::Stop();
        fs::remove_all(folder);
    }
    void Put(const std::string& file, const std::string& bytes) {
        // The stream is a temporary and closes at the end of the statement, so the bytes are on
        // disk before the next Read. A file of the same name is replaced.
        std::ofstream(folder / file, std::ios::binary) << bytes;
    }
    // Reads the table from the files put so far; says what was answered.
    std::string Read(DataTableManager& manager) {
        Assets::Open(folder, "");
        std::string answer;
        DataTable<DTLetters>* table = manager.GetDataTable<DTLetters>();
        // An existing holder is used again, because creating a second one for the same class
        // throws.
        if (!table) table = &manager.CreateDataTable<DTLetters>();
        table->ReadData(
            "DTLetters", Always([&](const TableRead& read) {
                // A success without a record would read "read DTLetters?" and so fail every
                // comparison in the tests.
                answer += "read " + read.assetName + (read.record ? "" : "?");
            }),
            Always([&](const TableRead& read) { answer += "failed " + read.assetName; }));
        EXPECT_TRUE(table->IsLoading());
        EXPECT_TRUE(answer.empty()) << "never inside the call";
        // The callbacks refer to the local answer, so the frames must be played before this
        // function returns.
        PlayFrames();
        EXPECT_FALSE(table->IsLoading());
        return answer;
    }
    // Several rounds rather than one leave room for a read that turns to the second file after the
    // first.
    static void PlayFrames() {
        for (int i = 0; i < 4; ++i) {
            Clock::BeginFrame();
            Answers::Deliver();
        }
    }
    static std::string Sample(int id) {
        DTLetters table;
        table.letterData = {{id, "hello"}};
        return RecordBinary::Write(table);
    }

    fs::path folder;
    DataTableManager manager;
    std::shared_ptr<std::vector<std::string>> log = std::make_shared<std::vector<std::string>>();
};
}  // namespace

TEST_F(Tables, TheBinaryAssetComesFirst) {
    Put("MemoryPack/DTLetters.bytes", Sample(7));
    // The text is damaged on purpose: a clean log shows that it played no part once the binary
    // file was read.
    Put("DTLetters.json", "damaged");
    EXPECT_EQ(Read(manager), "read DTLetters");
    const DTLetters* letters = manager.GetDataTable<DTLetters>()->Data();
    EXPECT_EQ(letters->letterData.at(0).ID, 7);
    EXPECT_TRUE(log->empty());
}

TEST_F(Tables, TheTextServesWhereThereIsNoBinaryAsset) {
    Put("DTLetters.json", R"({"letterData":[{"ID":8,"Text":"hi"}]})");
    EXPECT_EQ(Read(manager), "read DTLetters");
    EXPECT_EQ(manager.GetDataTable<DTLetters>()->Data()->letterData.at(0).Text, "hi");
    EXPECT_TRUE(log->empty());
}

TEST_F(Tables, ADamagedBinaryAssetIsSaidAndTheTextServes) {
    // A damaged binary file differs from a missing one: it is logged before the text is tried,
    // while a missing one leaves the log empty. The read still counts as a success, and the log
    // holds that single line.
    ExpectError("Deserialize MemoryPack DTLetters failed: DTLetters has");
    Put("MemoryPack/DTLetters.bytes", "\x05");
    Put("DTLetters.json", R"({"letterData":[{"ID":9}]})");
    EXPECT_EQ(Read(manager), "read DTLetters");
    EXPECT_EQ(manager.GetDataTable<DTLetters>()->Data()->letterData.at(0).ID, 9);
    ASSERT_EQ(log->size(), 1u);
    EXPECT_EQ(log->at(0).find("Deserialize MemoryPack DTLetters failed: "), 0u);
}

TEST_F(Tables, NothingToReadAndDamagedTextAreFailures) {
    ExpectError("Deserialize DTLetters failed: parse error at line");
    ExpectError("load DTLetters dataTable fail");
    EXPECT_EQ(Read(manager), "failed DTLetters");
    // After a failure the holder still exists but has no data, so callers have to check for null.
    EXPECT_EQ(manager.GetDataTable<DTLetters>()->Data(), nullptr);
    EXPECT_EQ(log->at(0), "load DTLetters dataTable fail");
    // The text breaks off in the middle of a value. The second read runs on the same holder, which
    // a failure has not made unusable.
    Put("DTLetters.json", R"({"letterData":[{"ID":)");
    EXPECT_EQ(Read(manager), "failed DTLetters");
}

TEST_F(Tables, RowsOfATableThatIsReadAgainStayGood) {
    Put("MemoryPack/DTLetters.bytes", Sample(1));
    Read(manager);
    // A reference into the data of the first read. The second read must not overwrite or free it:
    // the old row still says 1 while Data() already gives 2.
    const LetterData& row = manager.GetDataTable<DTLetters>()->Data()->letterData[0];
    Put("MemoryPack/DTLetters.bytes", Sample(2));
    Read(manager);
    EXPECT_EQ(row.ID, 1);
    EXPECT_EQ(manager.GetDataTable<DTLetters>()->Data()->letterData[0].ID, 2);
}

TEST_F(Tables, ATableDestroyedWhileItReadsAnswersNobody) {
    Put("MemoryPack/DTLetters.bytes", Sample(1));
    Assets::Open(folder, "");
    int answers = 0;
    // One counter serves as both callbacks, so a success and a failure would be noticed alike.
    const auto count = Always([&] { ++answers; });
    manager.CreateDataTable<DTLetters>().ReadData("DTLetters", count, count);
    // Destroyed before any frame is played, while the answer is still outstanding.
    EXPECT_TRUE(manager.DestroyDataTable<DTLetters>());
    PlayFrames();
    EXPECT_EQ(answers, 0);
}

TEST_F(Tables, OneHolderForEachClass) {
    EXPECT_EQ(manager.GetDataTable<DTLetters>(), nullptr);
    EXPECT_FALSE(manager.DestroyDataTable<DTLetters>());
    manager.CreateDataTable<DTLetters>();
    try {
        manager.CreateDataTable<DTLetters>();
        // Reached only if the second creation did not throw.
        ADD_FAILURE();
    } catch (const FrameworkError& error) {
        // The text contains the full class name with its namespace, so moving or renaming
        // DTLetters changes it.
        EXPECT_STREQ(error.what(),
                     "Already exist data table '(anonymous namespace)::DTLetters.DTLetters'.");
    }
    EXPECT_EQ(manager.Count(), 1);
    manager.Shutdown();
    EXPECT_EQ(manager.Count(), 0);
}

TEST_F(Tables, TheGameReachesThemThroughItsManager) {
    EXPECT_EQ(TableOf<DTLetters>(), nullptr);
    Scene::Start();
    GameManager::Build({&KindOf<DataTableComponent>()});
    Put("MemoryPack/DTLetters.bytes", Sample(3));
    // This reads into the manager of the game, not the fixture's own, because TableOf looks there.
    // It finds nothing before the game is built or after the scene has stopped.
    Read(*GameManager::DataTable);
    ASSERT_NE(TableOf<DTLetters>(), nullptr);
    EXPECT_EQ(TableOf<DTLetters>()->letterData[0].ID, 3);
    Scene::Stop();
    EXPECT_EQ(TableOf<DTLetters>(), nullptr);
}

TEST(AllTables, EachHasItsOwnHolder) {
    DataTableManager manager;
    // A class listed twice would throw here, as a second holder for the same class does.
    for (auto& kind : AllTables()) manager.CreateDataTable(kind);
    EXPECT_EQ(manager.Count(), std::ssize(AllTables()));
}
