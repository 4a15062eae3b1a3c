/*
 * Gives the hint engine small boards written as text, applies the hint it finds and compares the
 * whole board afterwards, so a change to a cell that the strategy does not prove also fails. In
 * the cell texts a dot is a free cell, x a mark, C a cat and ! a wrong cat; in the region texts
 * each digit is the cell's region. Slashes part the rows.
 */
#include <gtest/gtest.h>

#include "minigame/hints/RazizudiHintEngine.h"
#include "tests/minigame/Boards.h"

namespace {
using namespace RazizudiHintEngine;
using Strategy = RazizudiHintStrategy;

TEST(PuzzleHints, EachStrategyChangesTheCellsThatItProves) {
    const char* small = "0021/0011/0031/0331";
    const char* empty = "..../..../..../....";
    const struct {
        const char* name;
        // A pointer to one finder lets a case test its strategy alone, without the order of
        // precedence in FindBestHint.
        decltype(&FindBestHint) find;
        const char *regions, *before;
        Strategy strategy;
        // In 1001/1111/2233/2233 region 0 has only cells 1 and 2, so its cat takes row 0 and cells
        // 0 and 3 get marks. In 0112/0012/3332/3322 regions 0 and 1 fill two rows between them, so
        // region 2 loses cells 3 and 7.
        const char* after;
    } cases[] = {
        {"a cat's surroundings come before a wrong mark", FindBestHint, small,
         "..C./x.../..../....", Strategy::R1Mark, "xxCx/xxxx/..x./..x."},
        {"wrong mark", FindBestHint, small, "!.../x.../...x/....", Strategy::R1,
         "!.../..../...x/...."},
        {"lone cell of a region", FindBestHint, small, empty, Strategy::R1, "..C./..../..../...."},
        {"a row comes before a region", FindBestHint, small, "..../.xxx/..../....", Strategy::R1,
         "..../Cxxx/..../...."},
        {"whole row and column", FindR1Hint, "0000/1102/1302/3302", empty, Strategy::R1,
         "..C./..../..../...."},
        {"region in a row", FindR2Hint, "1001/1111/2233/2233", empty, Strategy::R2,
         "x..x/..../..../...."},
        {"region in a column", FindR2Hint, "1122/0122/0133/1133", empty, Strategy::R2,
         "x.../..../..../x..."},
        {"row in a region", FindR2Hint, "0000/1022/1123/1133", empty, Strategy::R2,
         "..../.x../..../...."},
        {"nothing left to mark", FindR2Hint, "1001/1111/2233/2233", "x..x/..../..../....",
         Strategy::None, "x..x/..../..../...."},
        {"two regions in two rows", FindR3R4Hint, "0112/0012/3332/3322", empty, Strategy::R3,
         "...x/...x/..../...."},
        {"a cat here would empty a region", FindChainHint, small, empty, Strategy::R4Chain,
         "x.../..../..../...."},
        {"finished", FindBestHint, small, "xxCx/Cxxx/xxxC/xCxx", Strategy::None,
         "xxCx/Cxxx/xxxC/xCxx"}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        const RazizudiPuzzleLevel level = LevelOf(each.regions, "2031");
        RazizudiCells cells = CellsOf(each.before);
        const RazizudiHintResult hint = each.find(level, cells);
        Apply(level, cells, hint);
        EXPECT_EQ(hint.Strategy, each.strategy);
        EXPECT_EQ(TextOf(cells), each.after);
    }
}

TEST(PuzzleHints, ChainNamesTheUnitThatRunsOutOfRoom) {
    // A cat on cell 0 would take row 0 and with it cell 2, the only cell of region 2. That follows
    // at once, hence depth 0, and the two cells are the ones highlighted.
    const auto hint = FindChainHint(SmallLevel(), CellsOf("..../..../..../...."));
    EXPECT_EQ(hint.ContraType, RazizudiHintContraType::Region);
    EXPECT_EQ(hint.ContraIndex, 2);
    EXPECT_EQ(hint.ChainDepth, 0);
    EXPECT_EQ(hint.HighlightIndices, (std::vector{0, 2}));
}
}  // namespace
