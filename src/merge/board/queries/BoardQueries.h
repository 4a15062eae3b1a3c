// What the board's queries share: its props row by row, and which of them can be used.
#pragma once

#include <vector>

#include "merge/board/Square.h"

namespace BoardQueries {
// Good for the call at hand.
std::vector<PropLogic*> PropsByRow(const SquareGrid& squares);
// Nothing holds it: no web, box, bubble, ice, animation or level.
bool IsFree(const PropLogic& prop);

template <class Fits>
PropLogic* FindFirst(const SquareGrid& squares, Fits fits) {
    for (PropLogic* prop : PropsByRow(squares))
        if (fits(*prop)) return prop;
    return nullptr;
}
}  // namespace BoardQueries
