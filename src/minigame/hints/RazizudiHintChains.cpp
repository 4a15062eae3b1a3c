// Trial placement: put a cat on a cell, add the cats that this forces, and see whether a unit is
// left without room. The cell with the shortest such chain is marked.
#include <optional>

#include "minigame/hints/RazizudiHintBoard.h"
#include "minigame/hints/RazizudiHintEngine.h"

using Board = RazizudiHintBoard;
using Hint = RazizudiHintResult;

namespace {
// Chains with this many forced cats or more are reported as R5Chain, shorter ones as R4Chain.
constexpr int ShortestR5Chain = 3;

struct Contradiction {
    int depth;  // forced cats before it
    int unit;
};

// The candidates that are left during one trial; each trial works on a copy.
class ChainState {
public:
    explicit ChainState(const Board& board) : board(board) {
        for (int cell = 0; cell < board.Size() * board.Size(); ++cell)
            isCandidate.push_back(board.IsCandidate(cell));
        // A unit with a cat gets Taken rather than 0, or it would look like a unit that has run
        // out of room.
        for (int unit = 0; unit < board.UnitCount(); ++unit)
            room.push_back(board.IsOpen(unit) ? std::ssize(board.Candidates(unit)) : Taken);
    }

    // Follows forced cats until a unit has no room, which proves the cell wrong, or until nothing
    // is forced. The second outcome proves nothing about the cell. The loop ends because every
    // forced cat turns at least one open unit into a taken one.
    std::optional<Contradiction> Try(int cell) {
        Place(cell);
        for (int depth = 0;; ++depth) {
            // Checked before looking for a forced cat, so depth 0 means that the first cat alone
            // leaves a unit without room.
            if (const auto full = FirstUnitWithRoom(0)) return Contradiction{depth, *full};
            const auto forced = FirstUnitWithRoom(1);
            if (!forced) return std::nullopt;
            // Just one of these is still a candidate. Place strikes it along with the rest of its
            // units, so the loop places no second cat.
            for (const int last : board.Candidates(*forced))
                if (isCandidate[last]) Place(last);
        }
    }

private:
    static constexpr int Taken = -1;

    void Place(int cat) {
        for (const int cell : board.Neighbours(cat)) Strike(cell);
        for (const int unit : board.UnitsOf(cat))
            for (const int cell : board.Candidates(unit)) Strike(cell);
        // Must follow the strikes, which count these units down. Set earlier, Taken would be
        // decremented further; left out, the cat's own units would stand at 0 and pass for a
        // contradiction.
        for (const int unit : board.UnitsOf(cat)) room[unit] = Taken;
    }

    void Strike(int cell) {
        // A cell beside the cat can also share its row, column or region. Without this check it
        // would be counted off twice.
        if (!isCandidate[cell]) return;
        isCandidate[cell] = false;
        for (const int unit : board.UnitsOf(cell)) --room[unit];
    }

    std::optional<int> FirstUnitWithRoom(int candidates) const {
        for (int unit = 0; unit < board.UnitCount(); ++unit)
            if (room[unit] == candidates) return unit;
        return std::nullopt;
    }

    const Board& board;
    std::vector<char> isCandidate;
    std::vector<int> room;  // candidates by unit
};

Hint BuildChainResult(const Board& board, int cell, Contradiction contradiction) {
    using Type = RazizudiHintContraType;
    constexpr Type TypeByKind[] = {Type::Row, Type::Col, Type::Region};

    Hint hint;
    hint.Strategy = contradiction.depth >= ShortestR5Chain ? RazizudiHintStrategy::R5Chain
                                                           : RazizudiHintStrategy::R4Chain;
    hint.CellIndex = cell;
    hint.UnitCells = hint.HighlightIndices = {cell};
    hint.ChainDepth = contradiction.depth;
    hint.ContraType = TypeByKind[board.KindOf(contradiction.unit)];
    hint.ContraIndex = board.IndexOf(contradiction.unit);
    // Taken from the real board, not from the trial, so it shows the empty cells of the unit as
    // the player sees them, including those that a cat already rules out.
    hint.ContraCells = board.EmptyCells(contradiction.unit);
    for (const int other : hint.ContraCells)
        if (other != cell) hint.HighlightIndices.push_back(other);
    return hint;
}
}  // namespace

Hint RazizudiHintEngine::FindChainHint(const Level& level, const RazizudiCells& cells) {
    const Board board(level, cells);
    const ChainState start(board);
    Hint best;
    for (int cell = 0; cell < level.CellCount(); ++cell) {
        if (!board.IsCandidate(cell)) continue;
        const auto contradiction = ChainState(start).Try(cell);
        // Only a strictly shorter chain replaces the best one, so of equal chains the one with the
        // lowest cell number wins.
        if (!contradiction || (best.Found() && contradiction->depth >= best.ChainDepth)) continue;
        best = BuildChainResult(board, cell, *contradiction);
        // No chain can be shorter than 0, so the remaining trials are skipped.
        if (best.ChainDepth == 0) break;
    }
    return best;
}
