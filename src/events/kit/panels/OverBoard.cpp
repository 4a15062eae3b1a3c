/*
 * Switches the board's square colliders off now and on again at the showing's end, testing for the
 * board both times.
 */
#include "events/kit/panels/OverBoard.h"

#include "merge/board/MergeComponent.h"
#include "ui/forms/FormShowing.h"

void OverBoard::KeepSquaresOff(FormShowing& showing) {
    if (GameManager::Merge) GameManager::Merge->DisableSquareColliders();
    showing.AtEnd([] {
        if (GameManager::Merge) GameManager::Merge->EnableSquareColliders();
    });
}
