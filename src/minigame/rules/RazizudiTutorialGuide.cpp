/*
 * Walks through a fixed table of steps on a board of four by four cells. TryAdvance after a move
 * and TryNotifyConfirm after the button both lead to AdvanceStep, which moves the index at once
 * but leaves the new step pending. Until CommitPendingStep, CurrentMode is None and the permission
 * checks refuse every cell. After the last step End switches the guide off.
 */
#include "minigame/rules/RazizudiTutorialGuide.h"

#include "engine/base/Lists.h"
#include "framework/core/FrameworkError.h"
#include "minigame/rules/RazizudiGame.h"

using Guide = RazizudiTutorialGuide;
using Finger = Guide::FingerHintMode;
using Mode = Guide::StepMode;

namespace {
// Cells are numbered row by row: At(2, 3) is 2 * 4 + 3 = 11.
constexpr int At(int row, int col) {
    return row * 4 + col;
}

// The cats stand in cells 2, 4, 11 and 13, one in each row.
const std::vector<int> Solution = {At(0, 2), At(1, 0), At(2, 3), At(3, 1)};

// AllowedCells limits the moves of a step and also tells when it is done. The cells of the cat
// steps and of the free step together make up Solution, so the two must change together.
const Guide::Step Steps[] = {
    {.Mode = Mode::PlaceCat,
     .MessageKey = "UI.MDK.Tutorial_1",
     .AllowedCells = {At(0, 2)},
     .FingerHint = Finger::DoubleTap,
     .FingerPathCells = {At(0, 2)}},
    {.Mode = Mode::Confirm,
     .MessageKey = "UI.MDK.Tutorial_2",
     .ConfirmButtonKey = "UI.MDK.Tutorial_GotIt",
     .UseMaskOverlay = false,
     .TransitionDelay = 0},
    {.Mode = Mode::MarkCells,
     .MessageKey = "UI.MDK.Tutorial_5_Rich",
     .SubMessageKey = "UI.MDK.Tutorial_Sub_Exclude",
     .AllowedCells = {At(0, 0), At(0, 1), At(0, 3), At(1, 2), At(2, 2), At(3, 2)},
     .MirrorCells = {At(0, 2)}},
    {.Mode = Mode::PlaceCat,
     .MessageKey = "UI.MDK.Tutorial_4_Green_Rich",
     .AllowedCells = {At(3, 1)},
     .MirrorCells = {At(2, 2), At(3, 2)},
     .FingerHint = Finger::DoubleTap,
     .FingerPathCells = {At(3, 1)}},
    {.Mode = Mode::MarkCells,
     .MessageKey = "UI.MDK.Tutorial_3",
     .SubMessageKey = "UI.MDK.Tutorial_SwipeToExclude",
     .AllowedCells = {At(2, 0), At(2, 1), At(3, 0)},
     .MirrorCells = {At(3, 1)},
     .FingerHint = Finger::Swipe,
     .FingerPathCells = {At(3, 0), At(2, 0), At(2, 1)}},
    {.Mode = Mode::PlaceCat,
     .MessageKey = "UI.MDK.Tutorial_4_Pink_Rich",
     .AllowedCells = {At(1, 0)},
     .MirrorCells = {At(0, 0), At(2, 0), At(2, 1), At(3, 0)},
     .FingerHint = Finger::DoubleTap,
     .FingerPathCells = {At(1, 0)}},
    {.Mode = Mode::FreePlay,
     .MessageKey = "UI.MDK.Tutorial_LastOne_Rich",
     .AllowedCells = {At(2, 3)},
     .UseMaskOverlay = false,
     .TransitionDelay = 0.5f},
    {.Mode = Mode::Confirm,
     .MessageKey = "UI.MDK.Tutorial_5",
     .ConfirmButtonKey = "UI.MDK.StartGame",
     .UseMaskOverlay = false}};
}  // namespace

void Guide::Begin() {
    // Checked before a field changes, so a throw leaves the guide as it was.
    if (game.GetLevel().Solution != Solution)
        throw FrameworkError("Razizudi campaign bank: the guide level does not fit its steps.");
    isActive = true;
    isPending = false;
    stepIndex = 0;
}

const Guide::Step& Guide::CurrentStep() const {
    return Steps[stepIndex];
}

Mode Guide::CurrentMode() const {
    return isActive && !isPending ? CurrentStep().Mode : Mode::None;
}

bool Guide::IsAllowed(int cell) const {
    return Contains(CurrentStep().AllowedCells, cell);
}

bool Guide::CanPlaceCat(int cell) const {
    if (!isActive) return true;
    return (CurrentMode() == Mode::PlaceCat || CurrentMode() == Mode::FreePlay) && IsAllowed(cell);
}

bool Guide::CanMark(int cell) const {
    // Free play lets the player mark any cell, while a cat may still go only into the allowed one.
    if (!isActive || CurrentMode() == Mode::FreePlay) return true;
    return CurrentMode() == Mode::MarkCells && IsAllowed(cell);
}

bool Guide::TryAdvance() {
    if (CurrentMode() == Mode::None || CurrentMode() == Mode::Confirm) return false;
    const auto wanted =
        CurrentMode() == Mode::MarkCells ? RazizudiCellState::Marked : RazizudiCellState::Cat;
    for (const int cell : CurrentStep().AllowedCells)
        if (game.GetCellState(cell) != wanted) return false;
    AdvanceStep();
    return true;
}

bool Guide::TryNotifyConfirm() {
    if (CurrentMode() != Mode::Confirm) return false;
    AdvanceStep();
    return true;
}

void Guide::AdvanceStep() {
    // The index stays on the last step, so CurrentStep remains valid after the end.
    if (stepIndex + 1 == std::size(Steps)) return End();
    ++stepIndex;
    isPending = true;
}

float Guide::PendingStepTransitionDelay() const {
    // The delay belongs to the step just left. A step becomes pending only after the index has
    // grown, so it is at least 1 here. With step 2 pending, Steps[1] gives 0 and there is no wait.
    return isPending ? Steps[stepIndex - 1].TransitionDelay : 0;
}
