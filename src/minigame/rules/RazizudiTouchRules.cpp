/*
 * Follows one stroke from Press through Enter to Release, with Tick adding up the hold time, and
 * passes the outcome to Moves. What stood in the first cell at the press decides for the whole
 * stroke whether it marks or erases. The last tap outlives its stroke, so that the next press can
 * complete a double tap.
 */
#include "minigame/rules/RazizudiTouchRules.h"

#include "minigame/rules/RazizudiGame.h"
#include "minigame/rules/RazizudiTutorialGuide.h"

using State = RazizudiCellState;

void RazizudiTouchRules::Press(int cell, double now) {
    stroke = {.isActive = true, .cell = cell, .state = game.GetCellState(cell)};
    // An empty cell stores the time at the press and a tap stores it again at the release. Pressed
    // at 10.0, released at 10.2 and pressed at 10.5 is a double tap, 0.3 s after the release.
    if (cell == lastTap.cell && now - lastTap.time <= DoubleTapIntervalSeconds) {
        if (!RazizudiGame::CanAttemptCatPlacement(stroke.state) || !guide.CanPlaceCat(cell)) return;
        stroke.isHandled = true;
        lastTap = {};
        moves.TryPlaceCat(cell);
    } else if (stroke.state == State::Empty) {
        stroke.awaitsHold = true;
        lastTap = {cell, now};
    }
}

void RazizudiTouchRules::Tick(float seconds) {
    if (!stroke.isActive || !stroke.awaitsHold) return;
    stroke.heldSeconds += seconds;
    if (stroke.heldSeconds < HoldMarkSeconds) return;
    stroke.awaitsHold = false;
    // Asked again, since the board or the guide may have changed during the hold.
    if (game.GetCellState(stroke.cell) != State::Empty || !guide.CanMark(stroke.cell)) return;
    stroke.isHandled = true;
    moves.TryMarkCell(stroke.cell);
}

void RazizudiTouchRules::Enter(int cell) {
    if (!stroke.isActive || cell == stroke.cell) return;
    stroke.hasMoved = true;
    stroke.awaitsHold = false;
    // The first cell joins only once the finger reaches another one.
    ApplyStroke(stroke.cell);
    ApplyStroke(cell);
}

void RazizudiTouchRules::Release(int cell, double now) {
    if (!std::exchange(stroke.isActive, false)) return;
    if (stroke.hasMoved || cell != stroke.cell || stroke.isHandled) return;
    const bool isTap =
        stroke.state == State::Marked || (stroke.state == State::Empty && guide.CanMark(cell));
    if (!isTap) return;
    lastTap = {cell, now};
    ApplyStroke(cell);
}

void RazizudiTouchRules::Reset() {
    stroke = {};
    lastTap = {};
}

// While the guide asks for marks, none is taken away.
bool RazizudiTouchRules::Erases() const {
    return stroke.state == State::Marked &&
           guide.CurrentMode() != RazizudiTutorialGuide::StepMode::MarkCells;
}

void RazizudiTouchRules::ApplyStroke(int cell) {
    if (Erases()) {
        // A stroke that has just completed a guide step must not undo it.
        if (!guide.IsActive() || guide.CurrentMode() != RazizudiTutorialGuide::StepMode::None)
            moves.TryUnmarkCell(cell);
    } else if (guide.CanMark(cell)) {
        moves.TryMarkCell(cell);
    }
}
