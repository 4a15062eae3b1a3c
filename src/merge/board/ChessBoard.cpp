/*
 * Finds the edge square nearest to a point, shows or hides the selection frame, and builds a board
 * by copying two sample squares. Building starts when EachFrame finds startGenerate set. Generate
 * then asks PlaceOf for each copy's position and, if a board is given, lists the copies there row
 * by row.
 */
#include "merge/board/ChessBoard.h"

#include "engine/scene/SceneObject.h"

FIELDS_OF(SquareBoarderArea, allBoarderSquares)
FIELDS_OF_AFTER(MergeChessBoard, UIForm, border, squares)
FIELDS_OF(ChestBoardGenerator, oddSquare, evenSquare, root, chessBoard | MayBeMissing, startX,
          startY, cellWidth, space, columnNum, RowNum, startGenerate)

Square* SquareBoarderArea::GetAClosestSquare(Vector2 position) const {
    Square* closest = nullptr;
    float least = std::numeric_limits<float>::max();
    for (auto& square : allBoarderSquares) {
        if (!square) continue;
        const float distance = (square->GetTransform().GetPosition() - position).Length();
        if (distance >= least) continue;
        least = distance;
        closest = square.Get();
    }
    return closest;
}

void SelectedBox::Show() {
    GetObject().SetActive(true);
}
void SelectedBox::Hide() {
    GetObject().SetActive(false);
}

void ChestBoardGenerator::EachFrame() {
    // The flag is cleared before the building, so one request builds one board.
    if (std::exchange(startGenerate, false)) Generate();
}

Vector2 ChestBoardGenerator::PlaceOf(int row, int column) const {
    const float step = cellWidth + static_cast<float>(space);
    // With the default values a step is 154: column 0 lies at -432 + 10 = -422, column 1 at -268.
    // Rows go downward, from 566 to 412.
    return {startX + static_cast<float>(space) + step * static_cast<float>(column),
            startY - static_cast<float>(space) - step * static_cast<float>(row)};
}

void ChestBoardGenerator::Generate() {
    if (chessBoard) chessBoard->squares.clear();
    for (int row = 0; row < RowNum; ++row) {
        for (int column = 0; column < columnNum; ++column) {
            const Square& sample = (row + column) % 2 ? *oddSquare : *evenSquare;
            SceneObject& made = sample.GetObject().Copy(&root->GetObject());
            // Numbered as in the list: with 7 columns, row 1 and column 2 give Square_9.
            made.SetName("Square_" + std::to_string(row * columnNum + column));
            made.GetTransform().SetLocalPosition(PlaceOf(row, column));
            Square& square = *made.Find<Square>();
            square.row = row;
            square.col = column;
            if (chessBoard) chessBoard->squares.push_back(&square);
        }
    }
}
