/*
 * Keeps a square's prop, reservation and highlight in step, passes taps on to the prop, and lays
 * squares out as a grid. Emptying a square through SetFilledProp also ends the reservation and
 * goes through SetState, which hides the highlight. SquareGrid gives the squares their row and
 * column as it is built, and finds them by the same numbers.
 */
#include "merge/board/Square.h"

#include "engine/draw/Image.h"
#include "engine/scene/Collider.h"
#include "engine/scene/SceneObject.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "player/PlayerDataComponent.h"
#include "tables/props/DTMergePropData.h"

FIELDS_OF(Square, squareBgImg | MayBeMissing, highlightImage, TOTAL_FINISH_COLOR, PART_FINISH_COLOR,
          MATERIAL_COLOR, COOK_FINISH_COLOR)

void Square::Initialize() {
    SetFilledProp(nullptr);
}

void Square::SetFilledProp(PropLogic* prop) {
    filledProp = prop;
    if (prop) return;
    isReserved = false;
    SetState(State::Normal);
}

void Square::SetState(State to) {
    if (state == to) return;
    state = to;
    if (!highlightImage) return;
    highlightImage->GetObject().SetActive(to != State::Normal);
    // Indexed by the numeric value of State, so the order must match the enum: Material is 3 and
    // takes MATERIAL_COLOR. Entry 0 is the present colour, which Normal leaves unchanged.
    const Colour colours[] = {highlightImage->GetColour(), TOTAL_FINISH_COLOR, PART_FINISH_COLOR,
                              MATERIAL_COLOR, COOK_FINISH_COLOR};
    highlightImage->SetColour(colours[static_cast<int>(to)]);
}

void Square::SetSquareBgImg(PicturePtr picture) {
    if (squareBgImg) squareBgImg->SetPicture(std::move(picture));
}

Collider& Square::TheBoxCollider2D() {
    if (!boxCollider2D) boxCollider2D = &GetObject().FindOrAdd<Collider>();
    return *boxCollider2D;
}

void Square::PointerClick(PointerEvent& event) {
    const Ref<PropLogic> prop = filledProp;
    // Settled before the later exits, so a tap on a petrified or moving prop is not marked as
    // ignored.
    event.ignored = !prop || prop->IsLevelRestricted();
    if (event.ignored) return;
    if (prop->IsPetrified()) return prop->PlaySelectedScaleTween();
    if (prop->GetMovementState() != PropMovementState::Static || !prop->GetProp()) return;

    prop->OnSelected();
    const PropsManager* input = PropsManager::Instance.Get();
    const bool wasSelected = input && input->GetLastSelectedProp() == prop.Get();
    // Props of type Mineral_27 are used by the first tap as well.
    if (prop && (wasSelected || prop->propData->propType == PropType::Mineral_27)) prop->OnClick();
}

SquareGrid::SquareGrid(int rows, int columns, std::vector<Ref<Square>> from)
    : rows(rows), columns(columns), squares(std::move(from)) {
    // Pads a short list with empty places and cuts a long one, so that At can index it once the
    // bounds are checked: with 7 columns, row 2, column 3 is entry 17.
    squares.resize(static_cast<std::size_t>(rows) * static_cast<std::size_t>(columns));
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            Square* square = At(row, column);
            if (!square) continue;
            square->row = row;
            square->col = column;
        }
    }
}

Square* SquareGrid::At(int row, int column) const {
    if (row < 0 || row >= rows || column < 0 || column >= columns) return nullptr;
    return squares[static_cast<std::size_t>(row * columns + column)].Get();
}

// Empty places are left out, so an index into the result need not be row * columns + column.
std::vector<Square*> SquareGrid::All() const {
    std::vector<Square*> all;
    all.reserve(squares.size());
    for (auto& square : squares)
        if (square) all.push_back(square.Get());
    return all;
}
