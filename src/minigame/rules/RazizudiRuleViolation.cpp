/*
 * Compares an attempted cell with the cats on the board, pair by pair, and names the broken rule
 * of lowest value. It only reads the cells, so a cell can be tried before anything is placed.
 */
#include "minigame/rules/RazizudiRuleViolation.h"

#include <cstdlib>

RazizudiRuleType RazizudiRuleViolation::Classify(const RazizudiPuzzleLevel& level,
                                                 const RazizudiCells& cells, int attemptIndex) {
    RazizudiRuleType lowest = RazizudiRuleType::None;
    for (int cell = 0; cell < level.CellCount(); ++cell) {
        // The attempted cell is skipped, so a cat already there doesn't clash with itself.
        if (cell == attemptIndex || cells[cell] != RazizudiCellState::Cat) continue;
        const RazizudiRuleType rule = ClassifyPair(level, attemptIndex, cell);
        if (rule == RazizudiRuleType::None) continue;
        // A NoTouch from one cat gives way to a SameColor from a later one, never the reverse.
        if (lowest == RazizudiRuleType::None || rule < lowest) lowest = rule;
    }
    return lowest;
}

RazizudiRuleType RazizudiRuleViolation::ClassifyPair(const RazizudiPuzzleLevel& level,
                                                     int attemptIndex, int catIndex) {
    if (level.RegionOf(attemptIndex) == level.RegionOf(catIndex))
        return RazizudiRuleType::SameColor;
    const int rowsApart = std::abs(level.RowOf(attemptIndex) - level.RowOf(catIndex));
    const int colsApart = std::abs(level.ColOf(attemptIndex) - level.ColOf(catIndex));
    if (rowsApart == 0 || colsApart == 0) return RazizudiRuleType::SameLine;
    // Straight neighbours have already returned SameLine, so this catches diagonal contact, such
    // as cells 0 and 5 on a board 4 wide.
    if (rowsApart == 1 && colsApart == 1) return RazizudiRuleType::NoTouch;
    return RazizudiRuleType::None;
}
