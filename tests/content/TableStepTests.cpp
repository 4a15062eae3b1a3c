/*
 * Compiles CSV text into a table of two small sheets, reads the bytes back and compares the rows
 * or the reported lines. Each test goes through Compile, so the writing and reading of the records
 * are covered along with the parsing. Beside plain cells the cases cover the remarks on top of a
 * sheet, which set its key, repeat its rows and count columns on.
 */
#include "tools/content/tables/TableStep.h"

#include <gtest/gtest.h>

#include "engine/data/RecordBinary.h"
#include "tools/content/tables/Sheet.h"

#define PRIZE_KINDS(X) X(Coin, 1) X(Diamond, 2)
NAMED_ENUM(PrizeKind, PRIZE_KINDS)

namespace {
struct PrizeData {
    int ID = 0;
    PrizeKind kind = PrizeKind::Coin;
    float weight = 1;
    std::string text;
    std::vector<int> counts;
    // Messages name the fields in this order, so a new or moved one changes the text expected for
    // the unknown column weigth.
    FIELDS(PrizeData, ID, kind, weight, text, counts)
};
struct RunData {
    int scheduleID = 0;
    std::string startDay, endDay, sendTime;
    FIELDS(RunData, scheduleID, startDay, endDay, sendTime)
};
struct DTPrizes {
    std::vector<PrizeData> prizes;
    std::vector<RunData> runs;
    FIELDS(DTPrizes, prizes, runs)
};

struct Compiled {
    std::unique_ptr<DTPrizes> table;
    std::vector<std::string> lines;
};
// The sheet name also makes the file name, which is why prizes shows up as prizes.csv in the
// lines.
Compiled Compile(const std::string& sheet, const std::string& text) {
    content::Report report;
    report.Silence();
    const std::string bytes =
        content::CompileTable(TableKind::Of<DTPrizes>(), {{sheet + ".csv", sheet, text}}, report);
    return {RecordBinary::Read<DTPrizes>(bytes), report.Lines()};
}
}  // namespace

// The text carries a byte order mark, CRLF ends, padded names, an unnamed last column and a row of
// bare commas, and none of that may bring a message or a row. Kind takes the name Diamond as well
// as the number 1.
TEST(TableSheets, FillRowsByColumnName) {
    const auto [table, lines] = Compile("prizes",
                                        "\xEF\xBB\xBF# what a box holds,,\r\n"
                                        "text,ID, kind ,counts,\r\n"
                                        "\"a, \"\"b\"\"\",7,Diamond,1;2; 3,\r\n"
                                        ",,,,\r\n"
                                        "x,8,1,,\r\n");
    EXPECT_EQ(lines, std::vector<std::string>());
    ASSERT_EQ(table->prizes.size(), 2u);
    EXPECT_EQ(table->prizes[0].text, "a, \"b\"");
    EXPECT_EQ(table->prizes[0].kind, PrizeKind::Diamond);
    EXPECT_EQ(table->prizes[0].counts, (std::vector<int>{1, 2, 3}));
    EXPECT_EQ(table->prizes[1].ID, 8);
    EXPECT_EQ(table->prizes[1].weight, 1) << "without a column a member stays as a new row has it";
}

struct Fault {
    const char* sheet;
    const char* text;
    const char* line;
};
class TableFaults : public testing::TestWithParam<Fault> {};
TEST_P(TableFaults, SayFileLineAndColumn) {
    auto [sheet, text, line] = GetParam();
    const auto lines = Compile(sheet, text).lines;
    ASSERT_EQ(lines.size(), 1u) << testing::PrintToString(lines);
    EXPECT_EQ(lines[0].substr(0, std::string(line).size()), line);
}
INSTANTIATE_TEST_SUITE_P(
    Sheets, TableFaults,
    testing::Values(
        Fault{"prizes", "ID,weigth\n1,2\n",
              "prizes.csv:1 [weigth]: unknown column; there are ID, kind, weight, text, counts"},
        Fault{"prizes", "ID,weight\n1,2\n2,1.5x\n",
              "prizes.csv:3 [weight]: \"1.5x\" is not a number"},
        Fault{"prizes", "ID\n3000000000\n",
              "prizes.csv:2 [ID]: \"3000000000\" is not a whole number"},
        Fault{"prizes", "ID,kind\n1,Gold\n",
              "prizes.csv:2 [kind]: \"Gold\" is not one of the names"},
        Fault{"prizes", "ID,counts\n1,1;;2\n", "prizes.csv:2 [counts]: \"\" is not a whole number"},
        Fault{"prizes", "ID\n\n1\n2\n1\n", "prizes.csv:5 [ID]: \"1\" stands in line 3 already"},
        Fault{"prizes", "ID,text\n1,\"open\n", "prizes.csv:2: a quote is not closed"},
        Fault{"prizes", "ID\n1,2\n", "prizes.csv:2: 2 cells under 1 columns"},
        Fault{"prizes", "#key ID, level\nID\n1\n", "prizes.csv:1: there is no column \"level\""},
        Fault{"prizes", "#repeat often\nID\n1\n",
              "prizes.csv:1: write for example: #repeat 4 weeks"},
        Fault{"prizes", "#repeat 1 week\nID\n1\n",
              "prizes.csv:2: rows repeat, but none has a date"},
        Fault{"prizes", "# only a remark\n", "prizes.csv: there is no header"},
        Fault{"prices", "ID\n1\n",
              "prices.csv: DTPrizes has no such sheet; there are prizes, runs"}));

TEST(TableSheets, RowsMayShareAKeyOfSeveralColumns) {
    EXPECT_TRUE(Compile("prizes", "#key ID, text\nID,text\n1,a\n1,b\n").lines.empty());
    EXPECT_TRUE(Compile("prizes", "#key none\nID,text\n1,a\n1,a\n").lines.empty());
}

// Each round moves the dates by 28 days and the number by 2, the count of rows written: row 1 of 5
// January returns as row 3 on 2 February. An empty sendTime stays empty.
TEST(TableSheets, EventsComeRoundForYears) {
    const auto [table, lines] = Compile("runs",
                                        "#repeat 4 weeks\n"
                                        "scheduleID,startDay,endDay,sendTime\n"
                                        "1,2026/1/5,2026/1/11,2026/1/5 9:30:00\n"
                                        "2,2026/1/19,2026/1/25,\n");
    EXPECT_TRUE(lines.empty());
    const auto& runs = table->runs;
    ASSERT_GT(runs.size(), 380u);
    EXPECT_EQ(runs[2].startDay, "2026/2/2");
    EXPECT_EQ(runs[2].endDay, "2026/2/8");
    EXPECT_EQ(runs[2].sendTime, "2026/2/2 9:30:00");
    EXPECT_EQ(runs[3].sendTime, "");
    for (std::size_t i = 0; i < runs.size(); ++i)
        ASSERT_EQ(runs[i].scheduleID, static_cast<int>(i) + 1);
    EXPECT_EQ(runs.back().endDay.substr(0, 4), "2041")
        << "the last run begins in 2040 or a little later";
}

// From round to round the ID goes up by 2, on from the last one, while the column named by #count
// goes up by 1: text 12 becomes 13 and 14. Weight is copied.
TEST(TableSheets, RowsWithoutDatesRepeatAndCountOn) {
    const auto [table, lines] =
        Compile("prizes", "#repeat 3 times\n#count text\nID,text,weight\n1,1,5\n2,12,5\n");
    EXPECT_TRUE(lines.empty());
    std::string rows;
    for (auto& row : table->prizes) rows += std::to_string(row.ID) + ":" + row.text + " ";
    EXPECT_EQ(rows, "1:1 2:12 3:2 4:13 5:3 6:14 ");
    EXPECT_EQ(table->prizes.back().weight, 5);
}

TEST(TableSheets, YearlyEventsKeepTheirDay) {
    // Dates are reckoned from the written row and not from the round before, or 2028 would keep
    // the 28th that 2025 needs.
    const auto runs =
        Compile("runs", "#repeat 1 year\nscheduleID,startDay\n5,2024/2/29\n").table->runs;
    EXPECT_EQ(runs[1].startDay, "2025/2/28");
    EXPECT_EQ(runs[4].startDay, "2028/2/29");
    EXPECT_EQ(runs[4].scheduleID, 9);
}
