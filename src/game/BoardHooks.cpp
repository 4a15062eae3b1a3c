// What features do when something happens on a merge board.
#include "merge/board/BoardHooks.h"

const Hooks<int>& MainBoardMergeHandlers() {
    static const Hooks<int> handlers;
    return handlers;
}

const Hooks<int>& PropMadeHandlers() {
    static const Hooks<int> handlers;
    return handlers;
}

const Hooks<Vector2, int>& BoardEnergyHandlers() {
    static const Hooks<Vector2, int> handlers;
    return handlers;
}

const Hooks<>& MainBoardEventSteps() {
    static const Hooks<> handlers;
    return handlers;
}
