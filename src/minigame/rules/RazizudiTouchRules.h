// Turns touches on cells into moves. A tap puts an X or takes it away, and so does a stroke for all
// cells that it crosses; a finger that rests puts one too; a double tap seats a cat.
#pragma once

#include "minigame/rules/RazizudiPuzzleLevel.h"

class RazizudiGame;
class RazizudiTutorialGuide;

class RazizudiTouchRules {
public:
    static constexpr double DoubleTapIntervalSeconds = 0.35;
    static constexpr float HoldMarkSeconds = 0.35f;

    // Carries the moves out; the game may still refuse them.
    class Moves {
    public:
        virtual ~Moves() = default;
        virtual void TryMarkCell(int cell) = 0;
        virtual void TryUnmarkCell(int cell) = 0;
        virtual void TryPlaceCat(int cell) = 0;
    };

    RazizudiTouchRules(const RazizudiGame& game, const RazizudiTutorialGuide& guide, Moves& moves)
        : game(game), guide(guide), moves(moves) {}

    // `now` is unscaled time in seconds.
    void Press(int cell, double now);
    void Enter(int cell);
    void Release(int cell, double now);
    void Tick(float seconds);
    void Reset();

private:
    struct Stroke {
        bool isActive = false;
        int cell = -1;  // where it began, and what stood there
        RazizudiCellState state = RazizudiCellState::Empty;
        bool hasMoved = false;
        bool isHandled = false;  // by a double tap or a hold: the release does nothing
        bool awaitsHold = false;
        float heldSeconds = 0;
    };
    struct Tap {
        int cell = -1;
        double time = 0;
    };

    bool Erases() const;
    void ApplyStroke(int cell);

    const RazizudiGame& game;
    const RazizudiTutorialGuide& guide;
    Moves& moves;
    Stroke stroke;
    Tap lastTap;
};
