// The layer above a board's dark mask: while a tool is dragged, what it works on stays bright.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "merge/board/BoardProps.h"

class MergeMainBoardMaskRoot : public Component {
public:
    // Where squares and views go, and where they belong; the latter is told by the board's screen.
    Ref<Transform> squareRoot, propRoot;
    Ref<Transform> formerSquareRoot, formerPropRoot;
    HAS_FIELDS

    // Darkens the board, except for these props and their squares.
    void SetSquareLayerFront(const PropList& props);
    void ResetSquareLayer();
};
