// Plays the puzzle screen by touch.
#pragma once

#include "engine/scene/SceneObject.h"
#include "events/jigsaw/puzzle/JigsawBoard.h"
#include "events/jigsaw/puzzle/JigsawPuzzlePiece.h"
#include "tests/harness/GameRun.h"

namespace JigsawFinger {
// Null when the tray is empty.
inline JigsawPuzzlePiece* FirstInTray(const JigsawBoard& board) {
    for (const auto& piece : board.piecesAvailable)
        if (piece->IsActive()) return piece.Get();
    return nullptr;
}

inline void PlaceOne(GameRun& game, const JigsawBoard& board) {
    const JigsawPuzzlePiece& piece = *FirstInTray(board);
    game.Drag(GameRun::PointOf(piece.GetObject()),
              GameRun::PointOf(board.GetSlot(piece.GetIndex()).GetObject()), 0.1);
    game.Pass(0.15);
}
}  // namespace JigsawFinger
