/*
 * Stands at the layout source when one is set, otherwise at a share of the room between the
 * parent's height and the mark on the board.
 */
#include "merge/ui/board/MergeMainBoardBottomPartAnchor.h"

#include "engine/scene/SceneObject.h"

FIELDS_OF(MergeMainBoardBottomPartAnchor, boardBottomInMiddleTransRef | MayBeMissing, lerpValue)

void MergeMainBoardBottomPartAnchor::RefreshPosition() {
    if (layoutSource) return GetTransform().SetPosition(layoutSource->GetPosition());
    if (!boardBottomInMiddleTransRef) return;
    constexpr float halfHeight = 100;
    const Transform& screenBottom = GetObject().GetParent()->GetTransform();
    const float room = screenBottom.ToLocal(boardBottomInMiddleTransRef->GetPosition()).y;
    // With room 600 and lerpValue 0.5 this gives 0.5 * 400 + 100 = 300; 0 gives 100 and 1 gives
    // 500, so half the part's height stays free at either end.
    GetTransform().SetLocalPosition({0, lerpValue * (room - 2 * halfHeight) + halfHeight});
}
