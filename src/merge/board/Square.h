// One square of a board: its place, the prop on it, and a highlight that tells how that prop helps
// with the orders.
#pragma once

#include <vector>

#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Component.h"
#include "engine/scene/Pointer.h"

class Collider;
class Image;
class PropLogic;

class Square : public Component, public PointerListener {
public:
    enum class State {
        Normal = 0,
        TaskMatch = 1,         // the prop fully meets an order
        TaskPartMatch = 2,     // it does so in part
        Material = 3,          // it is a material that an order needs
        CookFinishedState = 4  // an instrument whose dish is ready
    };

    Ref<Image> squareBgImg;  // may be missing
    Ref<Image> highlightImage;
    int row = 0;
    int col = 0;
    Colour TOTAL_FINISH_COLOR = Colour::Hex(0xA6FF59);
    Colour PART_FINISH_COLOR = Colour::Hex(0x5ECC73);
    Colour MATERIAL_COLOR = Colour::Hex(0x37A3EE);
    Colour COOK_FINISH_COLOR = Colour::Hex(0xFDC931);
    HAS_FIELDS

    // Empty, not reserved, without highlight.
    void Initialize();

    PropLogic* GetFilledProp() const { return filledProp.Get(); }
    // An emptied square is no longer reserved, and loses its highlight.
    void SetFilledProp(PropLogic* prop);
    // Promised to a prop that is on its way; the square counts as empty until it arrives.
    bool IsReserved() const { return isReserved; }
    void SetReserved(bool on) { isReserved = on; }
    bool IsFree() const { return !GetFilledProp() && !isReserved; }

    State GetState() const { return state; }
    void SetState(State to);
    void SetSquareBgImg(PicturePtr picture);
    Collider& TheBoxCollider2D();

    // A first tap selects the prop, the next one uses it.
    void PointerClick(PointerEvent& event) override;

private:
    Ref<PropLogic> filledProp;
    Ref<Collider> boxCollider2D;
    State state = State::Normal;
    bool isReserved = false;
};

// The squares of a board by row and column; row 0 is the top one. Empty until its screen has built
// them.
class SquareGrid {
public:
    SquareGrid() = default;
    // Row by row. Squares take their places from it.
    SquareGrid(int rows, int columns, std::vector<Ref<Square>> squares);

    int Rows() const { return rows; }
    int Columns() const { return columns; }
    bool Empty() const { return squares.empty(); }
    // None outside the grid.
    Square* At(int row, int column) const;
    // Row by row.
    std::vector<Square*> All() const;

private:
    int rows = 0;
    int columns = 0;
    std::vector<Ref<Square>> squares;
};
