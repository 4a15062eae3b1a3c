#include "events/bingo/FlipBingoGrid.h"

#include <algorithm>

#include "engine/base/Lists.h"

float FlipBingoGridSize::GetLineRewardItemScale(int gridSize) {
    if (gridSize == 5) return 0.8f;
    return gridSize == 4 ? 0.92f : 1;
}

int FlipBingoCellIndex::Encode(int row, int col, int gridSize) {
    return row * gridSize + col;
}

FlipBingoCellIndex::Place FlipBingoCellIndex::Decode(int cellIndex, int gridSize) {
    if (gridSize == 0) return {0, cellIndex};
    return {cellIndex / gridSize, cellIndex % gridSize};
}

std::optional<FlipBingoLineIds::Line> FlipBingoLineIds::TryDecode(int lineId, int gridSize) {
    using enum FlipBingoLineKind;
    if (gridSize < 1 || lineId < 0 || lineId >= GetLineCount(gridSize)) return std::nullopt;
    if (lineId == EncodeDiagTopLeftToBottomRight(gridSize)) return Line{DiagTopLeftToBottomRight};
    if (lineId == EncodeDiagBottomLeftToTopRight(gridSize)) return Line{DiagBottomLeftToTopRight};
    return lineId < gridSize ? Line{Row, lineId} : Line{Col, lineId - gridSize};
}

std::vector<int> FlipBingoLineIds::GetCellIndices(int lineId, int gridSize) {
    const std::optional<Line> line = TryDecode(lineId, gridSize);
    if (!line) return {};
    const auto placeAt = [&](int step) -> FlipBingoCellIndex::Place {
        if (line->kind == FlipBingoLineKind::Row) return {line->index, step};
        if (line->kind == FlipBingoLineKind::Col) return {step, line->index};
        if (line->kind == FlipBingoLineKind::DiagTopLeftToBottomRight) return {step, step};
        return {gridSize - 1 - step, step};
    };
    std::vector<int> cells;
    for (int step = 0; step < gridSize; ++step) {
        const auto [row, col] = placeAt(step);
        cells.push_back(FlipBingoCellIndex::Encode(row, col, gridSize));
    }
    return cells;
}

std::vector<int> FlipBingoLineIds::GetSweepOrder(const std::vector<int>& lineIds, int gridSize) {
    std::vector<int> cells;
    for (const int lineId : lineIds)
        for (const int cell : GetCellIndices(lineId, gridSize)) AddOnce(cells, cell);
    std::ranges::sort(cells, {}, [gridSize](int cell) {
        const auto [row, col] = FlipBingoCellIndex::Decode(cell, gridSize);
        return std::pair{row + col, col};
    });
    return cells;
}
