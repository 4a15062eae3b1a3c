/*
 * Tests the puzzle's rules on 4 by 4 boards without any screen. Cells are numbered row by row from
 * 0, so cell 7 is the last one of the second row. The fixture loads the small level, whose cats
 * belong on 2, 4, 11 and 13, and writes each event of the game as a word into one string, which
 * lets a test check both the order of events and that none came twice.
 */
#include <gtest/gtest.h>

#include "minigame/banks/RazizudiCampaign.h"
#include "minigame/rules/RazizudiGame.h"
#include "tests/minigame/Boards.h"

namespace {
struct PuzzleRules : testing::Test, Living {
    PuzzleRules() {
        // Loaded before the handlers are added, so whatever loading raises is not recorded. The -1
        // means that no cat is given.
        game.LoadCampaignLevel(1, SmallLevel(), -1);
        game.StateChanged.Add(On(this, [this] { told += "changed "; }));
        game.LevelCompleted.Add(On(this, [this] { told += "won "; }));
        game.LevelFailed.Add(On(this, [this] { told += "failed "; }));
        game.WrongPlacement.Add(On(this, [this] { told += "wrong "; }));
    }
    RazizudiGame game;
    std::string told;
};

TEST_F(PuzzleRules, WrongCatNamesTheLowestBrokenRule) {
    using Rule = RazizudiRuleType;
    // Region comes before line and line before touching. A cat tried on 1 shares row 0 with the
    // cat on 2 and region 0 with the one on 4, and the region is named; one on 5 touches 2 but
    // shares column 1 with 13, and the line is named. Marks and wrong cats break no rule, as the
    // last case shows.
    const struct {
        const char* cells;
        int attempt;
        Rule rule;
    } cases[] = {
        {"..C./..../..../....", 3, Rule::SameLine},  {"..C./..../..../....", 7, Rule::NoTouch},
        {"..../C.../..../....", 1, Rule::SameColor}, {"..C./C.../..../....", 1, Rule::SameColor},
        {"..C./..../...C/....", 7, Rule::SameColor}, {"..C./..../..../.C..", 5, Rule::SameLine},
        {"..C./..../..../....", 12, Rule::None},     {"..x./.!../..../....", 1, Rule::None}};
    for (const auto& each : cases) {
        EXPECT_EQ(RazizudiRuleViolation::Classify(SmallLevel(), CellsOf(each.cells), each.attempt),
                  each.rule)
            << each.cells << " at " << each.attempt;
    }
}

TEST_F(PuzzleRules, ThirdWrongCatFailsOnceAndFreezesTheBoard) {
    EXPECT_TRUE(game.TryPlaceCat(0));  // breaks no rule, but is not in the solution
    // A second try on the same cell changes nothing and costs no heart.
    EXPECT_FALSE(game.TryPlaceCat(0));
    // Clearing the wrong cat does not give its heart back, so the next one on the same cell costs
    // the second heart.
    EXPECT_TRUE(game.TryClearCellForHint(0));
    EXPECT_EQ(game.GetHearts(), 2);
    game.TryPlaceCat(0);
    told.clear();
    game.TryPlaceCat(1);
    // All three calls run only because each returns false; the first true one would already fail
    // the test.
    EXPECT_FALSE(game.TryPlaceCat(2) || game.TryMark(5) || game.TryRevealCat());
    EXPECT_EQ(told, "wrong changed failed ");
    EXPECT_EQ(TextOf(game.GetCells()), "!!../..../..../....");
}

TEST_F(PuzzleRules, RevealFillsTheTopmostMissingCatAndTheLastOneWins) {
    game.TryMark(2);
    game.TryMark(11);
    // Cell 2 is marked, and a mark does not keep a cat away.
    for (const int cell : {2, 4, 13}) game.TryPlaceCat(cell);
    told.clear();
    // A cat, a cell already marked and an index beyond either end are passed over without an
    // event.
    game.TryMarkIndices({2, 11, -1, 16});
    // The missing cat goes onto its cell in spite of the mark there.
    EXPECT_EQ(game.TryRevealCat(), 11);
    EXPECT_EQ(told, "won changed ");
    EXPECT_EQ(game.GetHearts(), 3);
    EXPECT_FALSE(game.CanRevealCat());
}

TEST_F(PuzzleRules, RetryBringsBackHeartsAndTheGivenCat) {
    game.LoadCampaignLevel(3, SmallLevel(), 4);
    game.TryPlaceCat(0);
    game.ResetCurrentLevel();
    // The wrong cat on 0 is gone, while the given one on 4 stays.
    EXPECT_EQ(TextOf(game.GetCells()), "..../C.../..../....");
    EXPECT_EQ(game.GetHearts(), 3);
    EXPECT_TRUE(game.UsedRetryThisLevel());
}

TEST_F(PuzzleRules, GivenCatDependsOnTheLevelNumber) {
    const struct {
        int level, mode, cell;
    } cases[] = {{1, 0, 4}, {6, 0, 4}, {7, 0, 2}, {10, 1, 2}, {11, 1, -1}, {3, -1, -1}, {0, 0, -1}};
    for (const auto& [level, mode, cell] : cases)
        EXPECT_EQ(RazizudiCampaign::ResolvePrefillCellIndex(level, SmallLevel(), mode), cell)
            << level;
}

TEST_F(PuzzleRules, TouchingRegionsGetDistantColours) {
    // The map is indexed by region: here region 0 gets colour 6 and its neighbour, region 1, gets
    // 0.
    EXPECT_EQ(LevelOf("0000/1111/2222/3333", "2031").ColorMap, (std::vector{6, 0, 8, 4}));
    EXPECT_EQ(LevelOf("0011/0221/3221/3331", "2031").ColorMap, (std::vector{0, 8, 3, 9}));
    EXPECT_EQ(RazizudiRegionColorPalette::GetPaletteHex(-1), "#D37291");
}

TEST_F(PuzzleRules, SolutionThatBreaksARuleIsNamed) {
    const char* stripes = "0000/1111/2222/3333";
    EXPECT_EQ(LevelOf(stripes, "2031").FindSolutionFault(), "");
    // Each faulty case passes the checks before its own: 0132 has four different columns, but its
    // first two cats touch at a corner. In the last one the cats on 2 and 4 both lie in region 0,
    // which leaves region 1 with none.
    EXPECT_EQ(LevelOf(stripes, "2020").FindSolutionFault(), "duplicate row/col in solution.");
    EXPECT_EQ(LevelOf(stripes, "0132").FindSolutionFault(), "cats are adjacent.");
    EXPECT_EQ(LevelOf("0000/0111/2222/3333", "2031").FindSolutionFault(),
              "region 0 must have exactly one cat.");
}
}  // namespace
