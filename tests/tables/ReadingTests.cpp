/*
 * Checks the small tools that tables are read with: cells turned into numbers, rows found by key,
 * places drawn by weight and hours tested against a window. The fixture records each logged line,
 * since a faulty cell or a repeated key is reported and then passed over. The draws are judged by
 * their shares over many tries from a fixed seed.
 */
#include <gtest/gtest.h>

#include "engine/base/Chance.h"
#include "engine/base/EngineLog.h"
#include "framework/core/Log.h"
#include "tables/reading/Cells.h"
#include "tables/reading/DayWindow.h"
#include "tables/reading/LazyIndex.h"
#include "tables/reading/WeightedPick.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
class Reading : public testing::Test {
protected:
    Reading() {
        Log::SetLogHelper(std::make_unique<DefaultLogHelper>());
        EngineLog::Heard().Add(
            Always([this](LogLevel, const std::string& line) { log.push_back(line); }));
    }
    // The listener refers to this object, so it has to be gone before the log is.
    ~Reading() override { EngineLog::Heard().Clear(); }
    std::vector<std::string> log;
};

// The name tells apart rows that share a key.
struct Row {
    int key;
    char name;
};
int KeyOf(const Row& row) {
    return row.key;
}
}  // namespace

TEST_F(Reading, APieceThatIsNoNumberIsSaidAndTheOthersCount) {
    ExpectError("is left out: no whole number");
    ExpectError("is left out: numbers are missing");
    // The blank before -4 does no harm. Two pieces are dropped, the empty one between the
    // semicolons and x, and each has its own line in the log, which is why x is the second.
    EXPECT_EQ(Cells::Ints("3; -4;;x;5", {"DTCakes", 7, "layers"}), (std::vector{3, -4, 5}));
    ASSERT_EQ(log.size(), 2u);
    EXPECT_EQ(log[1].find("DTCakes 7, layers: \"x\" is left out"), 0u) << log[1];
    // An empty cell has no pieces at all: the result is empty and nothing is logged.
    EXPECT_TRUE(Cells::Ints("", {"DTCakes", 7, "layers"}).empty());
    EXPECT_EQ(log.size(), 2u);

    // 4 has no weight and y is no number, so both entries go, ID included, and the two lists stay
    // equally long. Of 5|2|9 the third number is ignored.
    const WeightedIds pool = Cells::Weighted("3|1;4;5|2|9;6|y;", {"DTCakes", 8, "stars"});
    EXPECT_EQ(pool.ids, (std::vector{3, 5}));
    EXPECT_EQ(pool.weights, (std::vector{1, 2}));
}

TEST_F(Reading, OfRowsWithOneKeyTheFirstOrTheLastIsFound) {
    ExpectError("DTCakes: rows");
    std::vector<Row> rows = {{1, 'a'}, {2, 'b'}, {1, 'c'}};
    // The first index has a name and reports repeated keys; the second expects them, keeps the
    // last row and adds nothing to the log.
    LazyIndex<int> first("DTCakes"), last({}, SameKey::Last);
    EXPECT_EQ(first.Find(rows, 1, KeyOf)->name, 'a');
    EXPECT_EQ(last.Find(rows, 1, KeyOf)->name, 'c');
    EXPECT_EQ(first.Find(rows, 3, KeyOf), nullptr);
    // The numbers are places in the table counted from one, not keys.
    EXPECT_EQ(log, std::vector<std::string>{"DTCakes: rows 1 and 3 have the same key"});
    // Key 3 was looked up in vain before, so the index must notice the added row and not remember
    // the miss. Growing may also move the rows in memory.
    rows.push_back({3, 'd'});
    EXPECT_EQ(first.Find(rows, 3, KeyOf)->name, 'd') << "a remote patch may add rows";
}

// How often each place is drawn in many draws, in rounded percent.
TEST(WeightedPick, EachFormulaDrawsByItsOwnShares) {
    const auto shares = [](int (*pick)(std::span<const int>), std::vector<int> weights) {
        // Each call starts from the same seed, so a result does not depend on the draws made
        // before it.
        Chance::Seed(5);
        std::vector<int> counts(weights.size());
        for (int i = 0; i < 40'000; ++i) ++counts[pick(weights)];
        // 400 of the 40,000 draws are one percent, and adding 200 rounds to the nearest: 10,130
        // becomes 25.
        for (int& count : counts) count = (count + 200) / 400;
        return counts;
    };
    const auto near = [](std::vector<int> shares, std::vector<int> expected) {
        for (std::size_t i = 0; i < shares.size(); ++i)
            if (std::abs(shares[i] - expected[i]) > 1) return false;
        return true;
    };
    EXPECT_TRUE(near(shares(WeightedPick::Fair, {1, 0, 3}), {25, 0, 75}));
    EXPECT_EQ(shares(WeightedPick::Fair, {0, 5}), (std::vector{0, 100}));
    // With no weight at all the first place is drawn every time.
    EXPECT_EQ(shares(WeightedPick::Fair, {0, 0}), (std::vector{100, 0}));
    // The first place gets one of the five shares of the last, 20 percent, although its own weight
    // is 0.
    EXPECT_TRUE(near(shares(WeightedPick::LastLendsFirst, {0, 5}), {20, 80}));
}

struct WindowCase {
    Edges edges;
    const char* holds;  // at 9, 10, 11, 20 and 21
};
class Windows : public testing::TestWithParam<WindowCase> {};
// The window runs from 10 to 20, and each kind differs only at those two hours: 11 is inside and 9
// and 21 are outside for all four.
TEST_P(Windows, DayWindowIncludesTheEdgesOfItsKind) {
    std::string holds;
    for (int now : {9, 10, 11, 20, 21})
        holds += DayWindow::Holds(10, 20, now, GetParam().edges) ? '+' : '-';
    EXPECT_EQ(holds, GetParam().holds);
}
INSTANTIATE_TEST_SUITE_P(All, Windows,
                         testing::Values(WindowCase{Edges::Begin, "-++--"},
                                         WindowCase{Edges::End, "--++-"},
                                         WindowCase{Edges::Both, "-+++-"},
                                         WindowCase{Edges::None, "--+--"}));
