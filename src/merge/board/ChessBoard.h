// The parts of a board screen that hold its squares, and the tool that lays them out.
#pragma once

#include <vector>

#include "merge/board/Square.h"
#include "ui/forms/UIForm.h"

// The rim around the squares: a prop that is dropped there goes to the nearest square of the edge.
class SquareBoarderArea : public Component {
public:
    std::vector<Ref<Square>> allBoarderSquares;
    HAS_FIELDS

    // The earlier one of two that are equally near; none without squares.
    Square* GetAClosestSquare(Vector2 position) const;
};

class MergeChessBoard : public UIForm {
public:
    Ref<SquareBoarderArea> border;
    std::vector<Ref<Square>> squares;  // row by row
    HAS_FIELDS
};

// The frame around the selected prop.
class SelectedBox : public Component {
public:
    void Show();
    void Hide();
};

// Lays out a board from two sample squares, alternately; its top left square is (0, 0).
class ChestBoardGenerator : public Component {
public:
    Ref<Square> oddSquare;  // where row + column is odd
    Ref<Square> evenSquare;
    Ref<Transform> root;
    Ref<MergeChessBoard> chessBoard;  // its squares are replaced; may be missing
    float startX = -432;
    float startY = 576;
    float cellWidth = 144;
    int space = 10;
    int columnNum = 7;
    int RowNum = 9;
    bool startGenerate = false;  // builds in the next frame
    HAS_FIELDS

    void EachFrame() override;
    void Generate();
    Vector2 PlaceOf(int row, int column) const;
};
