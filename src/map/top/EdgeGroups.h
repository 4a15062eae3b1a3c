// The four groups of buttons along a screen's edges, which slide out of sight and back.
#pragma once

#include "engine/motion/Tween.h"

class Transform;

struct EdgeGroups {
    Transform &top, &left, &right, &bottom;

    void Stop() const;
    void PutOutOfSight() const;
    // As the screen begins. Returns the top group's tween.
    Tween Enter() const;
    // To make room for a decoration step, and back with a little swing.
    void MoveOut() const;
    Tween MoveIn() const;  // returns the bottom group's tween
};
