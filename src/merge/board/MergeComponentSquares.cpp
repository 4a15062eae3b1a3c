// Squares, and where on a board there is room.
#include <deque>

#include "engine/base/Lists.h"
#include "engine/scene/Collider.h"
#include "engine/scene/SceneObject.h"
#include "merge/board/ChessBoard.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"

namespace {
// A step from one square to another, counted in rows and columns; a negative one goes towards the
// lower numbers.
struct Offset {
    int row, column;
};
// The order decides who wins a tie: it starts at the same column one row lower in number and goes
// round by way of the next column. GetSurroundingEmptySquare takes the first empty square in this
// order, and Search queues neighbours in it.
constexpr Offset Around[] = {{-1, 0}, {-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}};
constexpr Offset Cross[] = {{-1, 0}, {0, 1}, {1, 0}, {0, -1}};

// A place for which the grid has no square is left out, so a center on the rim gets fewer squares
// than there are offsets. The center itself is in neither table and so is not part of the result.
std::vector<Square*> Neighbours(const SquareGrid& grid, const Square& center,
                                std::span<const Offset> offsets) {
    std::vector<Square*> found;
    for (auto& offset : offsets)
        if (Square* square = grid.At(center.row + offset.row, center.col + offset.column))
            found.push_back(square);
    return found;
}

// Goes outward from a square, over those that `passes` lets through, until one `fits`.
template <class Fits, class Passes>
Square* Search(const SquareGrid& grid, Square* start, Fits fits, Passes passes) {
    // This list is both the queue and the record of what was reached. AddOnce keeps a square from
    // being queued twice, which is what ends the loop. It grows while it is walked, so the loop
    // goes by index: an iterator could be left dangling. The start must not be null, since it is
    // read at once.
    std::vector<Square*> seen{start};
    for (std::size_t next = 0; next < seen.size(); ++next) {
        Square* square = seen[next];
        if (fits(*square)) return square;
        // A square that does not let the search through was still tested above; only its
        // neighbours are not reached by way of it.
        if (!passes(*square)) continue;
        for (Square* neighbour : Neighbours(grid, *square, Around)) AddOnce(seen, neighbour);
    }
    return nullptr;
}

// Props that stand next to a square are as good as on it.
float WeightedDistanceTotal(const Square& square, const PropList& props) {
    // For props at columns 0 and 3 of a row, the square at column 1 of that row has distances 1
    // and 2 and a total of 2. A diagonal neighbour is about 1.41 away and does count. A null prop
    // adds nothing.
    float total = 0;
    for (auto& prop : props) {
        const float distance =
            prop ? MergeComponent::DistanceBetweenTwoSquare(&square, prop->GetSquare()) : 0;
        if (distance > 1) total += distance;
    }
    return total;
}
}  // namespace

// Takes the first match in the grid's own order, so an unchanged board gives the same square
// again. Null when there is none.
Square* MergeComponent::GetRandomEmptySquare(bool removeReserved) const {
    for (Square* square : GetSquares().All())
        if (removeReserved ? square->IsFree() : !square->GetFilledProp()) return square;
    return nullptr;
}

// Reserved squares are counted too, as long as no prop fills them.
int MergeComponent::GetEmptySquareNum() const {
    return static_cast<int>(std::ranges::count_if(
        GetSquares().All(), [](const Square* square) { return !square->GetFilledProp(); }));
}

std::vector<Square*> MergeComponent::GetSquaresWithinRadius(const Square& center,
                                                            bool removeReserved) const {
    std::vector<Square*> squares = Neighbours(GetSquares(), center, Around);
    if (removeReserved)
        std::erase_if(squares, [](const Square* square) { return square->IsReserved(); });
    return squares;
}

Square* MergeComponent::GetSurroundingEmptySquare(const Square* start, bool removeReserved) const {
    if (!start) return nullptr;
    for (Square* square : GetSquaresWithinRadius(*start, removeReserved))
        if (!square->GetFilledProp()) return square;
    return nullptr;
}

std::vector<Square*> MergeComponent::GetSquaresWithinCross(const Square& center) const {
    return Neighbours(GetSquares(), center, Cross);
}

// Nearest means fewest steps, with a diagonal step counting as one. The start is tested like the
// others: when it is open and empty the search ends on it and the result is null. With
// skipReserved, a reserved square is neither taken nor crossed, so a reserved start also gives
// null.
Square* MergeComponent::GetNearestEmptySquare(Square* start, bool skipReserved) const {
    if (!start) return nullptr;
    const auto isClosed = [&](const Square& square) { return skipReserved && square.IsReserved(); };
    Square* found = Search(
        GetSquares(), start,
        [&](const Square& square) { return !isClosed(square) && !square.GetFilledProp(); },
        [&](const Square& square) { return !isClosed(square); });
    return found == start ? nullptr : found;
}

Square* MergeComponent::FindABetterPropGenerateSquare(Square* start, int propId) const {
    // The groups must outlive `company`, which points at a list inside them.
    const PropGroups groups = GetPropDicOnChessboard(false, false, false);
    const auto near = [&](int id) {
        const PropList* props = groups.byPropId.Find(id);
        return props && !props->empty() ? props : nullptr;
    };
    const PropList* company = near(propId);
    const std::vector<int> route = company ? std::vector<int>() : GetMergeRouteList(propId);
    // Props of the same id are preferred. Without them, the first id of the merge route that has
    // props on the board decides, in the route's order.
    for (auto id = route.begin(); !company && id != route.end(); ++id) company = near(*id);
    Square* found = company ? FindNearestToAllSamePropID(*company) : nullptr;
    // Reached with null when there is no company, or when no square is free.
    return found ? found : GetNearestEmptySquare(start, true);
}

Square* MergeComponent::FindNearestToAllSamePropID(const PropList& props) const {
    Square* nearest = nullptr;
    float least = std::numeric_limits<float>::max();
    for (Square* square : GetSquares().All()) {
        if (!square->IsFree()) continue;
        const float distance = WeightedDistanceTotal(*square, props);
        // On a tie the earlier square stays, because only a smaller total replaces it.
        if (distance >= least) continue;
        least = distance;
        nearest = square;
    }
    return nearest;
}

Square* MergeComponent::FindNearestSquareContainingSamePropID(const Square* start,
                                                              int propId) const {
    Square* nearest = nullptr;
    float least = std::numeric_limits<float>::max();
    for (auto& prop : GetAllProps()) {
        Square* square = prop->GetSquare();
        if (prop->propId != propId || !square) continue;
        // A null start gives distance 0 for each candidate, so the first matching prop wins. A
        // match on the start square itself is not excluded.
        const float distance = DistanceBetweenTwoSquare(start, square);
        if (distance >= least) continue;
        least = distance;
        nearest = square;
    }
    return nearest;
}

PropLogic* MergeComponent::GetNearestProp(Square* start) const {
    if (!start) return nullptr;
    // Each square lets the search through, unlike in GetNearestEmptySquare, so props that are
    // petrified or immovable are passed over but do not block the way.
    const Square* found = Search(
        GetSquares(), start,
        [&](const Square& square) {
            const PropLogic* prop = square.GetFilledProp();
            return &square != start && prop && !prop->IsPetrified() && !prop->IsImmovable();
        },
        [](const Square&) { return true; });
    return found ? found->GetFilledProp() : nullptr;
}

// Straight-line distance: 3 rows and 4 columns apart give 5. Null on either side gives 0, which
// callers cannot tell from the same square.
float MergeComponent::DistanceBetweenTwoSquare(const Square* a, const Square* b) {
    if (!a || !b) return 0;
    return std::hypot(static_cast<float>(a->row - b->row), static_cast<float>(a->col - b->col));
}

void MergeComponent::SwitchSquareColliders(bool on) {
    for (Square* square : GetSquares().All()) square->TheBoxCollider2D().SetEnabled(on);
    const SquareBoarderArea* area = GetBoarderArea();
    if (Collider* rim = area ? area->GetObject().Find<Collider>() : nullptr) rim->SetEnabled(on);
}

void MergeComponent::RefreshAllSquareState() {
    for (auto& prop : GetAllProps())
        if (prop) prop->RefreshSquareState();
}
