// Lines an order's card up with a point of another screen, and holds the row there: the player
// cannot scroll until the operation is disposed. The bar owns it; references to it end with it.
#pragma once

#include "engine/motion/Tween.h"
#include "merge/ui/orderbar/MergeTopBar.h"

class TaskFocusOperation : public Living {
public:
    struct Wish {
        int taskId = 0;
        Ref<Transform> focusPosition;
        bool showsTimeLimit = false;  // the card takes the look of a time-limited order first
        MergeTopBar::Focused onComplete;
    };
    TaskFocusOperation(MergeTopBar& bar, Wish wish) : bar(bar), wish(std::move(wish)) {}

    void Start();
    void Abort();    // answers as interrupted, unless it has answered
    void Dispose();  // without an answer

private:
    MergeTopBar& bar;
    Wish wish;
    Tween tween;
    bool holdsRow = false;
};
