// Cards that change places: all draw together, those that move forward swell and pass above the
// others. The row's own layout rests meanwhile.
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "engine/motion/Tween.h"

class HorizontalGroup;

class MergeTopBarOrderMoveAnimation : public Living {
public:
    struct Place {
        Vector2 position;
        int sibling = 0;
        static Place Of(const Transform& container);
    };
    struct Cell {
        Ref<Transform> rect;
        Place before, after;
    };

    // Call it once the cards are in their new order. Returns false, and changes nothing, when no card
    // has moved or one is being animated already.
    bool TryPlay(HorizontalGroup& row, std::vector<Cell> cells, Action<> onFinished);
    // Puts all cards at their new places at once. The action does not run.
    void Cancel();
    bool IsPlaying() const { return !cells.empty(); }

private:
    void Restore();

    Ref<HorizontalGroup> row;
    std::vector<Cell> cells;
    Tween sequence;
};
