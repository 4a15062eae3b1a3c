// The button below an event's board that leads to the main board, where energy earns more. It shows
// while nothing waits to be dropped, and comes late after the last drop, so that a player who taps
// on does not leave the board.
#pragma once

#include "engine/motion/Tween.h"

class DelayButton;
class FormShowing;

class ToMainBoardButton {
public:
    // The screen opens.
    void Reset() { hadStock = false; }
    // True when the last drop has just gone; the button then appears after so many seconds.
    bool Refresh(DelayButton& button, FormShowing& showing, bool hasStock, float delay);

private:
    Tween reveal;
    bool hadStock = false;
};
