// The set lock: k regions whose candidates lie in k lines take the cats of all those lines.
#include <algorithm>

#include "engine/base/Lists.h"
#include "minigame/hints/RazizudiHintBoard.h"
#include "minigame/hints/RazizudiHintEngine.h"

using Board = RazizudiHintBoard;
using Hint = RazizudiHintResult;

namespace {
// Sets of 2 and 3 regions count as R3, sets of 4 to 6 as R4.
constexpr int LargestSet = 6, SmallestR4Set = 4;

// Walks the sets of k open regions in lexicographic order.
class SetSearch {
public:
    // Board and region list are held by reference and must outlive the search.
    SetSearch(const Board& board, const std::vector<int>& openRegions, int k)
        : board(board), openRegions(openRegions), k(k) {}

    // Tries every way to fill the set up with regions from the place `from` on.
    Hint Extend(std::size_t from, const std::vector<int>& candidates) {
        const std::vector<int> rows = board.Spread(candidates, Board::Row);
        const std::vector<int> cols = board.Spread(candidates, Board::Col);
        // Gives up a branch only when both directions are too wide. With k = 2, candidates in 3
        // rows and 3 columns are dropped, but 2 rows and 5 columns go on, as the rows may still
        // lock.
        if (std::ssize(rows) > k && std::ssize(cols) > k)
            return {};  // more regions never make it fewer
        if (std::ssize(set) == k) {
            if (Locks(rows)) return BuildResult(candidates, rows);
            return Locks(cols) ? BuildResult(candidates, cols) : Hint();
        }
        for (std::size_t place = from; place < openRegions.size(); ++place) {
            // A copy for this branch, so that the next region starts again from the same
            // candidates.
            std::vector<int> more = candidates;
            AddAll(more, board.Candidates(openRegions[place]));
            set.push_back(openRegions[place]);
            // Starting at place + 1 visits a set once, whatever its order. A find returns without
            // the pop, which leaves `set` filled; the caller therefore makes a new SetSearch for
            // each k.
            if (Hint hint = Extend(place + 1, more); hint.Found()) return hint;
            set.pop_back();
        }
        return {};
    }

private:
    // Exactly k lines are not enough: at least one must still have cells to mark, or the hint
    // would change nothing.
    bool Locks(const std::vector<int>& lines) const {
        const auto hasCellsToMark = [&](int line) { return !board.EmptyCells(line, set).empty(); };
        return std::ssize(lines) == k && std::any_of(lines.begin(), lines.end(), hasCellsToMark);
    }

    Hint BuildResult(const std::vector<int>& candidates, const std::vector<int>& lines) const {
        Hint hint;
        hint.Strategy = k >= SmallestR4Set ? RazizudiHintStrategy::R4 : RazizudiHintStrategy::R3;
        hint.HighlightIndices = candidates;
        // The set holds units of the board; the hint wants their indices within their kind. All
        // lines come from one Spread, so only one of the two locked lists gets filled.
        for (const int region : set) hint.Regions.push_back(board.IndexOf(region));
        for (const int line : lines) {
            auto& locked = board.KindOf(line) == Board::Row ? hint.LockedRows : hint.LockedCols;
            locked.push_back(board.IndexOf(line));
        }
        return hint;
    }

    const Board& board;
    const std::vector<int>& openRegions;
    const int k;
    std::vector<int> set;
};
}  // namespace

Hint RazizudiHintEngine::FindR3R4Hint(const Level& level, const RazizudiCells& cells) {
    const Board board(level, cells);
    std::vector<int> openRegions;
    for (int index = 0; index < board.Size(); ++index) {
        const int region = board.Unit(Board::Region, index);
        if (board.IsOpen(region)) openRegions.push_back(region);
    }
    // A set of all open regions would leave no other open region to mark, hence the minus one.
    // Five open regions give 4, nine give 6; with two or fewer the loop doesn't run.
    const int kMax = std::min(static_cast<int>(openRegions.size()) - 1, LargestSet);
    // Small sets come first, so the simplest lock is the one reported.
    for (int k = 2; k <= kMax; ++k)
        if (Hint hint = SetSearch(board, openRegions, k).Extend(0, {}); hint.Found()) return hint;
    return {};
}
