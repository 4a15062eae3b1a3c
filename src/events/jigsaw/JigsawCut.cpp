/*
 * Cuts a puzzle into pieces that interlock and decides which of them are offered. CutShapes and
 * FirstStatuses make its two lists. Place then marks a piece, raises the priority of its hidden
 * neighbours and reveals one of the highest, until IsComplete finds nothing but placed pieces.
 */
#include "events/jigsaw/JigsawCut.h"

#include "engine/base/Chance.h"

namespace JigsawCut {
namespace {
constexpr int BorderPriority = 100;  // twice in a corner
// An upper bound for IsSound: 200 for a corner, and 1 for each of at most four neighbours.
constexpr int HighestPriority = 2 * BorderPriority + 4;

// For inner edges only: Knob gives Hole and Hole gives Knob, but Straight would give 3, which is
// no edge.
int Matching(int edge) {
    return Knob + Hole - edge;
}

int RandomEdge() {
    return Chance::Range(0, 2) == 0 ? Knob : Hole;
}

// The hidden pieces with the highest priority.
std::vector<int> NextToReveal(const std::vector<int>& statuses) {
    std::vector<int> best;
    // Needs a list that is not empty. With no piece hidden the maximum is negative, and the result
    // stays empty.
    const int highest = std::ranges::max(statuses);
    for (int index = 0; highest >= 0 && index < std::ssize(statuses); ++index)
        if (statuses[index] == highest) best.push_back(index);
    return best;
}
}  // namespace

std::vector<int> CutShapes(int size) {
    std::vector<int> shapes;
    for (int index = 0; index < size * size; ++index) {
        const int row = index / size, column = index % size;
        // The top and left sides answer pieces cut earlier, so the pieces must be made row by row.
        const int top = row == 0 ? Straight : Matching(EdgeOf(shapes[index - size], Side::Bottom));
        const int left = column == 0 ? Straight : Matching(EdgeOf(shapes[index - 1], Side::Right));
        const int bottom = row == size - 1 ? Straight : RandomEdge();
        const int right = column == size - 1 ? Straight : RandomEdge();
        // Straight top, Knob right, Hole bottom and Straight left give 0x210.
        shapes.push_back(top | right << 4 | bottom << 8 | left << 12);
    }
    return shapes;
}

std::vector<int> FirstStatuses(int size) {
    const int last = size - 1;
    const auto priority = [last](int line) {
        return line == 0 || line == last ? BorderPriority : 0;
    };
    std::vector<int> statuses;
    for (int index = 0; index < size * size; ++index)
        statuses.push_back(priority(index / size) + priority(index % size));

    const int corners[] = {0, last, last * size, last * size + last};
    // The corner left hidden keeps priority 200, above the rest, so the first piece placed reveals
    // it.
    const int hiddenCorner = corners[Chance::Range(0, 4)];
    for (int corner : corners)
        if (corner != hiddenCorner) statuses[corner] = Available;
    return statuses;
}

std::optional<int> Place(std::vector<int>& statuses, int size, int index) {
    statuses.at(index) = Placed;
    const int row = index / size, column = index % size;
    const auto raise = [&](bool exists, int neighbour) {
        // A border piece beside a placed one rises from 100 to 101 and goes before its equals. An
        // inner piece reaches 4 at most, so it waits for the whole border.
        if (exists && statuses[neighbour] >= 0) ++statuses[neighbour];
    };
    raise(column > 0, index - 1);
    raise(column < size - 1, index + 1);
    raise(row > 0, index - size);
    raise(row < size - 1, index + size);

    const std::vector<int> candidates = NextToReveal(statuses);
    if (candidates.empty()) return std::nullopt;
    const int revealed = candidates[Chance::Range(0, static_cast<int>(candidates.size()))];
    statuses[revealed] = Available;
    return revealed;
}

void RefillOffer(std::vector<int>& statuses) {
    while (std::ranges::count(statuses, Available) < OfferedAtOnce) {
        const std::vector<int> candidates = NextToReveal(statuses);
        if (candidates.empty()) return;
        // Takes the last candidate without chance, so the same list is always refilled alike.
        statuses[candidates.back()] = Available;
    }
}

bool IsComplete(const std::vector<int>& statuses) {
    return std::ranges::count(statuses, Placed) == std::ssize(statuses);
}

bool IsSound(const std::vector<int>& shapes, const std::vector<int>& statuses, int size) {
    const auto isStatus = [](int status) { return Placed <= status && status <= HighestPriority; };
    return std::ssize(shapes) == size * size && shapes.size() == statuses.size() &&
           std::ranges::all_of(statuses, isStatus) && !IsComplete(statuses);
}
}  // namespace JigsawCut
