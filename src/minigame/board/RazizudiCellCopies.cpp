/*
 * Copies board cells into this object's space, so that they cover their originals exactly, and
 * keeps them by cell index. Add makes and binds a copy, Refresh brings the copies up to the game's
 * state, and Clear destroys them.
 */
#include "minigame/board/RazizudiCellCopies.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/scene/SceneObject.h"
#include "minigame/board/RazizudiBoardView.h"
#include "minigame/rules/RazizudiGame.h"

RazizudiCellView* RazizudiCellCopies::Add(int index, const RazizudiBoardView& board,
                                          const RazizudiGame& game) {
    if (index < 0 || index >= std::ssize(board.Cells()) || copies.contains(index)) return nullptr;
    GetObject().FindOrAdd<GroupAlpha>().blocksTouches = false;
    SceneObject& object = board.cellTemplate->GetObject().Copy(&GetObject());
    object.SetActive(true);

    const Transform& source = board.Cell(index).GetTransform();
    const Vector2 middle = source.ToSpaceOf(GetTransform(), {0, 0});
    object.GetTransform().SetLocalPosition(middle);
    const float width = source.GetWidth();
    // Two points of the cell are mapped, so the scale of the board is included. If a width of 118
    // maps to 177 here, the copy is scaled by 1.5.
    object.GetTransform().SetScale((source.ToSpaceOf(GetTransform(), {width, 0}).x - middle.x) /
                                   width);

    RazizudiCellView* copy = object.Find<RazizudiCellView>();
    const RazizudiPuzzleLevel& level = game.GetLevel();
    // No listeners are given, as the group above already lets touches through.
    copy->Bind(index, level.ResolvePaletteIndex(level.RegionOf(index)), game.GetCellState(index));
    copies[index] = copy;
    return copy;
}

void RazizudiCellCopies::Refresh(const RazizudiGame& game) {
    for (const auto& [index, copy] : copies) copy->Refresh(game.GetCellState(index));
}

void RazizudiCellCopies::Clear() {
    for (const auto& [index, copy] : std::exchange(copies, {})) copy->GetObject().Destroy();
}
