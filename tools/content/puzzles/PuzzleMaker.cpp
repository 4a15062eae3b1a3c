// Seats the cats first and grows a region around each. As long as the board has a second solution,
// a cell of that one is handed to a neighbouring region, which spoils it and leaves ours alone.
#include "PuzzleMaker.h"

#include <algorithm>
#include <bit>
#include <numeric>
#include <random>

#include "minigame/hints/RazizudiHintEngine.h"

namespace content {

namespace {

using Bytes = std::vector<std::uint8_t>;
// Marks a cell that has no region yet. Real regions are numbered from 0 to size - 1, so the two
// cannot be confused on boards of fewer than 256 rows.
constexpr std::uint8_t NoRegion = 255;
// Spoiling one solution can open up another, so the repairs need an upper bound.
constexpr int MostRepairs = 300;

// A board in the making. `cats` holds the column of the cat in each row, and `regions` the region
// of each cell, row after row. The cats must be seated before the regions grow, because their
// cells are the seeds.
class Draft {
public:
    Draft(int size, int seed) : size(size), random(seed), regions(size * size, NoRegion) {
        SeatCats();
        GrowRegions();
    }

    // Fails when the repairs run out or when no cell can be given away; the caller then drops the
    // draft.
    bool MakeUnique() {
        for (int repair = 0; repair < MostRepairs; ++repair) {
            Bytes other;
            if (!FindOtherSolution(other, 0, 0)) return true;
            if (!Spoil(other)) return false;
        }
        return false;
    }

    const Bytes& Regions() const { return regions; }
    const Bytes& Cats() const { return cats; }

private:
    // The standard's distributions and shuffle differ between libraries; its engine does not.
    int Below(std::size_t limit) { return static_cast<int>(random() % limit); }

    // Swaps each place, from the last down, with a random one at or before it. The result holds
    // every number from 0 to size - 1 once.
    Bytes Shuffled() {
        Bytes numbers(size);
        std::iota(numbers.begin(), numbers.end(), 0);
        for (int i = size - 1; i > 0; --i) std::swap(numbers[i], numbers[Below(i + 1)]);
        return numbers;
    }

    // The cells above, left, right and below, as far as the board reaches: on a board of 4, cell 3
    // in the top right corner has only 2 and 7.
    std::vector<int> Beside(int cell) const {
        std::vector<int> cells;
        if (cell >= size) cells.push_back(cell - size);
        if (cell % size > 0) cells.push_back(cell - 1);
        if (cell % size < size - 1) cells.push_back(cell + 1);
        if (cell < size * (size - 1)) cells.push_back(cell + size);
        return cells;
    }

    // A shuffle puts one cat in each row and column; it is repeated while cats of neighbouring
    // rows touch at a corner. For sizes 2 and 3 no such order exists and the loop would not end.
    void SeatCats() {
        const auto touch = [](int a, int b) { return std::abs(a - b) == 1; };
        do {
            cats = Shuffled();
        } while (std::adjacent_find(cats.begin(), cats.end(), touch) != cats.end());
        const Bytes ids = Shuffled();
        for (int row = 0; row < size; ++row) regions[row * size + cats[row]] = ids[row];
    }

    // Regions grow at different rates: the small ones are where a player begins.
    void GrowRegions() {
        constexpr int Fastest = 8;
        std::vector<int> rate(size);
        for (int& each : rate) each = 1 + Below(Fastest);
        for (int freeCells = size * size - size; freeCells > 0;) {
            const int cell = Below(regions.size());
            // Misses are simply drawn again. As a cell only takes the region of a neighbour, each
            // region stays in one piece.
            if (regions[cell] != NoRegion) continue;
            const std::vector<int> beside = Beside(cell);
            const std::uint8_t region = regions[beside[Below(beside.size())]];
            // A region of rate 2 accepts 2 draws out of 8, one of rate 8 accepts all. NoRegion has
            // to be ruled out first, because it is no index into `rate`.
            if (region == NoRegion || Below(Fastest) >= rate[region]) continue;
            regions[cell] = region;
            --freeCells;
        }
    }

    // Extends `found`, the columns of the upper rows, to a solution that is not ours.
    bool FindOtherSolution(Bytes& found, unsigned usedColumns, unsigned usedRegions) const {
        const int row = static_cast<int>(found.size());
        if (row == size) return found != cats;
        // Bars the column of the cat above and those on either side: column 2 gives bits 1, 2 and
        // 3, and column 0 only bits 0 and 1. The first row has no cat above it to ask.
        const unsigned touching = row == 0 ? 0 : (7u << found.back()) >> 1;
        for (unsigned open = ((1u << size) - 1) & ~usedColumns & ~touching; open;
             open &= open - 1) {
            const int column = std::countr_zero(open);
            const unsigned region = 1u << regions[row * size + column];
            if (usedRegions & region) continue;
            found.push_back(static_cast<std::uint8_t>(column));
            if (FindOtherSolution(found, usedColumns | 1u << column, usedRegions | region))
                return true;
            // Takes the cat back before the next column is tried. On success `found` stays
            // complete, since Spoil needs it.
            found.pop_back();
        }
        return false;
    }

    // Works on a row where the two solutions differ, so the cell holds no cat of ours. Once it
    // changes region, the other solution has two cats in the new region and none in the old one.
    bool Spoil(const Bytes& other) {
        for (const int row : Shuffled()) {
            if (other[row] == cats[row]) continue;
            const int cell = row * size + other[row];
            std::vector<int> takers = Beside(cell);
            std::erase_if(takers, [&](int each) { return regions[each] == regions[cell]; });
            if (takers.empty() || !StaysConnectedWithout(cell)) continue;
            regions[cell] = regions[takers[Below(takers.size())]];
            return true;
        }
        return false;
    }

    // Floods the region from one of its remaining cells and looks for cells that were not reached.
    // There must be such a remaining cell; Spoil ensures it, as the region still holds our own cat
    // elsewhere.
    bool StaysConnectedWithout(int lost) const {
        const std::uint8_t region = regions[lost];
        Bytes unseen = regions;
        unseen[lost] = NoRegion;
        const auto first = std::find(unseen.begin(), unseen.end(), region);
        std::vector<int> waiting{static_cast<int>(first - unseen.begin())};
        while (!waiting.empty()) {
            const int cell = waiting.back();
            waiting.pop_back();
            unseen[cell] = NoRegion;
            for (const int next : Beside(cell))
                if (unseen[next] == region) waiting.push_back(next);
        }
        return std::count(unseen.begin(), unseen.end(), region) == 0;
    }

    const int size;
    // Every draw moves the engine on, so adding, dropping or reordering draws changes the board
    // that a seed gives.
    std::mt19937 random;
    Bytes regions, cats;
};

int RankOf(const RazizudiHintResult& hint) {
    switch (hint.Strategy) {
        case RazizudiHintStrategy::R2:
            return 2;
        case RazizudiHintStrategy::R3:
            return 3;
        case RazizudiHintStrategy::R4:
        case RazizudiHintStrategy::R4Chain:
            return 4;
        case RazizudiHintStrategy::R5Chain:
            return 5;
        default:
            return 1;
    }
}

// Follows the hints and notes rank and steps; false when they do not reach the end.
bool Rate(RazizudiLevelEntryDto& entry) {
    const RazizudiPuzzleLevel level = entry.Build("");
    RazizudiCells cells(level.CellCount(), RazizudiCellState::Empty);
    // A step may only rule cells out; `placed` grows just when the hint seats a cat, while `steps`
    // counts every hint.
    for (int placed = 0; placed < entry.size; ++entry.steps) {
        const RazizudiHintResult hint = RazizudiHintEngine::FindBestHint(level, cells);
        if (!hint.Found()) return false;
        RazizudiHintEngine::Apply(level, cells, hint);
        // One hard hint sets the tier, however many easy ones surround it.
        entry.tier = std::max(entry.tier, RankOf(hint));
        placed += hint.PlacesCat();
    }
    return true;
}

}  // namespace

std::optional<RazizudiLevelEntryDto> MakePuzzle(int size, int seed) {
    Draft draft(size, seed);
    if (!draft.MakeUnique()) return std::nullopt;
    RazizudiLevelEntryDto entry{size, 0, seed, 0, draft.Regions(), draft.Cats()};
    // Having one solution is not enough: a board on which the hints get stuck is dropped too.
    if (!Rate(entry)) return std::nullopt;
    return entry;
}

}  // namespace content
