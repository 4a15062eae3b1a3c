// What of a scene is visible, in drawing order: parents before children, siblings in their order,
// and subtrees with a DrawOrder of their own before or after everything of another order.
#pragma once

#include <deque>
#include <span>
#include <vector>

#include "engine/draw/Painter.h"

class Graphic;
class SceneObject;

class DrawList {
public:
    struct Entry {
        Graphic* graphic;
        PaintState state;
        int order;
    };
    // `toScreen` leads from the object's parent to screen pixels.
    void Collect(const SceneObject& object, const Matrix& toScreen);
    void Clear();
    std::span<const Entry> All() const { return entries; }

private:
    void Walk(const SceneObject& object, PaintState state, int order);
    std::vector<Entry> entries;
    std::deque<Clip> clips;  // entries point at them
    bool ordered = false;    // more than one order was met
};
