/*
 * Searches a board for one step at a time and can carry that step out. Each finder builds its own
 * RazizudiHintBoard where it needs one and returns an empty hint if its pattern is absent, so
 * FindBestHint simply takes the first that succeeds. CollectMarkIndices works out what a step
 * marks, and Apply writes it into the cells. ComputeR4PlusCells repeats finding and applying to
 * see how far the simpler strategies get.
 */
#include "minigame/hints/RazizudiHintEngine.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "minigame/hints/RazizudiHintBoard.h"

using Board = RazizudiHintBoard;
using Hint = RazizudiHintResult;
using State = RazizudiCellState;
using Strategy = RazizudiHintStrategy;

namespace {
// HighlightIndices starts with the target cell and then lists the rest of the unit, while
// UnitCells keeps the board's order.
Hint BuildR1Result(const Board& board, int cell, int unit, RazizudiHintR1UnitType type) {
    Hint hint;
    hint.Strategy = Strategy::R1;
    hint.R1UnitType = type;
    hint.UnitIndex = board.IndexOf(unit);
    hint.CellIndex = cell;
    hint.UnitCells = board.Cells(unit);
    hint.HighlightIndices = {cell};
    for (const int other : hint.UnitCells)
        if (other != cell) hint.HighlightIndices.push_back(other);
    return hint;
}

// A region that holds a whole row and a whole column has its cat where they cross.
Hint FindFullLineHint(const Board& board) {
    // Looks at all cells of the line, not just the candidates, so the answer depends on the level
    // alone and not on the marks.
    const auto isOfOneRegion = [&](int line) {
        return board.Spread(board.Cells(line), Board::Region).size() == 1;
    };
    for (int index = 0; index < board.Size(); ++index) {
        const int row = board.Unit(Board::Row, index);
        if (!board.IsOpen(row) || !isOfOneRegion(row)) continue;
        for (const int cell : board.Candidates(row)) {
            const auto& units = board.UnitsOf(cell);
            // The row's region needs no comparison with the column's. The crossing cell lies in
            // both lines, so if each line has a single region, it is the same one.
            if (!isOfOneRegion(units[Board::Col])) continue;
            return BuildR1Result(board, cell, units[Board::Region],
                                 RazizudiHintR1UnitType::FullLine);
        }
    }
    return {};
}

// All candidates of a `confined` unit lie in one `host` unit, so the rest of the host is marked.
struct Confinement {
    RazizudiHintR2Mode mode;
    Board::Kind confined, host;
};
// The order is the order of search: regions confined to a line come before lines confined to a
// region.
constexpr Confinement Confinements[] = {
    {RazizudiHintR2Mode::RegionAllInRow, Board::Region, Board::Row},
    {RazizudiHintR2Mode::RegionAllInCol, Board::Region, Board::Col},
    {RazizudiHintR2Mode::RowAllSameRegion, Board::Row, Board::Region},
    {RazizudiHintR2Mode::ColAllSameRegion, Board::Col, Board::Region}};

// The member of an R2 step that names its row, column or region.
constexpr int Hint::*R2Members[] = {&Hint::Row, &Hint::Col, &Hint::Region};

// A line is worth a hint for any empty cell, a region only for a further candidate.
bool HasMoreToMark(const Board& board, int host, int confined) {
    // The confined unit's candidates all lie in the host, so a larger count in the host means that
    // at least one candidate lies outside the confined unit.
    if (board.KindOf(host) != Board::Region) return !board.EmptyCells(host, {confined}).empty();
    return board.Candidates(host).size() > board.Candidates(confined).size();
}

// The hint stores an index within its kind, so both sides are turned back into units. With size 8,
// a region confined to column 3 gives host unit 11, and its empty cells outside that region are
// returned.
std::vector<int> CollectR2MarkIndices(const Board& board, const Hint& hint) {
    for (const auto& [mode, confined, host] : Confinements) {
        if (mode != hint.R2Mode) continue;
        return board.EmptyCells(board.Unit(host, hint.*R2Members[host]),
                                {board.Unit(confined, hint.*R2Members[confined])});
    }
    return {};
}

std::vector<int> CollectR3R4MarkIndices(const Board& board, const Hint& hint) {
    std::vector<int> regions, marks;
    for (const int region : hint.Regions) regions.push_back(board.Unit(Board::Region, region));
    // Locked rows take precedence; columns are used only when no row is locked. Lines of one kind
    // don't cross, so no cell is met twice.
    const bool locksRows = !hint.LockedRows.empty();
    for (const int index : locksRows ? hint.LockedRows : hint.LockedCols) {
        const int line = board.Unit(locksRows ? Board::Row : Board::Col, index);
        AddAll(marks, board.EmptyCells(line, regions));
    }
    return marks;
}
}  // namespace

// The order matters: marks around a cat come before any reasoning, and trial placement, which
// tests every candidate, comes last.
Hint RazizudiHintEngine::FindBestHint(const Level& level, const RazizudiCells& cells) {
    for (const auto find :
         {FindMarkHint, FindWrongMarkHint, FindR1Hint, FindR2Hint, FindR3R4Hint, FindChainHint}) {
        if (Hint hint = find(level, cells); hint.Found()) return hint;
    }
    return {};
}

// Serves the first cat that still has something to mark, and puts all its marks into one step. The
// cat's region is not included, but RazizudiHintBoard drops those cells as candidates anyway.
Hint RazizudiHintEngine::FindMarkHint(const Level& level, const RazizudiCells& cells) {
    const Board board(level, cells);
    for (int cat = 0; cat < std::ssize(cells); ++cat) {
        if (cells[cat] != State::Cat) continue;
        std::vector<int> marks;
        const auto add = [&](const std::vector<int>& ruledOut) {
            for (const int cell : ruledOut) {
                // The neighbours include cells of the cat's own row and column, which would
                // otherwise be listed twice.
                if (cells[cell] == State::Empty &&
                    std::count(marks.begin(), marks.end(), cell) == 0)
                    marks.push_back(cell);
            }
        };
        add(board.Cells(board.UnitsOf(cat)[Board::Row]));
        add(board.Cells(board.UnitsOf(cat)[Board::Col]));
        add(board.Neighbours(cat));
        if (marks.empty()) continue;

        Hint hint;
        hint.Strategy = Strategy::R1Mark;
        hint.CatCellIndex = cat;
        hint.CellIndex = marks.front();
        hint.UnitCells = hint.HighlightIndices = marks;
        return hint;
    }
    return {};
}

Hint RazizudiHintEngine::FindWrongMarkHint(const Level& level, const RazizudiCells& cells) {
    // Returns one wrong mark at a time, in the order of the solution.
    for (const int cell : level.Solution) {
        if (cells[cell] != State::Marked) continue;
        Hint hint;
        hint.Strategy = Strategy::R1;
        hint.WrongMark = true;
        hint.CellIndex = cell;
        hint.UnitCells = hint.HighlightIndices = {cell};
        return hint;
    }
    return {};
}

Hint RazizudiHintEngine::FindR1Hint(const Level& level, const RazizudiCells& cells) {
    using Type = RazizudiHintR1UnitType;
    constexpr Type TypeByKind[] = {Type::Row, Type::Col, Type::Region};

    const Board board(level, cells);
    // Comes first because a full line can settle a region that still has several candidates.
    if (Hint hint = FindFullLineHint(board); hint.Found()) return hint;
    for (int unit = 0; unit < board.UnitCount(); ++unit) {
        const std::vector<int>& candidates = board.Candidates(unit);
        // A unit with a cat has no candidates, so a single one means an open unit. Units run rows,
        // columns, regions, so a cell that is the last in both its row and its region is explained
        // by the row.
        if (candidates.size() == 1)
            return BuildR1Result(board, candidates.front(), unit, TypeByKind[board.KindOf(unit)]);
    }
    return {};
}

Hint RazizudiHintEngine::FindR2Hint(const Level& level, const RazizudiCells& cells) {
    const Board board(level, cells);
    for (const Confinement& pattern : Confinements) {
        for (int index = 0; index < board.Size(); ++index) {
            const int confined = board.Unit(pattern.confined, index);
            const std::vector<int>& candidates = board.Candidates(confined);
            // A single candidate is a matter for R1, and none leaves nothing to confine.
            if (candidates.size() < 2) continue;
            // If region 2 has candidates only at columns 4 and 5 of row 3, the spread by row is
            // that one row. The region's cat must then stand in row 3, and the rest of the row can
            // be marked.
            const std::vector<int> hosts = board.Spread(candidates, pattern.host);
            if (hosts.size() != 1 || !HasMoreToMark(board, hosts.front(), confined)) continue;

            Hint hint;
            hint.Strategy = Strategy::R2;
            hint.R2Mode = pattern.mode;
            hint.*R2Members[pattern.confined] = index;
            hint.*R2Members[pattern.host] = board.IndexOf(hosts.front());
            hint.HighlightIndices = candidates;
            return hint;
        }
    }
    return {};
}

std::vector<int> RazizudiHintEngine::CollectMarkIndices(const Level& level,
                                                        const RazizudiCells& cells,
                                                        const Hint& hint) {
    switch (hint.Strategy) {
        case Strategy::R1:
            return {};
        case Strategy::R2:
            return CollectR2MarkIndices(Board(level, cells), hint);
        case Strategy::R3:
        case Strategy::R4:
            return CollectR3R4MarkIndices(Board(level, cells), hint);
        default:
            // For R1Mark these are the marks around the cat, for a chain the single cell that was
            // refuted.
            return hint.UnitCells;
    }
}

void RazizudiHintEngine::Apply(const Level& level, RazizudiCells& cells, const Hint& hint) {
    if (hint.PlacesCat()) cells[hint.CellIndex] = State::Cat;
    // Runs after the cat is placed, so a wrong mark ends up as an empty cell in either case.
    if (hint.WrongMark) cells[hint.CellIndex] = State::Empty;
    // The list is complete before the first mark is written, so the marks can't influence which
    // cells are chosen.
    for (const int cell : CollectMarkIndices(level, cells, hint)) cells[cell] = State::Marked;
}

// Works on its own copy of the cells, so the caller's board stays as it is.
std::set<int> RazizudiHintEngine::ComputeR4PlusCells(const Level& level, RazizudiCells cells) {
    for (;;) {
        Hint hint;
        // Once a hint is found the later finders are passed over, so the simplest step is applied
        // in each round. Wrong marks and chains are not tried.
        for (const auto find : {FindMarkHint, FindR1Hint, FindR2Hint, FindR3R4Hint})
            if (!hint.Found()) hint = find(level, cells);
        // An R4 step ends the loop without being applied, so the cats that depend on it count as
        // missing. A step that changed no cell would be found again for ever, so these finders
        // must return only steps with something to place or mark.
        if (!hint.Found() || hint.Strategy == Strategy::R4) break;
        Apply(level, cells, hint);
    }
    std::set<int> missing;
    for (const int cell : level.Solution)
        if (cells[cell] != State::Cat) missing.insert(cell);
    return missing;
}
