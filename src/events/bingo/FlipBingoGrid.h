// How cells and lines are numbered on a square bingo card.
#pragma once

#include <optional>
#include <vector>

namespace FlipBingoGridSize {
inline constexpr int Min = 3, Max = 5;  // cells a side
inline bool IsValid(int gridSize) {
    return gridSize >= Min && gridSize <= Max;
}
// Of the rewards beside the lines.
float GetLineRewardItemScale(int gridSize);
}  // namespace FlipBingoGridSize

// Cells count row by row from the top left.
namespace FlipBingoCellIndex {
struct Place {
    int row = 0, col = 0;
};
int Encode(int row, int col, int gridSize);
Place Decode(int cellIndex, int gridSize);
}  // namespace FlipBingoCellIndex

enum class FlipBingoLineKind { Row, Col, DiagTopLeftToBottomRight, DiagBottomLeftToTopRight };

// Lines count through the rows, the columns, and then the two diagonals.
namespace FlipBingoLineIds {
struct Line {
    FlipBingoLineKind kind = FlipBingoLineKind::Row;
    int index = 0;  // of the row or column
};
inline int EncodeRow(int row) {
    return row;
}
inline int EncodeCol(int gridSize, int col) {
    return gridSize + col;
}
inline int EncodeDiagTopLeftToBottomRight(int gridSize) {
    return 2 * gridSize;
}
inline int EncodeDiagBottomLeftToTopRight(int gridSize) {
    return 2 * gridSize + 1;
}
inline int GetLineCount(int gridSize) {
    return 2 * gridSize + 2;
}
// None for an id that is no line of the grid.
std::optional<Line> TryDecode(int lineId, int gridSize);
// From left to right, a column from the top; empty for an id that is no line.
std::vector<int> GetCellIndices(int lineId, int gridSize);
// The cells of these lines, each once, in the order in which a sweep from the top left corner to
// the bottom right one reaches them.
std::vector<int> GetSweepOrder(const std::vector<int>& lineIds, int gridSize);
}  // namespace FlipBingoLineIds
