// Plays the screens of the cat puzzle by touch, and knows the solution.
#pragma once

#include "minigame/board/RazizudiBoardView.h"
#include "minigame/screens/RazizudiMenu.h"
#include "tests/harness/Visitor.h"

// Plays the puzzle menu through presses on its board cells. The menu is looked up afresh for each
// step, so it has to be shown whenever a method other than PlayOn is called. PlayOn is the entry
// for the visitor and picks between the guide's cells and the level's known solution.
class PuzzlePlayer {
public:
    explicit PuzzlePlayer(Visitor& visitor) : visitor(visitor) {}

    static RazizudiMenu* Menu() { return Visitor::FindShown<RazizudiMenu>(); }
    static Vector2 PointOf(int cell) {
        return GameRun::PointOf(Menu()->board->Cell(cell).GetObject());
    }

    void Tap(int cell) {
        visitor.game.Press(PointOf(cell));
        visitor.game.Release();
    }
    void DoubleTap(int cell) {
        Tap(cell);
        Tap(cell);
    }
    void SeatAllCats() {
        for (const int cell : Menu()->GetGame().GetLevel().Solution) DoubleTap(cell);
    }

    // Tries a free cell that is none of the solution's.
    void LoseAHeart() {
        // Scans upward from cell 0 and relies on such a cell being there: if 0 belongs to the
        // solution and 1 is not empty, 2 is looked at next.
        const RazizudiGame& play = Menu()->GetGame();
        int cell = 0;
        while (play.GetLevel().IsSolutionCell(cell) ||
               play.GetCellState(cell) != RazizudiCellState::Empty)
            ++cell;
        DoubleTap(cell);
    }

    // For Visitor::useScreen: does what the guide's step asks for, or wins the level.
    bool PlayOn(UIForm& form) {
        // False leaves another form to the visitor. True claims the menu even while it takes no
        // moves, when nothing is touched.
        if (&form != Menu()) return false;
        if (!Menu()->TakesMoves()) return true;
        if (Menu()->GetGuide().IsActive()) {
            FollowGuide();
        } else if (!Menu()->GetGame().IsOver()) {
            SeatAllCats();
        }
        return true;
    }

private:
    void FollowGuide() {
        using Mode = RazizudiTutorialGuide::StepMode;
        // Read once, because the taps below may move the guide on to a step of another mode.
        const Mode mode = Menu()->GetGuide().CurrentMode();
        if (mode == Mode::None) return;
        if (mode == Mode::Confirm) visitor.Tap("tutorialConfirmButton");
        if (mode == Mode::Confirm) return;
        for (const int cell : Menu()->GetGuide().CurrentStep().AllowedCells) {
            if (mode == Mode::MarkCells) {
                Tap(cell);
            } else {
                DoubleTap(cell);
            }
        }
    }

    Visitor& visitor;
};
