// The rules of one puzzle of N by N pieces, on the two lists that a save keeps of it. Pieces count
// row by row from the top left. Three pieces are on offer at a time, and each that is placed reveals
// another: corners first, then the border, always next to what is placed already.
#pragma once

#include <optional>
#include <vector>

namespace JigsawCut {
inline constexpr int SmallestSize = 3, LargestSize = 10;
inline constexpr int OfferedAtOnce = 3;

// A piece's shape has four bits for each side, in this order.
enum class Side { Top, Right, Bottom, Left };
// The codes of two sides that meet add up to 3.
enum Edge { Straight = 0, Knob = 1, Hole = 2 };
constexpr int EdgeOf(int shape, Side side) {
    return shape >> 4 * static_cast<int>(side) & 0xF;
}

// A piece's status is one of these, or its priority while it is hidden: 0 or more, highest first.
inline constexpr int Placed = -2, Available = -1;

std::vector<int> CutShapes(int size);
std::vector<int> FirstStatuses(int size);

// Places a piece; returns the piece that it reveals, if any is still hidden.
std::optional<int> Place(std::vector<int>& statuses, int size, int index);
// Reveals pieces until three are on offer.
void RefillOffer(std::vector<int>& statuses);
bool IsComplete(const std::vector<int>& statuses);
// Whether lists from a save can be a puzzle of that size that is still to be finished.
bool IsSound(const std::vector<int>& shapes, const std::vector<int>& statuses, int size);
}  // namespace JigsawCut
